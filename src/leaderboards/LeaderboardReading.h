#pragma once

#include <string>

#include "engine/scene/Routine.h"

// For routines that need what the backend knows of a board before they go on. Afterwards it stands in the board's
// model, if `isKnown`; otherwise the request has failed.
namespace wendlow::LeaderboardReading {

Routine ReadPosition(const std::string& board, bool& isKnown);
// For a board that has closed: the player plays the next one in the league that he has reached. Asking again changes
// nothing.
Routine SettleLeague(const std::string& board, bool& isKnown);

}  // namespace wendlow::LeaderboardReading
