#pragma once

namespace wendlow {

// What the marker over a building shows.
enum class WorkerQuestState { deactivated, readyToStart, started, readyToClaim, bonusProduction };

}  // namespace wendlow
