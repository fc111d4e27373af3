#include "economy/investments/views/AutomationDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/views/AutomationWorkerPanel.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(AutomationDialog)
WENDLOW_METHOD(AutomationDialog, OnUnlockAutomationClick)

void AutomationDialog::OnCreated() {
    connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string&, int) { Refresh(); });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double) {
        if (resource == "Points")
            Refresh();
    });
}

void AutomationDialog::Populate(std::string_view newInvestmentName) {
    investmentName = newInvestmentName;
    const InvestmentManager& investments = InvestmentManager::instance();
    SetTitleText(LocalizationManager::instance().GetText(
        "AutomationDialog_Header", {{"investment", investments.GetLocalizedName(investmentName)}}));
    if (workerAutomationRequirementsCellLayout) {
        WorkerAutomationRequirementCellLayout::DataList workers;
        for (const std::string& name : investments.GetWorkersForAutomation(investmentName))
            if (WorkerConfig* worker = WorkerManager::instance().GetWorkerConfig(name, true))
                workers.emplace_back(std::shared_ptr<void>(), worker);  // the catalogue keeps it
        workerAutomationRequirementsCellLayout->PopulateCells(workers);
    }
    Refresh();
}

void AutomationDialog::Refresh() {
    if (investmentName.empty())
        return;
    const InvestmentManager& investments = InvestmentManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    const double price = investments.GetAutomationUnlockCost(investmentName);
    const bool canPay = ResourceManager::instance().GetResourceAmount("Points") >= price;
    SetActive(costContainer, investments.AreWorkerAutomationRequirementMet(investmentName));
    SetSprite(costIcon, SpriteManager::instance().GetResourceIcon("Points"));
    SetText(costInfoText,
            texts.GetText(canPay ? "AutomationDialog_EnoughResources_Info" : "AutomationDialog_NotEnoughResources_Info",
                          {{"amount", StringUtil::Abbreviate(price)}}));
    SetText(unlockButtonText, texts.GetText("AutomationDialog_UnlockButton"));
    SetInteractable(unlockButton, investments.CanUnlockAutomation(investmentName));
}

void AutomationDialog::OnUnlockAutomationClick() {
    if (IsClosing())
        return;
    if (InvestmentManager::instance().CanUnlockAutomation(investmentName))
        InvestmentManager::instance().UnlockAutomation(investmentName);
    Close();
}

}  // namespace wendlow
