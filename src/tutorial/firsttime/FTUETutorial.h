#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "tutorial/PointerGuidedNarratorTutorial.h"

namespace wendlow {

class BaseInvestmentLocator;
class BaseScreen;
class FTUETutorialStep;
class Gameboard;
class GameboardPanel;
class TopHUDPanel;

class FTUETutorialConfig : public TutorialConfig {
public:
    std::vector<std::string> stepTutorialNames;  // in the order in which they are taught

    WENDLOW_DESCRIBE(FTUETutorialConfig, (TutorialConfig), (stepTutorialNames))
};

// Leads a player through its steps, one after the other. Which are done is remembered for each, so that it goes on
// where it was. It ends when all are done.
//
// Several times a second it looks where the player stands: it ends steps that are done, lets the active ones speak and
// point, and shows as much of the HUD as has been explained.
class FTUETutorial : public PointerGuidedNarratorTutorial {
public:
    std::vector<Ref<FTUETutorialStep>> activeSteps;

    Routine Initialize() override;
    void OnFinished(bool track) override;
    bool CheckCanInitialize() const override { return true; }
    bool CheckIsFinished() override;
    SceneObject* GetNavPointerTarget() override;
    void RefreshNavPointer() override;

    virtual void ActivateStep(FTUETutorialStep* step);
    void ForceRefreshPointer() { RefreshNavPointer(); }
    // Any tutorial of the game.
    virtual void OnFinishTutorial(BaseTutorial& tutorial);
    virtual void FinishTutorial() { OnFinished(true); }
    virtual void OnNarratorStepComplete(FTUETutorialStep& step, int narratorStep);

    // The board has moved below the hand.
    void OnScrollRectChanged();

    // How many quests the board shows meanwhile.
    virtual int GetQuestCellLimit() const { return 1; }
    static void RefreshQuests();
    void TrackTutorialStep(std::string_view trackingStep);

    void OnCreated() override;
    void OnDestroyed() override;

protected:
    const FTUETutorialConfig* GetConfig() const;
    // Whether the player has learnt it, or never will.
    static bool IsLearnt(std::string_view tutorialName);
    bool IsStepActive(std::string_view name) const;
    static FTUETutorialStep* GetRunningStep(std::string_view name);

    // Shows and hides parts of the HUD as the lesson wants them; called again and again.
    virtual void ArrangeHUD() {}
    static TopHUDPanel* GetTopHUD();
    static int CountDisplayedQuests();
    // On a screen the bar always shows, for it leads back.
    static void ShowNavigationBar(bool show);
    static void ShowWholeHUD();
    // The automation buttons of these investments alone.
    void ShowAutomationButtons(const std::vector<std::string_view>& investmentNames) {
        HideAutomation(&investmentNames);
    }
    void ShowAllAutomationButtons() { HideAutomation(nullptr); }

private:
    WENDLOW_DESCRIBE(FTUETutorial, (PointerGuidedNarratorTutorial), ())

    struct AutomationButton {
        std::string investmentName;
        Ref<BaseInvestmentLocator> locator;
        bool isHidden = false;  // by this tutorial
    };

    void AddConcurrentActiveSteps(const FTUETutorialStep& activeStep);
    void ActivateNextStep();
    void EndPassedSteps();
    void HideAutomation(const std::vector<std::string_view>* exceptFor);
    void FindAutomationButtons(const Gameboard& board);

    std::vector<int> m_trackedSteps;
    Ref<Gameboard> m_board;  // whose automation buttons are known
    std::vector<AutomationButton> m_automationButtons;
    bool m_isStarting = false;
};

}  // namespace wendlow
