#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class IShopItemConfig;
class LootCratePurchaseStartDialog;
class PackRewardsShopItemConfig;
class PurchaseStartConfirmDialog;
class ShopScreenProxyDialog;
class SmartCategoryInterstitialDialog;
class StackableAdsDialog;
class SubscriptionCategoryInterstitialDialog;

namespace DialogHelper {

// For what is shown after a purchase: one button buys the item again at its price, the other one, which Enter takes,
// leaves it at that.
void OfferAgain(ConfirmDialog::Options& options, IShopItemConfig& item);
// Asks before a purchase, or offers it again after one.
PurchaseStartConfirmDialog* DisplayPurchaseStartedConfirmDialog(const std::shared_ptr<IShopItemConfig>& shopItemConfig,
                                                                std::string_view context,
                                                                std::function<void()> onPurchaseStartConfirmed,
                                                                bool repurchase, bool hideCurrentDialog);
LootCratePurchaseStartDialog* DisplayLootCratePurchaseStartDialog(
    const std::shared_ptr<PackRewardsShopItemConfig>& shopItemConfig, std::string_view context,
    std::function<void()> onPurchaseStartConfirmed, bool hideButtons, bool hideCurrentDialog);
// Announces an item on sale.
SmartCategoryInterstitialDialog* DisplaySmartCategoryInterstitialDialog(
    const std::shared_ptr<IShopItemConfig>& shopItemConfig, const std::string& titleText, std::string_view context,
    bool hideCurrentDialog);
// Without groups all subscriptions.
SubscriptionCategoryInterstitialDialog* DisplaySubscriptionCategoryInterstitialDialog(
    std::string_view context, std::function<void()> onCloseCallback, bool hideCurrentDialog,
    std::vector<std::string> subscriptionGroupsToShow = {});
// The earnings bonus for videos; `dialogToRefresh` goes on if it is still open.
StackableAdsDialog* DisplayStackableAdsDialog(bool rewatchAdFlow, bool hideCurrentDialog,
                                              StackableAdsDialog* dialogToRefresh = nullptr);
ShopScreenProxyDialog* DisplayShopScreenWithDialogProxy(std::string_view shopCategoryName);

}  // namespace DialogHelper

}  // namespace wendlow
