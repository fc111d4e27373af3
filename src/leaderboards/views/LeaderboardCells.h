#pragma once

#include "engine/ui/OptionalRef.h"
#include "leaderboards/LeaderboardModel.h"
#include "rewards/IReward.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class ProgressionLeaderboardTierConfig;

// The first three places have medals; they and all others have plates.
class LeaderboardPictures {
public:
    static constexpr int MEDALS = 3;

    static const Sprite* GetMedal(int position);  // null without one
    static const Sprite* GetPlate(int position);
};

struct LeaderboardEntryCellOptions : ICellData {
    std::shared_ptr<const LeaderboardEntryModel> leaderboardEntry;  // null: the gap between the leaders and the player
    double score = 0;                                               // as the player counts it
    const Sprite* scoreIcon = nullptr;

    std::string GetId() const override { return leaderboardEntry ? leaderboardEntry->playFabId : std::string(); }
    // The player's own row, with or without a place.
    static std::shared_ptr<LeaderboardEntryCellOptions> MakeOwn(const std::string& leaderboardName, double score,
                                                                const Sprite* scoreIcon);
};

// A player on a leaderboard.
// Stand-in: players have no plates and plaques of their own yet.
class ProgressionLeaderboardEntryCell : public BaseCell<LeaderboardEntryCellOptions> {
public:
    using Options = LeaderboardEntryCellOptions;

    void Populate(std::shared_ptr<Options> options) override;

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardEntryCell, (Cell),
                     (rowPanel, spacer, namePlateImage, plaqueIconImage, positionText, nameText, scoreIcon, scoreText,
                      glowingFrame))

    Ref<SceneObject> rowPanel;
    OptionalRef<SceneObject> spacer;
    Ref<Image> namePlateImage;
    Ref<Image> plaqueIconImage;
    Ref<Label> positionText;
    Ref<Label> nameText;
    Ref<Image> scoreIcon;
    Ref<Label> scoreText;
    OptionalRef<SceneObject> glowingFrame;
};

struct ProgressionLeaderboardTierCellData : ICellData {
    const ProgressionLeaderboardTierConfig* tier = nullptr;
    bool isOwn = false;  // the player stands there

    std::string GetId() const override { return {}; }
};

// What a stretch of places wins.
class ProgressionLeaderboardTierCell : public BaseCell<ProgressionLeaderboardTierCellData> {
public:
    using CellData = ProgressionLeaderboardTierCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;

private:
    WENDLOW_DESCRIBE(ProgressionLeaderboardTierCell, (Cell),
                     (background, rewardIcon, extraRewardIcon, extraRewardText, label, description, ownFrame))

    Ref<Image> background;
    Ref<Image> rewardIcon;
    Ref<Image> extraRewardIcon;
    Ref<Label> extraRewardText;
    Ref<Label> label;
    Ref<Label> description;
    OptionalRef<SceneObject> ownFrame;
};

class ProgressionLeaderboardTierCellLayout
    : public BaseCellLayout<ProgressionLeaderboardTierCell, ProgressionLeaderboardTierCellData> {
    WENDLOW_DESCRIBE(ProgressionLeaderboardTierCellLayout, (CellLayout), ())
};

}  // namespace wendlow
