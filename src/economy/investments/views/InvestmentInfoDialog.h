#pragma once

#include <string>
#include <vector>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class InvestmentConfig;
class InvestmentInfoDialogInfoCell;
class InvestmentInfoDialogInfoCellLayout;
class InvestmentUI;
class PagingView;
class WorkerCell;
class WorkerCellLayout;

// All about one investment, on two pages: its workers and its automation; its level and what it makes.
class InvestmentInfoDialog : public BaseDialog {
public:
    OptionalRef<SceneObject> automateTutorialPointerTarget;
    OptionalRef<SceneObject> workerTutorialPointerTarget;
    std::string investmentName;

    static bool CanDisplay();
    virtual void Populate(InvestmentConfig* newInvestmentConfig);
    void OnAutomateButtonClick() { TryAutomate(); }
    void OnEventPassAutomateButtonClick();
    void OnWorkersButtonClick() { ShowPage(0); }
    void OnStatsButtonClick() { ShowPage(1); }
    void OnUnstacked() override;
    void TryAutomate();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(InvestmentInfoDialog, (BaseDialog),
                     (automateTutorialPointerTarget, workerTutorialPointerTarget, pageScroller, workersButton,
                      statsButton, automateButtonContainer, purchaseButtonContainer, workerCellLayout,
                      automationWorkerCell, eventPassAutomation, allWorkersText, totalBonusText,
                      automationRequirementText, automationRequirementTextFrame,
                      automationRequirementTextFrameColorCanAutomate, automationRequirementTextFrameColorCannotAutomate,
                      automateCaption, automateButton, automateButtonIcon, automateButtonText,
                      automateButtonTextColorCanAutomate, automateButtonTextColorCannotAutomate,
                      eventPassAutomateButton, buttonDefaultSprite, buttonDefaultPressedSprite, buttonGraySprite,
                      buttonGrayPressedSprite, investmentIcon, resourceIcons, investmentLevelText,
                      investmentNextBoostText, investmentPurchaseButtonText, investmentUI, infoCellLayout,
                      infoCellContainer))

    bool IsOwn(std::string_view name) const;
    void ShowPage(int page);
    void OnPageChangeEnd(int page);
    void RefreshInvestmentInfo();
    void RefreshWorkerCells();
    void RefreshInfoCells();
    Routine RefreshInfoCellsNextFrame();
    std::string GetInfo(std::string_view infoName) const;
    void OnInfoCellClick(InvestmentInfoDialogInfoCell& cell);
    void RefreshAutomation();
    void RefreshRequirement(bool isAutomated);
    void RefreshAutomateButton();
    void FinishAutomation();

    OptionalRef<PagingView> pageScroller;
    OptionalRef<Button> workersButton;
    OptionalRef<Button> statsButton;
    OptionalRef<SceneObject> automateButtonContainer;
    OptionalRef<SceneObject> purchaseButtonContainer;

    OptionalRef<WorkerCellLayout> workerCellLayout;
    OptionalRef<WorkerCell> automationWorkerCell;
    OptionalRef<SceneObject> eventPassAutomation;  // in place of the worker while the event pass automates
    OptionalRef<Label> allWorkersText;
    OptionalRef<Label> totalBonusText;

    OptionalRef<Label> automationRequirementText;
    OptionalRef<Image> automationRequirementTextFrame;
    Color automationRequirementTextFrameColorCanAutomate;
    Color automationRequirementTextFrameColorCannotAutomate;
    OptionalRef<Label> automateCaption;
    OptionalRef<Button> automateButton;
    OptionalRef<Image> automateButtonIcon;
    OptionalRef<Label> automateButtonText;
    Color automateButtonTextColorCanAutomate;
    Color automateButtonTextColorCannotAutomate;
    OptionalRef<Button> eventPassAutomateButton;
    std::string buttonDefaultSprite, buttonDefaultPressedSprite;
    std::string buttonGraySprite, buttonGrayPressedSprite;

    OptionalRef<Image> investmentIcon;
    std::vector<OptionalRef<Image>> resourceIcons;  // of what it makes
    OptionalRef<Label> investmentLevelText;
    OptionalRef<Label> investmentNextBoostText;
    OptionalRef<Label> investmentPurchaseButtonText;
    OptionalRef<InvestmentUI> investmentUI;
    OptionalRef<InvestmentInfoDialogInfoCellLayout> infoCellLayout;
    OptionalRef<SceneObject> infoCellContainer;  // where the tips show

    Ref<InvestmentConfig> m_investmentConfig;
    std::string m_automationWorkerName;
    Ref<InvestmentInfoDialogInfoCell> m_lastClickedInfoCell;
};

}  // namespace wendlow
