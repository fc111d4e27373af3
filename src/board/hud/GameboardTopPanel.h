#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>

#include "board/hud/FeatureButtonsPanel.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

class Animator;
class BaseProgressBarBehaviour;
class BaseScreen;
class HUDResourcePanel;
class HintsArrowsPanel;
class IconAndAmountBehaviour;
class MilestoneProgressionMarkCellLayout;
class NextDistrictWidget;
class TrophyCellLayout;

// The upper half of the HUD: what the player has, the quests, and how far they have brought the player toward the next
// prestige level. A view may leave out any part.
class GameboardTopPanel : public FeatureButtonsPanel, public IDooberTarget {
public:
    // Rewards need a while to fly to their counters.
    static constexpr float TRACKED_RESOURCE_TWEEN_DELAY_TIME = 0;
    static constexpr float PREMIUM_RESOURCE_TWEEN_DELAY_TIME = 2;
    static constexpr float SECONDARY_RESOURCE_TWEEN_DELAY_TIME = 2;

    static inline Event<> onCycleClicked;

    OptionalRef<SceneObject> questHUDContainer;
    OptionalRef<SceneObject> prestigeInfoContainer;
    OptionalRef<HUDResourcePanel> trackedResourceContainer;
    OptionalRef<HUDResourcePanel> premiumResourceContainer;
    OptionalRef<HUDResourcePanel> secondaryResourceContainer;
    OptionalRef<HintsArrowsPanel> hintsArrowsPanel;
    OptionalRef<TrophyCellLayout> questTrophyCellLayout;
    OptionalRef<SceneObject> prestigeTutorialPointerTarget;
    OptionalRef<SceneObject> gameboardBannersPanel;    // where offers are advertised
    OptionalRef<SceneObject> gameboardBannerTemplate;  // what advertises them
    Ref<NextDistrictWidget> activeNextDistrictWidget;

    void Populate(const GameboardOptions& newOptions);
    void PlayLevelUpAnimation();
    void RefreshPoints();
    void RefreshQuests(bool forceRepopulateTrophyCells);
    void RefreshPrestigeUI();
    void RefreshCycleTimer();

    const SceneObject* TryGetDooberTarget(std::string_view dooberName) const override;
    // In percent; empty without a goal.
    static std::string FormatProgressBarText(const BaseProgressBarBehaviour& bar);

    void OnPrestigeLevelUpClick();
    void DisplayPrestigeDialog();
    static void OnPrestigeDialogAcceptButtonClick();
    void DisplaySoftWallInfoDialog();
    void OnCycleClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GameboardTopPanel, (FeatureButtonsPanel),
                     (questHUDContainer, prestigeInfoContainer, trackedResourceContainer, premiumResourceContainer,
                      secondaryResourceContainer, hintsArrowsPanel, questTrophyCellLayout,
                      prestigeTutorialPointerTarget, gameboardBannersPanel, gameboardBannerTemplate, seasonNumberText,
                      prestigeButton, prestigeInfoText, prestigeProgressMarker, prestigeMilestoneMarksPanel,
                      seasonPlaqueImage, seasonIconContainer, seasonIcon, districtIcon, nextSeasonIconContainer,
                      nextSeasonIcon, nextDistrictIcon, nextSeasonAnimator, levelUpAnimator, nextDistrictWidgetLarge,
                      nextDistrictWidgetMedium, nextDistrictWidgetSmall, achievedQuestsProgressBar,
                      claimedQuestsProgressBar, questHUDFrame, questHUDFrameDressingContainer, questProgressFrame,
                      questsContainer, cycleTimerText, cycleIcon, softWallInfoButton, leaderboardButton,
                      softWallStatsContainer, productionBonusText, softWallResourceContainer, softWallHUDBackground))

    void RefreshEverySecond() override;
    void OnResourceAmountModified(std::string_view resourceName);
    void OnScreenLoadedEvent(const BaseScreen& screen);
    void OnActiveScreenUnload();

    void PopulateQuestBar(BaseProgressBarBehaviour* bar) const;
    void PopulateQuestFrame();
    void PopulateCounters();
    void PopulateSeasons();
    void PopulateCycles();
    void RefreshQuestCells(bool forceRepopulate);
    void RefreshNextDistrictWidget(bool ready);
    static void DisplayEventCompleteAlert();
    // What a quest gave, once the player has seen it.
    Routine FlyToCounters(Rewards granted);
    // Called when a dialog opens that tells what the village has earned.
    Routine FlyWhenTold(OrderedMap<std::string, double> earnings);
    std::array<HUDResourcePanel*, 3> GetCounters() const;  // null for one that isn't there
    bool IsReadyForPrestige() const;

    // Prestige
    OptionalRef<Label> seasonNumberText;  // the prestige level
    OptionalRef<Button> prestigeButton;
    OptionalRef<Label> prestigeInfoText;
    OptionalRef<SceneObject> prestigeProgressMarker;
    OptionalRef<MilestoneProgressionMarkCellLayout> prestigeMilestoneMarksPanel;
    OptionalRef<Image> seasonPlaqueImage;
    OptionalRef<SceneObject> seasonIconContainer;
    OptionalRef<Image> seasonIcon;
    OptionalRef<Image> districtIcon;
    OptionalRef<SceneObject> nextSeasonIconContainer;
    OptionalRef<Image> nextSeasonIcon;
    OptionalRef<Image> nextDistrictIcon;
    OptionalRef<Animator> nextSeasonAnimator;
    OptionalRef<Animator> levelUpAnimator;
    // One of these three is shown, by how much room the quests leave.
    OptionalRef<NextDistrictWidget> nextDistrictWidgetLarge;
    OptionalRef<NextDistrictWidget> nextDistrictWidgetMedium;
    OptionalRef<NextDistrictWidget> nextDistrictWidgetSmall;

    // Quests
    OptionalRef<BaseProgressBarBehaviour> achievedQuestsProgressBar;
    OptionalRef<BaseProgressBarBehaviour> claimedQuestsProgressBar;
    OptionalRef<Image> questHUDFrame;
    OptionalRef<SceneObject> questHUDFrameDressingContainer;
    OptionalRef<Image> questProgressFrame;
    OptionalRef<SceneObject> questsContainer;

    // Cycles and soft walls
    OptionalRef<Label> cycleTimerText;
    OptionalRef<Image> cycleIcon;
    OptionalRef<Button> softWallInfoButton;
    OptionalRef<Button> leaderboardButton;
    OptionalRef<SceneObject> softWallStatsContainer;
    OptionalRef<Label> productionBonusText;
    OptionalRef<IconAndAmountBehaviour> softWallResourceContainer;
    OptionalRef<SceneObject> softWallHUDBackground;

    GameboardOptions m_options;
    bool m_populated = false;
    std::string m_resourceTrackedName;
    Ref<NextDistrictWidget> m_nextDistrictTemplate;  // of the active widget
};

}  // namespace wendlow
