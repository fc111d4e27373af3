#include "collection/views/TradingBlock.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/CraftingManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/PlainText.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "ui/widgets/PulseAnimations.h"

namespace wendlow {

WENDLOW_REGISTER(TabsAnimations)
WENDLOW_REGISTER(TradingBlock)
WENDLOW_METHOD(TradingBlock, OnToggleClicked)
WENDLOW_METHOD(TradingBlock, OnTradeClick)

// --- TabsAnimations ---

void TabsAnimations::Animate(const Image& token) {
    constexpr float FLIGHT_SECONDS = 0.55f;
    Ref<Image> flying;
    if (m_idleTokens.empty()) {
        flying = ViewLibrary::Copy(*tokenTemplate, &GetObject());
    } else {
        flying = m_idleTokens.back();
        m_idleTokens.pop_back();
    }
    SetSprite(flying, token.GetSprite());
    SetActive(flying, true);
    SetNormalizedAlpha(flying, 1);
    SceneObject& object = flying->GetObject();
    const Vec2 target = icon->GetRect().GetWorldBounds().Center();
    object.GetRect().SetWorldPosition(token.GetRect().GetWorldPosition());
    Tween::Move(object, target, FLIGHT_SECONDS, MoveSpace::World).SetEase(Ease::InOutQuad).OnComplete([this, flying] {
        SetActive(flying, false);
        m_idleTokens.push_back(flying);
        Pulse(GetObject(), 1.12f, 0.09f);
    });
    Tween::Fade(object, 0.4f, FLIGHT_SECONDS);
}

// --- TradingBlock ---

void TradingBlock::Populate(const CraftingRecipeConfig* recipe, TabsAnimations* tabAnimation) {
    m_recipeConfig = recipe;
    m_tabAnimation = tabAnimation;
    m_resourceCost =
        recipe && !recipe->costs.empty() ? std::dynamic_pointer_cast<ResourceCost>(recipe->costs.front()) : nullptr;
    m_resourceReward = recipe && !recipe->rewards.empty()
                           ? std::dynamic_pointer_cast<ResourceReward>(recipe->rewards.front())
                           : nullptr;
    m_amount.Reset();
    Refresh();
}

void TradingBlock::Refresh() {
    SetActive(m_resourceCost && m_resourceReward);
    if (!m_resourceCost || !m_resourceReward)
        return;
    const int amount = CurrentTradeAmount();
    const LocalizationManager& texts = LocalizationManager::instance();
    SetSprite(tokenImage, m_resourceReward->GetIcon());
    SetSprite(currencyImage, m_resourceCost->GetIcon());
    SetText(amountText, texts.GetText(m_amount.IsAtMaximum() ? "TradingBlock_Maximum" : "TradingBlock_Amount",
                                      {{"amount", std::to_string(amount)}}));
    SetText(tokensAmount, StringUtil::Abbreviate(m_resourceReward->amount * amount));
    SetText(currencyAmount, StringUtil::Abbreviate(m_resourceCost->amount * amount));
    SetInteractable(tradeButton, CanTrade());
    SetColor(currencyAmount, CanAffordTrade() ? textColorHasEnoughResources : textColorNotEnoughResources);
    std::string description = texts.GetText("trade_for_tokens");
    PlainText::ReplaceAll(description, "{0}", fmt::format("{}", m_resourceReward->amount * amount));
    SetText(tradeDescriptionText, description);
}

bool TradingBlock::CanAffordTrade() const {
    return m_resourceCost && m_resourceCost->amount * CurrentTradeAmount() <=
                                 ResourceManager::instance().GetResourceAmount(m_resourceCost->resourceName);
}

int TradingBlock::GetMaxAffordableTokens() const {
    return std::min(m_recipeConfig->GetPurchaseableCount(), m_recipeConfig->GetCraftsLeft());
}

int TradingBlock::CurrentTradeAmount() const {
    return m_amount.GetAmount([this] { return GetMaxAffordableTokens(); });
}

bool TradingBlock::CanTrade() const {
    const int amount = CurrentTradeAmount();
    return CanAffordTrade() &&
           (m_recipeConfig->FeedsLeaderboard() || (amount <= m_recipeConfig->GetCraftsLeft() &&
                                                   RewardHelper::WithinRewardLimits(m_recipeConfig->rewards, amount)));
}

void TradingBlock::OnToggleClicked() {
    m_amount.Step();
    Refresh();
    Pulse(tradeButton->GetObject(), 1.04f, 0.09f);
}

void TradingBlock::OnTradeClick() {
    const int traded = CraftingManager::instance().CraftRecipe(m_recipeConfig, CurrentTradeAmount());
    Refresh();
    if (traded > 0 && m_tabAnimation)
        m_tabAnimation->Animate(*tokenImage);
}

}  // namespace wendlow
