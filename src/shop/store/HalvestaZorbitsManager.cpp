/*
 * Fetches the publisher's products through cloud scripts, starts purchases on the host page and
 * grants what was bought. The answer to RequestProductData fills m_products, which the later
 * lookups by identifier read, and lets Initialize finish once the publisher's library is loaded
 * too. Results of product requests and purchases go out as events, while ProvisionRewards reports
 * to its callback. Granting runs as a routine: apply and mark, save, then confirm to the backend.
 */
#include "shop/store/HalvestaZorbitsManager.h"

#include <algorithm>

#include "backend/PlayFabManager.h"
#include "backend/publisher/HalvestaManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/configuration/JsonNode.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/JsonUtil.h"
#include "engine/reflection/ValueTypes.h"
#include "engine/scene/Answer.h"
#include "platform/Platform.h"
#include "platform/store/HostPage.h"
#include "rewards/RewardHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(HalvestaZorbitsManager)

namespace {

constexpr std::string_view NO_PRODUCTS = "Could not retrieve halvesta products";

// Nothing for an answer without a list, and for a function that failed.
std::vector<JsonNode> ReadItems(const CloudScriptData* result) {
    const JsonText* items = result ? result->Find("items") : nullptr;
    return items ? JsonNode::Parse(items->text).GetElements() : std::vector<JsonNode>();
}

// Gives a bare JSON number: 42 becomes 42, without quotes.
JsonText ToJson(int64_t number) {
    return {std::to_string(number)};
}

}  // namespace

std::shared_ptr<HalvestaProduct> HalvestaProduct::Read(const JsonNode& node) {
    // Looks only at the first character of the node's text. Callers store the null as well, so
    // product lists can hold null entries.
    if (!node.AsJson().text.starts_with('{'))
        return nullptr;
    auto product = std::make_shared<HalvestaProduct>();
    product->name = node["name"].AsText();
    product->game_title = node["game_title"].AsText();
    product->description = node["description"].AsText();
    product->id = static_cast<int>(node["id"].AsInt());
    product->game_id = static_cast<int>(node["game_id"].AsInt());
    product->identifier = node["identifier"].AsText();
    product->image_url = node["image_url"].AsText();
    product->price = static_cast<int>(node["price"].AsInt());
    for (const JsonNode& tag : node["tags"].GetElements())
        product->tags.push_back(tag.AsText());
    return product;
}

OrderedMap<std::string, std::string> HalvestaProduct::ToDictionary() const {
    // Every value becomes text: a price of 50 is "50", and the tags are one string that holds a
    // JSON array.
    return {{"identifier", identifier}, {"description", description},     {"name", name},
            {"game_title", game_title}, {"id", std::to_string(id)},       {"game_id", std::to_string(game_id)},
            {"image_url", image_url},   {"price", std::to_string(price)}, {"tags", JsonUtil::SerializeObject(tags)}};
}

HalvestaZorbitsManager::HalvestaZorbitsManager() = default;
// Defined here because m_page owns a HostPage, which the header only declares; deleting it needs
// the full type.
HalvestaZorbitsManager::~HalvestaZorbitsManager() = default;

Routine HalvestaZorbitsManager::Initialize() {
    // A failed product request counts as an answer too, so this can finish with no products.
    // Without any request it keeps waiting.
    while (!m_isApiLoaded || !m_hasProductAnswer)
        co_await WaitSeconds(CHECK_INTERVAL);
    initialized = true;
}

CloudScriptData HalvestaZorbitsManager::GetCloudScriptParameters(const CloudScriptData& parameters) {
    const HalvestaManager& publisher = HalvestaManager::instance();
    CloudScriptData all{
        {"gameId", ToJson(EnvironmentManager::instance().GetConfigValue("halvesta")["gameID"].AsInt())}};
    if (!publisher.isGuest) {
        all["zid"] = ToJson(publisher.userId);
        all["token"] = CloudScriptParserHelper::ToJson(publisher.authToken);
    }
    // try_emplace keeps what is already there: a "gameId" among the caller's parameters doesn't
    // replace the configured one.
    for (const auto& [name, value] : parameters)
        all.try_emplace(name, value);
    return all;
}

// --- Products ---

void HalvestaZorbitsManager::RequestProductData() {
    const CloudScriptData parameters = GetCloudScriptParameters();
    PlayFabManager::instance().ExecuteCloudScript(
        "getWebProducts", &parameters, [this](const CloudScriptData* result) { OnProducts(result); },
        [this](const ServiceError&) {
            // Set before the event, as in OnProducts, so that a failure can't hold up Initialize.
            // The products of an earlier answer stay.
            m_hasProductAnswer = true;
            productListRequestFailedEvent.Raise(std::string(NO_PRODUCTS));
        });
}

void HalvestaZorbitsManager::OnProducts(const CloudScriptData* result) {
    m_hasProductAnswer = true;
    // Each answer replaces the whole list. One without items leaves it empty and is reported as a
    // failure.
    m_products.clear();
    for (const JsonNode& item : ReadItems(result))
        m_products.push_back(HalvestaProduct::Read(item));
    if (m_products.empty())
        productListRequestFailedEvent.Raise(std::string(NO_PRODUCTS));
    else
        productListReceivedEvent.Raise(m_products);
}

void HalvestaZorbitsManager::RequestUnusedProductData() {
    const CloudScriptData parameters = GetCloudScriptParameters();
    // Matches against m_products as it is when the answer arrives. If two identifiers come back
    // and one is unknown, the event carries two entries, one of them null. With nothing unused, no
    // event is raised.
    const auto onResult = [this](const CloudScriptData* result) {
        Products unused;
        for (const JsonNode& item : ReadItems(result))
            if (const JsonNode identifier = item["identifier"])
                unused.push_back(GetHalvestaProductWithId(identifier.AsText()));
        if (!unused.empty())
            unusedProductListReceivedEvent.Raise(unused);
    };
    PlayFabManager::instance().ExecuteCloudScript("getUnusedWebProducts", &parameters, onResult, nullptr);
}

HalvestaZorbitsManager::Product HalvestaZorbitsManager::GetHalvestaProductWithId(std::string_view identifier) const {
    // Null entries are passed over before their identifier is read. The first match wins.
    const auto found = std::ranges::find_if(
        m_products, [=](const Product& product) { return product && product->identifier == identifier; });
    return found == m_products.end() ? nullptr : *found;
}

// --- Purchases ---

void HalvestaZorbitsManager::PurchaseProduct(const std::string& identifier) {
    // Created at the first purchase and kept for the later ones.
    if (!m_page)
        m_page = HostPage::Create(*Platform::Current().backend);
    // An error takes the same path as a status: its name is passed on as the text.
    m_page->PurchaseProduct(identifier, this, [this](const Outcome<std::string>& status) {
        OnPurchaseProductResult(status ? *status : status.Error().name);
    });
}

void HalvestaZorbitsManager::OnPurchaseProductResult(std::string_view status) {
    // The match is exact, including case; any other text ends as a failed purchase.
    if (status == "SUCCESS")
        purchaseSuccessfulEvent.Raise("");
    else
        purchaseFailedEvent.Raise("Purchase failed, not able to finalize purchase");
}

void HalvestaZorbitsManager::ProvisionRewards(const CloudScriptData& parameters, ProvisionCallback callback) {
    if (!callback)
        callback = [](bool, const CloudScriptData&) {};
    const CloudScriptData all = GetCloudScriptParameters(parameters);
    PlayFabManager::instance().ExecuteCloudScript(
        "provisionRewards", &all,
        [this, callback](const CloudScriptData* result) {
            if (result && !result->contains("error"))  // a function that failed answers too
                StartRoutine(Grant(*result, callback));
            else
                callback(false, result ? *result : CloudScriptData());
        },
        [callback](const ServiceError& error) {
            // A service error reports its code and message under these keys, whereas a failed
            // function hands on its own result, or empty data if there was none.
            callback(false, {{"ErrorCode", ToJson(error.code)},
                             {"ErrorMessage", CloudScriptParserHelper::ToJson(error.message)}});
        });
}

// The rewards and the mark that they were granted go into the same save. If the game ends before the backend hears of
// it, the purchase is handed over again and finds the mark.
Routine HalvestaZorbitsManager::Grant(CloudScriptData handedOver, ProvisionCallback callback) {
    // Both parameters are taken by value, so the routine has its own copies after it is suspended
    // at the save.
    const JsonText purchase = handedOver.Get("purchase");
    // There is one mark per product, and its value is the purchase's text. For the identifier
    // "gems" the tag is GrantedWebPurchase_gems; the same text again grants nothing, a different
    // one grants and takes its place.
    const std::string mark =
        std::string(GRANTED_PURCHASE_PREFIX) + CloudScriptParserHelper::ReadString(handedOver.Find("identifier"));
    UserManager& users = UserManager::instance();
    if (users.GetTag(mark, GameMode::Default) != purchase.text) {
        if (const auto rewards = JsonUtil::DeserializeObject<Rewards>(handedOver.Get("rewards").text))
            RewardHelper::ApplyRewards(*rewards, 1, true);
        users.SetTag(mark, purchase.text, GameMode::Default);
    }
    // Saves even if the mark was found: an earlier save may have failed, and then the mark exists
    // only in memory.
    const Answer<bool> saved;
    SessionManager::instance().SaveUserImmediately(saved.Callback(), true);
    const bool isSaved = co_await saved;
    // Confirm only after the save. In the other order, a failed save could lose rewards that the
    // backend already counts as granted.
    if (isSaved) {
        const CloudScriptData parameters = GetCloudScriptParameters({{"purchase", purchase}});
        PlayFabManager::instance().ExecuteCloudScript(
            "confirmRewards", &parameters, [](const CloudScriptData*) {}, nullptr);
    }
    // Success means saved: a purchase that was granted before reports true as well, and the
    // outcome of the confirmation isn't awaited.
    callback(isSaved, handedOver);
}

}  // namespace wendlow
