#include "content/bundles/AssetBundleManager.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/PlatformBindings.h"
#include "core/device/QualitySettingsHelper.h"
#include "core/device/SystemInfoHelper.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "engine/scene/Answer.h"
#include "platform/Platform.h"
#include "platform/bundles/BundleFile.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(AssetBundleManager)

namespace {

constexpr std::string_view MANIFEST_VERSION = "ManifestVersion";
constexpr std::string_view ROOT_URL = "CachedRootUrl";
constexpr std::string_view DLC_VERSION = "DLCVersion";
constexpr std::string_view CLIENT_VERSION = "LastCachedClientVersion";

std::string PlatformName() {
    return std::string(EnumName(PlatformUtil::GetBuildPlatform()));
}

// The last part of a version's name says when it was made. 0 for a name that doesn't.
int64_t ToManifestVersion(const std::string& version) {
    std::tm time{};
    const std::string stamp = version.substr(version.find_last_of('_') + 1);
    const char* end = strptime(stamp.c_str(), "%Y%m%dT%H%M%SZ", &time);
    return end && *end == '\0' ? timegm(&time) : 0;
}

// Keeps the screen awake while it exists.
struct AwakeScreen {
    AwakeScreen() { Allow(false); }
    ~AwakeScreen() { Allow(true); }
    static void Allow(bool sleep) {
        if (Application::Exists())
            Application::Current().SetScreenSleepAllowed(sleep);
    }
};

}  // namespace

void AssetBundleManager::OnCreated() {
    SetDontDestroyOnLoad();
    if (QualitySettingsHelper::IsLowEndDevice())
        m_concurrentLimit = LOW_END_CONCURRENT_LIMIT;
    Platform& platform = Platform::Current();
    m_cache =
        std::make_unique<BundleCache>(platform.device.GetDataFolder() / "bundles", platform.http, platform.dispatcher);
}

Routine AssetBundleManager::PreInitialize() {
    const EnvironmentManager& environment = EnvironmentManager::instance();
    assetBundlesEnabled = environment.GetConfigValue("EnableAssetBundles").AsBool();
    m_autoDLCDisabled = environment.GetConfigValue("DisableAutoDLC").AsBool();
    m_disableFirstSessionDLC = environment.GetConfigValue("DisableFirstSessionDLC").AsBool();
    if (!assetBundlesEnabled)
        co_return;
    LoadCacheFieldsFromPlayerPrefs();
    if (!CanLoadBundlesFromCache())
        co_return;
    std::string problem;
    co_await LoadManifest(problem);
    if (!m_manifest) {
        Log::Warning(problem);
        co_return;
    }
    for (const std::string& name : m_manifest->GetNames())
        if (!m_cache->IsCached(name, m_manifest->Find(name)->hash))
            co_return;
    co_await LoadBundlesFromCache();
}

Routine AssetBundleManager::Initialize() {
    if (initializing || initialized) {
        co_await NextFrame();
        co_return;
    }
    initializing = true;
    if (assetBundlesEnabled)
        m_levelConnection = PrestigeManager::onPrestigeEvent.Subscribe([this] { OnPostLevelUpEvent(); });
    if (assetBundlesEnabled && m_disableFirstSessionDLC && PlayFabManager::instance().newlyCreated)
        m_prestigeConnection = PrestigeManager::onPrestigeEvent.Subscribe([this] { OnPrestigeWithoutDLC(); });
    else if (assetBundlesEnabled)
        co_await CheckManifest();
    initializing = false;
    initialized = true;
    co_await NextFrame();
}

Routine AssetBundleManager::Reset() {
    co_await PrepareForUpdate();
    m_prestigeConnection.Disconnect();
    m_isUpdateWantedAfterPrestige = false;
    initializing = false;
    initialized = false;
}

Routine AssetBundleManager::PrepareForUpdate() {
    m_successful.clear();
    m_failed.clear();
    currentDownloadProgress = 0;
    m_loaded.clear();
    co_await NextFrame();
    m_manifest.reset();
    co_await NextFrame();
}

// The version

std::string AssetBundleManager::GetPlayFabTitleDataDLCVersion() const {
    const TitleData& titleData = PlayFabManager::instance().titleData;
    std::string client = SystemInfoHelper::bundleVersion();
    if (const size_t point = client.find('.'); point != std::string::npos)
        client[point] = '_';
    const std::string prefix = "DLC_" + PlatformName() + "_";
    const std::string pinned = titleData.Get(prefix + client);
    return pinned.empty() ? titleData.Get(prefix + "Default") : pinned;
}

bool AssetBundleManager::IsNewDLCVersionAvailable() const {
    if (!assetBundlesEnabled)
        return false;
    const std::string version = GetPlayFabTitleDataDLCVersion();
    return !version.empty() && version != cachedDLCVersion;
}

Routine AssetBundleManager::FindVersion(std::string& version) {
    version = GetPlayFabTitleDataDLCVersion();
    if (!version.empty() || m_autoDLCDisabled)
        co_return;
    const Answer<Outcome<HttpAnswer>> received;
    HttpRequest request;
    request.url = fmt::format("{}/versions/{}_current.info", m_rootUrl, PlatformName());
    Platform::Current().http.Get(request, this, received.Callback());
    if (const Outcome<HttpAnswer>& answer = co_await received; answer)
        version = answer->body;
    else
        LogError("Error requesting current DLC version; " + answer.Error().message);
}

Routine AssetBundleManager::AskForMissingVersion() {
    LogError("DLCPinError: Unable to locate a valid DLC pin for client version: " + SystemInfoHelper::bundleVersion());
    const auto answered = std::make_shared<bool>(false);
    auto options = std::make_shared<ConfirmDialog::Options>();
    options->titleText = LocalizationManager::instance().GetText("DLC_Error_Title");
    options->messageText = LocalizationManager::instance().GetText("DLC_Content_Missing");
    options->navElementName = "DownloadPromptDialog";
    options->cancelButtonVisible = true;
    options->disableBackgroundClick = true;
    options->SetAnyCloseCallback([answered] { *answered = true; });
    options->acceptButtonCallback = [answered] {
        *answered = true;
        SessionManager::instance().RestartSession(true, true);
    };
    const Ref<ConfirmDialog> dialog = DialogHelper::DisplayConfirmDialog(options);
    // The back key closes dialogs without any answer.
    const auto isOver = [answered, dialog] { return *answered || !dialog; };
    co_await WaitUntil(isOver);
}

Routine AssetBundleManager::CheckManifest() {
    m_rootUrl = EnvironmentManager::instance().GetConfigValue("downloadUrls")[PlatformName()].AsText();
    std::string version;
    co_await FindVersion(version);
    const int64_t manifestVersion = ToManifestVersion(version);
    if (manifestVersion == 0) {
        if (m_loaded.empty())  // else the device has what it needs, and the network may be gone
            co_await AskForMissingVersion();
        co_return;
    }
    if (version == cachedDLCVersion && !m_loaded.empty())
        co_return;
    const AwakeScreen awake;
    m_manifestVersion = manifestVersion;
    cachedDLCVersion = version;
    m_rootUrl += fmt::format("/{}/{}", version, PlatformName());
    if (m_manifest)
        m_oldManifestBundles = m_manifest->GetNames();
    co_await PrepareForUpdate();
    for (int retries = 2; retries >= 0 && !m_manifest; --retries) {
        std::string problem;
        co_await LoadManifest(problem);
        if (m_manifest)
            break;
        if (problem.empty()) {
            ShowManifestError("Bundle manifest could not be loaded from the " + GetManifestName() + " file");
            break;
        }
        if (retries > 0)
            LogError(fmt::format("AssetBundleManager WWW Error ({}/{}): {}  Retries: {} remain", m_rootUrl,
                                 GetManifestName(), problem, retries));
        else
            ShowManifestError(LocalizationManager::instance().GetText("DLC_Not_Available"));
        co_await WaitSeconds(2);
    }
    if (!m_manifest)
        co_return;
    if (!m_manifest->GetNames().empty() && GetCacheClearingSwitch("clearAllOrphanedBundles"))
        for (const std::string& name : m_oldManifestBundles)
            if (!m_manifest->Find(name))
                m_cache->RemoveAll(name);
    m_oldManifestBundles.clear();
    SaveCacheFieldsToPlayerPrefs();
    const bool isNewPlayer = PlayFabManager::instance().newlyCreated;
    if (!isNewPlayer &&
        EnvironmentManager::instance().GetConfigValue(SystemInfoHelper::platform())["PromptDLCSize"].AsBool())
        co_await PromptForSize();
    co_await DownloadBundles(isNewPlayer);
    co_await ViewManager::instance().WaitForClosedDialogs();  // or nobody could read what went wrong
    // The restart ends this routine with the scene.
    initializing = false;
    initialized = true;
    GameManager::instance().HardRestart(false);
}

std::string AssetBundleManager::GetManifestName() const {
    return PlatformName() + ".bundle";
}

// A manifest is known by the time of its version; it brings the hash of its content itself.
std::string AssetBundleManager::GetManifestHash() const {
    return BundleFile::HashOf(std::to_string(m_manifestVersion));
}

Routine AssetBundleManager::LoadManifest(std::string& problem) {
    const Answer<Outcome<InstalledBundle>> received;
    m_cache->Request(GetManifestName(), GetManifestHash(), {}, m_rootUrl + "/" + GetManifestName(), this,
                     received.Callback());
    if (const Outcome<InstalledBundle>& bundle = co_await received; bundle)
        m_manifest = AssetBundleManifest::Load(*bundle);
    else
        problem = bundle.Error().message;
}

void AssetBundleManager::ShowManifestError(const std::string& message) {
    LogError(message);
    DialogHelper::DisplayAlertDialog(LocalizationManager::instance().GetText("DLC_Error_Title"), message);
}

void AssetBundleManager::LogError(const std::string& message) {
    Log::Error(message);
    AnalyticsHelper::TrackErrorEvent("dlc", message);
}

// What the device remembers

void AssetBundleManager::LoadCacheFieldsFromPlayerPrefs() {
    m_rootUrl = PlayerPrefsHelper::GetString(ROOT_URL);
    m_manifestVersion = PlayerPrefsHelper::GetInt(MANIFEST_VERSION);
    cachedDLCVersion = PlayerPrefsHelper::GetString(DLC_VERSION);
    m_cachedClientVersion = PlayerPrefsHelper::GetString(CLIENT_VERSION);
}

void AssetBundleManager::SaveCacheFieldsToPlayerPrefs() {
    PlayerPrefsHelper::SetString("ManifestUrl", m_rootUrl + "/" + GetManifestName());
    PlayerPrefsHelper::SetString(ROOT_URL, m_rootUrl);
    PlayerPrefsHelper::SetString(DLC_VERSION, cachedDLCVersion);
    PlayerPrefsHelper::SetInt(MANIFEST_VERSION, m_manifestVersion);
    PlayerPrefsHelper::SetString(CLIENT_VERSION, SystemInfoHelper::bundleVersion(), true);
}

bool AssetBundleManager::CanLoadBundlesFromCache() const {
    return !cachedDLCVersion.empty() && !m_rootUrl.empty() && m_loaded.empty() &&
           m_cachedClientVersion == SystemInfoHelper::bundleVersion() &&
           m_cache->IsCached(GetManifestName(), GetManifestHash());
}

bool AssetBundleManager::GetCacheClearingSwitch(std::string_view key) const {
    const auto json = nlohmann::json::parse(PlayFabManager::instance().titleData.Get("CacheClearingConfig"), nullptr,
                                            /*allow_exceptions=*/false);
    const auto found = json.is_object() ? json.find(key) : json.end();
    return found != json.end() && found->is_boolean() && found->get<bool>();
}

}  // namespace wendlow
