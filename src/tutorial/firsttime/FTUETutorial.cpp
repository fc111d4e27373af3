#include "tutorial/firsttime/FTUETutorial.h"

#include <algorithm>

#include "backend/analytics/AnalyticsHelper.h"
#include "board/Gameboard.h"
#include "board/GameboardPanel.h"
#include "board/hud/GameboardTopPanel.h"
#include "board/locators/BaseInvestmentLocator.h"
#include "board/widgets/InvestmentAutomationButtonContainer.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/trophies/TrophyManager.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/firsttime/FTUETutorialStep.h"
#include "ui/navigation/TopHUDPanel.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(FTUETutorialConfig)
WENDLOW_REGISTER(FTUETutorial)

const FTUETutorialConfig* FTUETutorial::GetConfig() const {
    return dynamic_cast<const FTUETutorialConfig*>(config());
}

bool FTUETutorial::IsLearnt(std::string_view tutorialName) {
    return TutorialManager::instance().IsFinishedOrMissing(tutorialName);
}

FTUETutorialStep* FTUETutorial::GetRunningStep(std::string_view name) {
    return dynamic_cast<FTUETutorialStep*>(TutorialManager::instance().GetActiveTutorial(name));
}

bool FTUETutorial::IsStepActive(std::string_view name) const {
    return std::ranges::any_of(
        activeSteps, [name](const Ref<FTUETutorialStep>& step) { return step && step->config()->name == name; });
}

void FTUETutorial::OnCreated() {
    connections += TutorialManager::onFinishTutorialEvent.Subscribe(
        [this](BaseTutorial& tutorial) { OnFinishTutorial(tutorial); });
}

// --- Steps ---

Routine FTUETutorial::Initialize() {
    m_isStarting = true;
    if (const FTUETutorialConfig* tutorial = GetConfig())
        for (const std::string& name : tutorial->stepTutorialNames) {
            TutorialManager::instance().TryTriggerTutorial(name);
            if (FTUETutorialStep* step = GetRunningStep(name))
                step->SetParentTutorial(this);
        }
    EndPassedSteps();
    m_isStarting = false;
    ActivateNextStep();
    if (CheckIsFinished()) {
        OnFinished(true);
        co_return;
    }
    RefreshQuests();
    co_await PointerGuidedNarratorTutorial::Initialize();
}

void FTUETutorial::ActivateNextStep() {
    const FTUETutorialConfig* const tutorial = GetConfig();
    if (!tutorial)
        return;
    for (const std::string& name : tutorial->stepTutorialNames)
        if (FTUETutorialStep* step = GetRunningStep(name)) {
            activeSteps.emplace_back(step);
            return ActivateStep(step);
        }
}

void FTUETutorial::ActivateStep(FTUETutorialStep* step) {
    if (step) {
        AddConcurrentActiveSteps(*step);
        step->OnStepActivate();
    }
    ForceRefreshPointer();
}

void FTUETutorial::AddConcurrentActiveSteps(const FTUETutorialStep& activeStep) {
    const auto* stepConfig = dynamic_cast<const FTUETutorialStepConfig*>(activeStep.config());
    if (!stepConfig)
        return;
    for (const std::string& name : stepConfig->concurrentTutorialNames)
        if (FTUETutorialStep* step = GetRunningStep(name); step && !IsStepActive(name)) {
            activeSteps.emplace_back(step);
            ActivateStep(step);
        }
}

void FTUETutorial::EndPassedSteps() {
    const FTUETutorialConfig* const tutorial = GetConfig();
    if (!tutorial)
        return;
    const Ref<FTUETutorial> self(this);
    for (const std::string& name : tutorial->stepTutorialNames) {
        FTUETutorialStep* const step = GetRunningStep(name);
        if (step && !step->IsInescapable() && step->CheckIsFinished())
            step->FinishThisStep();
        if (!self)
            return;
    }
}

void FTUETutorial::OnFinishTutorial(BaseTutorial& tutorial) {
    auto* const step = dynamic_cast<FTUETutorialStep*>(&tutorial);
    if (!step)
        return;
    std::erase_if(activeSteps, [step](const Ref<FTUETutorialStep>& active) { return !active || active == step; });
    if (const auto* stepConfig = dynamic_cast<const FTUETutorialStepConfig*>(step->config());
        stepConfig && !stepConfig->onFinishTrackingStep.empty())
        TrackTutorialStep(stepConfig->onFinishTrackingStep);
    if (activeSteps.empty() && !m_isStarting)
        ActivateNextStep();
}

// A step whose conditions fail has its chance when the tutorial starts again.
bool FTUETutorial::CheckIsFinished() {
    const FTUETutorialConfig* const tutorial = GetConfig();
    return !m_isStarting && activeSteps.empty() && tutorial &&
           std::ranges::all_of(tutorial->stepTutorialNames, IsLearnt);
}

void FTUETutorial::OnNarratorStepComplete(FTUETutorialStep& step, int narratorStep) {
    if (const std::string trackingStep = step.GetNarratorTrackingStep(narratorStep); !trackingStep.empty())
        TrackTutorialStep(trackingStep);
}

void FTUETutorial::TrackTutorialStep(std::string_view trackingStep) {
    const TutorialsConfig* const tutorials = TutorialManager::instance().config();
    if (!tutorials)
        return;
    const auto found = std::ranges::find(tutorials->ftueTrackingSteps, trackingStep);
    const int number = found == tutorials->ftueTrackingSteps.end()
                           ? -1
                           : static_cast<int>(found - tutorials->ftueTrackingSteps.begin()) + 1;
    if (std::ranges::count(m_trackedSteps, number) > 0)
        return Log::Warning(
            "Warning: tracking step not found for active FTUETutorialStep, see TutorialManager active steps for info.");
    m_trackedSteps.push_back(number);
    AnalyticsHelper::TrackTutorialEvent("FTUE", trackingStep, number, trackingStep == tutorials->finalTrackingStep);
}

// --- Pointers ---

SceneObject* FTUETutorial::GetNavPointerTarget() {
    return activeSteps.empty() || !activeSteps.back() ? nullptr : activeSteps.back()->GetNavPointerTarget();
}

void FTUETutorial::RefreshNavPointer() {
    const Ref<FTUETutorial> self(this);
    if (initialized)
        EndPassedSteps();
    if (!self || GetObject().IsDestroyed())
        return;
    ArrangeHUD();
    const std::vector<Ref<FTUETutorialStep>> steps = activeSteps;
    for (const Ref<FTUETutorialStep>& step : steps) {
        if (!step)
            continue;
        step->Speak();
        step->RefreshNavPointer();
    }
    OnScrollRectChanged();
}

void FTUETutorial::OnScrollRectChanged() {
    for (const Ref<FTUETutorialStep>& step : activeSteps)
        if (step)
            step->PlaceScrollPointer();
}

// --- The HUD ---

void FTUETutorial::OnFinished(bool track) {
    PointerGuidedNarratorTutorial::OnFinished(track);
    RefreshQuests();  // there may be more of them now
}

int FTUETutorial::CountDisplayedQuests() {
    return static_cast<int>(PrestigeManager::instance().GetCurrentlyDisplayedQuests().size());
}

TopHUDPanel* FTUETutorial::GetTopHUD() {
    const GameboardPanel* const board = ViewManager::exists() ? ViewManager::instance().GetGameboardPanel() : nullptr;
    return board ? board->topHUDPanel.Get() : nullptr;
}

void FTUETutorial::RefreshQuests() {
    TrophyManager::instance().UpdateCurrentlyDisplayedQuests();
    if (const TopHUDPanel* hud = GetTopHUD(); hud && hud->topPanelInstance)
        hud->topPanelInstance->RefreshQuests(false);
}

void FTUETutorial::ShowNavigationBar(bool show) {
    if (!ViewManager::exists())
        return;
    const ViewManager& views = ViewManager::instance();
    const BaseScreen* const screen = views.activeScreen() ? views.activeScreen() : views.pendingActiveScreen();
    const bool isWayBack = screen && ClassName(*screen) != "MoreScreen";  // the menu has a close button
    if (GameboardPanel* board = views.GetGameboardPanel())
        board->SetBottomHUDActive(show || isWayBack);
}

void FTUETutorial::ShowWholeHUD() {
    ShowNavigationBar(true);
    if (TopHUDPanel* hud = GetTopHUD()) {
        hud->SetQuestHUDHidden(false);
        hud->SetTrackedResourceContainerHidden(false);
        hud->SetSecondaryResourceContainerHidden(false);
        hud->SetPremiumResourceContainer(false);
        hud->SetPrestigeLevelContainerHidden(false);
    }
}

void FTUETutorial::FindAutomationButtons(const Gameboard& board) {
    m_automationButtons.clear();
    for (const auto& [name, locator] : board.investmentLocatorsByInvestmentName)
        m_automationButtons.push_back({name, locator});
}

// Buildings hide their buttons, too, while they are built; so only what was hidden here is shown again.
void FTUETutorial::HideAutomation(const std::vector<std::string_view>* exceptFor) {
    Gameboard* const board = ViewManager::exists() ? ViewManager::instance().GetGameboard() : nullptr;
    if (!board)
        return;
    if (board != m_board) {
        m_board = board;
        FindAutomationButtons(*board);
    }
    for (AutomationButton& button : m_automationButtons) {
        if (!button.locator)
            continue;
        const bool isHidden = exceptFor && std::ranges::count(*exceptFor, button.investmentName) == 0;
        for (const auto* container : button.locator->GetAutomationButtonContainers())
            if (container && (isHidden ? container->GetObject().IsActiveSelf() : button.isHidden))
                container->GetObject().SetActive(!isHidden);
        button.isHidden = isHidden;
    }
}

void FTUETutorial::OnDestroyed() {
    if (ViewManager::exists())
        ShowAllAutomationButtons();
    PointerGuidedNarratorTutorial::OnDestroyed();
}

}  // namespace wendlow
