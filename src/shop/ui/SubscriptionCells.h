#pragma once

#include <functional>

#include "shop/ui/ShopCategoryCell.h"
#include "shop/ui/ShopItemCell.h"

namespace wendlow {

class EventTriggerCustom;
class SubscriptionConfig;

// One subscription for sale.
class SubscriptionShopItemCell : public ShopItemCell {
public:
    using ShopItemCell::Populate;
    void Populate(std::shared_ptr<IShopItemConfig> item) override;

private:
    WENDLOW_DESCRIBE(SubscriptionShopItemCell, (ShopItemCell),
                     (subscriptionPeriodText, valueIndicatorContainer, valueIndicatorText))

    OptionalRef<Label> subscriptionPeriodText;
    OptionalRef<SceneObject> valueIndicatorContainer;
    OptionalRef<Label> valueIndicatorText;
};

class SubscriptionShopItemCellLayout : public BaseCellLayout<SubscriptionShopItemCell, IShopItemConfig> {
    WENDLOW_DESCRIBE(SubscriptionShopItemCellLayout, (CellLayout), ())
};

struct SubscriptionGroupCellData : ICellData {
    std::string groupName;
    ShopItems subscriptionsInGroup;

    std::string GetId() const override { return groupName; }
};

// The subscriptions of one group.
class SubscriptionGroupCell : public BaseCell<SubscriptionGroupCellData> {
public:
    using SubscriptionGroupCellData = wendlow::SubscriptionGroupCellData;

    void Populate(std::shared_ptr<SubscriptionGroupCellData> cellData) override;
    void Refresh() override;

private:
    WENDLOW_DESCRIBE(SubscriptionGroupCell, (Cell), (cellLayout))
    Ref<SubscriptionShopItemCellLayout> cellLayout;
};

class SubscriptionGroupCellLayout : public BaseCellLayout<SubscriptionGroupCell, SubscriptionGroupCellData> {
    WENDLOW_DESCRIBE(SubscriptionGroupCellLayout, (CellLayout), ())
};

// The stall of the subscriptions: three fixed offers, with the small print that the store demands.
class SubscriptionShopCategoryCell : public ShopCategoryCell {
public:
    struct Options {
        std::shared_ptr<ShopCategoryConfig> shopCategoryConfig;
        std::function<bool(std::string_view group)> subscriptionGroupFilter;  // none: every group
        bool showTitleBar = true;
    };

    void Populate(std::shared_ptr<ShopCategoryConfig> category) override;
    void Populate(const Options& options);
    void Refresh() override;
    // How many of its subscriptions can be bought now.
    int CountShownOffers() const;

    void OnPrivacyClick();
    void OnTermsOfUseClick();
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(SubscriptionShopCategoryCell, (ShopCategoryCell),
                     (titleBarContainer, finePrintText, finePrintTaps, linkColor, termsButton, weeklyNoAdsCell,
                      monthlyVIPCell, monthlyFullVIPCell, subscriptionGroupCellLayout))
    void PopulateFinePrint() const;
    SubscriptionShopItemCell* GetCellOf(std::string_view subscriptionName) const;

    OptionalRef<SceneObject> titleBarContainer;
    OptionalRef<Label> finePrintText;
    OptionalRef<EventTriggerCustom> finePrintTaps;
    Color linkColor;
    OptionalRef<Button> termsButton;
    OptionalRef<SubscriptionShopItemCell> weeklyNoAdsCell;
    OptionalRef<SubscriptionShopItemCell> monthlyVIPCell;
    OptionalRef<SubscriptionShopItemCell> monthlyFullVIPCell;
    OptionalRef<SubscriptionGroupCellLayout> subscriptionGroupCellLayout;

    std::string m_privacyUrl;
    std::string m_termsOfUseUrl;
};

// The base of the rows of the inventory.
class BaseInventoryCell : public BaseCell<ICellData> {
    WENDLOW_DESCRIBE(BaseInventoryCell, (Cell), ())
};

// An active subscription: what it still brings, and when.
class SubscriptionInventoryCell : public BaseInventoryCell {
public:
    static constexpr double REFRESH_INTERVAL = 1;

    void Populate(std::shared_ptr<ICellData> cellData) override;
    void Refresh() override;
    void OnClaimButtonClick() {}
    void OnInfoButtonClick();
    void OnDisabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(SubscriptionInventoryCell, (BaseInventoryCell),
                     (iconImage, nameText, descriptionText, remainingPeriodsText, timerPanel, timerMessageText,
                      timerText, claimButton, infoButton))
    void RefreshPeriods();

    OptionalRef<Image> iconImage;
    OptionalRef<Label> nameText;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> remainingPeriodsText;
    OptionalRef<SceneObject> timerPanel;
    OptionalRef<Label> timerMessageText;
    OptionalRef<Label> timerText;
    OptionalRef<Button> claimButton;
    OptionalRef<Button> infoButton;

    std::shared_ptr<SubscriptionConfig> m_subscriptionConfig;
    double m_lastRefreshTime = 0;
};

}  // namespace wendlow
