#include "shop/ads/OfferWallManager.h"

#include <limits>

#include "backend/CloudScriptParserHelper.h"
#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "core/utilities/ConvertUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/TimePrerequisites.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/FeatureRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/ads/AdPlatformManager.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(OfferWallManager)
WENDLOW_REGISTER(OfferWallConfig)

namespace {

constexpr int LARGEST = std::numeric_limits<int>::max();

void DisplayAlert(std::string_view messageKey) {
    const LocalizationManager& texts = LocalizationManager::instance();
    DialogHelper::DisplayAlertDialog(texts.GetText("AlertMessage_OfferWallTitle"), texts.GetText(messageKey), {}, false,
                                     true);
}

}  // namespace

void OfferWallManager::OnCreated() {
    connections += AdPlatformManager::offerWallOpenedEvent.Subscribe([] {
        UserManager::instance().SetTimer(LAST_OFFERWALL_ENGAGEMENT_TIMESTAMP, Now());
        ViewManager::instance().SetMainCameraEnabled(false);
    });
    connections +=
        AdPlatformManager::offerWallClosedEvent.Subscribe([] { ViewManager::instance().SetMainCameraEnabled(true); });
    connections += AdPlatformManager::offerWallShowFailedEvent.Subscribe([this] {
        DisplayFailure("AlertMessage_OfferWallUnavailable");
        ViewManager::instance().SetMainCameraEnabled(true);
    });
    connections += AdPlatformManager::offerWallCreditedEvent.Subscribe([this] {
        DisplayAlert("AlertMessage_OfferWallCreditDelay");
        ProcessOfferWallCredits();
    });
    connections += AdPlatformManager::offerWallGetCreditsFailedEvent.Subscribe(
        [this] { DisplayFailure("AlertMessage_OfferWallCreditFailed"); });
}

Routine OfferWallManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<OfferWallConfig>("config");
    if (!config)
        Log::Warning("Unable to load offer wall config.");
    return {};
}

Routine OfferWallManager::Initialize() {
    BeginInitialize();
    return {};
}

bool OfferWallManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->enablePrereqs);
}

bool OfferWallManager::IsOfferWallAvailable() const {
    return AdPlatformManager::IsOfferWallAvailable() && IsEnabled();
}

bool OfferWallManager::IsPromoActive() const {
    return IsOfferWallAvailable() && config->promoBonus > 0 &&
           PrerequisiteHelper::CheckPrerequisites(config->promoPrereqs);
}

int64_t OfferWallManager::GetPromoTimeLeft() const {
    const auto end = config ? PrerequisiteHelper::GetPrerequisite<EndPrerequisite>(config->promoPrereqs) : nullptr;
    return end && end->GetTimestamp() > 0 ? TimeHelper::GetTimeRemainingUntilEvent(end->GetTimestamp()) : 0;
}

void OfferWallManager::DisplayOfferWall(std::string_view trackingOrigin) {
    AnalyticsHelper::TrackNavActionEvent(trackingOrigin, "Offerwall", {}, AnalyticsHelper::NAV_ACTION_CLICKED);
    AdPlatformManager::instance().ShowOfferWall(trackingOrigin);
}

int OfferWallManager::GetMaxFailedAlerts() const {
    return config ? config->maxFailedAlerts : LARGEST;
}

int OfferWallManager::GetPollingCheckInterval() const {
    return config ? config->pollingCheckInterval : LARGEST;
}

int OfferWallManager::GetPollingEngagementInterval() const {
    return config ? config->pollingEngagementInterval : LARGEST;
}

// --- Credits

void OfferWallManager::OnTick(float) {
    if (!initialized || !GameManager::IsReady())
        return;
    ProcessOfferWallCredits();
    PollOfferWallForCredits();
}

// Tasks done on the offer wall are credited late, so they are asked for a while after each visit.
void OfferWallManager::PollOfferWallForCredits() {
    const int64_t now = Now();
    if (AdPlatformManager::instance().isOfferWallOpened || now - m_lastOfferWallPoll <= GetPollingCheckInterval() ||
        !IsEnabled())
        return;
    m_lastOfferWallPoll = now;
    const int64_t engagement = UserManager::instance().GetTimer(LAST_OFFERWALL_ENGAGEMENT_TIMESTAMP);
    if (engagement > 0 && now - engagement < GetPollingEngagementInterval())
        AdPlatformManager::PollOfferWall();
}

// The wall pays only once, so nothing may be lost: neither with a game that ends, nor with a restart, which replaces
// the player's state.
void OfferWallManager::ProcessOfferWallCredits() {
    if (!GameManager::IsReady() || !SessionManager::instance().initialized)
        return;
    bool hasPaid = false;
    while (const auto credit = AdPlatformManager::instance().DequeueNextOfferWallCredit()) {
        ProcessOfferWallCredit(*credit);
        hasPaid = true;
    }
    if (hasPaid)
        SessionManager::instance().SaveUserImmediately({}, false);
}

void OfferWallManager::ProcessOfferWallCredit(const OrderedMap<std::string, std::string>& creditData) {
    const int credits = ConvertUtil::ToInt32(creditData.Get("credits"));
    if (credits < 1)
        return;
    EconomyAnalyticsEvent economyEvent;
    economyEvent.type = "OfferWall";
    const auto reward = std::make_shared<InboxReward>();
    reward->reward = std::make_shared<ResourceReward>("Premium", credits);
    reward->tags = {"OfferWallCreditReward"};
    RewardHelper::ApplyRewards({reward}, 1, true);
    AnalyticsHelper::TrackEvent(economyEvent);
    CloudScriptData body;
    body["Rewards"] = CloudScriptParserHelper::ToJson(reward->Summarize() + ",");
    PlayFabManager::instance().WritePlayerEvent("player_credited_offerwall", body);
}

// Shows only so many failures in one run of the game.
void OfferWallManager::DisplayFailure(std::string_view messageKey) {
    if (m_failedAlertsDisplayed >= GetMaxFailedAlerts())
        return;
    ++m_failedAlertsDisplayed;
    DisplayAlert(messageKey);
}

}  // namespace wendlow
