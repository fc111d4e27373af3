// How the dialogs of the shop are opened.
#include "shop/ShopItemKinds.h"
#include "shop/ui/InterstitialDialogs.h"
#include "shop/ui/PurchaseDialogs.h"
#include "shop/ui/ShopScreen.h"
#include "shop/ui/StackableAdsDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

PurchaseStartConfirmDialog* DialogHelper::DisplayPurchaseStartedConfirmDialog(const ShopItem& shopItemConfig,
                                                                              std::string_view,
                                                                              Callback onPurchaseStartConfirmed,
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

LootCratePurchaseStartDialog* DialogHelper::DisplayLootCratePurchaseStartDialog(
    const std::shared_ptr<PackRewardsShopItemConfig>& shopItemConfig, std::string_view,
    Callback onPurchaseStartConfirmed, bool hideButtons, bool hideCurrentDialog) {
    auto* dialog =
        shopItemConfig ? ViewManager::instance().StackDialog<LootCratePurchaseStartDialog>(hideCurrentDialog) : nullptr;
    if (dialog)
        dialog->Populate(LootCratePurchaseStartDialog::CreateOptions(shopItemConfig,
                                                                     std::move(onPurchaseStartConfirmed), hideButtons));
    return dialog;
}

SmartCategoryInterstitialDialog* DialogHelper::DisplaySmartCategoryInterstitialDialog(const ShopItem& shopItemConfig,
                                                                                      const std::string& titleText,
                                                                                      std::string_view context,
                                                                                      bool hideCurrentDialog) {
    auto* dialog = shopItemConfig
                       ? ViewManager::instance().StackDialog<SmartCategoryInterstitialDialog>(hideCurrentDialog)
                       : nullptr;
    if (!dialog)
        return nullptr;
    auto options = std::make_shared<SmartCategoryInterstitialDialog::Options>();
    options->bannerText = titleText;
    options->shopItemConfig = shopItemConfig;
    options->context = context;
    options->cancelButtonVisible = true;
    options->closeButtonVisible = true;
    dialog->Populate(std::move(options));
    return dialog;
}

SubscriptionCategoryInterstitialDialog* DialogHelper::DisplaySubscriptionCategoryInterstitialDialog(
    std::string_view context, Callback onCloseCallback, bool hideCurrentDialog,
    std::vector<std::string> subscriptionGroupsToShow) {
    auto* dialog = ViewManager::instance().StackDialog<SubscriptionCategoryInterstitialDialog>(hideCurrentDialog);
    if (!dialog)
        return nullptr;
    auto options = std::make_shared<SubscriptionCategoryInterstitialDialog::Options>();
    options->subscriptionGroupsToShow = std::move(subscriptionGroupsToShow);
    options->context = context;
    options->cancelButtonVisible = true;
    options->closeButtonCallback = std::move(onCloseCallback);
    dialog->Populate(std::move(options));
    return dialog;
}

StackableAdsDialog* DialogHelper::DisplayStackableAdsDialog(bool rewatchAdFlow, bool hideCurrentDialog,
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

ShopScreenProxyDialog* DialogHelper::DisplayShopScreenWithDialogProxy(std::string_view shopCategoryName) {
    auto* dialog = ViewManager::instance().StackDialog<ShopScreenProxyDialog>(true);
    if (dialog)
        dialog->Populate({std::string(shopCategoryName)});
    return dialog;
}

}  // namespace wendlow
