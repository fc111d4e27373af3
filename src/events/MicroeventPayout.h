#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Routine.h"

namespace wendlow {

class MicroeventScheduleConfig;

// The prizes of leaderboards that have closed. Which one the player has won is known only once the backend has counted
// his last points and told his place. Until then it is noted with him that he is to be paid; the note goes in the same
// save in which the letter with the prize comes. What the calendar doesn't know today may be known tomorrow, and waits.
class MicroeventPayout {
public:
    static constexpr std::string_view UNPAID_TAG = "Microevent_Unpaid";
    static constexpr std::string_view CLAIMED_TAG = "Microevent_Claimed";
    static constexpr size_t MAX_CLAIMED = 30;   // the latest
    static constexpr double RETRY_PERIOD = 10;  // real seconds

    // The board, and the player's place on it; 0 for none.
    static inline Event<const std::string&, int> decidedEvent;

    static void Add(const MicroeventScheduleConfig& schedule, int score);
    static bool IsPending() { return GetNext() != nullptr; }
    // Whether it has ended for this player already, and his clock was set back since.
    static bool IsClaimed(const MicroeventScheduleConfig& schedule);
    // Asks the backend until it answers.
    static Routine PayNext();

private:
    static const MicroeventScheduleConfig* GetNext();
    static void Pay(const MicroeventScheduleConfig& schedule, int position);
};

}  // namespace wendlow
