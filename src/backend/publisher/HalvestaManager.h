#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "backend/analytics/AnalyticsEvent.h"
#include "core/configuration/JsonNode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

class CrashReporter;
class HalvestaConfig;

// The game's only holder of the publisher's library: who is signed in, and the way of analytics out of the game.
// Whatever the library can't do yet is dropped without a word.
class HalvestaManager : public BaseManager<HalvestaManager> {
public:
    static constexpr double DEFAULT_TIMEOUT_PERIOD = 10;  // real seconds
    static constexpr std::string_view HALV_SIGN_REWARD_APPLIED_KEY = "halvestaSigninRewardApplied";
    static inline Event<> ResourcesUpdatedEvent;
    // Null where crash reports don't work.
    static inline Ref<CrashReporter> firebaseInstance;

    Event<> GameAuthChangedListeners;
    Event<> PanelOpeningListeners;
    Event<> PanelClosedListeners;

    const HalvestaConfig* config = nullptr;
    bool initializing = false;
    double timeoutPeriod = DEFAULT_TIMEOUT_PERIOD;
    bool timedOut = false;
    std::string adjustOfferwall;
    std::string adjustRewardVideo;
    bool isGuest = false;
    int64_t userId = 0;  // 0 for nobody
    std::string authToken;
    std::string username;

    Routine PreInitialize();
    // Waits for the library, but no longer than the time-out: then it ends without a user.
    Routine Initialize();
    void Reset();
    void Pause();
    void Resume();
    bool IsReady() const;

    void AddAnalyticsEvent(std::string_view collection, const AnalyticsData& event);
    void SubmitStat(const std::string& name, int64_t value);
    void SetUserProp(const std::string& name, const AnalyticsValue& value);
    void AddFilterType(const std::string& filterType);
    void SetPushToken(const std::string& token);
    void ShowRegistrationBox();
    // The publisher's page for those who need help or report somebody.
    static void OpenSupport();
    std::string GetCPETokenForEvent(std::string_view eventName) const;  // empty when none is configured
    std::string GetSessionId() const;
    std::string GetResourceAsString(const std::string& resourceId, const std::string& attributeId,
                                    const std::string& defaultValue) const;
    std::string GetPrivacyUrl() const;
    std::string GetTermsOfUseUrl() const;

    // The login bonus: letters for a guest who signs in, once for each player.
    void TryGrantLoginBonusReward();
    bool IsLoginBonusDue() const;  // the game ended after a sign-in, before its letters were saved
    void SetHalvSignRewardApplied(bool applied);
    // Its other half: an item for everyone who has signed in.
    std::string GetLoginBonusItemName() const;  // empty for none
    bool HasLoginBonusItem() const;
    bool TryGrantLoginBonusItem();
    // Whether one who has played for a while should hear of it.
    bool ShouldShowLoginBonusRedDot() const;

private:
    void ReadUser();
    void ReportUser();
    bool CheckTimeOut(double start);
    void OnEvent(const std::string& eventName);

    bool HasOutsideAnalytics() const;

    JsonNode m_environment;
};

}  // namespace wendlow
