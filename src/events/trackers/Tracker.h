#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// Counts one kind of action of the player. Configuration lists trackers; a running micro-event listens to its own.
class ITracker {
public:
    virtual ~ITracker() = default;
    virtual int GetOccurrencesCount() const = 0;
    virtual void SetOccurrencesCount(int value) = 0;
    // The key of its count among all trackers of a micro-event.
    virtual std::string GetTrackerName() const = 0;
    virtual void Notify(int amount) = 0;
    // Called after each change of the count.
    [[nodiscard]] virtual Connection Subscribe(std::function<void(ITracker&)> action) = 0;

    WENDLOW_DESCRIBE(ITracker, (), ())
};

// Hears from another feature when the action happens, and tells its trackers how often it did.
class TrackableEvent {
public:
    virtual ~TrackableEvent() = default;
    void Notify(int amount) const;
    void AddTracker(ITracker& tracker) { m_trackers.push_back(&tracker); }

protected:
    Connections connections;

private:
    std::vector<ITracker*> m_trackers;
};

// Owns the events it counts, so that they are heard for as long as the tracker exists.
class Tracker : public Object, public ITracker {
public:
    int GetOccurrencesCount() const override { return startAmount; }
    void SetOccurrencesCount(int value) override { startAmount = value; }
    std::string GetTrackerName() const override;
    void Notify(int amount) override;
    Connection Subscribe(std::function<void(ITracker&)> action) override { return m_tracked.Subscribe(action); }

protected:
    WENDLOW_DESCRIBE(Tracker, (ITracker), (startAmount))

    void SubscribeToTrackableEvent(std::unique_ptr<TrackableEvent> event);

private:
    int startAmount = 0;  // and then the count
    std::vector<std::unique_ptr<TrackableEvent>> m_events;
    Event<ITracker&> m_tracked;
};

}  // namespace wendlow
