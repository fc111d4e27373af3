#pragma once

#include <deque>
#include <optional>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/reflection/Describe.h"
#include "platform/ads/AdService.h"

namespace wendlow {

// Says only that there are ads.
class AdPlatformConfig : public Object {
    WENDLOW_DESCRIBE(AdPlatformConfig, (), ())
};

// The game's only way to the service that shows ads. It plays rewarded videos for RewardVideoManager, quiet the game
// meanwhile, and reports them. So it does with the wall of offers, if that service has one.
class AdPlatformManager : public BaseManager<AdPlatformManager> {
public:
    using OfferWallCredit = AdService::OfferWallCredit;

    static constexpr std::string_view NO_ADS_EXPERIMENT_NAME = "NoAds";
    static constexpr std::string_view NO_ADS_VARIANT_NAME_FOR_SHOWN_OFFER = "VariantB";

    static inline Event<const std::string&, bool> rewardVideoViewCompleteEvent;  // the video's name, and the success
    static inline Event<> offerWallOpenedEvent;
    static inline Event<> offerWallClosedEvent;
    static inline Event<> offerWallShowFailedEvent;
    static inline Event<> offerWallCreditedEvent;
    static inline Event<> offerWallGetCreditsFailedEvent;

    const AdPlatformConfig* config = nullptr;
    bool adAgentInitialized = false;
    bool isOfferWallOpened = false;

    Routine PreInitialize();
    Routine Initialize();
    void OnEnabled() override;
    void OnDisabled() override;

    static bool IsRewardVideoAvailable();
    // What it grants and where it was offered are for analytics; the placement may be empty.
    void PlayRewardVideo(std::string_view rewardVideoName, std::string_view rewardContext,
                         std::string_view trackingContext, std::string_view placementName);

    static bool IsOfferWallAvailable();
    void ShowOfferWall(std::string_view contextTracking);
    static void PollOfferWall();
    std::optional<OfferWallCredit> DequeueNextOfferWallCredit();  // oldest first

private:
    void InitializeAdAgent();
    void OnRewardVideoOpened();
    void OnRewardVideoRewarded();
    void OnRewardVideoClosed();
    void OnRewardVideoShowFailed(const ServiceError& error);
    Routine WaitForRewardVideoSuccess();
    void InternalRewardVideoViewComplete(bool success);
    void EndRewardVideo(bool success);
    void InternalOfferWallOpened();
    void InternalOfferWallClosed();
    void InternalOfferWallShowFailed(const ServiceError& error);
    void InternalOfferWallCredited(const OfferWallCredit& credit);
    void InternalGetOfferWallCreditsFailed(const ServiceError& error);
    void AddBreadcrumb(std::string_view marker, std::string_view details) const;

    std::string m_rewardVideoName;  // empty while none plays
    std::string m_rewardVideoRewardTracking;
    std::string m_rewardVideoContextTracking;
    std::string m_rewardVideoPlacementTracking;
    bool m_rewardVideoSuccessful = false;
    std::string m_offerWallContextTracking;
    std::deque<OfferWallCredit> m_offerWallCreditQueue;
    Connections m_serviceConnections;
};

}  // namespace wendlow
