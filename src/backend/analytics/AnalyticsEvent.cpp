#include "backend/analytics/AnalyticsEvent.h"

#include <fmt/format.h>

#include "engine/base/Log.h"

namespace wendlow {

void AnalyticsEvent::AddData(std::string_view key, AnalyticsValue value) {
    if (!data.try_emplace(key, std::move(value)).second)
        Log::Warning(fmt::format("Cannot add data; data already contains key \"{}\".", key));
}

}  // namespace wendlow
