#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <variant>

#include "engine/base/OrderedMap.h"

namespace wendlow {

using AnalyticsValue = std::variant<std::monostate, std::string, int64_t, double, bool>;
using AnalyticsData = OrderedMap<std::string, AnalyticsValue>;

// Stand-in: records are dropped; no analytics service is connected yet.
class AnalyticsHelper {
public:
    static constexpr std::string_view NAV_ACTION_CLICKED = "clicked";
    static constexpr std::string_view NAV_ACTION_DISMISSED = "dismissed";
    static constexpr std::string_view NAV_ACTION_IMPRESSION = "impression";

    static void TrackEvent(std::string_view, const AnalyticsData&) {}
    static void TrackAppInitialized() {}
    static void TrackCPEEvent(std::string_view) {}
    static void TrackNavActionEvent(std::string_view, std::string_view, std::string_view, std::string_view,
                                    std::string_view = {}) {}
};

}  // namespace wendlow
