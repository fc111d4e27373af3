#include "backend/publisher/HalvestaManager.h"

#include <fmt/format.h>

#include "backend/CrashlyticsManager.h"
#include "backend/analytics/HalvestaCommonPropsHelper.h"
#include "backend/publisher/HalvestaAPI.h"
#include "backend/publisher/HalvestaConfig.h"
#include "backend/publisher/PublisherWindow.h"
#include "collection/ItemManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/PlatformBindings.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"
#include "shop/store/HalvestaZorbitsManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(HalvestaManager)
WENDLOW_REGISTER(HalvestaConfig)

namespace {

// Kept on this device: who has signed in, until their letters are saved. The game may end in between.
constexpr std::string_view LOGIN_BONUS_DUE_KEY = "LoginBonusDue";

// Empty for an event that this build doesn't report.
std::string GetAttributionEvent(const JsonNode& token) {
    return token.AsText().empty() ? std::string() : "adjust." + token.AsText();
}

PublisherSettings MakeSettings(const JsonNode& environment) {
    const JsonNode adjust = environment["adjust"], outside = environment["outsideAnalytics"];
    return {
        .gameId = environment["gameID"].AsInt(),
        .apiKey = environment["apiKey"].AsText(),
        .apiDomain = environment["apiDomain"].AsText(),
        .debug = environment["debug"].AsBool(),
        .adjustAppToken = adjust["appToken"].AsText(),
        .adjustEnvironment = adjust["environment"].AsText(),
        .adjustEventTokenMap = {{"install", adjust["installEventToken"].AsText()},
                                {"sale", adjust["saleEventToken"].AsText()},
                                {"session", adjust["sessionEventToken"].AsText()}},
        .halvAnalyticsId = outside["analyticsID"].AsText(),
        .halvAnalyticsKey = outside["analyticsKey"].AsText(),
        .deltaEnvironmentKey = outside["environmentKey"].AsText(),
        .deltaCollectUrl = outside["collectURL"].AsText(),
        .deltaEngageUrl = outside["engageURL"].AsText(),
    };
}

}  // namespace

Routine HalvestaManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<HalvestaConfig>("config");
    m_environment = EnvironmentManager::instance().GetConfigValue("halvesta");
    if (!m_environment)
        Log::Error("Failed to load halvesta environment config.");
    co_return;
}

Routine HalvestaManager::Initialize() {
    if (initializing || initialized) {
        co_await NextFrame();
        co_return;
    }
    initializing = true;
    const double period = m_environment["timeoutPeriod"].AsDouble();
    timeoutPeriod = period > 0 ? period : DEFAULT_TIMEOUT_PERIOD;
    const JsonNode adjust = m_environment["adjust"];
    adjustOfferwall = GetAttributionEvent(adjust["offerwall"]);
    adjustRewardVideo = GetAttributionEvent(adjust["rewardvideo"]);
    Log::Info("gameId: " + m_environment["gameID"].AsText());
    HalvestaAPI& api = HalvestaAPI::Initialize(MakeSettings(m_environment));
    Platform::Current().publisher.SetWindow(&PublisherWindow::Open);
    connections.Clear();
    connections += api.services.libraryEvent.Subscribe([this](const std::string& name) { OnEvent(name); });
    connections += GameManager::startedEvent.Subscribe([this] { TryGrantLoginBonusReward(); });
    api.analytics.SetCommonPropsCallback(&HalvestaCommonPropsHelper::GetCommonProps);

    const double start = Clock::Current().GetRealTime();
    co_await WaitUntil([this, &api, start] { return api.IsReady() || CheckTimeOut(start); });
    if (api.IsReady()) {
        ReadUser();
        const bool isSignedIn = !isGuest && userId > 0;
        co_await WaitUntil([this, &api, start, isSignedIn] {
            return !isSignedIn || !api.services.GetAuthToken().empty() || CheckTimeOut(start);
        });
        ReadUser();
        if (timedOut)
            Log::Error("Halvesta error retrieving authToken");
    } else {
        Log::Error(fmt::format("Halvesta API connection timed out after waiting for {} seconds.", timeoutPeriod));
    }
    initializing = false;
    initialized = true;
    if (api.IsReady())
        ReportUser();
}

// Real time goes on while the game is paused.
bool HalvestaManager::CheckTimeOut(double start) {
    timedOut = timedOut || Clock::Current().GetRealTime() > start + timeoutPeriod;
    return timedOut;
}

void HalvestaManager::ReadUser() {
    const PublisherLibrary& services = HalvestaAPI::GetInstance()->services;
    isGuest = services.IsGuest();
    userId = services.GetUserId();
    authToken = services.GetAuthToken();
    username = services.GetUsername();
}

void HalvestaManager::ReportUser() {
    CrashlyticsManager& crashes = CrashlyticsManager::instance();
    crashes.SetKeyValue("halvestaId", std::to_string(userId));
    crashes.SetKeyValue("halvestaIsGuest", isGuest ? "True" : "False");
    crashes.SetKeyValue("hSessionId", GetSessionId());
    crashes.SetUserName(username);
}

void HalvestaManager::Reset() {
    StopAllRoutines();
    isGuest = timedOut = initializing = initialized = false;
    userId = 0;
    authToken.clear();
    username.clear();
}

void HalvestaManager::OnEvent(const std::string& eventName) {
    Log::Info("OnEvent " + eventName);
    if (eventName == "HALV_API_EVENT_GAME_AUTH_TOKEN_CHANGED" && initialized) {
        ReadUser();
        TryGrantLoginBonusItem();
        TryGrantLoginBonusReward();
        GameAuthChangedListeners.Raise();
    } else if (eventName == "HALV_API_EVENT_READY" && PlatformUtil::isWeb) {
        HalvestaZorbitsManager::instance().OnHalvestaAPILoaded();
    } else if (eventName == "HALV_API_EVENT_REMOTE_RESOURCES_UPDATED") {
        ResourcesUpdatedEvent.Raise();
    } else if (eventName == "HALV_API_EVENT_OPENING_HALVESTA") {
        ViewManager::instance().SetMainCameraEnabled(false);  // the panel covers the board
        PanelOpeningListeners.Raise();
    } else if (eventName == "HALV_API_EVENT_CLOSED_HALVESTA") {
        ViewManager::instance().SetMainCameraEnabled(true);
        PanelClosedListeners.Raise();
    } else if (eventName == "HALV_API_EVENT_SERVICE_UNAVAILABLE") {
        Log::Error(eventName);
    }
}

bool HalvestaManager::IsReady() const {
    return initialized && HalvestaAPI::GetInstance() && HalvestaAPI::GetInstance()->IsReady();
}

void HalvestaManager::Pause() {
    if (initialized)
        HalvestaAPI::GetInstance()->OnPause();
}

void HalvestaManager::Resume() {
    if (initialized)
        HalvestaAPI::GetInstance()->OnResume();
}

void HalvestaManager::AddAnalyticsEvent(std::string_view collection, const AnalyticsData& event) {
    if (initialized)
        HalvestaAPI::GetInstance()->analytics.AddEvent(collection, event);
}

void HalvestaManager::SubmitStat(const std::string& name, int64_t value) {
    if (initialized)
        HalvestaAPI::GetInstance()->Submit(name, value);
}

void HalvestaManager::SetUserProp(const std::string& name, const AnalyticsValue& value) {
    if (HalvestaAPI::GetInstance() && !name.empty() && value != AnalyticsValue())
        HalvestaAPI::GetInstance()->analytics.GameUserUpdate({{name, value}});
}

void HalvestaManager::AddFilterType(const std::string& filterType) {
    if (initialized && !filterType.empty())
        HalvestaAPI::GetInstance()->analytics.AddFilterType(filterType);
}

void HalvestaManager::SetPushToken(const std::string& token) {
    if (HalvestaAPI::GetInstance())
        HalvestaAPI::GetInstance()->analytics.SetPushToken(token);
}

void HalvestaManager::ShowRegistrationBox() {
    if (HalvestaAPI::GetInstance())
        HalvestaAPI::GetInstance()->OpenHalvestaWindow();
}

void HalvestaManager::OpenSupport() {
    if (HalvestaAPI::GetInstance())
        HalvestaAPI::GetInstance()->OpenHalvestaWindow(std::string(PublisherWindow::SUPPORT));
}

std::string HalvestaManager::GetCPETokenForEvent(std::string_view eventName) const {
    return GetAttributionEvent(m_environment["adjust"]["cpe"][eventName]);
}

std::string HalvestaManager::GetSessionId() const {
    return initialized ? HalvestaAPI::GetInstance()->analytics.GetAutoStringProperty("session_id") : "n/a";
}

bool HalvestaManager::HasOutsideAnalytics() const {
    return !m_environment["outsideAnalytics"]["environmentKey"].AsText().empty();
}

std::string HalvestaManager::GetResourceAsString(const std::string& resourceId, const std::string& attributeId,
                                                 const std::string& defaultValue) const {
    if (!HalvestaAPI::GetInstance() || HasOutsideAnalytics())
        return defaultValue;
    return HalvestaAPI::GetInstance()->analytics.GetResourceAsString(resourceId, attributeId, defaultValue);
}

void HalvestaManager::TryGrantLoginBonusReward() {
    const UserManager& users = UserManager::instance();
    if (isGuest || !users.GetUser(GameMode::Default) || users.GetFlag(HALV_SIGN_REWARD_APPLIED_KEY, GameMode::Default))
        return;
    PlayerPrefsHelper::SetInt(LOGIN_BONUS_DUE_KEY, userId, true);
    if (config)
        for (const auto& reward : config->loginBonusInboxRewards)
            if (reward)
                reward->Apply(1, true, nullptr, 0);
    SetHalvSignRewardApplied(true);
    const auto onSaved = [](bool saved) {
        if (saved)
            PlayerPrefsHelper::DeleteKey(LOGIN_BONUS_DUE_KEY, true);
    };
    SessionManager::instance().SaveUserImmediately(onSaved, false);
}

bool HalvestaManager::IsLoginBonusDue() const {
    return !isGuest && userId > 0 && PlayerPrefsHelper::GetInt(LOGIN_BONUS_DUE_KEY) == userId;
}

void HalvestaManager::SetHalvSignRewardApplied(bool applied) {
    constexpr std::string_view TUTORIAL = "TutorialName_HalvSignTutorial";
    UserManager::instance().SetFlag(HALV_SIGN_REWARD_APPLIED_KEY, applied, GameMode::Default);
    if (TutorialManager& tutorials = TutorialManager::instance(); tutorials.HasTutorial(TUTORIAL))
        tutorials.SetTutorialFlag(TUTORIAL, true);
}

std::string HalvestaManager::GetLoginBonusItemName() const {
    if (!initialized)
        Log::Warning("HalvestaManager is not initialized yet.");
    return initialized && config ? config->loginBonusItemName : std::string();
}

bool HalvestaManager::HasLoginBonusItem() const {
    const std::string itemName = GetLoginBonusItemName();
    return !itemName.empty() && ItemManager::instance().HasItem(itemName);
}

// After a time-out nobody is signed in, yet `isGuest` is false, so the user's id decides, too.
bool HalvestaManager::TryGrantLoginBonusItem() {
    ItemManager& items = ItemManager::instance();
    if (!initialized || !items.initialized || isGuest || userId <= 0)
        return false;
    const std::string itemName = GetLoginBonusItemName();
    if (itemName.empty() || items.HasItem(itemName))
        return false;
    items.AddItem(itemName, 1);
    if (GameManager::IsReady())
        SessionManager::instance().SaveUserImmediately({}, false);
    return true;
}

bool HalvestaManager::ShouldShowLoginBonusRedDot() const {
    if (!GameManager::IsReady() || !initialized || !config || config->loginBonusRedDotPostCreatedAtPeriod <= 0 ||
        config->loginBonusItemName.empty() || HasLoginBonusItem())
        return false;
    const int64_t createdAt = TimeManager::instance().GetGlobalCreatedAtTime();
    return TimeHelper::GetTimeElapsedSinceEvent(createdAt) >= config->loginBonusRedDotPostCreatedAtPeriod;
}

std::string HalvestaManager::GetPrivacyUrl() const {
    return config ? config->privacyUrl : std::string();
}

std::string HalvestaManager::GetTermsOfUseUrl() const {
    return config ? config->termsOfUseUrl : std::string();
}

}  // namespace wendlow
