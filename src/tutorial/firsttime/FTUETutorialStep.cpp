#include "tutorial/firsttime/FTUETutorialStep.h"

#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "tutorial/TutorialUIPointer.h"
#include "tutorial/firsttime/FTUETutorial.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(FTUETutorialStepConfig)
WENDLOW_REGISTER(FTUETutorialStep)

void FTUETutorialStep::SetParentTutorial(FTUETutorial* tutorial) {
    m_parentTutorial = tutorial;
}

FTUETutorial* FTUETutorialStep::parentTutorial() const {
    return m_parentTutorial;
}

Routine FTUETutorialStep::Initialize() {
    initialized = true;
    Prepare();
    if (const auto* step = GetStepConfig<FTUETutorialStepConfig>(); step && step->activateStepOnInitialization)
        OnStepActivate();
    return {};
}

// A step of a tutorial is looked after by that.
void FTUETutorialStep::OnTick(float) {
    if (m_parentTutorial || !IsRefreshDue())
        return;
    Speak();
    RefreshNavPointer();
}

void FTUETutorialStep::Speak() {
    const ViewManager& views = ViewManager::instance();
    const bool isBoardBare = !views.activeDialog() && !views.activeScreen();
    if (config() && config()->displayedDialogName.empty() && GameManager::IsReady() &&
        (isBoardBare || MaySpeakOverViews()))
        DisplayNarratorDialog();
}

void FTUETutorialStep::CompleteCurrentStep() {
    PointerGuidedNarratorTutorial::CompleteCurrentStep();
    if (m_parentTutorial)
        m_parentTutorial->OnNarratorStepComplete(*this, narratorStepsCompleted);
}

void FTUETutorialStep::RefreshNavPointer() {
    PointerGuidedNarratorTutorial::RefreshNavPointer();
    if (navPointer)
        navPointer->SetCanvasSorting(GetCanvasSortingString());
}

void FTUETutorialStep::FinishThisStep() {
    IsFinished = true;
    m_finalClick.Disconnect();
    OnFinished(true);
}

void FTUETutorialStep::Track(std::string_view trackingStep) const {
    if (m_parentTutorial)
        m_parentTutorial->TrackTutorialStep(trackingStep);
}

void FTUETutorialStep::FinishOnClick(Button* button) {
    if (m_finalButton == button)
        return;
    m_finalButton = button;
    m_finalClick.Disconnect();
    if (button)
        m_finalClick = button->onClick.Subscribe([this] { FinishThisStep(); });
}

}  // namespace wendlow
