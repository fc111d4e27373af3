#pragma once

#include <string>

#include "board/GameboardOptions.h"
#include "engine/base/Event.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/widgets/Doober.h"

namespace wendlow {

class Animator;
class BaseProgressBarBehaviour;
class BaseScreen;
class HUDResourcePanel;
class HintsArrowsPanel;

// The upper half of the HUD: what the player has, and how far he is on the way to the next prestige level.
// Stand-in: the list of quests, the prestige itself, the cycles and the buttons of live features come with them.
class GameboardTopPanel : public BaseBehaviour, public IDooberTarget {
public:
    static inline Event<> onSettingsClicked;

    OptionalRef<SceneObject> questHUDContainer;
    OptionalRef<SceneObject> prestigeInfoContainer;
    Ref<HUDResourcePanel> trackedResourceContainer;
    Ref<HUDResourcePanel> premiumResourceContainer;
    Ref<HUDResourcePanel> secondaryResourceContainer;
    OptionalRef<HintsArrowsPanel> hintsArrowsPanel;
    OptionalRef<SceneObject> gameboardBannersPanel;    // where offers are advertised
    OptionalRef<SceneObject> gameboardBannerTemplate;  // what advertises them

    void Populate(const GameboardOptions& newOptions);
    void PlayLevelUpAnimation();
    void RefreshPoints();
    void RefreshQuests(bool forceRepopulateTrophyCells);
    void RefreshPrestigeUI();
    void OnSettingsClicked();
    const SceneObject* TryGetDooberTarget(std::string_view dooberName) const override;
    // In percent; empty without a goal.
    static std::string FormatProgressBarText(const BaseProgressBarBehaviour& bar);

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(GameboardTopPanel, (BaseBehaviour),
                     (questHUDContainer, prestigeInfoContainer, trackedResourceContainer, premiumResourceContainer,
                      secondaryResourceContainer, hintsArrowsPanel, gameboardBannersPanel,
                      gameboardBannerTemplate, seasonNumberText, seasonPlaqueImage,
                      levelUpAnimator, prestigeInfoText, productionBonusText, achievedQuestsProgressBar,
                      claimedQuestsProgressBar, settingsButton, mapButton))

    void OnResourceAmountModified(std::string_view resourceName);
    void OnScreenLoaded(const BaseScreen& screen);
    void PopulateQuestBar(BaseProgressBarBehaviour* bar) const;

    OptionalRef<Label> seasonNumberText;  // the prestige level
    OptionalRef<Image> seasonPlaqueImage;
    OptionalRef<Animator> levelUpAnimator;
    OptionalRef<Label> prestigeInfoText;
    OptionalRef<Label> productionBonusText;
    OptionalRef<BaseProgressBarBehaviour> achievedQuestsProgressBar;
    OptionalRef<BaseProgressBarBehaviour> claimedQuestsProgressBar;
    Ref<Button> settingsButton;
    OptionalRef<SceneObject> mapButton;

    GameboardOptions m_options;
    std::string m_resourceTrackedName;
};

}  // namespace wendlow
