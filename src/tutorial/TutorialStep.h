#pragma once

#include <string>
#include <string_view>

#include "tutorial/PointerGuidedNarratorTutorial.h"

namespace wendlow {

class BaseDialog;
class Button;
class InboxReward;

// What completes a data-driven step.
struct TutorialStepCompletionEvents {
    static constexpr std::string_view AutoComplete = "AutoComplete";
    static constexpr std::string_view DialogClosed = "DialogClosed";
    static constexpr std::string_view NarratorDialogClosed = "NarratorDialogClosed";
    static constexpr std::string_view WorkerUnlockDialogClosed = "WorkerUnlockDialogClosed";
    // Also as soon as its bar is there.
    static constexpr std::string_view MenuNavigationButtonClicked = "MenuNavigationButtonClicked";
    static constexpr std::string_view ShopNavigationButtonClicked = "ShopNavigationButtonClicked";
    static constexpr std::string_view EventNavigationButtonClicked = "EventNavigationButtonClicked";
    static constexpr std::string_view CraftingButtonClicked = "CraftingButtonClicked";
    static constexpr std::string_view GeneratorInvestmentSceneryTappedAtPlotIndex =
        "GeneratorInvestmentSceneryTappedAtPlotIndex";
    static constexpr std::string_view CanCraftResourceRecipe = "CanCraftResourceRecipe";
    static constexpr std::string_view GeneratorStorageAmount = "GeneratorStorageAmount";
    static constexpr std::string_view CraftingAvailableResourceTradeButtonClicked =
        "CraftingAvailableResourceTradeButtonClicked";
    static constexpr std::string_view AnyWorkerInfoDialogSkinCellClicked = "AnyWorkerInfoDialogSkinCellClicked";
    static constexpr std::string_view SettingsButtonClicked = "SettingsButtonClicked";
    static constexpr std::string_view InboxButtonClicked = "InboxButtonClicked";
    static constexpr std::string_view InboxItemWithWorkerSkinTutorialInboxRewardClicked =
        "InboxItemWithWorkerSkinTutorialInboxRewardClicked";
};

class TutorialStepConfig : public TutorialConfig {
public:
    TutorialStepConfig() { typeName = "TutorialStep"; }

    std::string nextTutorialStepName;
    std::string stepCompletionEvent;
    std::string tutorialTrackingName;  // the tutorial that remembers that this is done
    bool doNotAutoTriggerTrackedTutorials = false;
    int plotIndex = 0;  // the workshop that the step is about, from the lowest
    bool appendEventTagForLocalization = false;
    bool preMarkEventDialogInterstitialSeen = false;  // the event that runs isn't announced any more
    bool displayHalvSignDialog = false;               // an invitation to sign in
    bool displayAnyWorkerWithSkinDialog = false;
    bool waitForMoreScreenToLoad = false;
    std::shared_ptr<InboxReward> inboxReward;                   // given each time that the step starts
    OrderedMap<std::string, std::string> narratorReplacements;  // what stands for each placeholder

    WENDLOW_DESCRIBE(TutorialStepConfig, (TutorialConfig),
                     (nextTutorialStepName, stepCompletionEvent, tutorialTrackingName, doNotAutoTriggerTrackedTutorials,
                      plotIndex, appendEventTagForLocalization, preMarkEventDialogInterstitialSeen,
                      displayHalvSignDialog, displayAnyWorkerWithSkinDialog, waitForMoreScreenToLoad, inboxReward,
                      narratorReplacements))
};

// A step that is nothing but configuration: it says something, points at a button, waits for the player, and hands over
// to the next step. A chain begins anew after a restart unless its tracking tutorial is finished. A step waits in
// silence for a button that isn't there.
class TutorialStep : public PointerGuidedNarratorTutorial {
public:
    Routine Initialize() override;
    void OnFinished(bool track) override;
    void DisplayNarratorDialog(std::string_view localizationKey = {}, Replacements replacements = {}) override;
    bool CheckCanInitialize() const override { return true; }
    bool CheckIsFinished() override { return m_stepComplete; }
    SceneObject* GetNavPointerTarget() override;
    bool PointsUp() const override;
    void RefreshNavPointer() override;
    void OnStepCompletionAction() { m_stepComplete = true; }

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(TutorialStep, (PointerGuidedNarratorTutorial), ())

    const TutorialStepConfig* GetStepConfig() const { return dynamic_cast<const TutorialStepConfig*>(config()); }
    bool WaitsFor(std::string_view completionEvent) const;
    void BeginEffects();
    void FindTarget();
    Button* FindTargetButton() const;
    std::string GetWorkshopName() const;
    void OnDialogClosed(const BaseDialog& dialog);
    void OnStorageModified(const std::string& workshop);

    Ref<Component> m_target;  // what the player has to touch
    Connection m_targetClick;
    bool m_stepComplete = false;
};

}  // namespace wendlow
