/*
 * Posts errors and exceptions to a remote log as form fields and limits how many go out. Log
 * messages arrive through the subscription made in OnCreated, pass SendLog and its gate
 * TakeConnection, and leave with the fields that MakeFields collects. OnTick opens a new counting
 * interval and reports when the last one had to drop something. Nothing is sent until Initialize
 * has built url.
 */
#include "core/logging/LogManager.h"

#include <execinfo.h>
#include <fmt/format.h>

#include "backend/CrashlyticsManager.h"
#include "backend/PlayFabManager.h"
#include "backend/publisher/HalvestaManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/configuration/CloudBuildManifest.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/PerformanceManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "engine/reflection/Register.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_SINGLETON(LogManager)

namespace {

// Indexed by the numeric value of LogKind, so the order has to match that enum.
constexpr std::string_view KIND_NAMES[] = {"Log", "Warning", "Error", "Exception"};
constexpr double POST_TIMEOUT = 30;  // seconds
constexpr std::string_view USUAL_ADDRESS = "https://logs.idle-wendlow.example";

}  // namespace

void LogManager::OnCreated() {
    SetDontDestroyOnLoad();
    connections += Log::MessageEvent().Subscribe(
        [this](const std::string& message, LogKind kind) { OnLogMessageReceived(message, kind); });
}

void LogManager::Initialize() {
    if (initialized)
        return;
    // Cleared first, so that a Reset which finds no token or tag turns remote logging off.
    url.clear();
    const JsonNode config = EnvironmentManager::instance().GetConfigValue("loggly");
    const std::string token = config["token"].AsText(), tag = config["tag"].AsText();
    const std::string address = config["address"].AsText();
    if (!config)
        Log::Info("Loggly config is missing. Remote logging will be disabled.");
    else if (token.empty())
        Log::Warning("Loggly token is null. Remote logging will be disabled.");
    else if (tag.empty())
        Log::Warning("Loggly tag is null. Remote logging will be disabled.");
    else
        url = fmt::format("{}/inputs/{}/tag/{}/", address.empty() ? USUAL_ADDRESS : address, token, tag);
    // Set even without a usable configuration: an empty url is what marks remote logging as off.
    initialized = true;
}

// Leaves numConnections alone, because requests still under way each take one off when they end;
// clearing it here would drive it below zero.
Routine LogManager::Reset() {
    initialized = false;
    m_maxIntervalCheck = 0;
    m_errorIntervalCount = 0;
    m_errorThrottleCount = 0;
    Initialize();
    co_return;
}

void LogManager::OnLogMessageReceived(const std::string& condition, LogKind type) {
    // Warnings and plain messages stop here, so the warning that SendLog itself logs can't lead to
    // another post.
    if ((type == LogKind::Error || type == LogKind::Exception) && !url.empty())
        SendLog(condition, GetCallStack(), type);
}

bool LogManager::TakeConnection() {
    // These refusals set no flag. Once the throttle count reaches its maximum, nothing more is
    // sent until Reset.
    if (!initialized || url.empty() || m_errorThrottleCount >= MAX_ERROR_THROTTLES)
        return false;
    // With free connections, five of seven errors in one interval pass; the sixth and seventh just
    // set m_throttled, which OnTick turns into a single report.
    if (numConnections >= MAX_CONNECTIONS || m_errorIntervalCount >= MAX_ERROR_LOGS_WITHIN_INTERVAL) {
        m_throttled = true;
        return false;
    }
    ++m_errorIntervalCount;
    ++numConnections;
    return true;
}

void LogManager::SendLog(std::string_view message, std::string_view stackTrace, LogKind type,
                         const LogFields& extraFields) {
    if (!TakeConnection())
        return;
    // Made after the connection is taken, so "Conns" counts this request too.
    LogFields fields = MakeFields(message, stackTrace, type);
    for (const auto& [key, value] : extraFields) {
        // On a name clash the standard field keeps its value and the extra one is dropped with a
        // warning.
        if (!fields.try_emplace(key, value).second)
            Log::Warning("Log field already exists " + key);
    }
    // The callback gives the connection back whatever the outcome, else failed requests would use
    // up the limit.
    Platform::Current().http.PostForm({.url = url, .totalTimeout = POST_TIMEOUT}, {fields.begin(), fields.end()}, this,
                                      [this](const Outcome<HttpAnswer>&) { --numConnections; });
}

LogFields LogManager::MakeFields(std::string_view message, std::string_view stackTrace, LogKind type) const {
    const Device& device = Platform::Current().device;
    const HalvestaManager& publisher = HalvestaManager::instance();
    const PlayFabManager& backend = PlayFabManager::instance();
    const CloudBuildManifest& build = CloudBuildManifest::GetLocalManifest();
    const std::string notAvailable(NOT_AVAILABLE);
    // AssetBundleManager is asked for its existence first, so that a report doesn't create it.
    return {
        {"Message", std::string(message)},
        {"StackTrace", std::string(stackTrace)},
        {"Type", std::string(KIND_NAMES[static_cast<int>(type)])},
        {"Breadcrumbs", GetBreadcrumbs()},
        {"Conns", std::to_string(numConnections)},
        {"DeviceModel", device.GetModel()},
        {"OS", device.GetOperatingSystem()},
        {"Platform", device.GetPlatform()},
        {"Version", SystemInfoHelper::bundleVersion()},
        {"Sandbox", "None"},
        {"BuildNumber", build.buildNumber},
        {"BuildTarget", build.cloudBuildTargetName},
        {"BuildProject", build.projectId},
        {"DLCVersion", AssetBundleManager::exists() ? AssetBundleManager::instance().cachedDLCVersion : ""},
        {"HalvestaUserId", publisher.IsReady() ? std::to_string(publisher.userId) : notAvailable},
        {"HalvestaUserName", publisher.IsReady() ? publisher.username : notAvailable},
        {"PlayFabId", backend.IsClientLoggedIn() ? backend.playFabId : notAvailable},
        {"AverageFPS", fmt::format("{}", PerformanceManager::instance().GetAverageFPS())},
        {"hsid", publisher.GetSessionId()},
        {"sid", SessionManager::sessionId()},
        {"timeSinceLoad", fmt::format("{}", Clock::Current().GetGameTime())},
    };
}

void LogManager::OnTick(float) {
    const double now = Clock::Current().GetRealTime();
    // After a check at 100 s, a tick at 130 s still returns; the first one later than that opens
    // the new interval.
    if (now <= m_maxIntervalCheck + MAX_ERROR_LOGS_INTERVAL)
        return;
    // Cleared before the report below, which has to pass TakeConnection too and counts as the
    // first of the new interval.
    m_errorIntervalCount = 0;
    m_maxIntervalCheck = now;
    if (!m_throttled)
        return;
    ++m_errorThrottleCount;
    SendLog(
        "Error logs are throttled.", GetCallStack(), LogKind::Error,
        {{"NumConnections", std::to_string(numConnections)}, {"ThrottleCount", std::to_string(m_errorThrottleCount)}});
    // Cleared after SendLog, which may set the flag itself when connections run out; a refused
    // report thus doesn't count as another throttled interval.
    m_throttled = false;
}

void LogManager::AddBreadcrumb(std::string_view breadcrumb) {
    if (m_breadcrumbs.size() == MAX_BREADCRUMBS)
        m_breadcrumbs.pop_front();
    // Never through the middle of a character.
    size_t size = std::min(breadcrumb.size(), MAX_BREADCRUMB_SIZE);
    // Steps back over UTF-8 continuation bytes: if a three-byte character fills bytes 59 to 61,
    // the cut moves from 60 to 59 and drops it whole.
    while (size < breadcrumb.size() && size > 0 && (breadcrumb[size] & 0xc0) == 0x80)
        --size;
    m_breadcrumbs.emplace_back(breadcrumb.substr(0, size));
    CrashlyticsManager::instance().Log("breadcrumb: " + m_breadcrumbs.back());
}

std::string LogManager::GetBreadcrumbs() const {
    // Walks the queue backwards: steps added as A, B, C give "C,B,A".
    return fmt::format("{}", fmt::join(m_breadcrumbs.rbegin(), m_breadcrumbs.rend(), ","));
}

std::string LogManager::GetCallStack() {
    constexpr int DEPTH = 32;
    void* addresses[DEPTH];
    const int count = backtrace(addresses, DEPTH);
    char** names = backtrace_symbols(addresses, count);
    std::string stack;
    // Starts at 1 to leave out this function's own frame. Without names the result is empty.
    for (int i = 1; names && i < count; ++i)
        stack.append(names[i]) += '\n';
    // The names share one allocation with the array, so a single free releases them all.
    std::free(names);
    return stack;
}

}  // namespace wendlow
