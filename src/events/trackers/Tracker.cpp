#include "events/trackers/Tracker.h"

#include <algorithm>
#include <limits>

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(ITracker)
WENDLOW_REGISTER(Tracker)

void TrackableEvent::Notify(int amount) const {
    for (ITracker* tracker : m_trackers)
        tracker->Notify(amount);
}

std::string Tracker::GetTrackerName() const {
    return std::string(ClassName(*this));
}

void Tracker::Notify(int amount) {
    constexpr int64_t LIMIT = std::numeric_limits<int>::max();
    startAmount = static_cast<int>(std::min(LIMIT, int64_t{startAmount} + amount));
    m_tracked.Raise(*this);
}

void Tracker::SubscribeToTrackableEvent(std::unique_ptr<TrackableEvent> event) {
    event->AddTracker(*this);
    m_events.push_back(std::move(event));
}

}  // namespace wendlow
