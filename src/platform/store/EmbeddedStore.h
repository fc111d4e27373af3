#pragma once

#include <filesystem>
#include <memory>

#include "engine/base/Object.h"
#include "platform/Dispatcher.h"
#include "platform/store/StoreClient.h"

namespace wendlow {

// A store for trying out purchases, in one file of the player's data folder: nothing is ever charged. It remembers
// every purchase, so that one which the game never got to grant is delivered at the next start. A subscription runs for
// one term and doesn't renew itself; whoever buys it again meanwhile prolongs it.
//
// Faults of "store/Purchase" play the outcomes: Fail with the reason as the error's name ("PaymentDeclined"), LoseReply
// for a payment that succeeds unheard, Late for one that takes its time. "store/Initialize" is a store out of reach.
class EmbeddedStore final : public StoreClient {
public:
    static constexpr const char* NAME = "EmbeddedStore";

    EmbeddedStore(const std::filesystem::path& file, Dispatcher& dispatcher);
    ~EmbeddedStore() override;

    void Initialize(std::vector<StoreProductDefinition> products, StoreListener& listener) override;
    const std::vector<StoreProduct>& GetProducts() const override { return m_products; }
    void InitiatePurchase(const std::string& productId, const std::string& payload) override;
    void ChangeSubscription(const std::string& oldProductId, const std::string& newProductId) override;
    void ConfirmPendingPurchase(const std::string& productId) override;
    void RestoreTransactions(RestoreAnswer answer) override;
    std::optional<StoreSubscriptionInfo> GetSubscriptionInfo(const std::string& productId) const override;
    void SetPurchaseSheet(PurchaseSheet sheet) override { m_sheet = std::move(sheet); }

private:
    class Ledger;
    struct Purchase;
    using Purchases = std::vector<Purchase>;

    StoreProduct* FindProduct(const std::string& productId);
    void Ask(const std::string& productId, const std::string& replacedProductId);
    void Charge(const std::string& productId, const std::string& replacedProductId);
    // The receipts of what the player has; everything else has none.
    void SetPurchases(const Purchases& purchases);
    void ForgetEndedSubscriptions();
    bool IsAwaitingConfirmation(const std::string& productId) const;
    void Deliver(const Purchases& purchases);
    void DeliverOpen(Purchases purchases, const std::string& productId = {});  // of all products, or of one
    void Fail(const std::string& productId, const std::string& reason);

    Dispatcher& m_dispatcher;
    std::shared_ptr<Ledger> m_ledger;
    std::vector<StoreProduct> m_products;
    Purchases m_purchases;
    Ref<StoreListener> m_listener;
    PurchaseSheet m_sheet;
};

}  // namespace wendlow
