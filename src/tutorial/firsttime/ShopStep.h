#pragma once

#include <string>

#include "tutorial/firsttime/FTUETutorialStep.h"

namespace wendlow {

class ShopItemCell;

class FTUETutorialShopStepConfig : public FTUETutorialStepConfig {
public:
    int preShopNarratorSteps = 0;  // how much is said before the shop is open
    int preItemNarratorSteps = 0;  // and how much more in the shop, before the item is bought
    std::string shopCategory;
    std::string shopItemName;
    std::string onPreShopNarratorCompleteTrackingStep;
    std::string onLoadShopTrackingStep;
    std::string onShopItemCellClickTrackingStep;
    std::string onPurchaseItemTrackingStep;

    WENDLOW_DESCRIBE(FTUETutorialShopStepConfig, (FTUETutorialStepConfig),
                     (preShopNarratorSteps, preItemNarratorSteps, shopCategory, shopItemName,
                      onPreShopNarratorCompleteTrackingStep, onLoadShopTrackingStep, onShopItemCellClickTrackingStep,
                      onPurchaseItemTrackingStep))
};

// Go to the shop, buy something, and come back.
class FTUETutorialShopStep : public FTUETutorialStep {
public:
    bool CheckIsFinished() override;
    bool CanShowNarratorStep(int narratorStep) const override;
    void CompleteCurrentStep() override;
    std::string GetNarratorTrackingStep(int narratorStep) const override;
    SceneObject* GetNavPointerTarget() override;
    std::string_view GetCanvasSortingString() const override;

    void OnCreated() override;

protected:
    void Prepare() override;
    void ScrollToTarget() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialShopStep, (FTUETutorialStep), ())

    const FTUETutorialShopStepConfig& GetShopConfig() const;
    bool IsBought() const;
    static bool IsInShop();
    ShopItemCell* FindItemCell();

    Ref<ShopItemCell> m_shopItemCell;
    Connection m_purchase;
    bool m_hasTrackedShopLoaded = false;
};

}  // namespace wendlow
