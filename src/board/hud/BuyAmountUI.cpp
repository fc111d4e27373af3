#include "board/hud/BuyAmountUI.h"

#include "content/localization/LocalizationManager.h"
#include "economy/investments/InvestmentManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(BuyAmountUI)
WENDLOW_METHOD(BuyAmountUI, OnBuyAmountClick)

void BuyAmountUI::OnCreated() {
    connections += InvestmentManager::buyAmountChangedEvent.Subscribe([this](int) { Refresh(); });
}

void BuyAmountUI::OnBuyAmountClick() {
    InvestmentManager::instance().IncrementBuyAmountIndex();
}

void BuyAmountUI::Refresh() {
    const LocalizationManager& texts = LocalizationManager::instance();
    const int amount = InvestmentManager::instance().buyAmount;
    if (amount == 1)
        SetText(buyAmountLabel, texts.GetText("BuyOneLabel"));
    else if (amount == InvestmentManager::BUY_MAX)
        SetText(buyAmountLabel, texts.GetText("BuyMaxLabel"));
    else
        SetText(buyAmountLabel, texts.GetText("BuyAmountLabel", {{"amount", std::to_string(amount)}}));
}

}  // namespace wendlow
