#include "core/time/TimeManager.h"

#include "engine/time/Clock.h"

namespace wendlow {

int64_t TimeManager::GetServerTime(bool) const {
    return static_cast<int64_t>(Clock::Current().GetUtcTime());
}

int64_t TimeManager::GetElapsedTimeInMillis() const {
    return std::llrint(Clock::Current().GetGameTime() * 1000);
}

}  // namespace wendlow
