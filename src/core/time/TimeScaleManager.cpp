#include "core/time/TimeScaleManager.h"

#include <fmt/format.h>

#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_SINGLETON(TimeScaleManager)

bool TimeScaleManager::TryAddTimeScale(std::string_view id, float scale) {
    if (!m_timeScales.try_emplace(id, scale).second) {
        Log::Warning(fmt::format("Cannot add game time scale \"{}\"; id is already registered.", id));
        return false;
    }
    Apply();
    return true;
}

bool TimeScaleManager::TryRemoveTimeScale(std::string_view id) {
    if (!m_timeScales.erase(id)) {
        Log::Warning(fmt::format("Cannot remove game time scale \"{}\"; id is not registered.", id));
        return false;
    }
    Apply();
    return true;
}

void TimeScaleManager::Reset() {
    m_timeScales.clear();
    Apply();
}

void TimeScaleManager::Apply() const {
    Clock::Current().SetTimeScale(m_timeScales.empty() ? 1 : m_timeScales.back().second);
}

}  // namespace wendlow
