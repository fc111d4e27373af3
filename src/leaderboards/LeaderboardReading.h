#pragma once

#include <string>

#include "engine/scene/Routine.h"

// For routines that need what the backend knows of a board before they go on. Afterwards it stands in the board's
// model, if `isKnown`; otherwise the request has failed.
namespace wendlow::LeaderboardReading {

Routine ReadPosition(const std::string& board, bool& isKnown);
Routine ReadLeague(const std::string& board, bool& isKnown);

}  // namespace wendlow::LeaderboardReading
