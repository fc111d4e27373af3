#pragma once

#include <memory>

#include "core/GameMode.h"
#include "engine/ui/OptionalRef.h"
#include "progression/trophies/ITrophyConfig.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class RewardCell;
class RewardCellLayout;

class TrophyTierCellData : public ICellData {
public:
    std::shared_ptr<ITrophyConfig> trophyConfig;
    int tier = 0;
    GameMode gameMode = GameMode::None;
    bool allTiersComplete = false;

    std::string GetId() const override { return {}; }
};

// One tier of a trophy with what it pays: reached, the next one, or still to come.
class TrophyTierCell : public BaseCell<TrophyTierCellData>, public IComparableCell {
public:
    using CellData = TrophyTierCellData;
    static constexpr Color COLOR_TRANSPARENT{0, 0, 0, 0};

    std::shared_ptr<ITrophyConfig> trophyConfig;
    int tier = 0;
    GameMode gameMode = GameMode::None;
    Rewards rewards;
    Rewards eventPassRewards;
    bool isAchieved = false;
    bool isCurrent = false;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;
    // Below 0 when this cell comes first.
    virtual int CompareTo(const Cell& other) const;
    bool ComesBefore(const Cell& other) const final { return CompareTo(other) < 0; }

private:
    WENDLOW_DESCRIBE(TrophyTierCell, (Cell),
                     (cellNumberText, trophyDesc, rewardCellText, eventPassRewardCellText, statusText, completedText,
                      allMilestonesCompletedText, nextMilestoneText, cellNumberBackground, completedCheckmark,
                      overlayBackground, cellNumberBackgroundIronSprite, cellNumberBackgroundBlueSprite,
                      cellNumberBackgroundGoldSprite, cellNumberBackgroundMoreGrayColor, rewardCellLayout,
                      eventPassRewardCellLayout))

    void ShowAllComplete();
    void ShowRewards();
    void SetNumberBackground(const std::string& spriteName, Color color);

    OptionalRef<Label> cellNumberText;
    OptionalRef<Label> trophyDesc;
    OptionalRef<Label> rewardCellText;
    OptionalRef<Label> eventPassRewardCellText;
    OptionalRef<Label> statusText;
    OptionalRef<Label> completedText;
    OptionalRef<Label> allMilestonesCompletedText;
    OptionalRef<Label> nextMilestoneText;
    OptionalRef<Image> cellNumberBackground;
    OptionalRef<Image> completedCheckmark;
    OptionalRef<Image> overlayBackground;
    std::string cellNumberBackgroundIronSprite;
    std::string cellNumberBackgroundBlueSprite;
    std::string cellNumberBackgroundGoldSprite;
    Color cellNumberBackgroundMoreGrayColor{190, 190, 190, 255};
    OptionalRef<RewardCellLayout> rewardCellLayout;
    OptionalRef<RewardCellLayout> eventPassRewardCellLayout;
};

class TrophyTierCellLayout : public BaseCellLayout<TrophyTierCell, TrophyTierCellData> {
private:
    WENDLOW_DESCRIBE(TrophyTierCellLayout, (CellLayout), ())
};

// A milestone's reward beside that of the event pass, which may be missing.
class TrophyPreviewCellData : public ICellData {
public:
    TrophyPreviewCellData(std::shared_ptr<IReward> reward, std::shared_ptr<IReward> rewardEventPass)
        : Reward(std::move(reward)), RewardEventPass(std::move(rewardEventPass)) {}

    std::shared_ptr<IReward> Reward;
    std::shared_ptr<IReward> RewardEventPass;

    std::string GetId() const override { return Reward ? Reward->GetId() : std::string(); }
};

class TrophyPreviewCell : public BaseCell<TrophyPreviewCellData> {
public:
    void Populate(std::shared_ptr<TrophyPreviewCellData> cellData) override;

private:
    WENDLOW_DESCRIBE(TrophyPreviewCell, (Cell), (rewardCell, rewardEventPassCell, amountText))

    OptionalRef<RewardCell> rewardCell;
    OptionalRef<RewardCell> rewardEventPassCell;
    OptionalRef<Label> amountText;
};

class TrophyPreviewCellLayout : public BaseCellLayout<TrophyPreviewCell, TrophyPreviewCellData> {
private:
    WENDLOW_DESCRIBE(TrophyPreviewCellLayout, (CellLayout), ())
};

}  // namespace wendlow
