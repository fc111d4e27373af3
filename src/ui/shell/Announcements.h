#pragma once

#include <array>
#include <functional>

namespace wendlow {

// Everything that interrupts the player without having been asked for, in the order in which it is shown.
enum class Announcement {
    NewCycle,
    WelcomeBack,
    NewWorker,
    FestivalEnd,
    EventEnd,
    NewDress,
    NewEvent,
    Rating,
    News,
    Gift,
    Calendar,
    SubscriptionEnd,
    Sale
};

// Keeps announcements until the player is free, and then shows one after the other. Of gift, calendar and sale a visit
// brings one; the others wait for the next. There is no sale where something was taught.
class Announcements {
public:
    // Opens its dialog; false when there is nothing to show after all.
    using Show = std::function<bool()>;

    // Of each kind one waits; a newer one takes its place.
    void Add(Announcement kind, Show show) { m_waiting[static_cast<size_t>(kind)] = std::move(show); }
    // Offers hold up nobody: they come after the lessons.
    bool IsEmpty() const;
    void Clear() { m_waiting = {}; }
    // The player has come back, or has settled in a new village.
    void BeginVisit() {
        m_isGreeted = m_isTaught = false;
        m_freeTime = 0;
    }
    // Called in every frame.
    void Update(bool isPlayerFree, bool isTouched, bool isTaught, float deltaTime);

private:
    // Leaves room for a dialog that follows the one that has just closed.
    static constexpr float PAUSE = 0.2f;
    // Seconds of undisturbed play before an offer, after the player has come back or closed a dialog.
    static constexpr float PAUSE_BEFORE_OFFER = 10;
    // Whoever taps on a price of the board would tap on in the offer.
    static constexpr float PAUSE_AFTER_TOUCH = 1.5f;
    static constexpr Announcement FIRST_OFFER = Announcement::SubscriptionEnd;

    bool IsTimeFor(Announcement kind) const;
    bool MayCome(Announcement kind) const;
    void ShowNext();

    std::array<Show, static_cast<size_t>(Announcement::Sale) + 1> m_waiting;
    float m_freeTime = 0;
    float m_untouchedTime = 0;
    bool m_isGreeted = false;
    bool m_isTaught = false;
};

}  // namespace wendlow
