/*
 * Builds the offers that open more of the daily rewards: a dialog for the boost, and a panel with
 * an explanation dialog for going on after a missed day. Price and purchase of the subscription
 * both run through VipOffer, which looks the shop item up again at each call. The panel hands its
 * purchase callback to the shop, directly or by way of the explanation dialog, and turns a fitting
 * result into onBuyVIP. Its video button leads to onRewardAd instead. What follows is up to the
 * subscribers of these events, unless the panel is gone before the video ends.
 */
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "messaging/dailyrewards/views/DailyRewardDialogs.h"
#include "rewards/kinds/SubscriptionReward.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/ui/PriceCells.h"
#include "ui/lists/IconAndLabelCell.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(DailyRewardBoostInterstitialDialog)
WENDLOW_REGISTER(DailyRewardPremiumExplanationDialog)
WENDLOW_REGISTER(ContinueProgressPanel)
WENDLOW_METHOD(DailyRewardPremiumExplanationDialog, OnPurchase)
WENDLOW_METHOD(ContinueProgressPanel, OnRewardAdClick)
WENDLOW_METHOD(ContinueProgressPanel, OnIAPButtonClick)
WENDLOW_METHOD(ContinueProgressPanel, OnInfoButtonClick)

// --- The boost

void DailyRewardBoostInterstitialDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    // Must come before the move in the next line, which can leave newOptions empty. Options of the
    // plain ConfirmDialog kind give null here.
    const auto boostOptions = std::dynamic_pointer_cast<Options>(newOptions);
    ConfirmDialog::Populate(std::move(newOptions));
    // It promises the gifts of the days behind the player, and with a new month there are none.
    connections += DailyRewardManager::courseClosedEvent.Subscribe([this] { Close(); });
    // The base dialog and the subscription to the event are in place by now, so a dialog without
    // bullets still works and still closes with the course.
    if (!boostOptions || boostOptions->bulletPoints.empty() || !bulletPointLayout)
        return;
    IconAndLabelCellLayout::DataList bullets;
    for (const std::string& text : boostOptions->bulletPoints) {
        auto bullet = std::make_shared<IconAndLabelCellData>();
        bullet->iconSprite = SpriteManager::instance().LoadSprite(bulletSprite);
        bullet->labelText = text;
        bullets.push_back(std::move(bullet));
    }
    bulletPointLayout->PopulateCells(bullets);
}

void DailyRewardBoostInterstitialDialog::Offer(std::string_view titleKey, std::string_view context) {
    const LocalizationManager& texts = LocalizationManager::instance();
    auto options = std::make_shared<Options>();
    options->titleText = texts.GetText(titleKey);
    options->bulletPoints = DailyRewardManager::instance().GetInterstitialBulletPoints();
    options->closeButtonVisible = true;
    options->acceptButtonText = DailyRewardManager::instance().GetLocalizedRewardBoostCost();
    // Without a cost to show, the button gets a general text and is not left blank.
    if (options->acceptButtonText.empty())
        options->acceptButtonText = texts.GetText("Accept");
    // Runs when the button is pressed, long after Offer has returned. The characters behind the
    // string_view may be gone by then, so the callback keeps a string of its own.
    options->acceptButtonCallback = [context = std::string(context)] {
        DailyRewardManager::instance().PurchaseRewardBoostIAP(context);
    };
    DialogHelper::DisplayDailyRewardBoostInterstitialDialog(std::move(options));
}

// --- The subscription

ShopItem VipOffer::GetItem() {
    const SubscriptionConfig* subscription =
        SubscriptionManager::instance().GetSubscriptionConfig(SubscriptionManager::FULL_VIP_MONTHLY);
    return subscription ? ShopManager::instance().GetShopItemConfig(subscription->shopItemConfigName) : nullptr;
}

void VipOffer::ShowPrice(SceneObject* costPanel, IAPBundleCostCell* costCellTemplate) {
    // The qualified name below is needed: a plain ShowPrice would find this member and not the
    // free function. Without an item the cost panel stays as it was.
    if (const ShopItem item = GetItem())
        wendlow::ShowPrice(costPanel, nullptr, costCellTemplate, *item);
}

void VipOffer::Buy(const ShopManager::PurchaseCallback& onPurchaseSuccess) {
    // Without an item nothing is bought and onPurchaseSuccess is not called.
    if (const ShopItem item = GetItem())
        ShopManager::instance().PurchaseShopItem(item, onPurchaseSuccess, item->GetName(), true);
}

void DailyRewardPremiumExplanationDialog::Populate(ShopManager::PurchaseCallback buyCallback) {
    m_buyCallback = std::move(buyCallback);
    // With a new month there is no day to go on from.
    connections += DailyRewardManager::courseClosedEvent.Subscribe([this] { Close(); });
    const LocalizationManager& texts = LocalizationManager::instance();
    const CourseModel* course = DailyRewardManager::instance().GetCurrentCourseModel();
    // The index counts from 0 and the text from 1, so index 3 is shown as day 4. Without a course
    // the text names day 1.
    const int day = course ? course->GetCurrentDayIndexClamped() + 1 : 1;
    SetTitleText(texts.GetText("FullVIPExplanationDialog_Title"));
    SetText(continueText, texts.GetText("FullVIPExplanationDialog_ContinueProgressPanel",
                                        {{"continueFromDay", std::to_string(day)}}));
    SetText(missedDaysText, texts.GetText("FullVIPExplanationDialog_MissedDaysPanel"));
    VipOffer::ShowPrice(costPanel, iAPBundleCostCellTemplate);
}

void DailyRewardPremiumExplanationDialog::OnPurchase() {
    // The item is checked before Close, since Buy does nothing without one and the player would
    // lose the dialog for no purchase. Closing first, together with IsClosing, keeps a second
    // press from buying again.
    if (IsClosing() || !VipOffer::GetItem())
        return;
    Close();
    VipOffer::Buy(m_buyCallback);
}

// --- Going on with a course

void ContinueProgressPanel::Populate() {
    VipOffer::ShowPrice(costPanel, iAPBundleCostCellTemplate);
}

void ContinueProgressPanel::OnTick(float deltaTime) {
    // The state of the video is asked for once per interval and not on each tick. The indicator
    // shows as long as no video can be played.
    if (!m_updateTimer.Passes(deltaTime))
        return;
    SetActive(adLoadingIndicator, !RewardVideoManager::instance().CanDisplayRewardVideo(AD_VIDEO_NAME));
}

void ContinueProgressPanel::OnRewardAdClick() {
    RewardVideoManager& videos = RewardVideoManager::instance();
    // Holds the panel by Ref because the player may finish the video after the panel is gone. The
    // days are then made up through the manager directly, so that the video was not watched for
    // nothing.
    const std::function<void()> goOn = [self = Ref<ContinueProgressPanel>(this)] {
        if (self)
            self->onRewardAd.Raise();
        else  // a restart has closed the calendar meanwhile
            DailyRewardManager::instance().MakeUpForMissedDays();
    };
    // For the ways on which this method plays no video: it grants the rewards of the video itself
    // and then goes on. Subscribers take it at once, and the no-ads dialog receives it as its
    // callback.
    const auto grant = [goOn] {
        RewardVideoManager::instance().GrantVideoRewards(AD_VIDEO_NAME);
        goOn();
    };
    if (SubscriptionManager::IsVip())
        return grant();
    if (!videos.CanDisplayRewardVideo(AD_VIDEO_NAME)) {
        DialogHelper::DisplayNoAdsDialog(grant);
        return;
    }
    EconomyAnalyticsEvent economyEvent;
    economyEvent.context = AD_VIDEO_NAME;
    economyEvent.type = "AdReward";
    videos.TryDisplayRewardVideo(
        AD_VIDEO_NAME,
        [goOn, economyEvent](const std::string&, bool success) mutable {
            // A video that was not completed with success changes nothing and is not tracked. The
            // event is captured by copy, since the local one ends with this method.
            if (!success)
                return;
            goOn();
            AnalyticsHelper::TrackEvent(economyEvent);
        },
        "Continue_daily_rewards_progress_ad", "daily_reward_continue");
}

ShopManager::PurchaseCallback ContinueProgressPanel::GetPurchaseCallback() {
    // The result of a purchase can arrive after the panel is gone; the empty Ref then makes this
    // callback do nothing.
    return [self = Ref<ContinueProgressPanel>(this)](const ShopItem&, const std::optional<Rewards>& grantedRewards) {
        if (self)
            self->OnPurchaseSuccess(grantedRewards);
    };
}

void ContinueProgressPanel::OnIAPButtonClick() {
    VipOffer::Buy(GetPurchaseCallback());
}

void ContinueProgressPanel::OnInfoButtonClick() {
    DialogHelper::DisplayDailyRewardPremiumExplanationDialog(GetPurchaseCallback());
}

void ContinueProgressPanel::OnPurchaseSuccess(const std::optional<Rewards>& grantedRewards) {
    // A purchase can report no rewards at all; front below needs at least one.
    if (!grantedRewards || grantedRewards->empty())
        return;
    Log::Info("ContinueProgressPanel.OnPurchaseSuccess");
    // Only the first reward counts. If it is of another kind, the cast gives null and onBuyVIP is
    // not raised, even if a subscription comes second in the list.
    const auto* subscription = dynamic_cast<const SubscriptionReward*>(grantedRewards->front().get());
    if (subscription && subscription->name == SubscriptionManager::FULL_VIP_MONTHLY)
        onBuyVIP.Raise();
}

}  // namespace wendlow
