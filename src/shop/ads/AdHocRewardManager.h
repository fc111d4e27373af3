#pragma once

#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "engine/base/OrderedMap.h"
#include "rewards/IReward.h"
#include "shop/ads/AdHocOfferConfigs.h"

namespace wendlow {

class AdHocAdGameboardLocator;
class AdHocTradeGameboardLocator;
class InteractableDoober;

// Decides, one offer a second, which offers are open: on the board, as a balloon, or where the player comes back.
class AdHocRewardManager : public BaseManager<AdHocRewardManager> {
public:
    using AdSlots = std::vector<Ref<AdHocAdGameboardLocator>>;
    using TradeSlots = std::vector<Ref<AdHocTradeGameboardLocator>>;
    using RewardsCallback = std::function<void(const Rewards&)>;
    using ErrorCallback = std::function<void(const std::string&)>;

    // Names of offers on the board: any that contains the first, and exactly the second.
    static constexpr std::string_view AD_HOC_AD_OFFER_BASE_NAME = "AdHocUpgradeCurrencyAd";
    static constexpr std::string_view AD_HOC_TRADE_OFFER_NAME = "TradeWorkerCardsForWorkers";
    static constexpr std::string_view AD_HOC_FLYOVER_OFFER_NAME = "AdHocSoftCurrencyFlyover";
    static constexpr std::string_view AD_HOC_REWARD_OFFER_START_TIMESTAMP = "AdHocRewardOfferStartTimestamp_";
    static constexpr std::string_view AD_HOC_REWARD_COOLDOWN_START_TIMESTAMP = "AdHocRewardCooldownStartTimestamp_";
    static constexpr std::string_view AD_HOC_REWARD_OFFER_VIEWED = "AdHocRewardOfferViewed_";
    static constexpr float UPDATE_INTERVAL = 1;
    static constexpr int MAX_ACTIVE_AD_OFFER_GAMEBOARD_LOCATIONS = 1;
    static constexpr int MAX_ACTIVE_TRADE_OFFER_GAMEBOARD_LOCATIONS = 1;

    // An offer has ended.
    static inline Event<const std::string&> onActiveAdHocRewardStatusChange;
    // A balloon was tapped; its loot was taken as it is, or multiplied for a video.
    Event<> onAdHocClicked;
    Event<const Rewards&> onAdHocRewardClicked;
    Event<const Rewards&> onAdHocRewardWithBonusClicked;

    const AdHocRewardConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    void OnCreated() override;
    void OnTick(float deltaTime) override;

    bool IsEnabled() const;
    const AdHocOfferConfig* GetOffer(std::string_view name) const;
    const AdHocOfferConfig* GetEligibleOfferThatContains(std::string_view fragment) const;
    int GetOfferPeriod(std::string_view name) const;
    int GetCooldownPeriod(std::string_view name) const;
    int GetPercentChanceToSuppress(std::string_view name) const;
    float GetFeatureButtonFidgetDelayTime(std::string_view name) const;
    AdHocOfferState GetAdHocOfferState(std::string_view name) const;
    bool IsOfferActive(std::string_view name) const { return GetAdHocOfferState(name) == AdHocOfferState::Active; }
    bool IsOfferEligible(std::string_view name) const;
    int64_t GetRemainingOfferTime(std::string_view name) const;
    int64_t GetRemainingCooldownTime(std::string_view name) const;
    bool CanOfferPeriodExpire(std::string_view name) const;
    bool CanCooldownPeriodExpire(std::string_view name) const;

    // The player has seen the offer; its time runs from the first call on.
    void StartOfferTimeReward(std::string_view name);
    // The offer is over; its cooldown begins.
    void DismissAdHocReward(std::string_view name);
    // The price of an exchange offer that is open, at `x` on its curve.
    int GetInterpolatedExchangeAmount(std::string_view name, int x) const;
    // Plays the offer's video. Calls exactly one of the two, once it is over, if this answers true; and neither
    // otherwise. The video's rewards have been granted by then; they are told for the eye.
    bool TryWatchAdHocVideoForReward(const IVideoOfferConfig* offer, RewardsCallback onVideoRewardGrantSuccess,
                                     ErrorCallback onVideoRewardGrantFailed);

    void RegisterAdHocAdGameboardLocations(AdSlots slots);
    void RegisterAdHocTradeGameboardLocations(TradeSlots slots);

    // The times and marks kept with the player.
    void SetAdHocTimer(std::string_view name, std::string_view key, int64_t value);
    int64_t GetAdHocTimer(std::string_view name, std::string_view key) const;
    void SetOfferPeriodStartTimestamp(std::string_view name, int64_t time);
    int64_t GetOfferPeriodStartTimestamp(std::string_view name) const;
    void SetCooldownPeriodStartTimestamp(std::string_view name, int64_t time);
    int64_t GetCooldownPeriodStartTimestamp(std::string_view name) const;
    void SetAdHocVideRewardOfferViewed(std::string_view name, bool value);
    bool GetAdHocVideRewardOfferViewed(std::string_view name) const;

    // True when the offer has opened.
    bool TryUpdateAdHocRewardState(std::string_view name);
    bool TryActivateOffer(std::string_view name);

private:
    bool UpdateState(std::string_view name);
    void ActivateAdHocAdGameboardLocations();
    void ActivateAdHocTradeGameboardLocations();
    void ActivateAdHocFlyoverOffers();
    void RemoveStaleAdTimers(std::string_view currentOffer);
    const IVideoOfferConfig* GetOpenVideoOffer(std::string_view name) const;

    void OnInteractableDooberClick(InteractableDoober& doober);
    void ApplyLootTableRewards(InteractableDoober& doober);
    Routine DisplayAdHocDialog(Rewards rewards, const IVideoOfferConfig* offer, Ref<InteractableDoober> doober);

    OrderedMap<std::string, AdHocOfferState> m_offerCache;
    std::deque<const AdHocOfferConfig*> m_offerQueue;
    OrderedMap<std::string, int> m_numActiveGameboardLocationsForOffer;
    AdSlots m_adHocAdGameboardLocators;
    TradeSlots m_adHocTradeGameboardLocators;
    IntervalTimer m_updateIntervalCounter{UPDATE_INTERVAL};
};

}  // namespace wendlow
