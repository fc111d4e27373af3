#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"
#include "platform/store/StoreClient.h"
#include "shop/store/IAPConfig.h"

namespace wendlow {

class IAPPurchase;
class SubscriptionConfig;

class IAPTypeExtensions {
public:
    static StoreProductKind GetStoreProductType(IAPType type);
    static IAPType GetIAPType(StoreProductKind kind);
    static bool IsSupported(IAPType type);
};

// The only part of the game that talks to the store. It connects again and again until that succeeds, takes every
// purchase that the store delivers, and leaves it open until the game has granted it.
class IAPPlatformManager : public BaseManager<IAPPlatformManager>, public StoreListener {
public:
    using SuccessCallback = std::function<void(const IAPPurchase& delivered)>;
    using FailureCallback = std::function<void(const std::string& error)>;

    static constexpr std::string_view PAYLOAD = "consume";
    static constexpr double INITIALIZATION_WINDOW = 3;  // seconds that the game's start waits
    static constexpr double RETRY_DELAY = 10;
    static constexpr double PATIENCE = 30;  // seconds that the store has to answer

    // The store has become ready after the first window.
    static inline Event<> lateInitialization;

    bool hasStarted = false;                 // somebody has asked for the store
    bool hasDeferredInitialization = false;  // the first window is over
    OrderedMap<std::string, StoreSubscriptionInfo> currentSubscriptionInfosByProductId;

    void OnCreated() override;
    void OnDestroyed() override;
    // Whether this build has a store at all.
    static bool IsStoreAvailable();
    // Ends when the store is ready, has failed, or takes longer than the window; then this manager goes on trying.
    Routine Initialize(IAPBundles iapConfigs);

    const std::vector<StoreProduct>& GetProducts() const;  // empty until the store is ready
    const StoreProduct* GetProduct(std::string_view productId) const;

    void PurchaseProduct(const IAPBundleConfig* bundle, SuccessCallback successCallback,
                         FailureCallback failureCallback);
    // The purchase has been granted; the store may forget it.
    void ConsumeProduct(std::string_view productId, const std::function<void()>& successCallback,
                        const FailureCallback& failureCallback);
    // The callback comes after the deliveries.
    void RestoreTransactions(std::function<void(bool started)> callback);

    const StoreSubscriptionInfo* GetCurrentSubscriptionInfo(std::string_view productId) const;
    // As the store knows it now.
    bool IsSubscribed(const std::string& productId) const;
    void UpdateSubscriptionInfoForProductId(const std::string& productId);
    // Of all that run.
    void UpdateSubscriptionInfos();
    // Whether the receipt says enough to read a subscription's times from it.
    static bool IsProductAvailableForSubscriptionManager(const std::string& receipt);

    // From the store
    void OnInitialized() override;
    void OnInitializeFailed(const std::string& reason) override;
    void ProcessPurchase(const StoreProduct& product) override;
    void OnPurchaseFailed(const std::string& productId, const std::string& reason) override;

private:
    void Connect();
    bool IsConnecting() const { return !initialized && !m_failedInitialization; }
    Routine ConnectLater();
    Routine Restore(std::function<void(bool started)> callback);
    void AskPlayer(const StoreProduct& product, std::function<void(bool accepted)> answer);
    void InitiatePurchase(const std::string& productId, IAPType type);
    void OnSubscriptionModified(const SubscriptionConfig& subscriptionConfig);
    void ResetPurchaseCallbacks();

    std::vector<StoreProductDefinition> m_definitions;
    bool m_failedInitialization = false;
    int m_purchases = 0;                        // that have ended
    SuccessCallback m_purchaseSuccessCallback;  // while a purchase of the player's waits for the store
    FailureCallback m_purchaseFailureCallback;
    std::string m_awaitedProductId;  // of that purchase; the player's state may be replaced meanwhile
};

}  // namespace wendlow
