#include "tutorial/firsttime/ShopStep.h"

#include "backend/FirebaseInit.h"
#include "board/GameboardPanel.h"
#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "shop/ShopManager.h"
#include "shop/ui/PurchaseDialogs.h"
#include "shop/ui/ShopItemCell.h"
#include "shop/ui/ShopScreen.h"
#include "tutorial/TutorialUIPointer.h"
#include "ui/navigation/BottomHUDPanel.h"
#include "ui/navigation/GameboardBottomPanel.h"
#include "ui/navigation/NavigationButtons.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(FTUETutorialShopStepConfig)
WENDLOW_REGISTER(FTUETutorialShopStep)

const FTUETutorialShopStepConfig& FTUETutorialShopStep::GetShopConfig() const {
    static const FTUETutorialShopStepConfig NONE;
    const auto* const step = GetStepConfig<FTUETutorialShopStepConfig>();
    return step ? *step : NONE;
}

bool FTUETutorialShopStep::IsBought() const {
    return UserManager::instance().GetCounter("Purchase_" + GetShopConfig().shopItemName) > 0;
}

bool FTUETutorialShopStep::IsInShop() {
    return ViewManager::instance().IsActiveScreen("ShopScreen");
}

void FTUETutorialShopStep::OnCreated() {
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen& screen) {
        auto* const shop = dynamic_cast<ShopScreen*>(&screen);
        if (!shop)
            return;
        shop->MoveToShopCategory(GetShopConfig().shopCategory);
        if (!GetShopConfig().onLoadShopTrackingStep.empty() && !std::exchange(m_hasTrackedShopLoaded, true))
            Track(GetShopConfig().onLoadShopTrackingStep);
    });
    connections += ShopManager::purchaseCompleteEvent.Subscribe([this](const ShopItem& item) {
        if (item && item->GetName() == GetShopConfig().shopItemName && IsBought() &&
            !GetShopConfig().onPurchaseItemTrackingStep.empty())
            Track(GetShopConfig().onPurchaseItemTrackingStep);
    });
}

void FTUETutorialShopStep::Prepare() {
    if (IsBought())
        PassOver(GetShopConfig().preShopNarratorSteps + GetShopConfig().preItemNarratorSteps);
}

// An item that isn't for sale ends the step: the player would wait for it in vain.
bool FTUETutorialShopStep::CheckIsFinished() {
    const ViewManager& views = ViewManager::instance();
    if (views.activeScreen() || views.loadingScreen() || views.activeDialog())
        return false;
    if (IsBought())
        return narratorStepsCompleted >= GetShopConfig().narratorSteps;
    const ShopItem item = ShopManager::instance().GetShopItemConfig(GetShopConfig().shopItemName);
    return !item || !ShopManager::instance().IsShopItemActive(item.get()) ||
           !ShopManager::CanPurchaseShopItem(item.get());
}

bool FTUETutorialShopStep::CanShowNarratorStep(int narratorStep) const {
    const FTUETutorialShopStepConfig& step = GetShopConfig();
    if (narratorStep <= step.preShopNarratorSteps)
        return true;
    return narratorStep <= step.preShopNarratorSteps + step.preItemNarratorSteps ? IsInShop() : IsBought();
}

void FTUETutorialShopStep::CompleteCurrentStep() {
    FTUETutorialStep::CompleteCurrentStep();
    if (narratorStepsCompleted >= GetShopConfig().narratorSteps)
        UserManager::instance().SetFlag(FirebaseInit::FirebaseAutoInit, true);
}

std::string FTUETutorialShopStep::GetNarratorTrackingStep(int narratorStep) const {
    const FTUETutorialShopStepConfig& step = GetShopConfig();
    return narratorStep == step.preShopNarratorSteps && narratorStep < step.narratorSteps
               ? step.onPreShopNarratorCompleteTrackingStep
               : FTUETutorialStep::GetNarratorTrackingStep(narratorStep);
}

ShopItemCell* FTUETutorialShopStep::FindItemCell() {
    const BaseScreen* const shop = ViewManager::instance().activeScreen();
    if (m_shopItemCell || !shop)
        return m_shopItemCell;
    for (ShopItemCell* cell : shop->GetObject().GetComponentsInChildren<ShopItemCell>())
        if (cell->data && cell->data->GetName() == GetShopConfig().shopItemName) {
            m_shopItemCell = cell;
            m_purchase = cell->onPurchaseEvent.Subscribe([this](ShopItemCell&) {
                if (!GetShopConfig().onShopItemCellClickTrackingStep.empty())
                    Track(GetShopConfig().onShopItemCellClickTrackingStep);
            });
            break;
        }
    return m_shopItemCell;
}

// Points the way to the shop, then to the item, and then back to the board.
SceneObject* FTUETutorialShopStep::GetNavPointerTarget() {
    const ViewManager& views = ViewManager::instance();
    if (const auto* dialog = dynamic_cast<const LootCratePurchaseStartDialog*>(views.activeDialog()))
        return !IsBought() && dialog->GetItemName() == GetShopConfig().shopItemName ? dialog->GetTutorialPointerTarget()
                                                                                    : nullptr;
    if (views.activeDialog())
        return nullptr;
    if (IsInShop() && !IsBought()) {
        const ShopItemCell* const cell = FindItemCell();
        return cell ? cell->GetTutorialPointerTarget() : nullptr;
    }
    const GameboardPanel* const board = views.GetGameboardPanel();
    const GameboardBottomPanel* const bar =
        board && board->bottomHUDPanel ? board->bottomHUDPanel->bottomPanelInstance.Get() : nullptr;
    if (!bar || (!IsInShop() && (IsBought() || views.activeScreen())))
        return nullptr;
    if (IsInShop())
        return bar->menuButton() ? &bar->menuButton()->GetObject() : nullptr;
    return bar->shopButton() ? &bar->shopButton()->GetObject() : nullptr;
}

std::string_view FTUETutorialShopStep::GetCanvasSortingString() const {
    return ViewManager::instance().activeDialog() ? DIALOG_LAYER : SCREEN_LAYER;
}

void FTUETutorialShopStep::ScrollToTarget() {
    if (auto* const shop = dynamic_cast<ShopScreen*>(ViewManager::instance().activeScreen()))
        shop->MoveToShopCategory(GetShopConfig().shopCategory);
    else
        FTUETutorialStep::ScrollToTarget();
}

}  // namespace wendlow
