#pragma once

#include <memory>
#include <vector>

#include "collection/AmountStepper.h"
#include "engine/base/Vector.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class CraftingRecipeConfig;
class ResourceCost;
class ResourceReward;

// Icons of bought tokens that fly to this tab of the workbench.
class TabsAnimations : public BaseBehaviour {
public:
    void Animate(const Image& token);

private:
    WENDLOW_DESCRIBE(TabsAnimations, (BaseBehaviour), (tokenTemplate, icon))

    Ref<Image> tokenTemplate;
    Ref<Image> icon;
    std::vector<Ref<Image>> m_idleTokens;
};

// Sells one token for another, in amounts to choose from.
class TradingBlock : public BaseBehaviour {
public:
    void Populate(const CraftingRecipeConfig* craftingRecipeConfig, TabsAnimations* tabAnimation);
    void Refresh();
    bool CanAffordTrade() const;
    int GetMaxAffordableTokens() const;
    int CurrentTradeAmount() const;
    Button* TradeButton() const { return tradeButton; }

    void OnToggleClicked();  // the next amount
    void OnTradeClick();

private:
    WENDLOW_DESCRIBE(TradingBlock, (BaseBehaviour),
                     (tradeButton, tokenImage, currencyImage, amountText, tokensAmount, currencyAmount,
                      tradeDescriptionText, textColorHasEnoughResources, textColorNotEnoughResources))

    bool CanTrade() const;

    Ref<Button> tradeButton;
    Ref<Image> tokenImage;
    Ref<Image> currencyImage;
    Ref<Label> amountText;
    Ref<Label> tokensAmount;
    Ref<Label> currencyAmount;
    Ref<Label> tradeDescriptionText;
    Color textColorHasEnoughResources;
    Color textColorNotEnoughResources;

    const CraftingRecipeConfig* m_recipeConfig = nullptr;
    std::shared_ptr<ResourceCost> m_resourceCost;
    std::shared_ptr<ResourceReward> m_resourceReward;
    Ref<TabsAnimations> m_tabAnimation;
    AmountStepper m_amount{2};
};

}  // namespace wendlow
