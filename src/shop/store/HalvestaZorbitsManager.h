#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "backend/CloudScriptParserHelper.h"
#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"

namespace wendlow {

class HostPage;
class JsonNode;

// What the publisher sells for its own currency.
class HalvestaProduct : public Object {
public:
    std::string name;
    std::string game_title;
    std::string description;
    int id = 0;
    int game_id = 0;
    std::string identifier;
    std::string image_url;
    int price = 0;
    std::vector<std::string> tags;

    static std::shared_ptr<HalvestaProduct> Read(const JsonNode& node);  // null for anything but an object
    OrderedMap<std::string, std::string> ToDictionary() const;
};

// The way to the publisher's products, for a game on the publisher's page. Prices, balances and the purchase itself are
// the publisher's: this asks, and tells what came of it.
class HalvestaZorbitsManager : public BaseManager<HalvestaZorbitsManager> {
public:
    using Product = std::shared_ptr<HalvestaProduct>;
    using Products = std::vector<Product>;
    using ProvisionCallback = std::function<void(bool success, const CloudScriptData& result)>;

    static constexpr double CHECK_INTERVAL = 0.2;
    static constexpr std::string_view GRANTED_PURCHASE_PREFIX = "GrantedWebPurchase_";

    static inline Event<const Products&> productListReceivedEvent;
    static inline Event<const std::string&> productListRequestFailedEvent;
    static inline Event<const Products&> unusedProductListReceivedEvent;  // null for one that isn't sold any more
    static inline Event<const std::string&> purchaseSuccessfulEvent;
    static inline Event<const std::string&> purchaseFailedEvent;

    HalvestaZorbitsManager();
    ~HalvestaZorbitsManager() override;
    void OnCreated() override { SetDontDestroyOnLoad(); }

    // Waits for the publisher's library, and for an answer to somebody's RequestProductData.
    Routine Initialize();
    void OnHalvestaAPILoaded() { m_isApiLoaded = true; }

    void RequestProductData();
    // Call it once the products are known: purchases are looked up among them.
    void RequestUnusedProductData();
    Product GetHalvestaProductWithId(std::string_view identifier) const;
    void PurchaseProduct(const std::string& identifier);
    void OnPurchaseProductResult(std::string_view status);
    // Grants what the player has bought, once for each purchase. The parameters name the product's "identifier".
    void ProvisionRewards(const CloudScriptData& parameters, ProvisionCallback callback);

private:
    void OnProducts(const CloudScriptData* result);
    Routine Grant(CloudScriptData handedOver, ProvisionCallback callback);
    static CloudScriptData GetCloudScriptParameters(const CloudScriptData& parameters = {});

    std::unique_ptr<HostPage> m_page;
    Products m_products;
    bool m_isApiLoaded = false;
    bool m_hasProductAnswer = false;
};

}  // namespace wendlow
