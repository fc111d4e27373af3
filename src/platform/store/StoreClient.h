#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace wendlow {

enum class StoreProductKind { Invalid = -1, Consumable, NonConsumable, Subscription };

struct StoreProductDefinition {
    std::string id;
    StoreProductKind kind = StoreProductKind::Consumable;
    // For a store that has no catalogue of its own:
    int price = 0;  // in hundredths
    int term = 0;   // seconds that a subscription runs
};

struct StoreProduct {
    StoreProductDefinition definition;
    bool availableToPurchase = true;
    std::string localizedPrice;
    std::string isoCurrencyCode;
    // Of what the player owns or has paid for; empty otherwise.
    std::string receipt;  // {"Store", "Payload"}; the payload is JSON too: {"json", "signature"}
    std::string transactionId;
    bool isConfirmed = false;  // the game has had it before
};

// Times in seconds since 1970; 0 for none.
struct StoreSubscriptionInfo {
    bool isSubscribed = false;
    bool isAutoRenewing = false;
    int64_t expireDate = 0;
    int64_t cancelDate = 0;
};

// Hears from the store, on the main loop.
class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // The product is paid for. The purchase comes again with every initialization until it is confirmed.
    virtual void ProcessPurchase(const StoreProduct& product) = 0;
    // Surely nothing was paid for "UserCancelled", "PaymentDeclined" and "ProductUnavailable".
    virtual void OnPurchaseFailed(const std::string& productId, const std::string& reason) = 0;
};

// The store in which real money buys things for the game.
class StoreClient {
public:
    using RestoreAnswer = std::function<void(bool started, const std::string& reason)>;
    // Asks whether the player wants the product for its price.
    using PurchaseSheet = std::function<void(const StoreProduct& product, std::function<void(bool accepted)> answer)>;

    virtual ~StoreClient() = default;
    // The listener may go away at any time.
    virtual void Initialize(std::vector<StoreProductDefinition> products, StoreListener& listener) = 0;
    virtual const std::vector<StoreProduct>& GetProducts() const = 0;

    virtual void InitiatePurchase(const std::string& productId, const std::string& payload) = 0;
    // The new subscription takes the place of the old one.
    virtual void ChangeSubscription(const std::string& oldProductId, const std::string& newProductId) = 0;
    virtual void ConfirmPendingPurchase(const std::string& productId) = 0;
    // The listener is told again of all that the player owns, and of what was paid for but never delivered.
    virtual void RestoreTransactions(RestoreAnswer answer) = 0;
    virtual std::optional<StoreSubscriptionInfo> GetSubscriptionInfo(const std::string& productId) const = 0;

    // For a store that shows none of its own.
    virtual void SetPurchaseSheet(PurchaseSheet sheet) = 0;
};

}  // namespace wendlow
