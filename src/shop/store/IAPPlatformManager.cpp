#include "shop/store/IAPPlatformManager.h"

#include <nlohmann/json.hpp>

#include "backend/analytics/AnalyticsHelper.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"
#include "platform/Platform.h"
#include "shop/store/IAPManager.h"
#include "shop/store/StorePurchaseDialog.h"
#include "shop/store/SubscriptionManager.h"

namespace wendlow {

WENDLOW_SINGLETON(IAPPlatformManager)

namespace {

StoreClient& Store() {
    return *Platform::Current().store;
}

// Empty for what isn't there.
std::string ReadText(const nlohmann::json& object, const char* key) {
    const auto found = object.is_object() ? object.find(key) : object.end();
    return object.is_object() && found != object.end() && found->is_string() ? found->get<std::string>() : "";
}

nlohmann::json ReadPayload(const std::string& receipt) {
    const nlohmann::json envelope = nlohmann::json::parse(receipt, nullptr, false);
    return nlohmann::json::parse(ReadText(envelope, "Payload"), nullptr, false);
}

}  // namespace

StoreProductKind IAPTypeExtensions::GetStoreProductType(IAPType type) {
    switch (type) {
        case IAPType::Consumable:
            return StoreProductKind::Consumable;
        case IAPType::NonConsumable:
            return StoreProductKind::NonConsumable;
        case IAPType::Subscription:
            return StoreProductKind::Subscription;
        default:
            Log::Error("GetStoreProductType: Unsupported IAPType.");
            return StoreProductKind::Invalid;
    }
}

IAPType IAPTypeExtensions::GetIAPType(StoreProductKind kind) {
    switch (kind) {
        case StoreProductKind::Consumable:
            return IAPType::Consumable;
        case StoreProductKind::NonConsumable:
            return IAPType::NonConsumable;
        case StoreProductKind::Subscription:
            return IAPType::Subscription;
        default:
            Log::Error("GetIAPType: Unsupported kind of product.");
            return IAPType::None;
    }
}

bool IAPTypeExtensions::IsSupported(IAPType type) {
    return type == IAPType::Consumable || type == IAPType::Subscription;
}

// --- Connecting

void IAPPlatformManager::OnCreated() {
    connections += SubscriptionManager::subscriptionModifiedEvent.Subscribe(
        [this](const SubscriptionConfig& subscription) { OnSubscriptionModified(subscription); });
}

void IAPPlatformManager::OnDestroyed() {
    Store().SetPurchaseSheet({});
}

bool IAPPlatformManager::IsStoreAvailable() {
    const JsonNode enabled = EnvironmentManager::instance().GetConfigValue("store")["enabled"];
    return !enabled || enabled.AsBool();
}

Routine IAPPlatformManager::Initialize(IAPBundles iapConfigs) {
    hasStarted = true;
    m_definitions.clear();
    for (const auto& bundle : iapConfigs) {
        if (!bundle)
            continue;
        const SubscriptionConfig* subscription =
            SubscriptionManager::instance().GetSubscriptionConfigByShopItemConfigName(bundle->name);
        m_definitions.push_back({bundle->productId(), IAPTypeExtensions::GetStoreProductType(bundle->type),
                                 bundle->realMoneyValue, subscription ? subscription->duration : 0});
    }
    Store().SetPurchaseSheet(
        [this](const StoreProduct& product, auto answer) { AskPlayer(product, std::move(answer)); });
    Connect();
    const double deadline = Clock::Current().GetRealTime() + INITIALIZATION_WINDOW;
    co_await WaitUntil([this, deadline] { return !IsConnecting() || Clock::Current().GetRealTime() > deadline; });
    hasDeferredInitialization = true;
    if (!initialized)
        StartRoutine(ConnectLater());
}

void IAPPlatformManager::Connect() {
    m_failedInitialization = false;
    Store().Initialize(m_definitions, *this);
}

Routine IAPPlatformManager::ConnectLater() {
    if (m_failedInitialization)
        Connect();
    while (true) {
        co_await WaitUntil([this] { return !IsConnecting(); });
        if (initialized)
            break;
        co_await WaitSeconds(RETRY_DELAY);
        Connect();
    }
    lateInitialization.Raise();
}

void IAPPlatformManager::OnInitialized() {
    UpdateSubscriptionInfos();
    initialized = true;
}

void IAPPlatformManager::OnInitializeFailed(const std::string& reason) {
    Log::Warning("The store could not be initialized: " + reason);
    m_failedInitialization = true;
}

// --- Products

const std::vector<StoreProduct>& IAPPlatformManager::GetProducts() const {
    static const std::vector<StoreProduct> NONE;
    return initialized ? Store().GetProducts() : NONE;
}

const StoreProduct* IAPPlatformManager::GetProduct(std::string_view productId) const {
    for (const StoreProduct& product : GetProducts())
        if (product.definition.id == productId)
            return &product;
    return nullptr;
}

// --- Purchases

void IAPPlatformManager::PurchaseProduct(const IAPBundleConfig* bundle, SuccessCallback successCallback,
                                         FailureCallback failureCallback) {
    std::string refusal;
    if (!initialized)
        refusal = "IAP backend has not been initialized. Cannot make purchase.";
    else if (m_purchaseSuccessCallback)
        refusal = "Another purchase is pending.";
    else if (!bundle)
        refusal = "IAPBundleConfig was null. Cannot make purchase.";
    else if (!IAPTypeExtensions::IsSupported(bundle->type))
        refusal = "Unsupported type, purchase aborted: " + std::string(EnumName(bundle->type));
    if (!refusal.empty()) {
        Log::Warning(refusal);
        return failureCallback(refusal);
    }
    m_purchaseSuccessCallback = std::move(successCallback);
    m_purchaseFailureCallback = std::move(failureCallback);
    m_awaitedProductId = bundle->productId();
    InitiatePurchase(bundle->productId(), bundle->type);
}

// A subscription takes the place of the one that the player has of the same group.
void IAPPlatformManager::InitiatePurchase(const std::string& productId, IAPType type) {
    const SubscriptionManager& subscriptions = SubscriptionManager::instance();
    const SubscriptionConfig* wanted =
        type == IAPType::Subscription ? subscriptions.GetSubscriptionConfigByProductId(productId) : nullptr;
    const SubscriptionConfig* active =
        wanted ? subscriptions.GetActiveSubscriptionConfigForGroup(wanted->subscriptionGroup) : nullptr;
    if (active && active->name != wanted->name)
        Store().ChangeSubscription(active->GetProductId(), productId);
    else
        Store().InitiatePurchase(productId, std::string(PAYLOAD));
}

void IAPPlatformManager::ResetPurchaseCallbacks() {
    m_purchaseSuccessCallback = nullptr;
    m_purchaseFailureCallback = nullptr;
    m_awaitedProductId.clear();
    ++m_purchases;
}

// The player may take any time to answer. The store's time-out begins only after that.
void IAPPlatformManager::AskPlayer(const StoreProduct& product, std::function<void(bool accepted)> answer) {
    const Ref<IAPPlatformManager> self(this);
    StorePurchaseDialog::Open(product, [self, id = product.definition.id, answer = std::move(answer)](bool accepted) {
        answer(accepted);
        if (accepted && self)
            self->CallAfter(PATIENCE, [manager = self.Get(), id, purchases = self->m_purchases] {
                if (purchases == manager->m_purchases)
                    manager->OnPurchaseFailed(id, "NoAnswer");
            });
    });
}

// The store delivers: either what the player has just bought, or a purchase that an earlier run left open.
void IAPPlatformManager::ProcessPurchase(const StoreProduct& product) {
    IAPPurchase purchase;
    purchase.productId = product.definition.id;
    purchase.productType = IAPTypeExtensions::GetIAPType(product.definition.kind);
    purchase.isRestorePurchase = product.isConfirmed;
    purchase.context = product.isConfirmed ? "RestorePurchase" : "DeferredProvision";
    purchase.transactionId = product.transactionId;
    const nlohmann::json payload = ReadPayload(product.receipt);
    purchase.validationCode = ReadText(payload, "signature");
    purchase.purchaseData = ReadText(payload, "json");

    // A running subscription isn't what the player pays for now: that is its next term.
    if (purchase.productId != m_awaitedProductId || purchase.isRestorePurchase)
        return IAPManager::instance().EnqueueProvision(std::move(purchase));
    const SuccessCallback success = m_purchaseSuccessCallback;
    ResetPurchaseCallbacks();
    success(purchase);
}

void IAPPlatformManager::OnPurchaseFailed(const std::string& productId, const std::string& reason) {
    if (productId != m_awaitedProductId)
        return Log::Warning("A purchase that nobody waits for any more has failed: " + reason);
    const FailureCallback failure = m_purchaseFailureCallback;
    ResetPurchaseCallbacks();
    if (failure)
        failure("Purchase failed: " + reason);
}

void IAPPlatformManager::ConsumeProduct(std::string_view productId, const std::function<void()>& successCallback,
                                        const FailureCallback& failureCallback) {
    std::string refusal;
    if (!initialized)
        refusal = "IAP backend has not been initialized.";
    else if (productId.empty())
        refusal = "Product ID was empty.";
    else if (!GetProduct(productId))
        refusal = "Failed to get product definition.";
    if (!refusal.empty()) {
        Log::Warning(refusal);
        return failureCallback(refusal);
    }
    Store().ConfirmPendingPurchase(std::string(productId));
    successCallback();
}

void IAPPlatformManager::RestoreTransactions(std::function<void(bool started)> callback) {
    if (!initialized) {
        Log::Warning("Failed to restore purchases, the store is not ready.");
        return callback(false);
    }
    StartRoutine(Restore(std::move(callback)));
}

Routine IAPPlatformManager::Restore(std::function<void(bool started)> callback) {
    const Answer<bool> answer;
    Store().RestoreTransactions([started = answer.Callback()](bool value, const std::string&) { started(value); });
    const double deadline = Clock::Current().GetRealTime() + PATIENCE;
    co_await WaitUntil([&answer, deadline] { return answer.HasCome() || Clock::Current().GetRealTime() > deadline; });
    bool hasStarted = answer.HasCome();
    if (hasStarted)
        hasStarted = co_await answer;
    callback(hasStarted);
}

// --- Subscriptions

const StoreSubscriptionInfo* IAPPlatformManager::GetCurrentSubscriptionInfo(std::string_view productId) const {
    return currentSubscriptionInfosByProductId.Find(productId);
}

bool IAPPlatformManager::IsSubscribed(const std::string& productId) const {
    const auto info = initialized ? Store().GetSubscriptionInfo(productId) : std::nullopt;
    return info && info->isSubscribed;
}

void IAPPlatformManager::UpdateSubscriptionInfoForProductId(const std::string& productId) {
    if (const std::optional<StoreSubscriptionInfo> info = Store().GetSubscriptionInfo(productId))
        currentSubscriptionInfosByProductId[productId] = *info;
}

void IAPPlatformManager::UpdateSubscriptionInfos() {
    for (const StoreProduct& product : Store().GetProducts())
        if (product.availableToPurchase && product.definition.kind == StoreProductKind::Subscription &&
            !product.receipt.empty() && IsProductAvailableForSubscriptionManager(product.receipt))
            if (const auto info = Store().GetSubscriptionInfo(product.definition.id); info && info->isSubscribed)
                currentSubscriptionInfosByProductId[product.definition.id] = *info;
}

bool IAPPlatformManager::IsProductAvailableForSubscriptionManager(const std::string& receipt) {
    if (!ReadText(ReadPayload(receipt), "json").empty())
        return true;
    Log::Info("The product receipt does not contain enough information, the 'json' field is missing");
    AnalyticsHelper::TrackEvent("IAP_product_receipt_missing_data", {});
    return false;
}

void IAPPlatformManager::OnSubscriptionModified(const SubscriptionConfig& subscriptionConfig) {
    if (!SubscriptionManager::instance().IsSubscriptionActive(&subscriptionConfig))
        currentSubscriptionInfosByProductId.erase(subscriptionConfig.GetProductId());
}

}  // namespace wendlow
