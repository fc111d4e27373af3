#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "backend/LeaderboardRecords.h"
#include "core/state/BaseModel.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

// One player's row.
class LeaderboardEntryModel : public BaseModel, public ICellData {
public:
    std::string playFabId;
    std::string displayName;  // to be shown
    int position = -1;        // from 1; -1 without a score
    double score = 0;         // as the backend ranks it

    LeaderboardEntryModel() = default;
    explicit LeaderboardEntryModel(const CloudScriptLeaderboardEntry& entry);
    std::string GetId() const override { return playFabId; }

    WENDLOW_DESCRIBE(LeaderboardEntryModel, (BaseModel), (playFabId, displayName, position, score))
};
using LeaderboardEntryModels = std::vector<std::shared_ptr<LeaderboardEntryModel>>;

// All that is known of one board.
class LeaderboardModel : public BaseModel {
public:
    std::string name;
    LeaderboardEntryModels globalEntries;
    LeaderboardEntryModels aroundPlayerEntries;               // with a score
    std::shared_ptr<LeaderboardEntryModel> currentUserEntry;  // of them; null: the player isn't on the board
    LeaderboardEntryModels topTierEntries;
    std::optional<CloudScriptPlayerLeaderboardTierData> playerLeaderboardTier;

    void SetAroundPlayerEntries(const LeaderboardEntryModels& entries);
    // -1 when nothing is known.
    int GetPlayerLeaderboardTier() const { return playerLeaderboardTier ? playerLeaderboardTier->tier : -1; }
    int GetPlayerLeaderboardRank() const { return playerLeaderboardTier ? playerLeaderboardTier->rank : -1; }
    int GetPlayerLeaderboardSize() const { return playerLeaderboardTier ? playerLeaderboardTier->size : -1; }
    float GetPlayerLeaderboardPercentile() const;

    WENDLOW_DESCRIBE(LeaderboardModel, (BaseModel), (name))
};

}  // namespace wendlow
