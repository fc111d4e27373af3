#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/ui/OptionalRef.h"
#include "progression/trophies/ITrophyConfig.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class BaseProgressBarBehaviour;
class RewardCellLayout;

// One trophy, daily task or quest: what it asks, how far the player is, and what its next tier pays. A view may leave
// out any part. It is hidden once everything is claimed.
class TrophyCell : public BaseCell<ITrophyConfig>, public IComparableCell {
public:
    std::shared_ptr<ITrophyConfig> trophyConfig;
    bool areAllRewardsClaimed = false;
    bool hasUnclaimedRewards = false;
    bool isCompleted = false;
    bool isIncompleteSecret = false;
    bool isIncompleteQuest = false;
    int activeTier = 0;  // the next one to claim, or the last; 0 before the first refresh
    std::shared_ptr<IObjective> activeObjective;
    std::string description;
    Rewards rewards;
    OptionalRef<SceneObject> tutorialPointerTarget;

    void Populate(std::shared_ptr<ITrophyConfig> config) override;
    void Refresh() override;
    // Below 0 when this cell comes first.
    virtual int CompareTo(const Cell& other) const;
    bool ComesBefore(const Cell& other) const final { return CompareTo(other) < 0; }

    void OnCollectClick();
    std::string QuestTextFormater(const BaseProgressBarBehaviour& bar) const;

private:
    WENDLOW_DESCRIBE(TrophyCell, (Cell),
                     (trophyIcon, trophyName, trophyDesc, trophyTier, trophyInstructions, progressBar, collectButton,
                      collectImage, collectAmount, completedCheckmark, rewardCellLayout, tutorialPointerTarget))

    bool IsQuest() const;
    void PopulateQuest();
    void RefreshInformation();
    void RefreshRewards();
    void RefreshProgressBar();
    double GetAmount() const;
    void RefreshCollect();
    void ShowCollect(bool button, bool canCollect, const IReward* reward, bool checkmark);

    OptionalRef<Image> trophyIcon;
    OptionalRef<Label> trophyName;
    OptionalRef<Label> trophyDesc;
    OptionalRef<Label> trophyTier;
    OptionalRef<Label> trophyInstructions;  // how a quest is done
    OptionalRef<BaseProgressBarBehaviour> progressBar;
    OptionalRef<Button> collectButton;
    OptionalRef<Image> collectImage;
    OptionalRef<Label> collectAmount;
    OptionalRef<SceneObject> completedCheckmark;
    OptionalRef<RewardCellLayout> rewardCellLayout;
};

class TrophyCellLayout : public BaseCellLayout<TrophyCell, ITrophyConfig> {
public:
    // In place of that of the view file.
    void SetCellTemplate(TrophyCell* cell) { m_cellTemplate = cell; }

private:
    WENDLOW_DESCRIBE(TrophyCellLayout, (CellLayout), ())
    Cell* GetCellTemplate(const ITrophyConfig& config) const override;

    Ref<TrophyCell> m_cellTemplate;
};

}  // namespace wendlow
