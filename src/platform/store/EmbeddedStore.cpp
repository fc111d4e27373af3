#include "platform/store/EmbeddedStore.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/Database.h"
#include "platform/Device.h"
#include "platform/ServiceClock.h"

namespace wendlow {

struct EmbeddedStore::Purchase {
    std::string transactionId;
    std::string productId;
    int64_t time = 0;
    int64_t expires = 0;  // of subscriptions
    bool confirmed = false;
};

namespace {

constexpr const char* CURRENCY = "USD";

constexpr const char* SCHEMA = R"(
CREATE TABLE IF NOT EXISTS purchases (
    transactionId TEXT PRIMARY KEY, product TEXT NOT NULL, subscription INTEGER NOT NULL, price INTEGER NOT NULL,
    time INTEGER NOT NULL, expires INTEGER NOT NULL, confirmed INTEGER NOT NULL DEFAULT 0);
SELECT transactionId, product, subscription, price, time, expires, confirmed FROM purchases LIMIT 0;
)";

}  // namespace

// The purchases on the disk. Used on the worker thread alone.
class EmbeddedStore::Ledger {
public:
    explicit Ledger(std::filesystem::path file) : m_file(std::move(file)) {}

    // What was paid for and never delivered isn't charged again.
    void Add(const StoreProductDefinition& product, const std::string& replacedProductId, int64_t now) {
        const bool isSubscription = product.kind == StoreProductKind::Subscription;
        Database& database = Open();
        if (database.Select("SELECT 1 FROM purchases WHERE product = ? AND confirmed = 0", product.id).Next())
            return;
        const int64_t start = std::max(now, GetEnd(product.id));  // of a subscription's term
        Database::Transaction transaction(database);
        for (const std::string& ended : {product.id, replacedProductId})
            database.Run("UPDATE purchases SET expires = ? WHERE product = ? AND subscription = 1 AND confirmed = 1",
                         now, ended);
        database.Run("INSERT INTO purchases VALUES (?, ?, ?, ?, ?, ?, 0)", Device::NewGuid(), product.id,
                     isSubscription, product.price, now, isSubscription ? start + product.term : 0);
        transaction.Commit();
        try {
            database.BackUp();
        } catch (const DatabaseError&) {  // as on a full disk: what is charged is no failure
        }
    }

    void Confirm(const std::string& transactionId) {
        Open().Run("UPDATE purchases SET confirmed = 1 WHERE transactionId = ?", transactionId);
    }

    // What waits for its confirmation, and subscriptions that run. A term ends as its follower is bought, so it doesn't
    // run again for a clock that was set back behind that.
    Purchases Read(int64_t now) {
        Purchases purchases;
        auto query = Open().Select(
            "SELECT transactionId, product, time, expires, confirmed FROM purchases "
            "WHERE confirmed = 0 OR (subscription = 1 AND expires > ? AND "
            "expires NOT IN (SELECT time FROM purchases WHERE subscription = 1)) ORDER BY time, rowid",
            now);
        while (query.Next())
            purchases.push_back({query.Text(0), query.Text(1), query.Int(2), query.Int(3), query.Int(4) != 0});
        return purchases;
    }

private:
    int64_t GetEnd(const std::string& productId) {
        auto query = Open().Select("SELECT MAX(expires) FROM purchases WHERE product = ?", productId);
        return query.Next() ? query.Int(0) : 0;
    }

    Database& Open() {
        if (!m_database)
            m_database = std::make_unique<Database>(m_file, Database::Options{.schema = SCHEMA});
        return *m_database;
    }

    std::filesystem::path m_file;
    std::unique_ptr<Database> m_database;
};

// Does the change, if any, and answers with all purchases that matter now.
template <class Purchases, class Ledger, class Change>
static auto MakeRequest(std::shared_ptr<Ledger> ledger, Change change) {
    return [ledger = std::move(ledger), change = std::move(change), now = ServiceClock::Now()]() -> Outcome<Purchases> {
        try {
            change(*ledger, now);
            return ledger->Read(now);
        } catch (const DatabaseError& error) {
            return ServiceError{error.code, "StoreUnavailable", error.what()};
        }
    };
}

EmbeddedStore::EmbeddedStore(const std::filesystem::path& file, Dispatcher& dispatcher)
    : m_dispatcher(dispatcher), m_ledger(std::make_shared<Ledger>(file)) {}

EmbeddedStore::~EmbeddedStore() = default;

void EmbeddedStore::Initialize(std::vector<StoreProductDefinition> products, StoreListener& listener) {
    m_listener = &listener;
    m_products.clear();
    for (StoreProductDefinition& definition : products) {
        StoreProduct& product = m_products.emplace_back();
        product.localizedPrice = fmt::format("{}.{:02}", definition.price / 100, definition.price % 100);
        product.isoCurrencyCode = CURRENCY;
        product.definition = std::move(definition);
    }
    m_dispatcher.Run<Purchases>("store/Initialize", nullptr, MakeRequest<Purchases>(m_ledger, [](Ledger&, int64_t) {}),
                                [this, asker = m_listener](Outcome<Purchases> purchases) {
                                    if (!asker || asker != m_listener)
                                        return;
                                    if (!purchases)
                                        return asker->OnInitializeFailed(purchases.Error().name);
                                    SetPurchases(*purchases);
                                    asker->OnInitialized();
                                    DeliverOpen(*purchases);
                                });
}

StoreProduct* EmbeddedStore::FindProduct(const std::string& productId) {
    const auto found = std::ranges::find_if(
        m_products, [&](const StoreProduct& product) { return product.definition.id == productId; });
    return found == m_products.end() ? nullptr : &*found;
}

void EmbeddedStore::SetPurchases(const Purchases& purchases) {
    m_purchases = purchases;
    for (StoreProduct& product : m_products) {
        product.receipt = product.transactionId = {};
        product.isConfirmed = false;
    }
    for (const Purchase& purchase : purchases) {
        StoreProduct* product = FindProduct(purchase.productId);
        if (!product)
            continue;
        const nlohmann::json details{{"productId", purchase.productId},
                                     {"transactionId", purchase.transactionId},
                                     {"purchaseTime", purchase.time},
                                     {"testPurchase", true}};
        const nlohmann::json payload{{"json", details.dump()}, {"signature", "test"}};
        product->transactionId = purchase.transactionId;
        product->isConfirmed = purchase.confirmed;
        product->receipt = nlohmann::json{{"Store", NAME}, {"Payload", payload.dump()}}.dump();
    }
}

void EmbeddedStore::Deliver(const Purchases& purchases) {
    for (const Purchase& purchase : purchases)
        if (const StoreProduct* product = FindProduct(purchase.productId); product && m_listener)
            m_listener->ProcessPurchase(StoreProduct(*product));
}

void EmbeddedStore::DeliverOpen(Purchases purchases, const std::string& productId) {
    std::erase_if(purchases, [&](const Purchase& purchase) {
        return purchase.confirmed || (!productId.empty() && purchase.productId != productId);
    });
    Deliver(purchases);
}

void EmbeddedStore::Fail(const std::string& productId, const std::string& reason) {
    if (m_listener)
        m_listener->OnPurchaseFailed(productId, reason);
}

void EmbeddedStore::InitiatePurchase(const std::string& productId, const std::string&) {
    Ask(productId, {});
}

void EmbeddedStore::ChangeSubscription(const std::string& oldProductId, const std::string& newProductId) {
    Ask(newProductId, oldProductId);
}

void EmbeddedStore::ForgetEndedSubscriptions() {
    Purchases running = m_purchases;
    const auto hasEnded = [now = ServiceClock::Now()](const Purchase& purchase) {
        return purchase.confirmed && purchase.expires > 0 && purchase.expires <= now;
    };
    if (std::erase_if(running, hasEnded) > 0)
        SetPurchases(running);
}

bool EmbeddedStore::IsAwaitingConfirmation(const std::string& productId) const {
    return std::ranges::any_of(
        m_purchases, [&](const Purchase& purchase) { return purchase.productId == productId && !purchase.confirmed; });
}

void EmbeddedStore::Ask(const std::string& productId, const std::string& replacedProductId) {
    ForgetEndedSubscriptions();
    const StoreProduct* product = FindProduct(productId);
    const auto answer = [this, productId, replacedProductId](bool accepted) {
        if (accepted)
            Charge(productId, replacedProductId);
        else
            Fail(productId, "UserCancelled");
    };
    if (!product)
        m_dispatcher.Post([this, productId] { Fail(productId, "ProductUnavailable"); });
    else if (IsAwaitingConfirmation(productId))  // paid already
        m_dispatcher.Post([this, productId] { DeliverOpen(m_purchases, productId); });
    else if (m_sheet)
        m_sheet(*product, answer);
    else
        answer(true);
}

void EmbeddedStore::Charge(const std::string& productId, const std::string& replacedProductId) {
    const StoreProduct* product = FindProduct(productId);
    if (!product)
        return Fail(productId, "ProductUnavailable");
    const auto charge = [definition = product->definition, replacedProductId](Ledger& ledger, int64_t now) {
        ledger.Add(definition, replacedProductId, now);
    };
    m_dispatcher.Run<Purchases>("store/Purchase", nullptr, MakeRequest<Purchases>(m_ledger, charge),
                                [this, productId](Outcome<Purchases> purchases) {
                                    if (!purchases)
                                        return Fail(productId, purchases.Error().name);
                                    SetPurchases(*purchases);
                                    DeliverOpen(*purchases, productId);
                                });
}

void EmbeddedStore::ConfirmPendingPurchase(const std::string& productId) {
    const auto purchase = std::ranges::find_if(
        m_purchases, [&](const Purchase& entry) { return entry.productId == productId && !entry.confirmed; });
    if (purchase == m_purchases.end())
        return;
    m_dispatcher.Run<Done>(
        "store/Confirm", nullptr,
        [ledger = m_ledger, transactionId = purchase->transactionId]() -> Outcome<Done> {
            try {
                ledger->Confirm(transactionId);
                return Done();
            } catch (const DatabaseError& error) {  // it will be delivered again
                return ServiceError{error.code, "StoreUnavailable", error.what()};
            }
        },
        [this, purchase = *purchase](const Outcome<Done>& confirmed) {
            if (confirmed)
                return;
            Purchases open = m_purchases;
            std::erase_if(open, [&](const Purchase& entry) { return entry.transactionId == purchase.transactionId; });
            open.push_back(purchase);
            SetPurchases(open);
        });
    Purchases remaining = m_purchases;
    Purchase& confirmed = remaining[static_cast<size_t>(purchase - m_purchases.begin())];
    confirmed.confirmed = true;
    std::erase_if(remaining, [](const Purchase& entry) { return entry.confirmed && entry.expires == 0; });
    SetPurchases(remaining);
}

void EmbeddedStore::RestoreTransactions(RestoreAnswer answer) {
    m_dispatcher.Run<Purchases>("store/Restore", nullptr, MakeRequest<Purchases>(m_ledger, [](Ledger&, int64_t) {}),
                                [this, answer = std::move(answer)](Outcome<Purchases> purchases) {
                                    answer(static_cast<bool>(purchases), purchases ? "" : purchases.Error().name);
                                    if (!purchases)
                                        return;
                                    SetPurchases(*purchases);
                                    Deliver(*purchases);
                                });
}

std::optional<StoreSubscriptionInfo> EmbeddedStore::GetSubscriptionInfo(const std::string& productId) const {
    const auto purchase = std::ranges::find_if(
        m_purchases, [&](const Purchase& entry) { return entry.productId == productId && entry.expires > 0; });
    if (purchase == m_purchases.end())
        return std::nullopt;
    return StoreSubscriptionInfo{purchase->expires > ServiceClock::Now(), false, purchase->expires, 0};
}

}  // namespace wendlow
