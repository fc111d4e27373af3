/*
 * Owns the main game's player state and the read-only state, and reaches those of live events
 * through IEventUsers. Nearly every general getter and setter first resolves its mode with
 * GetUser, then works on one map of the state found; changes go to memory at once, and many then
 * ask SessionManager for a save. PreInitialize has to run before Initialize, because pruning takes
 * its limit from the config. Purchases use the main game's state directly, whatever mode is being
 * played.
 */
#include "core/state/UserManager.h"

#include <fmt/format.h>

#include "backend/publisher/HalvestaManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "core/state/IEventUsers.h"
#include "core/state/UserConfig.h"
#include "core/state/UserModel.h"
#include "core/state/UserReadOnlyModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(UserManager)
WENDLOW_REGISTER(UserConfig)

namespace {

// These are keys in the saved gameLogs map, so renaming one would leave the logs already saved
// under the old key behind.
constexpr std::string_view PREMIUM_LOG = "premium";
constexpr std::string_view EVENT_LOG = "event";

// The value of a general map; 0, false or nothing without a player state.
template <class Value>
Value GetFrom(const UserModel* user, OrderedMap<std::string, Value> UserModel::*map, std::string_view key,
              std::type_identity_t<Value> defaultValue) {
    // The caller's default stands in for a missing key only; without a state the result is
    // Value(), even if another default was passed.
    return user ? (user->*map).Get(key, std::move(defaultValue)) : Value();
}

// What changes is saved within seconds, so that nothing the player has seen or done comes back after a crash. Timers
// are saved with the rest: some go on every second.
template <class Value>
bool SetIn(UserModel* user, OrderedMap<std::string, Value> UserModel::*map, std::string_view key, Value value,
           const char* warning) {
    if (!user) {
        Log::Warning(warning);
        return false;
    }
    // An equal value returns early and costs no save. A missing key is stored even when the value
    // is 0 or false, so afterwards it counts as known.
    const Value* known = (user->*map).Find(key);
    if (known && *known == value)
        return true;
    (user->*map)[key] = std::move(value);
    // The check is on the type, at compile time: int64_t is the value type of timers alone, while
    // counters are int and do ask for a save.
    if constexpr (!std::is_same_v<Value, int64_t>)
        SessionManager::instance().SaveUser();
    return true;
}

// None stands for the mode the game is in now, so the same call can reach another state after a
// mode switch.
GameMode GetPlayedMode(GameMode gameMode) {
    return gameMode == GameMode::None ? GameManager::instance().gameMode : gameMode;
}

// The mode is resolved first, so None and the current mode's own name share one snapshot.
std::string GetSnapshotKey(GameMode gameMode) {
    return std::string(EnumName(GetPlayedMode(gameMode))) + "CachedUser";
}

std::string GetSnapshotTimeKey(GameMode gameMode) {
    return GetSnapshotKey(gameMode) + "TimeStamp";
}

// The variable exists for its initializer, which adds the lookup during static initialization. The
// player is looked up at each call, so a replaced state is followed. A counter that was never set
// gives no value, which differs from one that is 0.
[[maybe_unused]] const bool s_values = StateValues::Add("counter", [](std::string_view name) -> std::optional<double> {
    const UserModel* user = UserManager::instance().GetUser();
    const int* counter = user ? user->counters.Find(name) : nullptr;
    return counter ? std::optional<double>(*counter) : std::nullopt;
});

}  // namespace

// Defined here because the header only forward-declares the two models, and unique_ptr needs the
// complete types to destroy them.
UserManager::UserManager() = default;
UserManager::~UserManager() = default;

Routine UserManager::PreInitialize() {
    // A missing config doesn't stop the start: each user of it has to handle null, and has its own
    // fallback.
    config = ConfigManager::instance().GetConfig<UserConfig>("config");
    if (!config)
        Log::Error("Unable to load user config.");
    co_return;
}

Routine UserManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    TimeManager& time = TimeManager::instance();
    // Fills in the creation time only if none is known (below 1) and the clock already gives a
    // time, so an existing one is never overwritten.
    if (HasUser() && time.GetGlobalCreatedAtTime() < 1 && Now() > 0)
        time.SetGlobalCreatedAtTime(Now());
    // Without a config this would cut the purchases down to a single record, so PreInitialize must
    // have loaded it.
    PruneRealMoneyCacheData();
    co_await NextFrame();
}

const UserConfig* UserManager::GetConfig() const {
    if (!config)
        Log::Warning("config is not set.");
    return config;
}

// Player states

UserModel* UserManager::GetUser(GameMode gameMode) const {
    const GameMode played = GetPlayedMode(gameMode);
    if (played == GameMode::Default)
        return GetDefaultGameModeUser();
    // Reached only when the caller passed None and the game's own mode is None too.
    if (played == GameMode::None) {
        Log::Warning("Unsupported game mode None");
        return nullptr;
    }
    // Leaving the mode out means the event being played. Naming an event mode asks for the
    // playable one, which may be the last event or null, even while the main game runs.
    return gameMode == GameMode::None ? IEventUsers::current->GetPlayed() : IEventUsers::current->GetPlayable();
}

UserModel* UserManager::GetDefaultGameModeUser() const {
    if (!m_user)
        Log::Warning("User is not set.");
    return m_user.get();
}

void UserManager::SetUser(std::unique_ptr<UserModel> user) {
    // The former state is destroyed here, and with it all that earlier pointers from GetUser, the
    // game logs or the shop offers refer to. Fetch them again afterwards.
    m_user = std::move(user);
}

void UserManager::SetUserReadOnly(std::unique_ptr<UserReadOnlyModel> user) {
    m_userReadOnly = std::move(user);
    // IsCheater reads the member, so the check has to follow the move.
    if (IsCheater())
        HalvestaManager::instance().AddFilterType("Cheater");
}

bool UserManager::IsCheater() const {
    return m_userReadOnly && m_userReadOnly->isCheater;
}

bool UserManager::IsChatBanned() const {
    // The end itself is no longer banned: with an end of 1000, 999 is still banned and 1000 isn't.
    return m_userReadOnly && Now() < m_userReadOnly->chatBanEndTimeStamp;
}

int64_t UserManager::GetChatBanEndTimeStamp() const {
    return m_userReadOnly ? m_userReadOnly->chatBanEndTimeStamp : -1;
}

// General stores

int UserManager::GetCounter(std::string_view key, GameMode gameMode, int defaultValue) const {
    return GetFrom(GetUser(gameMode), &UserModel::counters, key, defaultValue);
}

bool UserManager::SetCounter(std::string_view key, int value, GameMode gameMode) {
    return SetIn(GetUser(gameMode), &UserModel::counters, key, value, "Cannot set counter; counters is null");
}

int UserManager::IncrementCounter(std::string_view key, GameMode gameMode) {
    // A missing counter counts as 0, so the first call stores and returns 1. Without a state
    // nothing is stored, and the result is 1 each time.
    const int value = GetCounter(key, gameMode) + 1;
    SetCounter(key, value, gameMode);
    return value;
}

bool UserManager::GetFlag(std::string_view key, GameMode gameMode, bool defaultValue) const {
    return GetFrom(GetUser(gameMode), &UserModel::flags, key, defaultValue);
}

bool UserManager::SetFlag(std::string_view key, bool value, GameMode gameMode) {
    return SetIn(GetUser(gameMode), &UserModel::flags, key, value, "Cannot set flag; flags is null");
}

// Removes the key instead of storing false, so that GetFlag gives the caller's default again. A
// save is asked for only if the flag was there.
void UserManager::PruneFlag(std::string_view key, GameMode gameMode) {
    if (UserModel* user = GetUser(gameMode); user && user->flags.erase(key))
        SessionManager::instance().SaveUser();
}

int64_t UserManager::GetTimer(std::string_view key, GameMode gameMode, int64_t defaultValue) const {
    return GetFrom(GetUser(gameMode), &UserModel::timers, key, defaultValue);
}

// Stays in memory until something else leads to a save.
bool UserManager::SetTimer(std::string_view key, int64_t value, GameMode gameMode) {
    return SetIn(GetUser(gameMode), &UserModel::timers, key, value, "Cannot set timer; timers is null");
}

std::string UserManager::GetTag(std::string_view key, GameMode gameMode, std::string_view defaultValue) const {
    return GetFrom(GetUser(gameMode), &UserModel::tags, key, std::string(defaultValue));
}

void UserManager::SetTag(std::string_view key, std::string_view value, GameMode gameMode) {
    SetIn(GetUser(gameMode), &UserModel::tags, key, std::string(value), "Cannot set tag; tags is null");
}

// Game logs

std::vector<GameLogModel>* UserManager::GetGameLogsByType(std::string_view logType, GameMode gameMode) const {
    UserModel* user = GetUser(gameMode);
    // Indexing adds an empty list for a type not seen before, so even a read can add a key to the
    // state. This works in a const method because the state is held by pointer.
    return user ? &user->gameLogs[logType] : nullptr;
}

void UserManager::AddGameLog(std::string_view logType, GameLogModel entry, GameMode gameMode) {
    if (auto* logs = GetGameLogsByType(logType, gameMode))
        logs->push_back(std::move(entry));
}

// Oldest logs stand first, so they are erased from the front: 12 logs with a maximum of 10 lose
// the first two. Here 0 or less removes all of them, which is why the callers prune only with a
// positive limit.
void UserManager::PruneGameLogs(std::string_view logType, int maximum) {
    auto* logs = GetGameLogsByType(logType, GameMode::Default);
    const auto keep = static_cast<size_t>(std::max(maximum, 0));
    if (logs && logs->size() > keep)
        logs->erase(logs->begin(), logs->end() - static_cast<std::ptrdiff_t>(keep));
}

void UserManager::AddPremiumGameLog(double delta) {
    const UserConfig* limits = GetConfig();
    // The size counts, not the sign: with a minimum of 50, -80 is logged and 30 isn't. Without a
    // config the minimum is 1.
    if (std::abs(delta) >= (limits ? limits->premiumGameLogMinDelta : 1))
        AddGameLog(PREMIUM_LOG, {Now(), fmt::format("{} Premium", delta)}, GameMode::Default);
    // Runs even if nothing was added, so a lowered limit takes effect on the next change, however
    // small.
    if (limits && limits->maxPremiumGameLogs > 0)
        PruneGameLogs(PREMIUM_LOG, limits->maxPremiumGameLogs);
}

void UserManager::AddEventGameLog(std::string_view eventName, std::string_view message) {
    // Goes to the main game's state even while the event is played, so it isn't kept in the
    // event's own state.
    AddGameLog(EVENT_LOG, {Now(), fmt::format("{}:{}", eventName, message)}, GameMode::Default);
    if (config && config->maxEventGameLogs > 0)
        PruneGameLogs(EVENT_LOG, config->maxEventGameLogs);
}

// Offers of the smart shop

UserManager::SmartShopItemModels* UserManager::GetSmartShopItemModelsByName(std::string_view category,
                                                                            bool createIfEmpty) const {
    UserModel* user = GetUser();
    if (!user || category.empty())
        return nullptr;
    // With createIfEmpty an unknown category is added empty and the result isn't null; without it,
    // Find leaves the state as it is and gives null.
    return createIfEmpty ? &user->smartShopItemModels[category] : user->smartShopItemModels.Find(category);
}

SmartShopItemModel* UserManager::GetSmartShopItemModel(std::string_view category, std::string_view itemName) const {
    const auto* models = GetSmartShopItemModelsByName(category, false);
    const auto* model = models ? models->Find(itemName) : nullptr;
    // The state keeps its share in the offer; the plain pointer is valid only as long as something
    // still holds the offer.
    return model ? model->get() : nullptr;
}

void UserManager::TryUpdateSmartShopItemModels(std::string_view category, std::shared_ptr<SmartShopItemModel> model,
                                               bool createIfEmpty) {
    if (!model) {
        Log::Warning("Failed to add shop item name to user model; smartShopItemModel is not set");
        return;
    }
    if (category.empty()) {
        Log::Warning("Failed to add shop item name to user model; shopCategory is not set");
        return;
    }
    // An unknown category without createIfEmpty ends here silently, with nothing stored or saved.
    if (auto* models = GetSmartShopItemModelsByName(category, createIfEmpty)) {
        // The offer's own name is the key, so one of the same name is replaced. The object is
        // shared with the caller: later changes to it show in the state but ask for no save
        // themselves.
        models->insert_or_assign(model->name, model);
        SessionManager::instance().SaveUser();
    }
}

void UserManager::RemoveSmartShopItemModel(std::string_view category, std::string_view itemName) {
    auto* models = GetSmartShopItemModelsByName(category, false);
    if (!models || itemName.empty())
        return;
    models->erase(itemName);
    SessionManager::instance().SaveUser();
}

void UserManager::ResetSmartShopCategory(std::string_view category) {
    if (auto* models = GetSmartShopItemModelsByName(category, false)) {
        // Empties the category but keeps its key, so later lookups still find it, without
        // createIfEmpty.
        models->clear();
        SessionManager::instance().SaveUser();
    }
}

// Purchases for real money

std::string UserManager::GetPendingPurchaseProductId() const {
    return m_user ? m_user->pendingPurchaseProductId : std::string();
}

void UserManager::SetPendingPurchaseProductId(std::string_view productId) {
    // Changes only memory; the id is written with the next save.
    if (m_user)
        m_user->pendingPurchaseProductId = productId;
}

bool UserManager::TryAddRealMoneyCache(int realMoneyCost, std::string_view iapName, std::string_view shopItemName,
                                       std::vector<std::shared_ptr<IReward>> rewards) {
    // Free items leave no record, and false tells the caller that nothing was added.
    if (realMoneyCost <= 0 || !m_user)
        return false;
    RealMoneyCacheModel record;
    record.timestamp = Now();
    record.realMoneyCost = realMoneyCost;
    record.iapName = iapName;
    record.shopItemName = shopItemName;
    record.rewards = std::move(rewards);
    auto& records = m_user->realMoneyCacheData;
    records.insert(records.begin(), std::move(record));
    // Applies the limit right after adding. With a limit of 0 the new record is dropped at once,
    // though the result is still true.
    PruneRealMoneyCacheData();
    return true;
}

void UserManager::PruneRealMoneyCacheData() {
    if (!m_user)
        return;
    auto& records = m_user->realMoneyCacheData;
    // Restores newest first, on which both the cut below and the search by period rely. The stable
    // sort keeps records of the same time in their order, so the one just put in front stays
    // there.
    std::ranges::stable_sort(records, std::ranges::greater(), &RealMoneyCacheModel::timestamp);
    // Unlike the limits of the logs, 0 or less keeps nothing here. With a limit of 3, five records
    // lose the two oldest.
    const auto limit = static_cast<size_t>(std::max(config ? config->maxRealMoneyCacheData : 1, 0));
    if (records.size() > limit)
        records.erase(records.begin() + static_cast<std::ptrdiff_t>(limit), records.end());
}

void UserManager::ResetRealMoneyCacheData() {
    if (m_user)
        m_user->realMoneyCacheData.clear();
}

std::vector<const RealMoneyCacheModel*> UserManager::GetRealMoneyCachesWithinTimePeriod(int period) const {
    std::vector<const RealMoneyCacheModel*> recent;
    if (period <= 0 || !m_user)
        return recent;
    for (const RealMoneyCacheModel& record : m_user->realMoneyCacheData) {
        // Records run from newest to oldest, so the first one too old ends the search. With ages
        // of 10, 50 and 200 and a period of 50, the first two are returned.
        if (TimeHelper::GetTimeElapsedSinceEvent(record.timestamp) > period)
            break;
        // Points into the state's own vector: adding, pruning or resetting purchases makes these
        // pointers invalid.
        recent.push_back(&record);
    }
    return recent;
}

// Snapshots

void UserManager::SetCachedUserData(GameMode gameMode) {
    const UserModel* user = GetUser(gameMode);
    if (!user || !EnvironmentManager::instance().IsDevelopmentMode())
        return;
    // The text and its time lie under separate keys and are written together, so that the time
    // belongs to this snapshot.
    PlayerPrefsHelper::SetString(GetSnapshotKey(gameMode), UserModel::Serialize(*user));
    PlayerPrefsHelper::SetInt(GetSnapshotTimeKey(gameMode), Now(), true);
}

std::unique_ptr<UserModel> UserManager::GetCachedUserData(GameMode gameMode) const {
    if (!EnvironmentManager::instance().IsDevelopmentMode())
        return nullptr;
    return UserModel::Deserialize(PlayerPrefsHelper::GetString(GetSnapshotKey(gameMode)));
}

void UserManager::LoadCachedUserData(GameMode gameMode) {
    std::unique_ptr<UserModel> user = GetCachedUserData(gameMode);
    if (!user)
        return;
    if (GetPlayedMode(gameMode) == GameMode::Default)
        SetUser(std::move(user));
    else
        IEventUsers::current->ReplacePlayed(std::move(user));
    // The restart waits for the outcome of the save. If that fails, the game runs on with the
    // replaced state.
    const auto restart = [](bool saved) {
        if (saved)
            GameManager::instance().HardRestart(true);
    };
    SessionManager::instance().SaveUserImmediately(restart, true);
}

void UserManager::ClearCachedUserData(GameMode gameMode) {
    PlayerPrefsHelper::SetString(GetSnapshotKey(gameMode), "");
    PlayerPrefsHelper::SetInt(GetSnapshotTimeKey(gameMode), 0, true);
}

int64_t UserManager::GetCachedUserDataTimeStamp(GameMode gameMode) const {
    return PlayerPrefsHelper::GetInt(GetSnapshotTimeKey(gameMode));
}

}  // namespace wendlow
