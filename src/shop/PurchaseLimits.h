#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

class ComplexPrerequisite;
class CounterPrerequisite;
class StartEndPrerequisite;

// How often a thing can be bought: so often in each window of a calendar, and so often in a period that opens with the
// first purchase. 0 for no limit.
class PurchaseItemLimitResetConfig : public Object {
public:
    int purchaseCountLimit = 0;
    int purchaseCountRefillLimit = 0;
    int refillPeriod = 0;  // seconds
    std::shared_ptr<ComplexPrerequisite> startEndPrereqs;

    // Made on the first call, from its arguments, and the same from then on. Null without a limit.
    std::shared_ptr<CounterPrerequisite> GetPurchaseLimitCounterPrerequisite(std::string_view key, GameMode gameMode,
                                                                             std::string_view comparisonType);
    // The window that is open now, or null.
    const StartEndPrerequisite* GetValidStartEndPrerequisite() const;
    int GetRefillPeriod() const { return purchaseCountRefillLimit < 1 ? 0 : refillPeriod; }
    // 0 and empty until the prerequisite above has been made.
    int GetPurchaseLimit() const;
    int GetPurchaseLimitCount() const;
    std::string GetPurchaseLimitCounterKey() const;
    GameMode GetPurchaseLimitGameMode() const;

    WENDLOW_DESCRIBE(PurchaseItemLimitResetConfig, (),
                     (purchaseCountLimit, purchaseCountRefillLimit, refillPeriod, startEndPrereqs))

private:
    std::shared_ptr<CounterPrerequisite> m_limitPrerequisite;
};

// A thing whose purchases may be limited: shop items, store bundles, sales and boxes. Most only say their name, their
// conditions and their limits, and the rest follows.
class IResetPurchasableShopItemConfig {
public:
    virtual ~IResetPurchasableShopItemConfig() = default;
    virtual const Prerequisites& GetPrerequisites() = 0;
    // Names the counters and timers that are kept with the player.
    virtual const std::string& GetPurchaseItemName() const = 0;
    virtual PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const = 0;  // null: no limits

    virtual int GetPurchaseCountRefillLimit() const;
    virtual int GetPurchaseRefillPeriod() const;
    virtual int GetPurchaseLimit() const;
    virtual int GetPurchaseLimitCount() const;
    virtual const StartEndPrerequisite* GetValidStartEndPrerequisite() const;
    virtual int64_t GetEndPeriodTimestamp();  // server time at which the present offer ends; 0: it doesn't
    virtual std::string GetPurchaseLimitCounterKey() const;
    virtual GameMode GetPurchaseLimitGameMode() const;  // whose player that counter belongs to
    virtual GameMode GetPurchaseRefillCounterGameMode() const { return GameMode::None; }
    virtual GameMode GetFirstPurchaseTimerGameMode() const { return GameMode::None; }
};

// Counts purchases, and begins anew when the time has come. Times are server seconds.
class ResetPurchasableShopItemConfigHelper {
public:
    using Purchasable = IResetPurchasableShopItemConfig;

    static std::string BuildPurchaseCounterLimitKey(const Purchasable& config);
    // The window-limit condition of `config`, and its calendar, go to the end of the list.
    static void AddLimitPrerequisites(Prerequisites& prereqs, const Purchasable& config, GameMode gameMode);

    static int GetPurchaseCounter(const Purchasable& config) { return config.GetPurchaseLimitCount(); }
    static void SetPurchaseCounter(const Purchasable& config, int value);
    static int64_t GetLastPurchaseTimer(const Purchasable& config);
    static void SetLastPurchaseTimer(const Purchasable& config, int64_t value);
    static int64_t GetFirstPurchaseTimer(const Purchasable& config);  // 0: no refill period is running
    static void SetFirstPurchaseTimer(const Purchasable& config, int64_t value);
    static int GetPurchaseRefillCounter(const Purchasable& config);
    static void SetPurchaseRefillCounter(const Purchasable& config, int value);
    static int64_t GetTimeSinceFirstPurchase(const Purchasable& config);
    static int64_t GetTimeRemainingUntilRefill(const Purchasable& config);

    // Null can always be bought.
    static bool CanBePurchase(const Purchasable* config);
    // Call once for each purchase. True when anything is limited.
    static bool TryIncrementPurchaseCounters(const Purchasable* config);

    // True when something has begun anew.
    static bool TryResetPurchaseCounter(const Purchasable& config);
    static bool TryRefillPurchaseItemCounter(const Purchasable& config, bool forceReset = false);
    static bool TryResetPurchaseCounters(const Purchasable* config);
};

}  // namespace wendlow
