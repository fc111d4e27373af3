/*
 * Runs one rewarded video at a time, and the wall of offers, through the platform's ad service.
 * Start-up waits for the consent answer or a time limit, then starts the service once; from there
 * the service's events drive the state. A video goes from PlayRewardVideo through its opened,
 * rewarded and closed reports to a short wait, and both this path and a failed show end in
 * EndRewardVideo, which frees the slot and tells the listeners. Credits from the wall wait in a
 * queue until a caller takes them.
 */
#include "shop/ads/AdPlatformManager.h"

#include <memory>

#include "backend/CloudScriptParserHelper.h"
#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "backend/publisher/HalvestaManager.h"
#include "content/audio/AudioManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/logging/LogManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/reflection/ValueTypes.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "events/ExperimentManager.h"
#include "platform/Device.h"
#include "platform/Platform.h"
#include "shop/ads/HouseVideoDialog.h"
#include "shop/ads/UserConsentMessagingManager.h"

namespace wendlow {

WENDLOW_SINGLETON(AdPlatformManager)
WENDLOW_REGISTER(AdPlatformConfig)

namespace {

// The upper limit of the wait, not its usual length: a reward noted after 3 frames ends it there.
// At 60 frames a second the full 20 take about a third of a second.
constexpr int FRAMES_TO_WAIT_FOR_REWARD = 20;
constexpr double CONSENT_TIME_LIMIT = 30;  // real seconds; the player may be reading

AdService& Service() {
    return *Platform::Current().ads;
}

// An error that tests false sends nothing, so callers can pass on whatever the service gave them.
void SendError(std::string_view message, std::string_view event, const ServiceError& error) {
    if (error)
        LogManager::instance().SendLog(message, LogManager::GetCallStack(), LogKind::Error,
                                       {{"Event", std::string(event)}, {"ErrorMessage", error.message}});
}

// The extra columns are written last, so one with the same key replaces a common column.
void TrackStart(std::string_view type, bool isOptional, const std::string& context, const AnalyticsData& more = {}) {
    AnalyticsData columns{{"ad_type", std::string(type)}, {"is_optional", isOptional}, {"context_of_offer", context}};
    for (const auto& [key, value] : more)
        columns[key] = value;
    AnalyticsHelper::TrackEvent("ad_start", columns);
}

void SendAttribution(const std::string& eventName) {
    if (!eventName.empty())
        HalvestaManager::instance().AddAnalyticsEvent(eventName, {});
}

void MuteGame(bool music, bool effects) {
    AudioManager::instance().MuteMusic(music);
    AudioManager::instance().MuteEffects(effects);
}

// Goes back to the player's own settings rather than to a remembered state, so music the player
// has muted stays muted after a video.
void RestoreSound() {
    const PlayerPrefsManager& settings = PlayerPrefsManager::instance();
    MuteGame(settings.GetMuteMusic(), settings.GetMuteEffects());
}

}  // namespace

// --- Life cycle

// The game doesn't wait for an answer that never comes.
Routine AdPlatformManager::PreInitialize() {
    // A missing config is only logged; start-up goes on and the service is still started.
    config = ConfigManager::instance().GetConfig<AdPlatformConfig>("config");
    if (!config)
        Log::Error("Unable to load ad platform config.");
    const Answer<bool> consent;
    UserConsentMessagingManager::CheckUserConsentStatus(consent.Callback());
    // A fixed end time, not a countdown: begun at 100 seconds, the wait gives up once the clock
    // has passed 130.
    const double deadline = Clock::Current().GetRealTime() + CONSENT_TIME_LIMIT;
    const auto hasEnded = [&consent, deadline] {
        return consent.HasCome() || Clock::Current().GetRealTime() > deadline;
    };
    co_await WaitUntil(hasEnded);
    InitializeAdAgent();
}

Routine AdPlatformManager::Initialize() {
    // This is a plain function, not a coroutine, so the work is done by the call itself and the
    // returned routine is empty.
    BeginInitialize();
    return {};
}

// Tells this device from others, and is good for nothing else.
static std::string GetUserId() {
    constexpr std::string_view KEY = "AdUserId";
    if (PlayerPrefsHelper::GetString(KEY).empty())
        PlayerPrefsHelper::SetString(KEY, Device::NewGuid(), true);
    return PlayerPrefsHelper::GetString(KEY);
}

void AdPlatformManager::InitializeAdAgent() {
    // The flag is set in the same step that tests it, so a second call leaves before it touches
    // the service.
    if (std::exchange(adAgentInitialized, true))
        return;
    AdService::Settings settings;
    settings.userId = GetUserId();
    const JsonNode environment = EnvironmentManager::instance().GetConfigValue("adMediation");
    settings.appKey = environment[SystemInfoHelper::platform()]["appKey"].AsText();
    // The segment is filled in for this one variant; for the others it keeps its default.
    if (ExperimentManager::instance().GetActiveVariantName(NO_ADS_EXPERIMENT_NAME) ==
        NO_ADS_VARIANT_NAME_FOR_SHOWN_OFFER)
        settings.segment = "SkipAdsSubscription";
    // Read only now, after the wait in PreInitialize, so that an answer given in time is the one
    // that counts.
    settings.consent = UserConsentMessagingManager::HasUserGrantedConsent();
    // The service calls this to put up its video screen; the result tells it whether the dialog
    // did open.
    Service().SetVideoScreen([](std::function<void()> onRewarded, std::function<void()> onClosed) {
        return HouseVideoDialog::Open(std::move(onRewarded), std::move(onClosed)) != nullptr;
    });
    Service().Start(settings);
}

// The handlers capture this object, so their connections are kept in m_serviceConnections and
// dropped together in OnDisabled.
void AdPlatformManager::OnEnabled() {
    m_serviceConnections += Service().videoOpenedEvent.Subscribe([this] { OnRewardVideoOpened(); });
    m_serviceConnections += Service().videoRewardedEvent.Subscribe([this] { OnRewardVideoRewarded(); });
    m_serviceConnections += Service().videoClosedEvent.Subscribe([this] { OnRewardVideoClosed(); });
    m_serviceConnections +=
        Service().videoShowFailedEvent.Subscribe([this](const ServiceError& error) { OnRewardVideoShowFailed(error); });
    m_serviceConnections += Service().offerWallOpenedEvent.Subscribe([this] { InternalOfferWallOpened(); });
    m_serviceConnections += Service().offerWallClosedEvent.Subscribe([this] { InternalOfferWallClosed(); });
    m_serviceConnections += Service().offerWallShowFailedEvent.Subscribe(
        [this](const ServiceError& error) { InternalOfferWallShowFailed(error); });
    m_serviceConnections += Service().offerWallCreditedEvent.Subscribe(
        [this](const OfferWallCredit& credit) { InternalOfferWallCredited(credit); });
    m_serviceConnections += Service().offerWallCreditsFailedEvent.Subscribe(
        [this](const ServiceError& error) { InternalGetOfferWallCreditsFailed(error); });
}

void AdPlatformManager::OnDisabled() {
    m_serviceConnections.Clear();
    StopAllRoutines();
}

// Joins the parts as they are, so the marker brings its own colons: ":RewardVideoViewClosed:" and
// "Bonus" give "AdPlatformManager:RewardVideoViewClosed:Bonus".
void AdPlatformManager::AddBreadcrumb(std::string_view marker, std::string_view details) const {
    LogManager::instance().AddBreadcrumb("AdPlatformManager" + std::string(marker) + std::string(details));
}

// --- Rewarded videos

bool AdPlatformManager::IsRewardVideoAvailable() {
    return Service().IsRewardedVideoAvailable();
}

void AdPlatformManager::PlayRewardVideo(std::string_view rewardVideoName, std::string_view rewardContext,
                                        std::string_view trackingContext, std::string_view placementName) {
    // The stored name doubles as the busy mark, which is why an empty one is refused. A refused
    // call changes nothing and raises no completion event.
    if (rewardVideoName.empty() || !m_rewardVideoName.empty())
        return Log::Warning("Unable to play a video; it has no name, or another one is playing.");
    // All of this is stored before the service is asked to show, because the handlers for its
    // reports read it.
    m_rewardVideoName = rewardVideoName;
    m_rewardVideoRewardTracking = rewardContext;
    m_rewardVideoContextTracking = trackingContext;
    m_rewardVideoPlacementTracking = placementName;
    m_rewardVideoSuccessful = false;
    Service().ShowRewardedVideo(m_rewardVideoPlacementTracking);
}

void AdPlatformManager::OnRewardVideoOpened() {
    TrackStart("RewardedVideo", true, m_rewardVideoContextTracking,
               {{"placementName", m_rewardVideoPlacementTracking}});
    AddBreadcrumb(":RewardVideoViewStart:", m_rewardVideoName);
    SendAttribution(HalvestaManager::instance().adjustRewardVideo);
    MuteGame(true, true);
}

void AdPlatformManager::OnRewardVideoRewarded() {
    AddBreadcrumb(":RewardVideoViewRewarded:", m_rewardVideoName);
    // Only noted here; the outcome is settled after the video has closed.
    m_rewardVideoSuccessful = true;
}

void AdPlatformManager::OnRewardVideoClosed() {
    AddBreadcrumb(":RewardVideoViewClosed:", m_rewardVideoName);
    // An empty name means the video has already been ended, for instance by a failed show, and
    // must not be completed again.
    if (!m_rewardVideoName.empty())
        StartRoutine(WaitForRewardVideoSuccess());
}

// The report of the reward may come after that of the end.
Routine AdPlatformManager::WaitForRewardVideoSuccess() {
    for (int frame = 0; frame < FRAMES_TO_WAIT_FOR_REWARD && !m_rewardVideoSuccessful; ++frame)
        co_await EndOfFrame();
    // A restart replaces the player's state: what is granted before it has finished would be lost.
    co_await WaitUntil([] { return GameManager::IsReady(); });
    // The flag is read after both waits, so a reward reported while the game was still restarting
    // counts as well.
    InternalRewardVideoViewComplete(m_rewardVideoSuccessful);
}

void AdPlatformManager::InternalRewardVideoViewComplete(bool success) {
    // The tracking texts are read here, so this has to come before EndRewardVideo, which clears
    // them.
    if (success) {
        const AnalyticsData columns{{"ad_type", "RewardedVideo"},
                                    {"reward", m_rewardVideoRewardTracking},
                                    {"context_of_offer", m_rewardVideoContextTracking},
                                    {"placementName", m_rewardVideoPlacementTracking}};
        AnalyticsHelper::TrackEvent("ad_end", columns);
        CloudScriptData body;
        // Each column above must hold a string: std::get throws for another kind, so a number or
        // flag added there needs its own conversion.
        for (const auto& [key, value] : columns)
            body[key] = CloudScriptParserHelper::ToJson(std::get<std::string>(value));
        PlayFabManager::instance().WritePlayerEvent("player_viewed_ad", body);
    }
    AddBreadcrumb(":RewardVideoViewComplete:", (success ? "True:" : "False:") + m_rewardVideoName);
    EndRewardVideo(success);
}

void AdPlatformManager::OnRewardVideoShowFailed(const ServiceError& error) {
    AddBreadcrumb(":RewardVideoViewFailed:", m_rewardVideoName);
    SendError("SuperSonicRewardVideo", "RewardedVideoShowFailEvent", error);
    // Nothing was shown, so there is no reward to wait for and the video ends at once as
    // unsuccessful.
    EndRewardVideo(false);
}

// Cleans up before it tells: a listener may play the next video at once.
void AdPlatformManager::EndRewardVideo(bool success) {
    // Takes the name for the event and empties the member in one step, which lets PlayRewardVideo
    // accept a new video.
    const std::string name = std::exchange(m_rewardVideoName, {});
    m_rewardVideoRewardTracking.clear();
    m_rewardVideoContextTracking.clear();
    m_rewardVideoPlacementTracking.clear();
    m_rewardVideoSuccessful = false;
    RestoreSound();
    rewardVideoViewCompleteEvent.Raise(name, success);
}

// --- The wall of offers

bool AdPlatformManager::IsOfferWallAvailable() {
    return Service().IsOfferWallAvailable();
}

void AdPlatformManager::PollOfferWall() {
    Service().RequestOfferWallCredits();
}

void AdPlatformManager::ShowOfferWall(std::string_view contextTracking) {
    if (!IsOfferWallAvailable())
        return Log::Warning("Offer Wall is not available.");
    if (isOfferWallOpened)
        return Log::Warning("Offer Wall is already opened.");
    // Stored before the wall is shown, since the opened handler sends it with the start event.
    m_offerWallContextTracking = contextTracking;
    Service().ShowOfferWall();
}

// Hands each credit out once: it is moved from the front of the queue and its place removed. An
// empty queue gives nullopt.
std::optional<AdPlatformManager::OfferWallCredit> AdPlatformManager::DequeueNextOfferWallCredit() {
    if (m_offerWallCreditQueue.empty())
        return std::nullopt;
    std::optional<OfferWallCredit> credit = std::move(m_offerWallCreditQueue.front());
    m_offerWallCreditQueue.pop_front();
    return credit;
}

void AdPlatformManager::InternalOfferWallOpened() {
    // A repeated report of opening is dropped here, so one showing is tracked and announced once.
    if (std::exchange(isOfferWallOpened, true))
        return;
    TrackStart("Offerwall", true, m_offerWallContextTracking);
    SendAttribution(HalvestaManager::instance().adjustOfferwall);
    offerWallOpenedEvent.Raise();
}

void AdPlatformManager::InternalOfferWallClosed() {
    m_offerWallContextTracking.clear();
    // Listeners hear of a closing only if the wall was marked open; the context is cleared either
    // way.
    if (std::exchange(isOfferWallOpened, false))
        offerWallClosedEvent.Raise();
}

void AdPlatformManager::InternalOfferWallShowFailed(const ServiceError& error) {
    m_offerWallContextTracking.clear();
    // Unlike a closing, a failed show is announced whether or not the wall was marked open.
    isOfferWallOpened = false;
    SendError("SuperSonicOfferWall", "OfferwallShowFailEvent", error);
    offerWallShowFailedEvent.Raise();
}

void AdPlatformManager::InternalOfferWallCredited(const OfferWallCredit& credit) {
    // Amounts below one are dropped: "0" leaves no trace, while "5" is queued, tracked and
    // announced.
    if (ConvertUtil::ToInt32(credit.Get("credits")) < 1)
        return;
    // Queued before the event is raised, so a listener can call DequeueNextOfferWallCredit at once
    // and find it.
    m_offerWallCreditQueue.push_back(credit);
    AnalyticsHelper::TrackEvent(
        "ad_end", {{"ad_type", "Offerwall"}, {"reward", JsonUtil::SerializeObject(credit)}, {"context_of_offer", ""}});
    LogManager::instance().AddBreadcrumb("OfferwallAdCredit");
    offerWallCreditedEvent.Raise();
}

// Credits already in the queue stay there; a failed request only logs and tells the listeners.
void AdPlatformManager::InternalGetOfferWallCreditsFailed(const ServiceError& error) {
    SendError("SuperSonicOfferWall", "GetOfferwallCreditsFailEvent", error);
    offerWallGetCreditsFailedEvent.Raise();
}

}  // namespace wendlow
