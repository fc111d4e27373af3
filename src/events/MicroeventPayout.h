#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/scene/Routine.h"

namespace wendlow {

class MicroeventScheduleConfig;

// The prizes of leaderboards that have closed. Which one the player has won is known only once the backend has counted
// the last points and told the place. Until then the player's state notes that a prize is due; the note goes in the
// same save in which the letter with the prize comes. A schedule that today's calendar doesn't know waits: tomorrow's
// may know it again.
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
    // Whether this player was paid for the schedule already. It can seem to run again when the clock is set back.
    static bool IsClaimed(const MicroeventScheduleConfig& schedule);
    // Asks the backend until it answers.
    static Routine PayNext();

private:
    static const MicroeventScheduleConfig* GetNext();
    static void Pay(const MicroeventScheduleConfig& schedule, int position);
};

}  // namespace wendlow
