#include "economy/investments/views/InvestmentDialogs.h"

#include "board/widgets/InvestmentUI.h"
#include "content/assets/AssetManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/investments/views/AutomationDialog.h"
#include "economy/investments/views/BottleneckDialog.h"
#include "economy/investments/views/GetMoreCoinsDialog.h"
#include "economy/investments/views/InvestmentInfoDialog.h"
#include "economy/investments/views/InvestmentUnlockDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

InvestmentUnlockDialog* DisplayInvestmentUnlockDialog(const InvestmentConfig* investmentConfig,
                                                      bool hideCurrentDialog) {
    if (IsMissing(investmentConfig, "investment unlock dialog", "investmentConfig is"))
        return nullptr;
    return ViewManager::instance().OpenDialog<InvestmentUnlockDialog>(hideCurrentDialog, investmentConfig);
}

InvestmentInfoDialog* DisplayInvestmentInfoDialog(InvestmentConfig* investmentConfig, bool hideCurrentDialog) {
    if (IsMissing(investmentConfig, "investment info dialog", "investmentConfig is"))
        return nullptr;
    auto* current = dynamic_cast<InvestmentInfoDialog*>(ViewManager::instance().activeDialog());
    if (current && current->investmentName != investmentConfig->name)
        current->Close(true);
    if (!InvestmentInfoDialog::CanDisplay())
        return nullptr;
    return ViewManager::instance().OpenDialog<InvestmentInfoDialog>(hideCurrentDialog, investmentConfig);
}

AutomationDialog* DisplayAutomationDialog(std::string_view investmentName, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<AutomationDialog>(hideCurrentDialog, investmentName);
}

GetMoreCoinsDialog* DisplayGetMoreCoinsDialog(double requiredCoins) {
    return ViewManager::instance().OpenDialog<GetMoreCoinsDialog>(true, requiredCoins);
}

BottleneckDialog* DisplayBottleneckDialog(std::string_view lessEfficientGeneratorName,
                                          const std::string& lessEfficientGeneratorDisplayName,
                                          std::string_view moreEfficientInvestmentName,
                                          const std::string& moreEfficientInvestmentDisplayName,
                                          std::function<void()> confirmAction, bool alternative) {
    const auto getPicture = [](std::string_view name) {
        return AssetManager::instance().LoadAsset<Sprite>(std::string(name) + "_Investment");
    };
    auto* dialog = ViewManager::instance().OpenDialog<BottleneckDialog>(
        true, getPicture(lessEfficientGeneratorName), getPicture(moreEfficientInvestmentName),
        lessEfficientGeneratorDisplayName, moreEfficientInvestmentDisplayName, std::move(confirmAction), alternative);
    if (dialog && dialog->investmentUI)
        dialog->investmentUI->Populate(InvestmentManager::instance().GetInvestmentConfig(moreEfficientInvestmentName),
                                       false);
    return dialog;
}

}  // namespace wendlow::DialogHelper
