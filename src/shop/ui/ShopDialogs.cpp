#include "shop/ui/ShopDialogs.h"

#include "economy/resources/ICost.h"
#include "shop/ShopItemKinds.h"
#include "shop/ui/InterstitialDialogs.h"
#include "shop/ui/PriceCells.h"
#include "shop/ui/PurchaseDialogs.h"
#include "shop/ui/ShopScreen.h"
#include "shop/ui/StackableAdsDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void OfferAgain(ConfirmDialog::Options& options, IShopItemConfig& item) {
    const std::shared_ptr<ICost> cost = item.GetCost();
    options.acceptButtonVisible = cost != nullptr;
    ShowPrice(options, cost.get());
    options.cancelButtonVisible = options.cancelsOnEnter = true;
}

PurchaseStartConfirmDialog* DisplayPurchaseStartedConfirmDialog(const ShopItem& shopItemConfig, std::string_view,
                                                                std::function<void()> onPurchaseStartConfirmed,
                                                                bool repurchase, bool hideCurrentDialog) {
    if (!shopItemConfig)
        return nullptr;
    auto* dialog = dynamic_cast<PurchaseStartConfirmDialog*>(ViewManager::instance().StackDialog(
        PurchaseStartConfirmDialog::ChooseDialog(*shopItemConfig), hideCurrentDialog));
    if (dialog)
        dialog->Populate(
            PurchaseStartConfirmDialog::CreateOptions(shopItemConfig, std::move(onPurchaseStartConfirmed), repurchase));
    return dialog;
}

LootCratePurchaseStartDialog* DisplayLootCratePurchaseStartDialog(
    const std::shared_ptr<PackRewardsShopItemConfig>& shopItemConfig, std::string_view,
    std::function<void()> onPurchaseStartConfirmed, bool hideButtons, bool hideCurrentDialog) {
    if (!shopItemConfig)
        return nullptr;
    return ViewManager::instance().OpenDialog<LootCratePurchaseStartDialog>(
        hideCurrentDialog,
        LootCratePurchaseStartDialog::CreateOptions(shopItemConfig, std::move(onPurchaseStartConfirmed), hideButtons));
}

SmartCategoryInterstitialDialog* DisplaySmartCategoryInterstitialDialog(const ShopItem& shopItemConfig,
                                                                        const std::string& titleText,
                                                                        std::string_view context,
                                                                        bool hideCurrentDialog) {
    if (!shopItemConfig)
        return nullptr;
    auto options = std::make_shared<SmartCategoryInterstitialDialog::Options>();
    options->bannerText = titleText;
    options->shopItemConfig = shopItemConfig;
    options->context = context;
    options->cancelButtonVisible = true;
    return ViewManager::instance().OpenDialog<SmartCategoryInterstitialDialog>(hideCurrentDialog, std::move(options));
}

SubscriptionCategoryInterstitialDialog* DisplaySubscriptionCategoryInterstitialDialog(
    std::string_view context, std::function<void()> onCloseCallback, bool hideCurrentDialog,
    std::vector<std::string> subscriptionGroupsToShow) {
    auto options = std::make_shared<SubscriptionCategoryInterstitialDialog::Options>();
    options->subscriptionGroupsToShow = std::move(subscriptionGroupsToShow);
    options->context = context;
    options->cancelButtonVisible = true;
    options->closedCallback = std::move(onCloseCallback);
    return ViewManager::instance().OpenDialog<SubscriptionCategoryInterstitialDialog>(hideCurrentDialog,
                                                                                      std::move(options));
}

StackableAdsDialog* DisplayStackableAdsDialog(bool rewatchAdFlow, bool hideCurrentDialog,
                                              StackableAdsDialog* dialogToRefresh) {
    const AbilityReward* reward = StackableAdsDialog::FindAbilityReward();
    if (!reward)
        return nullptr;
    StackableAdsDialog* dialog =
        dialogToRefresh ? dialogToRefresh : ViewManager::instance().StackDialog<StackableAdsDialog>(hideCurrentDialog);
    if (dialog)
        dialog->Offer(*reward, rewatchAdFlow);
    return dialog;
}

ShopScreenProxyDialog* DisplayShopScreenWithDialogProxy(std::string_view shopCategoryName) {
    return ViewManager::instance().OpenDialog<ShopScreenProxyDialog>(
        true, ShopScreenProxyDialog::Options{std::string(shopCategoryName)});
}

}  // namespace wendlow::DialogHelper
