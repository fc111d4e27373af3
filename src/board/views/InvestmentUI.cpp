#include "board/views/InvestmentUI.h"

#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(InvestmentUI)
WENDLOW_METHOD(InvestmentUI, OnPurchaseClick)

void InvestmentUI::OnCreated() {
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe([this](auto&&...) { Refresh(); });
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe([this](auto&&...) { Refresh(); });
}

void InvestmentUI::Populate(InvestmentConfig* newInvestmentConfig, bool flipScenery) {
    investmentConfig = newInvestmentConfig;
    if (flipScenery != m_flipped) {
        RectTransform& rect = GetRect();
        rect.SetAnchoredPosition(rect.GetAnchoredPosition() * Vec2{-1, 1});
        m_flipped = flipScenery;
    }
    Refresh();
}

void InvestmentUI::AssetPoolRelease() {
    if (m_flipped)
        Populate(nullptr, false);
    investmentConfig = nullptr;
}

void InvestmentUI::Refresh() {
    if (!investmentConfig)
        return;
    const double cost = InvestmentManager::instance().GetInvestmentPurchaseCost(investmentConfig->name, 1);
    SetText(purchaseCostText, StringUtil::Abbreviate(cost));
    SetInteractable(purchaseButton, ResourceManager::instance().GetResourceAmount("Points") >= cost);
}

void InvestmentUI::OnPurchaseClick() {
    if (investmentConfig)
        InvestmentManager::instance().PurchaseInvestment(investmentConfig->name, 1);
}

}  // namespace wendlow
