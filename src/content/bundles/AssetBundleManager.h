#pragma once

#include <deque>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "content/bundles/AssetBundle.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

struct AssetBundleEntry {
    std::string name;
    std::string url;
    std::string hash;
    std::unique_ptr<AssetBundle> assetBundle;
};

struct AssetBundleRequestEntry {
    std::string name;
    std::string url;
    std::string hash;
    int attempt = 1;
    std::optional<Outcome<InstalledBundle>> www;  // once it has been answered
};

// Brings the content that doesn't ship with the game: finds out which version this client is to have, fetches its
// bundles, keeps them on the device and opens them. All of it only where the environment file says so; else the
// packaged content is enough to play.
class AssetBundleManager : public BaseManager<AssetBundleManager> {
public:
    static constexpr std::string_view DLC_GATE = "DLC_Gate";
    static constexpr int64_t MINIMUM_BYTES_REQUIRED = 100'000'000;
    static constexpr int DEFAULT_CONCURRENT_LIMIT = 3;
    static constexpr int LOW_END_CONCURRENT_LIMIT = 2;

    bool initializing = false;
    bool assetBundlesEnabled = false;
    std::string cachedDLCVersion;  // the version in use
    float currentDownloadProgress = 0;

    // Opens what an earlier run has fetched; needs no network.
    Routine PreInitialize();
    // After the login: brings the content up to date.
    Routine Initialize();
    // The next Initialize checks again.
    Routine Reset();

    // The version that the backend wants this client to have; empty when it doesn't say.
    std::string GetPlayFabTitleDataDLCVersion() const;
    bool IsNewDLCVersionAvailable() const;
    // The level that has just begun needs content that was not fetched at the start.
    bool IsUpdateWantedAfterPrestige() const { return m_isUpdateWantedAfterPrestige; }
    bool AreAllBundlesLoaded() const;
    const OrderedMap<std::string, std::unique_ptr<AssetBundleEntry>>& GetLoadedBundles() const { return m_loaded; }
    const TextAsset* LoadText(std::string_view bundleName, const std::string& assetName) const;

    // Whether the player has come far enough for the full content; once open, this gate stays so.
    bool CanGetFullDLC(std::string_view origin);
    void OnPostLevelUpEvent();
    int GetDLCGateCounter() const;
    void SetDLCGateCounter(int value);

    // The next start fetches everything again.
    void ClearCache() { m_cache->Clear(); }

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    using Entries = std::map<std::string, std::shared_ptr<AssetBundleRequestEntry>>;

    // The version, and the list of its bundles
    Routine CheckManifest();
    Routine FindVersion(std::string& version);
    Routine AskForMissingVersion();
    Routine LoadManifest(std::string& problem);
    Routine PrepareForUpdate();
    void ShowManifestError(const std::string& message);
    void LoadCacheFieldsFromPlayerPrefs();
    void SaveCacheFieldsToPlayerPrefs();
    bool CanLoadBundlesFromCache() const;
    bool GetCacheClearingSwitch(std::string_view key) const;
    std::string GetManifestName() const;
    std::string GetManifestHash() const;
    static void LogError(const std::string& message);

    // The bundles themselves
    Routine DownloadBundles(bool dataOnly);
    std::vector<std::string> GetDataBundleNames() const;
    void StartDownload(const std::string& bundleName);
    void SendRequest(const std::shared_ptr<AssetBundleRequestEntry>& entry);
    void UpdateSentRequests();
    void WarnOfLowStorage(const AssetBundleRequestEntry& entry);
    float GetDownloadProgress(const std::vector<std::string>& names) const;
    void OpenDownloadedBundles();
    void ClearOldVersions();
    Routine LoadBundlesFromCache();
    void Open(const AssetBundleRequestEntry& entry);
    Routine PromptForSize();
    Routine RequestSizes(int64_t& total, int retries);
    std::string GetDLCSize() const;
    void OnPrestigeWithoutDLC();

    std::unique_ptr<BundleCache> m_cache;
    bool m_autoDLCDisabled = false;
    bool m_disableFirstSessionDLC = false;
    std::string m_rootUrl;  // with the version's folder, once there is a version
    int64_t m_manifestVersion = 0;
    std::string m_cachedClientVersion;
    std::unique_ptr<AssetBundleManifest> m_manifest;
    std::vector<std::string> m_oldManifestBundles;

    int m_concurrentLimit = DEFAULT_CONCURRENT_LIMIT;
    bool m_lowStorageDetected = false;
    std::deque<std::shared_ptr<AssetBundleRequestEntry>> m_queued;
    Entries m_sent;
    Entries m_successful;
    Entries m_failed;
    OrderedMap<std::string, std::unique_ptr<AssetBundleEntry>> m_loaded;
    Connection m_prestigeConnection;
    Connection m_levelConnection;
    bool m_isUpdateWantedAfterPrestige = false;
};

}  // namespace wendlow
