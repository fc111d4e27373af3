#pragma once

#include <vector>

#include "core/utilities/IntervalTimer.h"
#include "shop/IShopItemConfig.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class SaleShopItemCell;
class ShopCategoryConfig;
class SubscriptionShopCategoryCell;

// Announces an item on sale, which can be bought right there, also when its time runs out meanwhile.
class SmartCategoryInterstitialDialog : public ConfirmDialog {
public:
    static constexpr float UPDATE_INTERVAL = 1;

    struct Options : ConfirmDialog::Options {
        std::string bannerText;
        ShopItem shopItemConfig;
        std::string context;  // for analytics
    };

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    void TrackNavEvent(std::string_view action, std::string_view subNavElementName = {},
                       std::string_view content = {}) override;
    // Whether the player has one open with the item.
    static bool IsOffering(const IShopItemConfig& item);
    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(SmartCategoryInterstitialDialog, (ConfirmDialog), (shopItemContainer, saleShopItemTemplate))

    OptionalRef<SceneObject> shopItemContainer;
    OptionalRef<SaleShopItemCell> saleShopItemTemplate;

    static inline Ref<SmartCategoryInterstitialDialog> s_latest;

    std::shared_ptr<Options> m_dialogOptions;
    Ref<SaleShopItemCell> m_shopItemCell;
    IntervalTimer m_updateTimer{UPDATE_INTERVAL};
};

// Offers the subscriptions, or those of some groups. Closes by itself when there are none left to offer.
class SubscriptionCategoryInterstitialDialog : public ConfirmDialog {
public:
    static constexpr float UPDATE_INTERVAL = 0.5f;

    struct Options : ConfirmDialog::Options {
        std::vector<std::string> subscriptionGroupsToShow;  // empty: all
        std::string context;
    };

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    void TrackNavEvent(std::string_view action, std::string_view subNavElementName = {},
                       std::string_view content = {}) override;
    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(SubscriptionCategoryInterstitialDialog, (ConfirmDialog),
                     (shopItemContainer, subscriptionShopCategoryCellTemplate))

    OptionalRef<SceneObject> shopItemContainer;
    OptionalRef<SubscriptionShopCategoryCell> subscriptionShopCategoryCellTemplate;

    std::shared_ptr<Options> m_dialogOptions;
    std::shared_ptr<ShopCategoryConfig> m_subscriptionCategoryConfig;
    Ref<SubscriptionShopCategoryCell> m_shopCategoryCell;
    IntervalTimer m_updateTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
