#pragma once

#include <array>
#include <functional>

namespace wendlow {

// What wants the player's attention without having been asked for. The first goes first.
enum class Announcement {
    NewCycle,
    WelcomeBack,
    NewWorker,
    NewDress,
    FestivalEnd,
    EventEnd,
    NewEvent,
    Calendar,
    Gift,
    Rating,
    News,
    SubscriptionEnd,
    Sale
};

// Keeps them until the player is free, and then shows one after the other.
class Announcements {
public:
    // Opens its dialog; false when there is nothing to show after all.
    using Show = std::function<bool()>;

    // Of each kind one waits; a newer one takes its place.
    void Add(Announcement kind, Show show) { m_waiting[static_cast<size_t>(kind)] = std::move(show); }
    // Offers hold up nobody: they come after the lessons.
    bool IsEmpty() const;
    void Clear() { m_waiting = {}; }
    // Called in every frame.
    void Update(bool isPlayerFree, float deltaTime);

private:
    // Leaves room for a dialog that follows the one that has just closed.
    static constexpr float PAUSE = 0.2f;
    // Who has just come back or read something plays first, before he is offered anything.
    static constexpr float PAUSE_BEFORE_OFFER = 10;
    static constexpr Announcement FIRST_OFFER = Announcement::SubscriptionEnd;

    static float GetPause(Announcement kind) { return kind >= FIRST_OFFER ? PAUSE_BEFORE_OFFER : PAUSE; }
    void ShowNext();

    std::array<Show, static_cast<size_t>(Announcement::Sale) + 1> m_waiting;
    float m_freeTime = 0;
};

}  // namespace wendlow
