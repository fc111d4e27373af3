/*
 * Keeps a row for each purchase and answers the calls that list, buy and hand over products. A row
 * is unused while its usedAt is 0: buying inserts it so, handing over rewards only reads it, and
 * confirming stamps it with the time of the call. The products come from a JSON file, read anew by
 * each call that needs it, so a changed file counts from the next call on.
 */
#include "platform/backend/WebProducts.h"

#include <fstream>
#include <nlohmann/json.hpp>

#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"

namespace wendlow {

using Json = nlohmann::json;

namespace {

// The last statement fetches nothing, but fails if a table that already exists lacks one of the
// columns, which CREATE TABLE IF NOT EXISTS would pass over.
constexpr const char* PURCHASES_SCHEMA = R"(
CREATE TABLE IF NOT EXISTS webPurchases (
    id INTEGER PRIMARY KEY, account INTEGER NOT NULL, identifier TEXT NOT NULL, usedAt INTEGER NOT NULL DEFAULT 0);
CREATE INDEX IF NOT EXISTS webPurchasesByAccount ON webPurchases (account, usedAt);
SELECT id, account, identifier, usedAt FROM webPurchases LIMIT 0;
)";

// Empty without the file.
Json ReadProducts(const std::filesystem::path& folder) {
    std::ifstream file(folder / "WebProducts.json");
    return file ? Json::parse(file) : Json::array();
}

// The result points into `products`, which must outlive it.
const Json& FindProduct(const Json& products, const ServerCall& call, std::string& identifier) {
    identifier = Json::parse(call.parameters).value("identifier", "");
    for (const Json& product : products)
        if (product.at("identifier") == identifier)
            return product;
    throw std::runtime_error("There is no product " + identifier);
}

std::string GetProducts(const Json& products) {
    Json items = products;
    for (Json& item : items)
        item.erase("rewards");
    return Json{{"items", items}}.dump();
}

// One entry for each purchase: a product bought twice and not yet used is listed twice.
std::string GetUnusedProducts(const ServerCall& call) {
    Json items = Json::array();
    auto query = call.database.Select(
        "SELECT identifier FROM webPurchases WHERE account = ? AND usedAt = 0 ORDER BY id", call.account);
    while (query.Next())
        items.push_back({{"identifier", query.Text(0)}});
    return Json{{"items", items}}.dump();
}

std::string BuyProduct(const Json& products, const ServerCall& call) {
    std::string identifier;
    // Looked up only for the error: an unknown identifier throws before a row is written.
    FindProduct(products, call, identifier);
    call.database.Run("INSERT INTO webPurchases (account, identifier) VALUES (?, ?)", call.account, identifier);
    return "{}";
}

// Takes the oldest unused purchase and leaves it unused. With rows 4 and 7 for the same product,
// it answers with 4 until that is confirmed, then with 7.
std::string ProvisionRewards(const Json& products, const ServerCall& call) {
    std::string identifier;
    const Json& product = FindProduct(products, call, identifier);
    int64_t purchase = 0;
    {
        auto query = call.database.Select(
            "SELECT id FROM webPurchases WHERE account = ? AND usedAt = 0 AND identifier = ? ORDER BY id", call.account,
            identifier);
        if (!query.Next())
            throw std::runtime_error("Nothing is left to be had of " + identifier);
        purchase = query.Int(0);
    }
    return Json{{"identifier", identifier}, {"purchase", purchase}, {"rewards", product.at("rewards")}}.dump();
}

std::string ConfirmRewards(const ServerCall& call) {
    const auto purchase = Json::parse(call.parameters).at("purchase").get<int64_t>();
    // The account in the condition keeps a player from using up another's purchase. An id that
    // matches no row changes nothing and is still answered with {}.
    call.database.Run("UPDATE webPurchases SET usedAt = ? WHERE id = ? AND account = ?", call.now, purchase,
                      call.account);
    return "{}";
}

}  // namespace

void WebProducts::Register(EmbeddedBackend& backend, const std::filesystem::path& folder) {
    const auto products = [folder] { return ReadProducts(folder); };
    backend.RegisterFunction(
        "getWebProducts", [=](const ServerCall&) { return GetProducts(products()); }, PURCHASES_SCHEMA);
    backend.RegisterFunction("getUnusedWebProducts", GetUnusedProducts);
    backend.RegisterFunction("buyWebProduct", [=](const ServerCall& call) { return BuyProduct(products(), call); });
    backend.RegisterFunction("provisionRewards",
                             [=](const ServerCall& call) { return ProvisionRewards(products(), call); });
    backend.RegisterFunction("confirmRewards", ConfirmRewards);
}

}  // namespace wendlow
