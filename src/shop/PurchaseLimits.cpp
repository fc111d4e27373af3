/*
 * Limits how often a thing can be bought by two counts: one for a calendar window, one for a
 * period that opens with the first purchase. The window side reads its limit, count, key and game
 * mode from a counter condition that is made on demand. AddLimitPrerequisites makes it, and has to
 * run before purchases are checked or counted, since until then that limit reads as 0, which means
 * none. CanBePurchase then checks, TryIncrementPurchaseCounters counts, and
 * TryResetPurchaseCounters puts counts that are due back to 0. Counters and timers are kept in
 * UserManager under keys built from the purchase name.
 */
#include "shop/PurchaseLimits.h"

#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/ComplexPrerequisite.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/TimePrerequisites.h"

namespace wendlow {

WENDLOW_REGISTER(PurchaseItemLimitResetConfig)

namespace {

using Purchasable = IResetPurchasableShopItemConfig;

// Name plus suffix: "gems" and "_last_purchase" give "gems_last_purchase". Things that return the
// same purchase name thus share their keys. These keys find values kept with the player, so a
// changed suffix would no longer reach the old ones. A nameless thing gets an empty key, which the
// callers below treat as nothing stored.
std::string GetKey(const Purchasable& config, std::string_view suffix) {
    const std::string& name = config.GetPurchaseItemName();
    return name.empty() ? std::string() : name + std::string(suffix);
}

std::string GetLastPurchaseTimerKey(const Purchasable& config) {
    return GetKey(config, "_last_purchase");
}

std::string GetFirstPurchaseTimerKey(const Purchasable& config) {
    return GetKey(config, "_first_purchased");
}

std::string GetPurchaseRefillCounterKey(const Purchasable& config) {
    return GetKey(config, "_purchase_refill_counter");
}

int64_t GetTimer(const std::string& key, GameMode gameMode) {
    return key.empty() ? 0 : UserManager::instance().GetTimer(key, gameMode);
}

void SetTimer(const std::string& key, int64_t value, GameMode gameMode) {
    if (!key.empty())
        UserManager::instance().SetTimer(key, value, gameMode);
}

}  // namespace

// --- Limits ---

std::shared_ptr<CounterPrerequisite> PurchaseItemLimitResetConfig::GetPurchaseLimitCounterPrerequisite(
    std::string_view key, GameMode gameMode, std::string_view comparisonType) {
    // Later calls ignore their arguments, so the first key, mode and comparison stay in force.
    // When the key is empty or there is no limit, nothing is kept, and a later call can still make
    // the condition.
    if (!m_limitPrerequisite && !key.empty() && purchaseCountLimit > 0) {
        m_limitPrerequisite = std::make_shared<CounterPrerequisite>();
        m_limitPrerequisite->key = key;
        m_limitPrerequisite->value = purchaseCountLimit;
        m_limitPrerequisite->comparisonType = comparisonType;
        m_limitPrerequisite->gameMode = gameMode;
    }
    return m_limitPrerequisite;
}

const StartEndPrerequisite* PurchaseItemLimitResetConfig::GetValidStartEndPrerequisite() const {
    if (!startEndPrereqs) {
        Log::Warning("Cannot get valid StartEndPrerequisite; startEndPrereqs is not set");
        return nullptr;
    }
    if (startEndPrereqs->prereqs.empty()) {
        Log::Warning("Cannot get valid StartEndPrerequisite; startEndPrereqs.prereqs is not set");
        return nullptr;
    }
    return PrerequisiteHelper::GetFirstPrerequisite<StartEndPrerequisite>(startEndPrereqs->prereqs, true).get();
}

// Taken from the condition and not from purchaseCountLimit, so that a limit is reported only when
// there is also a key to count under.
int PurchaseItemLimitResetConfig::GetPurchaseLimit() const {
    return m_limitPrerequisite ? m_limitPrerequisite->value : 0;
}

int PurchaseItemLimitResetConfig::GetPurchaseLimitCount() const {
    return m_limitPrerequisite ? m_limitPrerequisite->GetCounter() : 0;
}

std::string PurchaseItemLimitResetConfig::GetPurchaseLimitCounterKey() const {
    return m_limitPrerequisite ? m_limitPrerequisite->key : std::string();
}

GameMode PurchaseItemLimitResetConfig::GetPurchaseLimitGameMode() const {
    return m_limitPrerequisite ? m_limitPrerequisite->gameMode : GameMode::None;
}

// --- Limited things ---

int IResetPurchasableShopItemConfig::GetPurchaseCountRefillLimit() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->purchaseCountRefillLimit : 0;
}

int IResetPurchasableShopItemConfig::GetPurchaseRefillPeriod() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->GetRefillPeriod() : 0;
}

int IResetPurchasableShopItemConfig::GetPurchaseLimit() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->GetPurchaseLimit() : 0;
}

int IResetPurchasableShopItemConfig::GetPurchaseLimitCount() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->GetPurchaseLimitCount() : 0;
}

// Having no calendar is normal here, so it is tested first; asking the limits directly would log a
// warning for each such thing.
const StartEndPrerequisite* IResetPurchasableShopItemConfig::GetValidStartEndPrerequisite() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits && limits->startEndPrereqs ? limits->GetValidStartEndPrerequisite() : nullptr;
}

// An open calendar window decides before any end condition of the thing itself. GetPrerequisites
// is not const, because an item may complete its list on the first call, and so this method can't
// be const either.
int64_t IResetPurchasableShopItemConfig::GetEndPeriodTimestamp() {
    if (const StartEndPrerequisite* window = GetValidStartEndPrerequisite())
        return window->GetEndTimestamp();
    const auto end = PrerequisiteHelper::GetFirstPrerequisite<EndPrerequisite>(GetPrerequisites(), true);
    return end ? end->GetTimestamp() : 0;
}

std::string IResetPurchasableShopItemConfig::GetPurchaseLimitCounterKey() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->GetPurchaseLimitCounterKey() : std::string();
}

GameMode IResetPurchasableShopItemConfig::GetPurchaseLimitGameMode() const {
    const auto* limits = GetPurchaseItemLimitResetConfig();
    return limits ? limits->GetPurchaseLimitGameMode() : GameMode::None;
}

// --- Counting ---

std::string ResetPurchasableShopItemConfigHelper::BuildPurchaseCounterLimitKey(const Purchasable& config) {
    return GetKey(config, "_purchase_counter");
}

// Appends without looking for duplicates, so a second call on the same list would add the same
// conditions again. The counter condition is the very object that the limits keep, so the list and
// the count functions below work on one limit.
void ResetPurchasableShopItemConfigHelper::AddLimitPrerequisites(Prerequisites& prereqs, const Purchasable& config,
                                                                 GameMode gameMode) {
    PurchaseItemLimitResetConfig* limits = config.GetPurchaseItemLimitResetConfig();
    if (!limits)
        return;
    if (auto limit = limits->GetPurchaseLimitCounterPrerequisite(BuildPurchaseCounterLimitKey(config), gameMode, "lt"))
        prereqs.push_back(std::move(limit));
    if (limits->startEndPrereqs)
        prereqs.push_back(limits->startEndPrereqs);
}

// Uses the key and mode held by the condition, the source of GetPurchaseCounter as well. While
// there is no condition the key is empty and nothing is written.
void ResetPurchasableShopItemConfigHelper::SetPurchaseCounter(const Purchasable& config, int value) {
    if (const std::string key = config.GetPurchaseLimitCounterKey(); !key.empty())
        UserManager::instance().SetCounter(key, value, config.GetPurchaseLimitGameMode());
}

// Goes with the window count and so uses its game mode. The first-purchase timer and the refill
// counter each have a mode of their own.
int64_t ResetPurchasableShopItemConfigHelper::GetLastPurchaseTimer(const Purchasable& config) {
    return GetTimer(GetLastPurchaseTimerKey(config), config.GetPurchaseLimitGameMode());
}

void ResetPurchasableShopItemConfigHelper::SetLastPurchaseTimer(const Purchasable& config, int64_t value) {
    SetTimer(GetLastPurchaseTimerKey(config), value, config.GetPurchaseLimitGameMode());
}

int64_t ResetPurchasableShopItemConfigHelper::GetFirstPurchaseTimer(const Purchasable& config) {
    return GetTimer(GetFirstPurchaseTimerKey(config), config.GetFirstPurchaseTimerGameMode());
}

void ResetPurchasableShopItemConfigHelper::SetFirstPurchaseTimer(const Purchasable& config, int64_t value) {
    SetTimer(GetFirstPurchaseTimerKey(config), value, config.GetFirstPurchaseTimerGameMode());
}

int ResetPurchasableShopItemConfigHelper::GetPurchaseRefillCounter(const Purchasable& config) {
    const std::string key = GetPurchaseRefillCounterKey(config);
    return key.empty() ? 0 : UserManager::instance().GetCounter(key, config.GetPurchaseRefillCounterGameMode());
}

void ResetPurchasableShopItemConfigHelper::SetPurchaseRefillCounter(const Purchasable& config, int value) {
    if (const std::string key = GetPurchaseRefillCounterKey(config); !key.empty())
        UserManager::instance().SetCounter(key, value, config.GetPurchaseRefillCounterGameMode());
}

// A stored time of 0 means that no period is running, and must not be taken for an event at time
// 0, which would give a huge elapsed time.
int64_t ResetPurchasableShopItemConfigHelper::GetTimeSinceFirstPurchase(const Purchasable& config) {
    const int64_t firstPurchase = GetFirstPurchaseTimer(config);
    return firstPurchase > 0 ? TimeHelper::GetTimeElapsedSinceEvent(firstPurchase) : 0;
}

// With a period of 3600 seconds and a first purchase 600 seconds ago, 3000 remain.
int64_t ResetPurchasableShopItemConfigHelper::GetTimeRemainingUntilRefill(const Purchasable& config) {
    const int64_t elapsed = GetTimeSinceFirstPurchase(config);
    return elapsed > 0 ? config.GetPurchaseRefillPeriod() - elapsed : 0;
}

// Both limits must leave room. With a limit of 3, counts 0 to 2 pass and 3 does not. Counts are
// taken as they stand: nothing is reset here, so TryResetPurchaseCounters has to come first for a
// new window or period to be noticed.
bool ResetPurchasableShopItemConfigHelper::CanBePurchase(const Purchasable* config) {
    if (!config)
        return true;
    const int limit = config->GetPurchaseLimit();
    if (limit > 0 && GetPurchaseCounter(*config) >= limit)
        return false;
    const int refillLimit = config->GetPurchaseCountRefillLimit();
    return refillLimit <= 0 || GetPurchaseRefillCounter(*config) < refillLimit;
}

// The two limits are counted independently, so one purchase can raise both counters.
bool ResetPurchasableShopItemConfigHelper::TryIncrementPurchaseCounters(const Purchasable* config) {
    if (!config)
        return false;
    const bool hasLimit = config->GetPurchaseLimit() > 0;
    if (hasLimit) {
        SetPurchaseCounter(*config, GetPurchaseCounter(*config) + 1);
        // TryResetPurchaseCounter needs this time to tell whether the count belongs to the window
        // that is open.
        SetLastPurchaseTimer(*config, Now());
    }
    if (config->GetPurchaseCountRefillLimit() < 1)
        return hasLimit;
    const int purchases = GetPurchaseRefillCounter(*config) + 1;
    SetPurchaseRefillCounter(*config, purchases);
    // Only the first purchase opens the period. Later ones leave its start alone, or each purchase
    // would push the refill further away.
    if (purchases == 1)
        SetFirstPurchaseTimer(*config, Now());
    return true;
}

// The count is dropped once a window is open that does not contain the last purchase. After two
// purchases in one window the count stays 2 while no window is open, and becomes 0 in the next
// one.
bool ResetPurchasableShopItemConfigHelper::TryResetPurchaseCounter(const Purchasable& config) {
    if (GetPurchaseCounter(config) <= 0)
        return false;
    const StartEndPrerequisite* window = config.GetValidStartEndPrerequisite();
    if (!window || window->IsWithinStartEndTimestamps(GetLastPurchaseTimer(config)))
        return false;
    SetPurchaseCounter(config, 0);
    return true;
}

bool ResetPurchasableShopItemConfigHelper::TryRefillPurchaseItemCounter(const Purchasable& config, bool forceReset) {
    if (config.GetPurchaseCountRefillLimit() < 1)
        return false;
    const int64_t elapsed = GetTimeSinceFirstPurchase(config);
    if (int64_t start = GetFirstPurchaseTimer(config); TimeHelper::RepairStart(start))
        SetFirstPurchaseTimer(config, start);
    // With a period of 3600, an elapsed time of 3599 keeps the count and 3600 clears it.
    // forceReset skips this wait, but not the test for a refill limit above.
    if (!forceReset && elapsed < config.GetPurchaseRefillPeriod())
        return false;
    // Timer and counter go back together: the next purchase then counts as number 1 and opens a
    // new period.
    SetFirstPurchaseTimer(config, 0);
    SetPurchaseRefillCounter(config, 0);
    return true;
}

bool ResetPurchasableShopItemConfigHelper::TryResetPurchaseCounters(const Purchasable* config) {
    if (!config || !config->GetPurchaseItemLimitResetConfig())
        return false;
    // The refill is tried only when the window count was not reset by this call.
    return TryResetPurchaseCounter(*config) || TryRefillPurchaseItemCounter(*config);
}

}  // namespace wendlow
