#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

class OfferWallConfig : public Object {
public:
    Prerequisites enablePrereqs;
    int maxFailedAlerts = 0;            // in one run of the game
    int pollingCheckInterval = 0;       // seconds
    int pollingEngagementInterval = 0;  // seconds after the wall was last opened
    Prerequisites promoPrereqs;         // when the wall pays a bonus; an EndPrerequisite says until when
    int promoBonus = 0;

    WENDLOW_DESCRIBE(OfferWallConfig, (),
                     (enablePrereqs, maxFailedAlerts, pollingCheckInterval, pollingEngagementInterval, promoPrereqs,
                      promoBonus))
};

// A wall of other people's offers that pay Premium into the inbox. The ad service has none at present: then it is never
// available, and nothing of it is shown.
class OfferWallManager : public BaseManager<OfferWallManager> {
public:
    static constexpr std::string_view LAST_OFFERWALL_ENGAGEMENT_TIMESTAMP = "lastOfferwallEngagementTimestamp";

    const OfferWallConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    void OnCreated() override;
    void OnTick(float deltaTime) override;

    bool IsEnabled() const;
    bool IsOfferWallAvailable() const;
    bool IsPromoActive() const;
    int64_t GetPromoTimeLeft() const;  // seconds; 0 for a promotion without an end
    void DisplayOfferWall(std::string_view trackingOrigin);
    void ProcessOfferWallCredits();

    int GetMaxFailedAlerts() const;
    int GetPollingCheckInterval() const;
    int GetPollingEngagementInterval() const;

private:
    void PollOfferWallForCredits();
    void ProcessOfferWallCredit(const OrderedMap<std::string, std::string>& creditData);
    void DisplayFailure(std::string_view messageKey);

    int64_t m_lastOfferWallPoll = 0;
    int m_failedAlertsDisplayed = 0;
};

}  // namespace wendlow
