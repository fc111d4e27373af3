#include "shop/store/IAPManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "backend/analytics/AnalyticsEvents.h"
#include "backend/analytics/AnalyticsHelper.h"
#include "core/configuration/ConfigManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/logging/LogManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/scene/Answer.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/RewardHelper.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/ShopManager.h"
#include "shop/smart/SmartShopSystemHelper.h"
#include "shop/store/IAPPlatformManager.h"
#include "shop/store/PurchaseAnalytics.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(IAPManager)

// --- Life cycle

void IAPManager::OnCreated() {
    connections += IAPPlatformManager::lateInitialization.Subscribe([this] { OnLateInitialization(); });
}

Routine IAPManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<IAPConfig>("config");
    if (!config)
        co_return;
    for (const auto& bundle : config->GetBundleConfigs())
        if (bundle && std::ranges::find(m_bundleConfigs, bundle) == m_bundleConfigs.end())
            AddBundle(bundle);
}

void IAPManager::AddBundle(const std::shared_ptr<IAPBundleConfig>& bundle) {
    m_bundleConfigs.push_back(bundle);
    if (!m_bundleConfigsByName.try_emplace(bundle->name, bundle.get()).second)
        Log::Warning("Duplicate bundle name " + bundle->name);
    if (bundle->isStorePromoted)
        Log::Error("Promotional purchases are unsupported. Triggered by IAPBundleConfig \"" + bundle->name + "\".");
    for (const auto& reward : bundle->rewards)
        if (reward)
            reward->SetIsInAppPurchase(true);
}

Routine IAPManager::Initialize() {
    if (!config || config->disabled || !IAPPlatformManager::IsStoreAvailable()) {
        initialized = true;
        co_return;
    }
    IAPPlatformManager& store = IAPPlatformManager::instance();
    RoutineHandle connecting = store.StartRoutine(store.Initialize(m_bundleConfigs));
    co_await connecting;
    CalculateMissingRealMoneySpent();
    initialized = store.initialized;
}

void IAPManager::OnLateInitialization() {
    initialized = true;
    lateInitialization.Raise();
}

// Players from before the money was counted.
void IAPManager::CalculateMissingRealMoneySpent() {
    constexpr int ABSENT = std::numeric_limits<int>::lowest();
    if (UserManager::instance().GetCounter(REAL_MONEY_SPENT, GameMode::Default, ABSENT) != ABSENT)
        return;
    const int inEvent = CalculateRealMoneySpent(GameMode::UserEvent);
    SetRealMoneySpentCounter(CalculateRealMoneySpent(GameMode::Default) + inEvent, GameMode::Default);
    if (UserManager::instance().GetUser(GameMode::UserEvent))
        SetRealMoneySpentCounter(inEvent, GameMode::UserEvent);
}

// --- Bundles, products and prices

IAPBundleConfig* IAPManager::GetBundleConfig(std::string_view bundleName) const {
    if (bundleName.empty())
        Log::Warning("Cannot get bundle config; bundleName is null or empty.");
    return m_bundleConfigsByName.Get(bundleName);
}

IAPBundleConfig* IAPManager::GetBundleConfigByProductId(std::string_view productId) const {
    const auto found =
        std::ranges::find_if(m_bundleConfigs, [&](const auto& bundle) { return bundle->productId() == productId; });
    return found == m_bundleConfigs.end() ? nullptr : found->get();
}

std::shared_ptr<IAPShopItemConfig> IAPManager::GetShopItemConfig(std::string_view bundleName) const {
    if (bundleName.empty())
        return nullptr;
    for (const auto& item : ShopManager::instance().GetShopItemConfigsOfType<IAPShopItemConfig>())
        if (item->GetIAPBundleName() == bundleName)
            return item;
    return nullptr;
}

const StoreProduct* IAPManager::GetProduct(std::string_view productId) const {
    return initialized ? IAPPlatformManager::instance().GetProduct(productId) : nullptr;
}

std::string IAPManager::GetFormattedProductPrice(std::string_view bundleName) const {
    const IAPBundleConfig* bundle = GetBundleConfig(bundleName);
    const StoreProduct* product = bundle ? GetProduct(bundle->productId()) : nullptr;
    return product ? StringUtil::FormatPrice(product->isoCurrencyCode, product->localizedPrice) : std::string();
}

double IAPManager::GetRealMoneyPrice(std::string_view bundleName) const {
    const IAPBundleConfig* bundle = GetBundleConfig(bundleName);
    return bundle ? bundle->realMoneyValue / 100.0 : 0;
}

bool IAPManager::IsBundleActive(const IAPBundleConfig* bundle) const {
    return bundle && GetProduct(bundle->productId()) && PrerequisiteHelper::CheckPrerequisites(bundle->prereqs);
}

IAPBundleConfig* IAPManager::GetDynamicIAPBundleForPrice(int price) const {
    return config ? config->GetDynamicIAPBundleNameForPrice(price) : nullptr;
}

bool IAPManager::IsDynamicBundleName(std::string_view name) const {
    return config && config->IsDynamicBundleName(name);
}

// --- A purchase, from the player's wish to the store's confirmation

void IAPManager::Purchase(std::string_view bundleName, std::string_view context, IAPPurchaseDelegate callback) {
    IAPBundleConfig* bundle = HasPendingPurchase() ? nullptr : GetBundleConfig(bundleName);
    if (!bundle) {
        const std::string error = HasPendingPurchase() ? "Pending purchase in progress" : "Bundle config not found";
        Log::Warning(error);
        if (EnvironmentManager::instance().GetEnvironmentName() == "halvesta")
            LogManager::instance().SendLog("IAPPurchaseError", LogManager::GetCallStack(), LogKind::Error,
                                           {{"bundleName", std::string(bundleName)}, {"error", error}});
        return;
    }
    IAPPurchase& purchase = m_pendingPurchase.emplace();
    purchase.productId = bundle->productId();
    purchase.context = context;
    purchase.purchaseCallback = std::move(callback);
    AddPurchaseBreadcrumb("IAP Start Purchase");
    PurchaseAnalytics::TrackStartPurchase(*bundle, context, 1);
    UserManager::instance().SetPendingPurchaseProductId(purchase.productId);
    if (IsDynamicBundleName(bundle->name))
        StartRoutine(AskStoreForSale(*bundle));
    else
        AskStore(*bundle);
}

// First it is written down what the player pays for.
Routine IAPManager::AskStoreForSale(const IAPBundleConfig& bundle) {
    UserModel* user = UserManager::instance().GetUser(GameMode::Default);
    if (const auto item = user ? GetShopItemConfig(bundle.name) : nullptr) {
        PendingSaleModel& sale = user->pendingSales[bundle.productId()];
        sale.shopItemName = item->GetName();
        sale.rewards = item->GetRewards();
    }
    const Answer<bool> saved;
    SessionManager::instance().SaveUserImmediately(saved.Callback(), true);
    if (co_await saved)
        AskStore(bundle);
    else
        OnPurchaseFailure("The sale could not be saved");
}

void IAPManager::AskStore(const IAPBundleConfig& bundle) {
    const auto guard = [self = Ref<IAPManager>(this)](auto method) {
        return [self, method](const auto& answer) {
            if (self)
                (self.Get()->*method)(answer);
        };
    };
    IAPPlatformManager::instance().PurchaseProduct(&bundle, guard(&IAPManager::OnPurchaseSuccess),
                                                   guard(&IAPManager::OnPurchaseFailure));
}

void IAPManager::AddPurchaseBreadcrumb(std::string_view step, std::string_view error) const {
    const IAPBundleConfig* bundle = GetBundleConfigByProductId(m_pendingPurchase->productId);
    if (!bundle)
        return Log::Error("Failed to record purchase answers; bundleConfig is not set for productId");
    LogManager::instance().AddBreadcrumb(fmt::format("{}: Price={}, Name={}, Product={}{}{}", step,
                                                     GetRealMoneyPrice(bundle->name), bundle->name, bundle->productId(),
                                                     error.empty() ? "" : " Error=", error));
}

void IAPManager::OnPurchaseSuccess(const IAPPurchase& delivered) {
    if (!m_pendingPurchase)
        return Log::Error("OnPurchaseSuccess: Pending purchase was null");
    m_pendingPurchase->validationCode = delivered.validationCode;
    m_pendingPurchase->purchaseData = delivered.purchaseData;
    m_pendingPurchase->transactionId = delivered.transactionId;
    m_pendingPurchase->productType = delivered.productType;
    AddPurchaseBreadcrumb("IAP Purchase Success");
    ProvisionRewards();
}

void IAPManager::OnPurchaseFailure(const std::string& error) {
    PurchaseAnalytics::TrackFailedPurchase(error);
    if (!m_pendingPurchase)
        return Log::Error("OnPurchaseFailure: Pending purchase was null");
    m_pendingPurchase->error = error;
    AddPurchaseBreadcrumb("IAP Purchase Failure", error);
    LogManager::instance().SendLog("IAPPurchaseError", LogManager::GetCallStack(), LogKind::Error,
                                   {{"productId", m_pendingPurchase->productId}, {"error", error}});
    OnPurchaseComplete();
}

void IAPManager::ProvisionRewards() {
    IAPPlatformManager::instance().UpdateSubscriptionInfoForProductId(m_pendingPurchase->productId);
    StartRoutine(FinalizeProvision());
}

// What the player has got stands in the same save as the mark that he has got it. If the game ends before the store
// hears of it, the purchase comes again and finds the mark.
Routine IAPManager::FinalizeProvision() {
    IAPBundleConfig* bundle = GetBundleConfigByProductId(m_pendingPurchase->productId);
    if (!bundle) {  // a later version may know it again, so the store keeps it
        m_pendingPurchase->error = "There is no bundle for the product " + m_pendingPurchase->productId;
        Log::Error(m_pendingPurchase->error);
        OnPurchaseComplete();
        co_return;
    }
    EconomyAnalyticsEvent economyEvent;
    economyEvent.type = "PurchaseIAP";
    economyEvent.summary = bundle->name;
    economyEvent.context = IsDynamicBundleName(bundle->name) ? "DynamicBundle" : "StaticBundle";
    const bool isNew = !IsGranted(*m_pendingPurchase);
    if (isNew)
        Grant(*bundle);

    const Answer<bool> saved;
    SessionManager::instance().SaveUserImmediately(saved.Callback(), true);
    if (!co_await saved) {  // it stays open with the store
        OnPurchaseComplete();
        co_return;
    }
    if (isNew && !m_pendingPurchase->isRestorePurchase) {
        AnalyticsHelper::TrackEvent(economyEvent);
        PurchaseAnalytics::TrackSuccessfulPurchase(*bundle, *m_pendingPurchase);
    }
    IAPPlatformManager::instance().ConsumeProduct(
        m_pendingPurchase->productId, [this] { OnConsumeSuccess(); },
        [this](const std::string& reason) { OnConsumeFailure(reason); });
}

static std::string GetGrantedTransactionKey(const IAPPurchase& purchase) {
    return std::string(IAPManager::GRANTED_TRANSACTION_PREFIX) + purchase.productId;
}

bool IAPManager::IsGranted(const IAPPurchase& purchase) {
    return !purchase.transactionId.empty() &&
           UserManager::instance().GetTag(GetGrantedTransactionKey(purchase), GameMode::Default) ==
               purchase.transactionId;
}

void IAPManager::Grant(IAPBundleConfig& bundle) {
    UserManager& users = UserManager::instance();
    users.SetTag(GetGrantedTransactionKey(*m_pendingPurchase), m_pendingPurchase->transactionId, GameMode::Default);
    std::shared_ptr<IShopItemConfig> item = GetShopItemConfig(bundle.name);
    Rewards rewards = item ? item->GetRewards() : bundle.rewards;
    UserModel* user = users.GetUser(GameMode::Default);
    if (const PendingSaleModel* sale = user ? user->pendingSales.Find(m_pendingPurchase->productId) : nullptr) {
        item = ShopManager::instance().GetShopItemConfig(sale->shopItemName);
        rewards = sale->rewards;
        user->pendingSales.erase(m_pendingPurchase->productId);
    }
    RewardHelper::ApplyRewards(rewards);

    IncrementBundlePurchasedCounter(bundle.name, 1, bundle.gameMode);
    SetIsPayer(bundle);
    SetMostRecentPurchaseTime(bundle);
    SmartShopSystemHelper::RecordSuccessPurchaseStats(item.get());
    if (!m_pendingPurchase->isRestorePurchase) {
        IncrementRealMoneySpentCounter(bundle.realMoneyValue, GameMode::Default);
        if (const GameMode mode = GameManager::instance().gameMode; mode != GameMode::Default)
            IncrementRealMoneySpentCounter(bundle.realMoneyValue, mode);
    }
    users.TryAddRealMoneyCache(bundle.realMoneyValue, bundle.name, item ? item->GetName() : "",
                               RewardHelper::GetAppliedRewards(rewards));
}

void IAPManager::OnConsumeSuccess() {
    const bool isLastOfQueue = m_pendingProvisionInProgress && m_pendingProvisionQueue.empty();
    if (isLastOfQueue && m_pendingPurchase->productType != IAPType::Subscription) {
        if (m_processingAlert)
            m_processingAlert->Close();
        DialogHelper::DisplayAlertDialog("PurchasesProcessed");
    }
    OnPurchaseComplete();
}

void IAPManager::OnConsumeFailure(const std::string& reason) {
    DialogHelper::DisplayAlertDialog("PurchaseConsumptionFailed", {{"error", reason}});
    Log::Error("ConsumeFailure: " + reason);
    OnPurchaseComplete();
}

// The callback may begin the next purchase.
void IAPManager::OnPurchaseComplete() {
    m_pendingProvisionInProgress = false;
    if (!m_pendingPurchase)
        return;
    const IAPPurchase purchase = std::move(*m_pendingPurchase);
    m_pendingPurchase.reset();
    if (UserManager::instance().GetPendingPurchaseProductId() == purchase.productId)
        UserManager::instance().SetPendingPurchaseProductId("");
    if (!purchase.error.empty())
        purchaseFailedEvent.Raise();
    if (purchase.purchaseCallback)
        purchase.purchaseCallback(purchase);
}

// --- Purchases that the store delivers by itself

void IAPManager::EnqueueProvision(IAPPurchase purchase) {
    m_pendingProvisionQueue.push_back(std::move(purchase));
}

void IAPManager::OnTick(float deltaTime) {
    if (!initialized || !GameManager::IsReady())
        return;
    m_restoreTransactionsCooldownRemaining -= deltaTime;
    if (!m_pendingPurchase && !m_pendingProvisionQueue.empty())
        ProvisionNext();
}

// Several in a row are announced once.
void IAPManager::ProvisionNext() {
    m_pendingPurchase = std::move(m_pendingProvisionQueue.front());
    m_pendingProvisionQueue.pop_front();
    if (m_pendingPurchase->productType != IAPType::Subscription) {
        if (m_canShowProcessingPurchasesAlert)
            m_processingAlert = DialogHelper::DisplayAlertDialog("ProcessingPurchases");
        m_canShowProcessingPurchasesAlert = m_pendingProvisionQueue.empty();
    }
    m_pendingProvisionInProgress = true;
    ProvisionRewards();
}

void IAPManager::RestoreTransactions(const std::function<void(bool started)>& callback) {
    if (m_restoreTransactionsCooldownRemaining > 0)
        return callback(false);
    m_restoreTransactionsCooldownRemaining = config ? config->restoreTransactionsCooldown : DEFAULT_RESTORE_COOLDOWN;
    IAPPlatformManager::instance().RestoreTransactions(callback);
}

// --- What is kept with the player

std::string IAPManager::GetBundlePurchaseCounterKey(std::string_view bundleName) {
    return std::string(PURCHASE_COUNTER_PREFIX) + std::string(bundleName);
}

int IAPManager::GetBundlePurchaseCounter(std::string_view bundleName, GameMode gameMode) const {
    return UserManager::instance().GetCounter(GetBundlePurchaseCounterKey(bundleName), gameMode);
}

bool IAPManager::SetBundlePurchaseCounter(std::string_view bundleName, int value, GameMode gameMode) {
    return UserManager::instance().SetCounter(GetBundlePurchaseCounterKey(bundleName), value, gameMode);
}

void IAPManager::IncrementBundlePurchasedCounter(std::string_view bundleName, int increment, GameMode gameMode) {
    SetBundlePurchaseCounter(bundleName, GetBundlePurchaseCounter(bundleName, gameMode) + increment, gameMode);
}

int IAPManager::GetRealMoneySpentCounter(GameMode gameMode) const {
    return UserManager::instance().GetCounter(REAL_MONEY_SPENT, gameMode);
}

bool IAPManager::SetRealMoneySpentCounter(int value, GameMode gameMode) {
    return UserManager::instance().SetCounter(REAL_MONEY_SPENT, value, gameMode);
}

void IAPManager::IncrementRealMoneySpentCounter(int increment, GameMode gameMode) {
    SetRealMoneySpentCounter(GetRealMoneySpentCounter(gameMode) + increment, gameMode);
}

int IAPManager::CalculateRealMoneySpent(GameMode gameMode) const {
    if (!UserManager::instance().GetUser(gameMode))
        return 0;
    int spent = 0;
    for (const auto& bundle : m_bundleConfigs)
        spent += std::max(GetBundlePurchaseCounter(bundle->name, gameMode), 0) * bundle->realMoneyValue;
    return spent;
}

void IAPManager::SetIsPayer(const IAPBundleConfig& bundle) {
    UserManager::instance().SetFlag(IS_PAYER, true, GameMode::Default);
    if (bundle.gameMode != GameMode::Default)
        UserManager::instance().SetFlag(IS_PAYER, true, bundle.gameMode);
}

void IAPManager::SetMostRecentPurchaseTime(const IAPBundleConfig& bundle) {
    const int64_t now = TimeManager::instance().GetServerTime();
    UserManager::instance().SetTimer(MOST_RECENT_PURCHASE_TIME, now, GameMode::Default);
    if (bundle.gameMode != GameMode::Default)
        UserManager::instance().SetTimer(MOST_RECENT_PURCHASE_TIME, now, bundle.gameMode);
}

}  // namespace wendlow
