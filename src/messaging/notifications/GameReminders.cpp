// What the device reminds the player of while the game is closed, worked out anew from the player's state after every
// save.

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/time/Clock.h"
#include "messaging/notifications/NotificationManager.h"
#include "messaging/notifications/NotificationsConfig.h"
#include "progression/trophies/ITrophyConfig.h"
#include "progression/trophies/TrophyManager.h"
#include "shop/IShopItemConfig.h"
#include "shop/ShopManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/smart/SmartShopSystemHelper.h"
#include "shop/store/IAPManager.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/store/SubscriptionModel.h"

namespace wendlow {

namespace {

using Notifications = NotificationManager::Notifications;

constexpr int HOUR = 3600;
constexpr int DAY = 86400;
constexpr int SUBSCRIPTION_DELAY = 300;

const NotificationsConfig* Config() {
    return NotificationManager::instance().config;
}

void Add(Notifications& list, LocalNotificationType type, std::string_view name, int64_t seconds, std::string message) {
    const auto now = static_cast<int64_t>(Clock::Current().GetUtcTime());
    list.push_back({type, std::string(name), now + seconds, std::move(message)});
}

void Add(Notifications& list, LocalNotificationType type, std::string_view name, int64_t seconds,
         const TextReplacements& replacements = {}) {
    Add(list, type, name, seconds,
        LocalizationManager::instance().GetPrefixedText("LocalNotification_", name, replacements));
}

void AddShopLocalNotifications(Notifications& list) {
    constexpr std::string_view PREFIX = "ShopItemNotification_";
    const LocalizationManager& texts = LocalizationManager::instance();
    const ShopManager& shop = ShopManager::instance();
    if (!shop.initialized || !Config())
        return;
    for (const std::string& category : Config()->cooldownNotificationShopCategoryNames)
        for (const ShopItem& item : shop.GetShopItemConfigsInCategory(category)) {
            const auto* periods = dynamic_cast<const ITimePeriodShopItemConfig*>(item.get());
            if (!periods || periods->GetCooldownPeriod() <= 0 || !texts.HasPrefixedText(PREFIX, item->GetName()))
                continue;
            const int64_t remaining = SmartShopSystemHelper::GetRemainingCooldownTimer(item.get());
            if (remaining >= 1)
                Add(list, LocalNotificationType::Shop, item->GetName(),
                    std::max<int64_t>(remaining, Config()->minimumShopCooldownNotificationTime),
                    texts.GetPrefixedText(PREFIX, item->GetName()));
        }
}

void AddSubscriptionLocalNotifications(Notifications& list) {
    const SubscriptionManager& subscriptions = SubscriptionManager::instance();
    if (!subscriptions.initialized)
        return;
    for (const auto& subscription : subscriptions.GetActiveSubscriptionConfigs()) {
        const TextReplacements name{{"subscriptionName", subscription->LocalizeName()}};
        if (subscription->HasPeriodicRewards()) {
            const int period = subscriptions.GetCurrentCollectionPeriod(subscription.get());
            const bool canCollect = subscriptions.CanCollectPeriodicReward(subscription.get(), period);
            const bool hasNext = period + 1 < subscription->GetNumCollectionPeriods();
            const int64_t wait = canCollect ? 0
                                 : hasNext  ? subscriptions.GetTimeUntilNextCollectionPeriod(subscription.get())
                                            : -1;
            if (wait >= 0)
                Add(list, LocalNotificationType::Subscription, "Subscription_PeriodicRewards",
                    wait + SUBSCRIPTION_DELAY, name);
        }
        const SubscriptionModel* model = subscriptions.GetSubscription(subscription.get());
        if (subscription->HasItems() && model)
            Add(list, LocalNotificationType::Subscription, "Subscription_Expired",
                model->expireDate - Now() + SUBSCRIPTION_DELAY, name);
    }
}

void AddRetentionLocalNotifications(Notifications& list) {
    Add(list, LocalNotificationType::Retention, "Retention_1Day", DAY);
}

void AddAutomationLocalNotification(Notifications& list) {
    if (Config() && !InvestmentManager::instance().HasMinimumAutomation())
        Add(list, LocalNotificationType::Retention, "Retention_Automation", Config()->automationLocalNotificationTime);
}

void AddQuestRewardNotification(Notifications& list) {
    const auto isWaiting = [](const std::string& quest) {
        return TrophyManager::instance().HasUnclaimedRewards(quest, TrophyType::QUEST);
    };
    if (Config() && std::ranges::any_of(PrestigeManager::instance().GetCurrentlyDisplayedQuests(), isWaiting))
        Add(list, LocalNotificationType::Retention, "Retention_Quest_Reward_Available", 0);
}

void AddAdBonusExpirationLocalNotifications(Notifications& list) {
    const int remaining = AbilityManager::instance().GetDurationRemaining(RewardVideoManager::AD_INVESTMENT_BONUS);
    if (Config() && remaining >= 1)
        Add(list, LocalNotificationType::Ad, "Ad_BonusExpiration",
            std::max(remaining, Config()->minimumAdBonusNotificationTime));
}

}  // namespace

void NotificationManager::ScheduleEarlyReminders() {
    const LocalizationManager& texts = LocalizationManager::instance();
    Notifications notifications;
    Add(notifications, LocalNotificationType::Retention, {}, 2 * HOUR,
        texts.GetText("LocalNotification_Retention_2Hours"));
    Add(notifications, LocalNotificationType::Retention, {}, DAY, texts.GetText("LocalNotification_Retention_1Day"));
    ScheduleLocalNotifications(notifications, true);
}

void NotificationManager::ScheduleGameReminders() {
    if (IAPManager::instance().HasPendingPurchase() || !AreLocalNotificationsEnabled())
        return;
    Notifications notifications;
    AddShopLocalNotifications(notifications);
    AddSubscriptionLocalNotifications(notifications);
    AddRetentionLocalNotifications(notifications);
    AddAutomationLocalNotification(notifications);
    AddQuestRewardNotification(notifications);
    AddAdBonusExpirationLocalNotifications(notifications);
    ScheduleLocalNotifications(notifications, true);
}

}  // namespace wendlow
