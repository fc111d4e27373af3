#include "leaderboards/LeaderboardManager.h"

#include <cstdlib>

#include "core/managers/SingletonInstance.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/GameModeConfig.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/time/Clock.h"
#include "events/MicroeventManager.h"
#include "leaderboards/LeaderboardConfig.h"
#include "leaderboards/LeaderboardScore.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "social/profiles/ProfileManager.h"

namespace wendlow {

WENDLOW_SINGLETON(LeaderboardManager)

namespace {

// The player's position; 0 for none.
[[maybe_unused]] const bool s_values =
    StateValues::Add("leaderboard", [](std::string_view name) -> std::optional<double> {
        const LeaderboardManager& leaderboards = LeaderboardManager::instance();
        if (name == "progression")
            return leaderboards.GetPosition(ProgressionLeaderboardManager::instance().GetLeaderboardName(true, true));
        if (name == "microevent")
            return leaderboards.GetPosition(MicroeventManager::instance().GetMicroeventLeaderboardName());
        return std::nullopt;
    });

constexpr double STATISTICS_RETRY_PERIOD = 10;  // real seconds

// Answers may be thousands of rows long; only those that are shown are kept.
LeaderboardEntryModels MakeEntries(const CloudScriptLeaderboard& leaderboard, int first, int count) {
    LeaderboardEntryModels entries;
    const int size = static_cast<int>(leaderboard.size());
    for (int i = std::max(first, 0); i < size && i - first < count; ++i)
        entries.push_back(std::make_shared<LeaderboardEntryModel>(leaderboard[static_cast<size_t>(i)]));
    return entries;
}

LeaderboardEntryModels MakeEntriesAroundPlayer(const CloudScriptLeaderboard& leaderboard) {
    const int count = ProgressionLeaderboardManager::instance().GetAroundPlayerResultsCount();
    const auto own =
        std::ranges::find(leaderboard, PlayFabManager::instance().playFabId, &CloudScriptLeaderboardEntry::PlayFabId);
    return own == leaderboard.end()
               ? LeaderboardEntryModels()
               : MakeEntries(leaderboard, static_cast<int>(own - leaderboard.begin()) - count / 2, count);
}

}  // namespace

struct LeaderboardManager::Kind {
    int LeaderboardConfig::*waitPeriod;
    bool PlayFabManager::*isPending;
    LeaderboardNameDelegate* successEvent;
};

const LeaderboardManager::Kind LeaderboardManager::KINDS[KIND_COUNT]{
    {&LeaderboardConfig::getGlobalLeaderboardWaitPeriod, &PlayFabManager::isGetLeaderboardRequestPending,
     &getGlobalLeaderboardSuccessEvent},
    {&LeaderboardConfig::getAroundPlayerLeaderboardWaitPeriod,
     &PlayFabManager::isGetLeaderboardAroundPlayerRequestPending, &getAroundPlayerLeaderboardSuccessEvent},
    {&LeaderboardConfig::getPlayerLeaderboardTierWaitPeriod, &PlayFabManager::isGetPlayerLeaderboardTierRequestPending,
     &getPlayerLeaderboardTierSuccessEvent},
    {&LeaderboardConfig::getleaderboardByNameWaitPeriod, &PlayFabManager::isGetLeaderboardByNameRequestPending,
     &getLeaderboardByNameSuccessEvent},
    {&LeaderboardConfig::updatePlayerLeaderboardTierWaitPeriod,
     &PlayFabManager::isUpdatePlayerLeaderboardTierRequestPending, &updatePlayerLeaderboardTierSuccessEvent},
};

// Scores that the backend hasn't confirmed stay in line, also when the player goes to another place.
Routine LeaderboardManager::PreInitialize() {
    for (Line& line : m_lines) {
        const Line dropped = std::exchange(line, {});
        for (const Request& request : dropped.requests)
            requestFailedEvent.Raise(request.leaderboardName);
    }
    m_leaderboardUpdateTimes = {};
    m_useShortLeaderboardOverrides = {};
    m_lastStatisticUpdateTime = 0;
    m_nextStatisticAttempt = 0;
    config = GetGameModeConfig(&UserEventTemplateConfig::GetLeaderboardConfig<>);
    co_await NextFrame();
}

Routine LeaderboardManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    m_ignoreUseShortLeaderboard = true;
    QueueGetAroundPlayerLeaderboard(ProgressionLeaderboardManager::instance().GetCurrentEventLeaderboardName());
    co_await NextFrame();
}

Routine LeaderboardManager::Reset(bool initialize) {
    co_await ContinueReset(initialize);
}

void LeaderboardManager::OnTick(float) {
    PlayFabManager& backend = PlayFabManager::instance();
    if (!initialized || !config || !backend.IsClientLoggedIn())
        return;
    for (int kind = 0; kind < KIND_COUNT; ++kind) {
        Line& line = m_lines[kind];
        if (line.requests.empty() || backend.*KINDS[kind].isPending ||
            !TimeHelper::HasPassed(line.lastSuccess, config->*KINDS[kind].waitPeriod))
            continue;
        const Request request = std::move(line.requests.front());
        line.requests.erase(line.requests.begin());
        backend.StartRoutine(Send(static_cast<KindName>(kind), request));
    }
    if (!m_statisticUpdates.empty() && CanUpdateLeaderboards() &&
        Clock::Current().GetRealTime() >= m_nextStatisticAttempt)
        SendStatistics();
}

// Requests

bool LeaderboardManager::UseShortLeaderboard() const {
    return config && config->useShortLeaderboard;
}

bool LeaderboardManager::UseShortLeaderboardForStatistic(std::string_view statisticName) const {
    const bool* own = m_useShortLeaderboardOverrides.Find(statisticName);
    return own ? *own : UseShortLeaderboard();
}

void LeaderboardManager::SetUseShortLeaderboardOverride(std::string_view statisticName, bool useShortLeaderboard) {
    m_useShortLeaderboardOverrides[statisticName] = useShortLeaderboard;
}

void LeaderboardManager::Enqueue(KindName kind, Request request) {
    if (request.leaderboardName.empty() || request.startPosition < 0)
        return;
    std::vector<Request>& requests = m_lines[kind].requests;
    const auto queued = std::find_if(requests.begin(), requests.end(), [&](const Request& other) {
        return other.leaderboardName == request.leaderboardName;
    });
    if (queued == requests.end())
        requests.push_back(std::move(request));
    else
        *queued = std::move(request);
}

void LeaderboardManager::QueueGetGlobalLeaderboard(std::string_view leaderboardName, int maxResults) {
    if (maxResults >= 1)
        Enqueue(Global, {std::string(leaderboardName), 0, maxResults});
}

void LeaderboardManager::QueueGetAroundPlayerLeaderboard(std::string_view leaderboardName) {
    Enqueue(AroundPlayer, {std::string(leaderboardName)});
}

void LeaderboardManager::QueueGetLeaderboardByName(std::string_view leaderboardName, int startPosition,
                                                   int maxResults) {
    if (maxResults >= -1)
        Enqueue(ByName, {std::string(leaderboardName), startPosition, maxResults});
}

void LeaderboardManager::QueueGetPlayerLeaderboardTier(std::string_view leaderboardName) {
    Enqueue(PlayerTier, {std::string(leaderboardName)});
}

void LeaderboardManager::QueueUpdatePlayerLeaderboardTier(std::string_view leaderboardName) {
    Enqueue(TierUpdate, {std::string(leaderboardName)});
}

Routine LeaderboardManager::Send(KindName kind, const Request& request) {
    PlayFabManager& backend = PlayFabManager::instance();
    const std::string& name = request.leaderboardName;
    using Tier = CloudScriptPlayerLeaderboardTierData;
    constexpr auto storeTier = [](LeaderboardModel& model, const Tier& tier, int) {
        model.playerLeaderboardTier = tier;
    };
    switch (kind) {
        case Global:
            return backend.GetLeaderboard(
                name, 0, request.maxResults,
                Take<CloudScriptLeaderboard>(kind, request, [](auto& model, auto& rows, int maxResults) {
                    model.globalEntries = MakeEntries(rows, 0, maxResults);
                    // The short road leads on to the player.
                    const LeaderboardEntryModels around = MakeEntriesAroundPlayer(rows);
                    if (!around.empty() || LeaderboardManager::instance().UseShortLeaderboardForStatistic(model.name))
                        model.SetAroundPlayerEntries(around);
                }));
        case AroundPlayer:
            return backend.GetLeaderboardAroundPlayer(
                name, ProgressionLeaderboardManager::instance().GetAroundPlayerResultsCount(),
                Take<CloudScriptLeaderboard>(
                    kind, request,
                    [](auto& model, auto& rows, int) { model.SetAroundPlayerEntries(MakeEntriesAroundPlayer(rows)); }),
                std::exchange(m_ignoreUseShortLeaderboard, false));
        case ByName:
            return backend.GetLeaderboardByName(
                name, request.startPosition, request.maxResults,
                Take<CloudScriptLeaderboard>(kind, request, [](auto& model, auto& rows, int) {
                    model.topTierEntries = MakeEntries(rows, 0, static_cast<int>(rows.size()));
                }));
        case PlayerTier:
            return backend.GetPlayerLeaderboardTier(name, Take<Tier>(kind, request, storeTier));
        default:  // answers with the league of the next competition
            return backend.UpdatePlayerLeaderboardTier(
                name, Take<Tier>(kind, request, [](auto& model, auto& tier, int) {
                    if (!model.playerLeaderboardTier)
                        model.playerLeaderboardTier.emplace();
                    model.playerLeaderboardTier->tier = tier.tier;
                    ProfileManager::instance().SetProfileLeaderboardTier(tier.tier);
                }));
    }
}

template <class T>
PlayFabManager::Callback<T> LeaderboardManager::Take(KindName kind, const Request& request,
                                                     void (*store)(LeaderboardModel& model, const T& result,
                                                                   int maxResults)) {
    return [self = Ref<LeaderboardManager>(this), kind, request, store](const Outcome<T>& outcome) {
        if (!self)
            return;
        const std::string& name = request.leaderboardName;
        if (!outcome) {
            requestFailedEvent.Raise(name);
            return;
        }
        store(*self->GetLeaderboardModel(name, true), *outcome, request.maxResults);
        self->m_lines[kind].lastSuccess = Now();
        KINDS[kind].successEvent->Raise(name);
    };
}

// Scores

void LeaderboardManager::UpdateLeaderboard(std::string_view leaderboardName, double updateValue) {
    if (leaderboardName.empty())
        return;
    m_statisticUpdates[leaderboardName] = updateValue;
}

bool LeaderboardManager::CanUpdateLeaderboards() const {
    return !PlayFabManager::instance().isUpdatePlayerStatisticsRequestPending &&
           TimeHelper::HasPassed(m_lastStatisticUpdateTime, config ? config->updateLeaderboardsWaitPeriod : 0);
}

void LeaderboardManager::SendStatistics() {
    std::vector<CloudScriptStatisticUpdate> updates;
    for (const auto& [name, value] : m_statisticUpdates)
        updates.push_back({name, value, config->aggregationMethod});
    m_pendingStatisticUpdates = m_statisticUpdates;
    PlayFabManager& backend = PlayFabManager::instance();
    const auto onEnd = [self = Ref<LeaderboardManager>(this)](const Outcome<Done>& outcome) {
        if (self)
            self->OnUpdateLeaderboardsEnd(outcome);
    };
    backend.StartRoutine(backend.UpdatePlayerStatistics(std::move(updates), onEnd));
}

// A value that has changed since it was sent goes out again.
void LeaderboardManager::OnUpdateLeaderboardsEnd(const Outcome<Done>& outcome) {
    const OrderedMap<std::string, double> sent = std::exchange(m_pendingStatisticUpdates, {});
    if (!outcome) {
        m_nextStatisticAttempt = Clock::Current().GetRealTime() + STATISTICS_RETRY_PERIOD;
        return;
    }
    std::vector<std::string> names;
    for (const auto& [name, value] : sent) {
        names.push_back(name);
        m_leaderboardUpdateTimes[name] = Clock::Current().GetRealTime();
        if (m_statisticUpdates.Get(name) == value)
            m_statisticUpdates.erase(name);
    }
    m_lastStatisticUpdateTime = Now();
    updateLeaderboardsSuccessEvent.Raise(names);
}

double LeaderboardManager::GetLeaderboardUpdateTime(std::string_view leaderboardName) const {
    return m_leaderboardUpdateTimes.Get(leaderboardName);
}

bool LeaderboardManager::HasLeaderboardBeenUpdatedAndWaitTimeHasElapsed(std::string_view leaderboardName) const {
    const double updated = GetLeaderboardUpdateTime(leaderboardName);
    return updated > 0 && Clock::Current().GetRealTime() - updated > GetAfterUpdateWaitPeriod();
}

float LeaderboardManager::GetAfterUpdateWaitPeriod() const {
    return config ? config->getAfterUpdateWaitPeriod : 0;
}

std::unique_ptr<BaseLeaderboardScore> LeaderboardManager::CreateLeaderboardScore(std::string_view scoreType) {
    const Type* type = Type::Find(scoreType);
    std::unique_ptr<BaseLeaderboardScore> score = type ? type->Create<BaseLeaderboardScore>() : nullptr;
    if (!score)
        Log::Warning("unknown score type: " + std::string(scoreType));
    return score;
}

// Models

LeaderboardModel* LeaderboardManager::GetLeaderboardModel(std::string_view leaderboardName, bool createIfEmpty) {
    if (leaderboardName.empty())
        return nullptr;
    if (!createIfEmpty && !m_leaderboardModelsByName.contains(leaderboardName))
        return nullptr;
    std::unique_ptr<LeaderboardModel>& model = m_leaderboardModelsByName[leaderboardName];
    if (!model) {
        model = std::make_unique<LeaderboardModel>();
        model->name = leaderboardName;
    }
    return model.get();
}

int LeaderboardManager::GetPosition(std::string_view leaderboardName) const {
    const auto* model = m_leaderboardModelsByName.Find(leaderboardName);
    return model && (*model)->currentUserEntry ? (*model)->currentUserEntry->position : 0;
}

}  // namespace wendlow
