// How the dialogs of the shop are opened.
#include "shop/IShopItemConfig.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

// Stand-in: the dialogs themselves are missing, so that none opens.
PurchaseStartConfirmDialog* DialogHelper::DisplayPurchaseStartedConfirmDialog(const ShopItem&, std::string_view,
                                                                              Callback, bool, bool) {
    return nullptr;
}
LootCratePurchaseStartDialog* DialogHelper::DisplayLootCratePurchaseStartDialog(
    const std::shared_ptr<PackRewardsShopItemConfig>&, std::string_view, Callback, bool, bool) {
    return nullptr;
}
SmartCategoryInterstitialDialog* DialogHelper::DisplaySmartCategoryInterstitialDialog(const ShopItem&,
                                                                                      const std::string&,
                                                                                      std::string_view, bool) {
    return nullptr;
}
SubscriptionCategoryInterstitialDialog* DialogHelper::DisplaySubscriptionCategoryInterstitialDialog(
    std::string_view, Callback, bool, std::vector<std::string>) {
    return nullptr;
}
StackableAdsDialog* DialogHelper::DisplayStackableAdsDialog(bool, bool, StackableAdsDialog*) {
    return nullptr;
}
ShopScreenProxyDialog* DialogHelper::DisplayShopScreenWithDialogProxy(std::string_view) {
    return nullptr;
}

}  // namespace wendlow
