#pragma once

#include <string>

#include "engine/scene/Routine.h"

// For routines that need what the backend knows of a board before they go on. Afterwards it stands in the board's
// model, if `isKnown`; otherwise the request has failed.
namespace wendlow::LeaderboardReading {

Routine ReadPosition(const std::string& board, bool& isKnown);
// Asks until the backend answers.
Routine AwaitPosition(const std::string& board, double retryPeriod);  // in real seconds
// Goes on once the backend has counted the score.
Routine SendScore(const std::string& board, double score);
// In which the player competes on this board.
Routine ReadLeague(const std::string& board, bool& isKnown);
// For a board that has closed: settles in which league the player competes next. Asking again changes nothing.
Routine SettleLeague(const std::string& board, bool& isKnown);

}  // namespace wendlow::LeaderboardReading
