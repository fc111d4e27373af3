#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/OrderedMap.h"
#include "shop/store/SubscriptionConfig.h"

namespace wendlow {

class SubscriptionModel;
struct StoreSubscriptionInfo;

// What the player has subscribed to: what that brings, and until when. Periods are counted from the start, the first is
// 0; times are those of the server.
class SubscriptionManager : public BaseManager<SubscriptionManager> {
public:
    using Config = std::shared_ptr<SubscriptionConfig>;
    using Configs = std::vector<Config>;

    static constexpr std::string_view SKIP_ADS_WEEKLY = "SkipAdsWeekly";
    static constexpr std::string_view SKIP_ADS_MONTHLY = "SkipAdsMonthly";
    static constexpr std::string_view FULL_VIP_MONTHLY = "FullVIPMonthly";
    static constexpr std::string_view VIP_GROUP = "VIP";
    static constexpr std::string_view NO_GROUP = "None";
    static constexpr std::string_view SEEN_PREFIX = "subscription_seen_";
    static constexpr int FULL_VIP_TERM = 2592000;

    // A subscription has started or ended.
    static inline Event<const SubscriptionConfig&> subscriptionModifiedEvent;

    const SubscriptionsConfig* primaryConfig = nullptr;
    int64_t FullVIPLastDayTime = 0;  // until when a monthly VIP subscription that has ended still counts; 0: it doesn't

    Routine PreInitialize();
    Routine Initialize();
    void OnCreated() override;
    void OnTick(float deltaTime) override;

    // Null or empty where there is nothing.
    const Configs& GetSubscriptionConfigs() const { return m_subscriptionConfigs; }
    SubscriptionConfig* GetSubscriptionConfig(std::string_view subscriptionName) const;
    SubscriptionConfig* GetSubscriptionConfigByProductId(std::string_view productId) const;
    SubscriptionConfig* GetSubscriptionConfigByShopItemConfigName(std::string_view shopItemConfigName) const;
    Configs GetActiveSubscriptionConfigs() const;
    SubscriptionConfig* GetActiveSubscriptionConfigForGroup(std::string_view group) const;
    SubscriptionModel* GetActiveSubscriptionModelForGroup(std::string_view group) const;
    std::string GetManageSubscriptionsUrl() const;

    OrderedMap<std::string, SubscriptionModel>* GetSubscriptions(GameMode gameMode) const;
    SubscriptionModel* GetSubscription(const SubscriptionConfig* subscriptionConfig, bool createIfEmpty = false) const;
    SubscriptionModel* GetSubscription(std::string_view subscriptionName, bool createIfEmpty = false) const;
    bool IsSubscriptionActive(const SubscriptionConfig* subscriptionConfig) const;
    bool IsSubscriptionActive(std::string_view subscriptionName) const;
    bool IsSubscriptionInGroupActive(std::string_view groupName) const;
    // Whoever has that subscription needn't watch videos, and gets more of some things.
    static bool IsVip() { return instance().IsSubscriptionInGroupActive(VIP_GROUP); }
    bool IsAnySkipAdsSubscriptionActive() const;
    int GetActiveSubscriptionItemCount(std::string_view itemName) const;

    bool CanStartSubscription(const SubscriptionConfig* subscriptionConfig) const;
    // Ends others of its group, unless the store goes on with them: a purchase may arrive after a later one.
    void StartSubscription(SubscriptionConfig* subscriptionToStart);
    void StartSubscription(std::string_view subscriptionName);
    void CancelSubscription(const SubscriptionConfig* subscriptionConfig);
    void CancelSubscription(std::string_view subscriptionName);
    // As the store knows it; without its information the term counts from the start.
    void UpdateSubscriptionModel(const SubscriptionConfig* subscriptionConfig, const StoreSubscriptionInfo* info);
    void UpdateSubscriptionModels();
    void PruneActiveSubscriptionConfigs();
    void EndExpiredSubscriptions();

    int GetCurrentCollectionPeriod(const SubscriptionConfig* subscriptionConfig) const;  // -1 when there is none
    int64_t GetCollectionTime(const SubscriptionConfig* subscriptionConfig, int period) const;
    void SetCollectionTime(const SubscriptionConfig* subscriptionConfig, int period, int64_t time);
    int64_t GetCollectionPeriodStartTime(const SubscriptionConfig* subscriptionConfig, int period) const;
    int64_t GetNextCollectionPeriodStartTime(const SubscriptionConfig* subscriptionConfig) const;
    int64_t GetTimeUntilNextCollectionPeriod(const SubscriptionConfig* subscriptionConfig) const;
    bool CanCollectPeriodicReward(const SubscriptionConfig* subscriptionConfig, int period) const;
    void CollectPeriodicReward(const SubscriptionConfig* subscriptionConfig, int period);

    bool IsSubscriptionMarkedNew(const SubscriptionConfig* subscriptionConfig) const;
    void MarkItemAsOld(const SubscriptionConfig* subscriptionConfig);
    bool IsAnySubscriptionMarkedNew() const;

    void CalculateFullVIPLastDayTime();

private:
    static void BeginTerm(const SubscriptionConfig& subscription, SubscriptionModel& model, int64_t startTime);
    static void SetMissingTerm(const SubscriptionConfig& subscription, SubscriptionModel& model);
    void EndReplaced(const SubscriptionConfig& newer);
    bool AddActive(const SubscriptionConfig& subscription);
    void RepairStart(const SubscriptionConfig& subscription);
    void CollectDueRewards(const SubscriptionConfig& subscription);
    Rewards PayDueRewards(const SubscriptionConfig& subscription);
    Rewards PayRewards(const SubscriptionConfig& subscription, int periods);
    void AddSubscriptionConfig(const Config& subscriptionConfig);
    void RemoveActive(const SubscriptionConfig* subscriptionConfig);

    Configs m_subscriptionConfigs;  // one of each name
    OrderedMap<std::string, Config> m_subscriptionConfigsByName;
    OrderedMap<std::string, Configs> m_subscriptionConfigsByGroup;
    OrderedMap<std::string, Config> m_subscriptionConfigsByProductId;
    OrderedMap<std::string, Config> m_subscriptionConfigsByShopItemConfigName;
    Configs m_activeSubscriptionConfigs;
    IntervalTimer m_collectionTimer{1};
};

}  // namespace wendlow
