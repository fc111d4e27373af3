#include "economy/investments/views/BottleneckDialog.h"

#include "board/widgets/InvestmentUI.h"
#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tutorial/NarratorPanel.h"

namespace wendlow {

WENDLOW_REGISTER(BottleneckDialog)
WENDLOW_METHOD(BottleneckDialog, OnUpgradeClick)
WENDLOW_METHOD(BottleneckDialog, OnBackClick)

void BottleneckDialog::Populate(const Sprite* lessEfficientBuildingSprite, const Sprite* moreEfficientBuildingSprite,
                                const std::string& lessEfficientBuildingName,
                                const std::string& moreEfficientBuildingName, std::function<void()> upgradeAction,
                                bool alternative) {
    m_onUpgradeAction = std::move(upgradeAction);
    SetDefaultTitleText();
    SetSprite(buildingOneImage, lessEfficientBuildingSprite);
    SetSprite(buildingTwoImage, moreEfficientBuildingSprite);
    const LocalizationManager& texts = LocalizationManager::instance();
    SetText(statusOneText, texts.GetText("BottleneckDialog_LessEfficient"));
    SetText(statusTwoText, texts.GetText("BottleneckDialog_MoreEfficient"));
    SetText(confirmationText, texts.GetText("BottleneckDialog_Confirmation"));
    SetText(upgradeButtonText, texts.GetText("BottleneckDialog_Upgrade"));
    SetText(descriptionText, texts.GetText(alternative ? "BottleneckDialog_Overloaded" : "BottleneckDialog_Idle",
                                           {{"less", lessEfficientBuildingName}, {"more", moreEfficientBuildingName}}));
    if (narratorPanel)
        narratorPanel->ShowNarrator(alternative ? CommonNarrator::BRASKO_NEUTRAL : CommonNarrator::BRASKO_HAPPY);
}

void BottleneckDialog::OnUpgradeClick() {
    if (IsClosing())
        return;
    if (m_onUpgradeAction)
        m_onUpgradeAction();
    Close();
}

void BottleneckDialog::OnBackClick() {
    Close();
}

}  // namespace wendlow
