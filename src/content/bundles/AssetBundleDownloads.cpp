/*
 * Fetches the bundles named by the manifest, opens them, tells the player their size and decides
 * when the full content may come. A download moves from m_queued to m_sent and on to m_successful
 * or m_failed; OnTick does the moving while DownloadBundles only waits, shows progress and opens
 * the results. LoadBundlesFromCache reaches the same Open without these lists. Except for the gate
 * and its counter, nearly everything here needs m_manifest to be set first.
 */
#include <fmt/format.h>

#include "backend/PlayFabManager.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "content/assets/AssetManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/device/PlatformBindings.h"
#include "core/device/SystemInfoHelper.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/Culture.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "platform/Platform.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

constexpr int MOST_ATTEMPTS = 3;
constexpr int SIZE_RETRIES = 3;
constexpr float SIZE_REQUEST_PAUSE = 5;  // seconds
// Not 0, because 0 is a real total when every bundle is cached.
constexpr int64_t UNKNOWN_SIZE = -1;

// Counts a megabyte as 1,000,000 bytes and drops trailing zeros: 12,500,000 gives "12.5", and
// 20,000,000 goes from "20.00" over "20." to "20". The point stops the search, so the zero of "20"
// survives.
std::string FormatMegabytes(double bytes) {
    std::string text = fmt::format("{:.2f}", bytes / 1'000'000);
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.'))
        text.pop_back();
    // Comes last, because the steps above look for a point.
    std::ranges::replace(text, '.', Culture::Current().decimalSeparator);
    return text;
}

}  // namespace

// Fetching

Routine AssetBundleManager::DownloadBundles(bool dataOnly) {
    const std::vector<std::string> names = dataOnly ? GetDataBundleNames() : m_manifest->GetNames();
    ViewManager::instance().SetDownloadProgressActive(true);
    for (const std::string& name : names)
        StartDownload(name);
    // The lists empty only through OnTick, which does nothing unless assetBundlesEnabled is set
    // and there is a manifest.
    while (!m_queued.empty() || !m_sent.empty()) {
        currentDownloadProgress = GetDownloadProgress(names);
        ViewManager::instance().UpdateDownloadProgress(currentDownloadProgress);
        co_await NextFrame();
    }
    // Counted once more, since the loop took its last value while downloads were still open.
    currentDownloadProgress = GetDownloadProgress(names);
    // A failure is shown but doesn't end the routine; the bundles that did arrive are opened all
    // the same.
    if (!m_failed.empty())
        ShowManifestError(LocalizationManager::instance().GetText("DLC_Not_Available"));
    OpenDownloadedBundles();
    PlayFabManager::instance().WritePlayerEvent("player_downloaded_dlc", {});
    ViewManager::instance().SetDownloadProgressActive(false);
}

// What a new player needs at once, and what that needs.
std::vector<std::string> AssetBundleManager::GetDataBundleNames() const {
    std::vector<std::string> names;
    const auto add = [&](const std::string& name) {
        if (std::find(names.begin(), names.end(), name) == names.end())
            names.push_back(name);
    };
    for (const std::string& name : m_manifest->GetNames()) {
        // "data" may stand anywhere in the name. Dependencies are added whatever they are called,
        // and each name once.
        if (name.find("data") == std::string::npos)
            continue;
        add(name);
        for (const std::string& dependency : m_manifest->Find(name)->dependencies)
            add(dependency);
    }
    return names;
}

void AssetBundleManager::StartDownload(const std::string& bundleName) {
    const bool isQueued =
        std::any_of(m_queued.begin(), m_queued.end(), [&](const auto& entry) { return entry->name == bundleName; });
    // Bundles waiting, under way or already fetched are left alone. One that failed may be tried
    // again and leaves m_failed below.
    if (isQueued || m_sent.contains(bundleName) || m_successful.contains(bundleName))
        return;
    const AssetBundleManifest::Entry* listed = m_manifest->Find(bundleName);
    if (!listed) {
        Log::Error("Cannot download bundle [" + bundleName + "]. It's not in the bundle manifest.");
        return;
    }
    m_failed.erase(bundleName);
    m_queued.push_back(std::make_shared<AssetBundleRequestEntry>(
        AssetBundleRequestEntry{bundleName, m_rootUrl + "/" + bundleName, listed->hash}));
}

void AssetBundleManager::OnTick(float) {
    if (assetBundlesEnabled && m_manifest)
        UpdateSentRequests();
}

// Answers are handled first, so the places they free can be filled in the same tick.
void AssetBundleManager::UpdateSentRequests() {
    for (auto sent = m_sent.begin(); sent != m_sent.end();) {
        // A copy of the pointer, which keeps the entry alive when it is erased from m_sent.
        const auto entry = sent->second;
        if (!entry->www) {
            ++sent;
            continue;
        }
        sent = m_sent.erase(sent);
        // `www` is set once there is an answer; this second test asks whether the answer is a
        // success.
        if (*entry->www) {
            m_successful[entry->name] = entry;
            continue;
        }
        Log::Error("Download " + entry->url + " failed with \nError: " + entry->www->Error().message);
        // The old error has to go, else the entry would count as answered as soon as it is sent
        // again.
        entry->www.reset();
        // Compares the value before raising it: entries at 0, 1 and 2 are queued again, one at 3
        // is given up.
        if (entry->attempt++ < MOST_ATTEMPTS)
            m_queued.push_back(entry);
        else
            m_failed[entry->name] = entry;
    }
    while (m_sent.size() < static_cast<size_t>(m_concurrentLimit) && !m_queued.empty()) {
        // The entry is passed by reference into the queue, so it is removed only after the call.
        SendRequest(m_queued.front());
        m_queued.pop_front();
    }
}

void AssetBundleManager::SendRequest(const std::shared_ptr<AssetBundleRequestEntry>& entry) {
    WarnOfLowStorage(*entry);
    m_sent[entry->name] = entry;
    // The callback only stores the outcome. The lists change later, in UpdateSentRequests, and not
    // in the middle of its loop.
    m_cache->Request(entry->name, entry->hash, entry->hash, entry->url, this,
                     [entry](Outcome<InstalledBundle> outcome) { entry->www = std::move(outcome); });
}

void AssetBundleManager::WarnOfLowStorage(const AssetBundleRequestEntry& entry) {
    // Warns once, and only for a bundle that isn't cached yet. The request is sent in any case.
    if (m_lowStorageDetected || m_cache->IsCached(entry.name, entry.hash) ||
        PlatformBindings::HasStorageAvailableForBytes(MINIMUM_BYTES_REQUIRED))
        return;
    m_lowStorageDetected = true;
    DialogHelper::DisplayNarratorAlertDialog(LocalizationManager::instance().GetText("Low_Storage_Detected"), {}, {});
}

// The mean over the named bundles and their dependencies, each counted once. Of four bundles, two
// done, one half fetched and one queued give 2.5 / 4 = 0.625.
float AssetBundleManager::GetDownloadProgress(const std::vector<std::string>& names) const {
    std::set<std::string> counted;
    for (const std::string& name : names) {
        counted.insert(name);
        if (const AssetBundleManifest::Entry* listed = m_manifest ? m_manifest->Find(name) : nullptr)
            counted.insert(listed->dependencies.begin(), listed->dependencies.end());
    }
    float sum = 0;
    for (const std::string& name : counted)
        sum += m_successful.contains(name) ? 1 : m_sent.contains(name) ? m_cache->GetProgress(name) : 0;
    const float progress = counted.empty() ? 1 : sum / static_cast<float>(counted.size());
    // Stays below 1 while a request is still listed as sent, even if all its bytes are there.
    return m_sent.empty() ? progress : std::min(progress, 0.99f);
}

// Opening

void AssetBundleManager::OpenDownloadedBundles() {
    // The old bundles must close before the new ones open: closing removes their sprite pages by
    // path and could take away pages just added.
    m_loaded.clear();
    if (GetCacheClearingSwitch("clearOldBundlesByHash"))
        ClearOldVersions();
    for (const std::string& name : m_manifest->GetNames())
        if (const auto entry = m_successful.find(name); entry != m_successful.end())
            Open(*entry->second);
}

// Touches only bundles fetched successfully, so one that failed keeps its older versions. The
// manifest's own bundle is cleared the same way.
void AssetBundleManager::ClearOldVersions() {
    for (const auto& [name, entry] : m_successful)
        m_cache->RemoveOthers(name, entry->hash);
    m_cache->RemoveOthers(GetManifestName(), GetManifestHash());
}

Routine AssetBundleManager::LoadBundlesFromCache() {
    m_loaded.clear();
    for (const std::string& name : m_manifest->GetNames()) {
        // These entries don't enter m_sent, so neither OnTick nor the progress display knows of
        // them. They are asked for one after another.
        const auto entry = std::make_shared<AssetBundleRequestEntry>(
            AssetBundleRequestEntry{name, m_rootUrl + "/" + name, m_manifest->Find(name)->hash});
        m_cache->Request(name, entry->hash, entry->hash, entry->url, this,
                         [entry](Outcome<InstalledBundle> outcome) { entry->www = std::move(outcome); });
        const auto isAnswered = [entry] { return entry->www.has_value(); };
        co_await WaitUntil(isAnswered);
        // A bundle that can't be had is skipped with a warning, and AreAllBundlesLoaded then stays
        // false.
        if (*entry->www)
            Open(*entry);
        else
            Log::Warning(entry->www->Error().message);
    }
}

// `www` must hold a successful outcome, as it is unwrapped without a test. Both callers see to
// that.
void AssetBundleManager::Open(const AssetBundleRequestEntry& entry) {
    auto opened = std::make_unique<AssetBundleEntry>(
        AssetBundleEntry{entry.name, entry.url, entry.hash, std::make_unique<AssetBundle>(**entry.www)});
    m_loaded.insert_or_assign(entry.name, std::move(opened));
}

bool AssetBundleManager::AreAllBundlesLoaded() const {
    // With bundles switched off there is nothing to wait for, so the answer is true; without a
    // manifest it is false. Comparing counts is enough, as the names opened here come from the
    // manifest.
    return !assetBundlesEnabled || (m_manifest && m_loaded.size() == m_manifest->GetNames().size());
}

// Null both for a bundle that isn't open and for an unknown text. The pointer belongs to the
// bundle and ends with it when m_loaded is cleared.
const TextAsset* AssetBundleManager::LoadText(std::string_view bundleName, const std::string& assetName) const {
    const auto* entry = m_loaded.Find(bundleName);
    return entry ? (*entry)->assetBundle->LoadText(assetName) : nullptr;
}

// How much there is to fetch

Routine AssetBundleManager::PromptForSize() {
    int64_t total = UNKNOWN_SIZE;
    // `retries` runs from 3 down to 0, which makes up to four rounds with a pause before each but
    // the first.
    for (int retries = SIZE_RETRIES; total == UNKNOWN_SIZE && retries >= 0; --retries) {
        if (retries < SIZE_RETRIES)
            co_await WaitSeconds(SIZE_REQUEST_PAUSE);
        co_await RequestSizes(total, retries);
    }
    const LocalizationManager& texts = LocalizationManager::instance();
    // If the total is unknown or 0, the size comes from the title data instead.
    const TextReplacements replacements{
        {"size", total > 0 ? FormatMegabytes(static_cast<double>(total)) : GetDLCSize()}};
    const Ref<ConfirmDialog> dialog =
        DialogHelper::DisplayAlertDialog(texts.GetText("AlertMessage_DLC_prompt_title"),
                                         texts.GetText("AlertMessage_DLC_prompt_msg", replacements), {}, false, true);
    // The Ref turns false when the dialog is gone, which ends the wait.
    const auto isClosed = [dialog] { return !dialog; };
    co_await WaitUntil(isClosed);
}

// UNKNOWN_SIZE when a server keeps quiet about one of them.
Routine AssetBundleManager::RequestSizes(int64_t& total, int retries) {
    struct Sizes {
        int64_t total = 0;
        int pending = 0;
        bool isKnown = true;
    };
    // Shared between this routine and the callbacks, which each hold a copy of the pointer.
    const auto sizes = std::make_shared<Sizes>();
    for (const std::string& name : m_manifest->GetNames()) {
        // Cached bundles add nothing. If all are cached, `pending` stays 0 and the total is 0.
        if (m_cache->IsCached(name, m_manifest->Find(name)->hash))
            continue;
        HttpRequest request;
        request.url = m_rootUrl + "/" + name;
        ++sizes->pending;
        Platform::Current().http.Head(request, this, [=, url = request.url](const Outcome<HttpAnswer>& answer) {
            --sizes->pending;
            if (!answer)
                Log::Error("Error Requesting Size Of BundleAsset at :" + url + ", " + answer.Error().message);
            const int64_t size = answer ? answer->contentLength : 0;
            sizes->total += size;
            // A failed request counts as size 0 and so makes the total unknown. The exchange lets
            // only the first bad size of a round write this line.
            if (size <= 0 && std::exchange(sizes->isKnown, false))
                Log::Error(
                    fmt::format("AssetBundleManager re-trying numRetries:{}, we received invalid bundle size "
                                "for bundle:{}",
                                retries, name));
        });
    }
    const auto areAnswered = [sizes] { return sizes->pending == 0; };
    co_await WaitUntil(areAnswered);
    total = sizes->isKnown ? sizes->total : UNKNOWN_SIZE;
}

// Client "1.2.3" asks for a key ending in "_1_2_3_Size". The value is read as bytes, and text that
// doesn't begin with a number gives "0".
std::string AssetBundleManager::GetDLCSize() const {
    std::string client = SystemInfoHelper::bundleVersion();
    std::replace(client.begin(), client.end(), '.', '_');
    const std::string size = PlayFabManager::instance().titleData.Get(
        fmt::format("DLC_{}_{}_Size", EnumName(PlatformUtil::GetBuildPlatform()), client));
    return FormatMegabytes(std::strtod(size.c_str(), nullptr));
}

// When the full content comes

int AssetBundleManager::GetDLCGateCounter() const {
    return UserManager::instance().GetCounter(DLC_GATE, GameMode::Default);
}

void AssetBundleManager::SetDLCGateCounter(int value) {
    UserManager::instance().SetCounter(DLC_GATE, value, GameMode::Default);
}

// More than a question: when the prerequisites are met it opens the gate by raising the counter,
// so later calls return true without checking them again.
bool AssetBundleManager::CanGetFullDLC(std::string_view origin) {
    const std::string from(origin.empty() ? "Unknown Origin" : origin);
    const SessionManager& session = SessionManager::instance();
    if (AreAllBundlesLoaded() || GetDLCGateCounter() > 0) {
        session.LogDLCGateMessage(from + "; DLC gate already opened");
        return true;
    }
    const auto* prerequisites = session.GetDLCGatePrerequisites();
    // Missing prerequisites count as not met, which keeps the gate shut.
    if (!prerequisites || !PrerequisiteHelper::CheckPrerequisites(*prerequisites)) {
        session.LogDLCGateMessage(from + "; Failed to open gate; dlc gate prereqs failed evaluation");
        return false;
    }
    SetDLCGateCounter(GetDLCGateCounter() + 1);
    AnalyticsHelper::TrackTutorialEvent(
        DLC_GATE, fmt::format("{} Full DLC Gate open on Session Id : {}", from, SessionManager::sessionId()), 1, false);
    session.LogDLCGateMessage(from + "; DLC Gate Opens during game launch");
    return true;
}

void AssetBundleManager::OnPostLevelUpEvent() {
    // The counter is tested first because CanGetFullDLC also returns true for a gate that is
    // already open, and a 1 from elsewhere would then turn into 2.
    if (GetDLCGateCounter() < 1 && CanGetFullDLC("PostLevelUpEvent"))
        SetDLCGateCounter(2);
}

// The prestige restarts the game anyway, once it is saved.
void AssetBundleManager::OnPrestigeWithoutDLC() {
    m_isUpdateWantedAfterPrestige = PrestigeManager::instance().CurrentLevelRequireDLC();
}

}  // namespace wendlow
