#include "leaderboards/LeaderboardModel.h"

#include "backend/PlayFabManager.h"
#include "engine/reflection/Register.h"
#include "social/profiles/DisplayNameHelper.h"

namespace wendlow {

WENDLOW_REGISTER(LeaderboardEntryModel)
WENDLOW_REGISTER(LeaderboardModel)

LeaderboardEntryModel::LeaderboardEntryModel(const CloudScriptLeaderboardEntry& entry)
    : playFabId(entry.PlayFabId),
      displayName(DisplayNameHelper::GetLeaderboardDisplayName(entry.DisplayName, entry.PlayFabId)),
      position(entry.StatValue > 0 ? entry.LeaderboardIndex + 1 : -1),
      score(entry.StatValue) {}

void LeaderboardModel::SetAroundPlayerEntries(const LeaderboardEntryModels& entries) {
    aroundPlayerEntries.clear();
    currentUserEntry = nullptr;
    const std::string& ownId = PlayFabManager::instance().playFabId;
    for (const auto& entry : entries) {
        if (entry->score <= 0)
            continue;
        aroundPlayerEntries.push_back(entry);
        if (entry->playFabId == ownId && (!currentUserEntry || entry->position < currentUserEntry->position))
            currentUserEntry = entry;
    }
}

float LeaderboardModel::GetPlayerLeaderboardPercentile() const {
    return playerLeaderboardTier && playerLeaderboardTier->size > 0
               ? static_cast<float>(playerLeaderboardTier->rank + 1) / static_cast<float>(playerLeaderboardTier->size)
               : 1;
}

}  // namespace wendlow
