#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "shop/ShopManager.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class IAPBundleCostCell;
class IconAndLabelCellLayout;

// Offers the boost, which opens the second reward of every day.
class DailyRewardBoostInterstitialDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        std::vector<std::string> bulletPoints;
    };

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    // The context is for analytics.
    static void Offer(std::string_view titleKey, std::string_view context);

private:
    WENDLOW_DESCRIBE(DailyRewardBoostInterstitialDialog, (ConfirmDialog), (bulletSprite, bulletPointLayout))

    std::string bulletSprite;
    OptionalRef<IconAndLabelCellLayout> bulletPointLayout;
};

// The subscription that makes up for missed days, as its price and its purchase need it.
struct VipOffer {
    static ShopItem GetItem();  // null when there is none
    static void ShowPrice(SceneObject* costPanel, IAPBundleCostCell* costCellTemplate);
    static void Buy(const ShopManager::PurchaseCallback& onPurchaseSuccess);
};

// Tells what the subscription does for a course with a missed day.
class DailyRewardPremiumExplanationDialog : public BaseDialog {
public:
    void Populate(ShopManager::PurchaseCallback buyCallback);
    void OnPurchase();

private:
    WENDLOW_DESCRIBE(DailyRewardPremiumExplanationDialog, (BaseDialog),
                     (continueText, missedDaysText, costPanel, iAPBundleCostCellTemplate))

    Ref<Label> continueText;
    Ref<Label> missedDaysText;
    Ref<SceneObject> costPanel;
    Ref<IAPBundleCostCell> iAPBundleCostCellTemplate;
    ShopManager::PurchaseCallback m_buyCallback;
};

// Stands below the day on which the course waits: a video or the subscription lets it go on.
class ContinueProgressPanel : public BaseBehaviour {
public:
    static constexpr std::string_view AD_VIDEO_NAME = "ContinueDailyRewardProgress";
    static constexpr float UPDATE_INTERVAL = 1;

    Event<> onRewardAd;
    Event<> onBuyVIP;

    void Populate();
    void OnRewardAdClick();
    void OnIAPButtonClick();
    void OnInfoButtonClick();
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ContinueProgressPanel, (BaseBehaviour), (costPanel, iAPBundleCostCellTemplate, adLoadingIndicator))

    ShopManager::PurchaseCallback GetPurchaseCallback();
    void OnPurchaseSuccess(const std::optional<Rewards>& grantedRewards);

    Ref<SceneObject> costPanel;
    Ref<IAPBundleCostCell> iAPBundleCostCellTemplate;
    OptionalRef<SceneObject> adLoadingIndicator;
    IntervalTimer m_updateTimer{UPDATE_INTERVAL, true};
};

}  // namespace wendlow
