#include "board/hud/BuyAmountUI.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "economy/investments/InvestmentManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Label.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/TooltipWindow.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(BuyAmountUI)
WENDLOW_METHOD(BuyAmountUI, OnBuyAmountClick)

namespace {

constexpr std::string_view HINT_COUNTER = "BuyAmountHint";
constexpr int MANY_LEVELS = 15;  // there are seldom more to the next rank

bool NeedsHint() {
    const InvestmentManager& investments = InvestmentManager::instance();
    return investments.buyAmount == 1 && !TutorialManager::instance().IsAnyTutorialInitialized() &&
           UserManager::instance().GetCounter(HINT_COUNTER, GameMode::Default) == 0 &&
           std::ranges::any_of(investments.GetActiveInvestmentNames(), [&](const std::string& name) {
               return investments.GetMaxPurchasableInvestmentLevels(name) >= MANY_LEVELS;
           });
}

}  // namespace

void BuyAmountUI::OnCreated() {
    connections += InvestmentManager::buyAmountChangedEvent.Subscribe([this](int) { Refresh(); });
}

void BuyAmountUI::OnBuyAmountClick() {
    InvestmentManager::instance().IncrementBuyAmountIndex();
    UserManager::instance().SetCounter(HINT_COUNTER, 1, GameMode::Default);
    if (hint && hint->GetObject().IsActiveSelf())
        hint->Hide();
}

void BuyAmountUI::OnTick(float deltaTime) {
    if (!GameManager::IsReady() || !ViewManager::instance().IsPlayerFree())
        return m_hintTimer.Restart();
    if (!hint || !m_hintTimer.Passes(deltaTime) || !NeedsHint())
        return;
    UserManager::instance().SetCounter(HINT_COUNTER, 1, GameMode::Default);
    hint->Show();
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
