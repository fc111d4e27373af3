/*
 * Runs purchases for real money from the player's wish to the store's confirmation. One purchase
 * at a time is under way, held in m_pendingPurchase; deliveries that the store makes by itself
 * wait in m_pendingProvisionQueue until OnTick finds that slot free. Both kinds pass through
 * ProvisionRewards and FinalizeProvision, which grants, saves and only then lets the store consume
 * the product. What is sold is noted in the player's pendingSales before payment, and erased when
 * it is granted or known to be unpaid. PreInitialize has to run before Initialize, since it fills
 * the list of bundles given to the store.
 */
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
#include "core/utilities/JsonUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceName.h"
#include "engine/base/Log.h"
#include "engine/scene/Answer.h"
#include "platform/Platform.h"
#include "platform/backend/BackendClient.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/ResourceReward.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/ShopManager.h"
#include "shop/smart/SmartShopSystemHelper.h"
#include "shop/store/IAPPlatformManager.h"
#include "shop/store/PurchaseAnalytics.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(IAPManager)

// What was for sale in purchases of which nobody knows how they end.
static OrderedMap<std::string, PendingSaleModel>* GetPendingSales() {
    // The notes live with the default mode's user, whichever mode is played. The pointer is
    // fetched anew after a wait, because a restart replaces the player's state in the meantime.
    UserModel* user = UserManager::instance().GetUser(GameMode::Default);
    return user ? &user->pendingSales : nullptr;
}

// --- Life cycle

void IAPManager::OnCreated() {
    connections += IAPPlatformManager::lateInitialization.Subscribe([this] { OnLateInitialization(); });
    for (Event<>* isBack : {&SessionManager::resumedEvent, &SessionManager::userLoadedEvent})
        connections += isBack->Subscribe([this] { AskForPendingSales(); });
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
    // The first bundle keeps a disputed name. The later one stays in m_bundleConfigs and can still
    // be found by product id, but GetBundleConfig doesn't return it. The raw pointers hold because
    // that list shares ownership.
    if (!m_bundleConfigsByName.try_emplace(bundle->name, bundle.get()).second)
        Log::Warning("Duplicate bundle name " + bundle->name);
    if (bundle->isStorePromoted)
        Log::Error("Promotional purchases are unsupported. Triggered by IAPBundleConfig \"" + bundle->name + "\".");
    for (const auto& reward : bundle->rewards)
        if (reward)
            reward->SetIsInAppPurchase(true);
}

Routine IAPManager::Initialize() {
    // With nothing to connect to, initialized is set all the same: it says that the attempt is
    // over, not that there is a store.
    if (!config || config->disabled || !IAPPlatformManager::IsStoreAvailable()) {
        initialized = true;
        co_return;
    }
    IAPPlatformManager& store = IAPPlatformManager::instance();
    RoutineHandle connecting = store.StartRoutine(store.Initialize(m_bundleConfigs));
    co_await connecting;
    CalculateMissingRealMoneySpent();
    // This may still be false here. GetProduct then returns null and OnTick does nothing until
    // OnLateInitialization sets it.
    initialized = store.initialized;
}

void IAPManager::OnLateInitialization() {
    initialized = true;
    lateInitialization.Raise();
}

// Players from before the spent money was counted get it from the record of their purchases.
void IAPManager::CalculateMissingRealMoneySpent() {
    // Stands for a counter that was never written, which a stored 0 must not be mistaken for.
    constexpr int ABSENT = std::numeric_limits<int>::lowest();
    if (UserManager::instance().GetCounter(REAL_MONEY_SPENT, GameMode::Default, ABSENT) != ABSENT)
        return;
    const int inEvent = CalculateRealMoneySpent(GameMode::UserEvent);
    // The default mode's counter is the total: with 998 spent there and 499 in the event mode, it
    // gets 1497 and the event's own counter 499. Grant keeps to the same rule.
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
    // An item whose own bundle name is empty would otherwise match.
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
    // Taken from the configuration, not from the store: 499 gives 4.99.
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

void IAPManager::Purchase(std::string_view bundleName, std::string_view context, IAPPurchaseDelegate callback,
                          ShopItem item) {
    // The lookup is skipped while another purchase is open, so a null bundle means one of two
    // refusals. In both the player gets a dialog and the callback isn't called.
    IAPBundleConfig* bundle = HasPendingPurchase() ? nullptr : GetBundleConfig(bundleName);
    if (!bundle) {
        const std::string error = HasPendingPurchase() ? "Pending purchase in progress" : "Bundle config not found";
        Log::Warning(error);
        if (EnvironmentManager::instance().GetEnvironmentName() == "halvesta")
            LogManager::instance().SendLog("IAPPurchaseError", LogManager::GetCallStack(), LogKind::Error,
                                           {{"bundleName", std::string(bundleName)}, {"error", error}});
        if (HasPendingPurchase())
            m_pendingAlert = DialogHelper::DisplayAlertDialog("PurchasePending");
        else
            DialogHelper::DisplayAlertDialog("PurchaseFailed");
        return;
    }
    // From here the slot is taken until OnPurchaseComplete empties it, so each path below has to
    // end there.
    IAPPurchase& purchase = m_pendingPurchase.emplace();
    purchase.productId = bundle->productId();
    purchase.context = context;
    purchase.purchaseCallback = std::move(callback);
    purchase.shopItem = item ? std::move(item) : GetShopItemConfig(bundleName);
    AddPurchaseBreadcrumb("IAP Start Purchase");
    PurchaseAnalytics::TrackStartPurchase(*bundle, context, 1);
    UserManager::instance().SetPendingPurchaseProductId(purchase.productId);
    if (GetProduct(purchase.productId))
        StartRoutine(Sell(*bundle));
    else
        Fail("The store doesn't know the product", "StoreUnavailable");
}

// The sale is saved with the player before the store takes any money: the delivery may come after a restart, and the
// market may have changed by then.
Routine IAPManager::Sell(const IAPBundleConfig& bundle) {
    // The routine goes on after waits. The id is copied, and the bundle reference holds because
    // m_bundleConfigs keeps the bundle alive.
    const std::string productId = bundle.productId();
    // A note left under this product would be overwritten below, and with it what an earlier
    // payment was for. So the store is first asked to deliver what is open; a delivery waits in
    // the queue, as the slot is taken.
    if (GetPendingSales() && GetPendingSales()->contains(productId)) {  // nobody knows how the last purchase ended
        const Answer<bool> delivered;
        IAPPlatformManager::instance().RestoreTransactions(delivered.Callback());
        if (!co_await delivered) {
            Fail("The store doesn't tell what is open", "StoreUnavailable");
            co_return;
        }
        // Fail frees the slot, and a later OnTick can then provision the queued purchase. No
        // dialog is asked for here, since ProvisionNext does its own announcing.
        if (IsOwed(productId)) {
            Fail("An earlier purchase is delivered instead", {});
            co_return;
        }
    }
    const ShopItem item = m_pendingPurchase->shopItem;
    PendingSaleModel sale;
    sale.shopItemName = item ? item->GetName() : "";
    sale.rewards = item ? item->GetRewards() : bundle.rewards;
    sale.gameMode = GameManager::instance().gameMode;
    if (sale.rewards.empty() || !GetPendingSales()) {
        Fail("There is nothing to sell", "PurchaseFailed");
        co_return;
    }
    (*GetPendingSales())[productId] = std::move(sale);
    const Answer<bool> saved;
    SessionManager::instance().SaveUserImmediately(saved.Callback(), true);
    // The store is asked only after the save has succeeded. A note whose save failed stays in
    // memory, so the next try for this product asks for open purchases first.
    if (co_await saved)
        AskStore(bundle);
    else
        Fail("What is sold could not be saved", SessionManager::instance().initialized ? "PurchaseFailed" : "");
}

// Whether the store has just delivered a paid product that the player never got.
bool IAPManager::IsOwed(std::string_view productId) const {
    return std::ranges::any_of(m_pendingProvisionQueue, [&](const IAPPurchase& purchase) {
        return purchase.productId == productId && !IsGranted(purchase);
    });
}

void IAPManager::ClosePendingAlert() {
    if (m_pendingAlert)
        m_pendingAlert->Close();
}

void IAPManager::AskStore(const IAPBundleConfig& bundle) {
    ClosePendingAlert();
    // The store may answer much later. Each callback checks self first and drops the answer when
    // the manager is gone; auto lets one guard serve both the purchase and the error text.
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
    // Only what the store knows is copied over. Replacing the whole purchase would lose the
    // callback, context, shop item and hasMetOldOne set on this side.
    m_pendingPurchase->validationCode = delivered.validationCode;
    m_pendingPurchase->purchaseData = delivered.purchaseData;
    m_pendingPurchase->transactionId = delivered.transactionId;
    m_pendingPurchase->productType = delivered.productType;
    AddPurchaseBreadcrumb("IAP Purchase Success");
    ProvisionRewards();
}

void IAPManager::OnPurchaseFailure(const std::string& error) {
    // The end of the text decides. Three endings mean that no money was taken; after anything else
    // the payment may still go through, so the note stays and the store is asked again.
    const bool isCancelled = error.ends_with("UserCancelled");
    const bool isUnpaid = isCancelled || error.ends_with("PaymentDeclined") || error.ends_with("ProductUnavailable");
    // Erased before Fail, which empties the slot and runs the callback: a new purchase begun there
    // writes its own note, which mustn't be lost.
    if (isUnpaid && m_pendingPurchase && GetPendingSales())
        GetPendingSales()->erase(m_pendingPurchase->productId);
    Fail(error, isCancelled ? "" : isUnpaid ? "PurchaseFailed" : "PurchaseOpen");
    if (!isUnpaid)
        AskAgainLater();
}

// A payment may take hours, and the game was left open. A new connection delivers by itself.
void IAPManager::AskForPendingSales() {
    if (IAPPlatformManager::instance().hasStarted && GetPendingSales() && !GetPendingSales()->empty())
        AskAgainLater();
}

void IAPManager::AskAgainLater() {
    if (!m_askingAgain.IsRunning())
        m_askingAgain = StartRoutine(AskUntilAnswered());
}

Routine IAPManager::AskUntilAnswered() {
    bool hasAnswered = false;
    // Waits first, then asks, and goes round until the answer is true. Each round needs a fresh
    // Answer, as the old one has already been given its result.
    while (!hasAnswered) {
        co_await WaitSeconds(DELAY_BEFORE_ASKING_AGAIN);
        const Answer<bool> answer;
        IAPPlatformManager::instance().RestoreTransactions(answer.Callback());
        hasAnswered = co_await answer;
    }
}

// Ends the purchase in the slot with an error. The error is written into it before
// OnPurchaseComplete, so that the callback receives it; after that call the slot may be empty or
// hold the next purchase. An empty message means no dialog.
void IAPManager::Fail(const std::string& error, std::string_view message) {
    PurchaseAnalytics::TrackFailedPurchase(error);
    if (!m_pendingPurchase)
        return Log::Error("OnPurchaseFailure: Pending purchase was null");
    m_pendingPurchase->error = error;
    AddPurchaseBreadcrumb("IAP Purchase Failure", error);
    LogManager::instance().SendLog("IAPPurchaseError", LogManager::GetCallStack(), LogKind::Error,
                                   {{"productId", m_pendingPurchase->productId}, {"error", error}});
    OnPurchaseComplete();
    if (!message.empty())
        DialogHelper::DisplayAlertDialog(message);
}

void IAPManager::ProvisionRewards() {
    IAPPlatformManager::instance().UpdateSubscriptionInfoForProductId(m_pendingPurchase->productId);
    StartRoutine(FinalizeProvision());
}

// The rewards and the mark that they were granted go into the same save. If the game ends before the store hears of it,
// the purchase comes again and finds the mark.
Routine IAPManager::FinalizeProvision() {
    // A restart replaces the player's state: rewards granted before it has finished would be lost.
    co_await WaitUntil([] { return GameManager::IsReady() && SessionManager::instance().initialized; });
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
    // Read before Grant, which sets the mark. A purchase without a transaction id always counts as
    // new.
    const bool isNew = !IsGranted(*m_pendingPurchase);
    if (isNew)
        Grant(*bundle);

    // Saves even when nothing was granted: after an earlier save that failed, the mark may exist
    // in memory alone, and the store must not forget the purchase before the mark is kept.
    const Answer<bool> saved;
    SessionManager::instance().SaveUserImmediately(saved.Callback(), true);
    if (!co_await saved) {  // it stays open with the store
        AskAgainLater();
        OnPurchaseComplete();
        co_return;
    }
    if (isNew && !m_pendingPurchase->isRestorePurchase) {
        AnalyticsHelper::TrackEvent(economyEvent);
        PurchaseAnalytics::TrackSuccessfulPurchase(*bundle, *m_pendingPurchase);
    }
    Platform::Current().backend->BackUp();  // once the store has forgotten the purchase, nobody else knows of it
    // ConsumeProduct is given only the product id, so it could close the newer transaction, which
    // is left for its own delivery instead. The granted one ends here as if it had been consumed.
    const StoreProduct* product = GetProduct(m_pendingPurchase->productId);
    if (product && product->transactionId != m_pendingPurchase->transactionId) {  // another one is open by now
        OnConsumeSuccess(isNew);
        co_return;
    }
    // The value of isNew is carried along because the mark is set by now, and IsGranted could no
    // longer tell the two cases apart.
    IAPPlatformManager::instance().ConsumeProduct(
        m_pendingPurchase->productId, [this, isNew] { OnConsumeSuccess(isNew); },
        [this](const std::string& reason) { OnConsumeFailure(reason); });
}

// The last few transactions that were granted, the newest first: the store may deliver an older one once more.
static std::string GetGrantedTransactions(const IAPPurchase& purchase) {
    const std::string key = std::string(IAPManager::GRANTED_TRANSACTION_PREFIX) + purchase.productId;
    return UserManager::instance().GetTag(key, GameMode::Default);
}

bool IAPManager::IsGranted(const IAPPurchase& purchase) {
    // An empty id is found in any text, so it is ruled out first; such a purchase never counts as
    // granted.
    return !purchase.transactionId.empty() &&
           GetGrantedTransactions(purchase).find(purchase.transactionId) != std::string::npos;
}

static void MarkAsGranted(const IAPPurchase& purchase) {
    constexpr size_t LENGTH = 200;
    // The cut drops the oldest. With ids of 24 characters each entry takes 25 with its blank, so
    // eight fit into 200; an id cut in two no longer matches.
    const std::string transactions = purchase.transactionId + " " + GetGrantedTransactions(purchase);
    UserManager::instance().SetTag(std::string(IAPManager::GRANTED_TRANSACTION_PREFIX) + purchase.productId,
                                   transactions.substr(0, LENGTH), GameMode::Default);
}

void IAPManager::Grant(IAPBundleConfig& bundle) {
    MarkAsGranted(*m_pendingPurchase);
    const PendingSaleModel sale = TakeSale(bundle);
    const ShopItem item = m_pendingPurchase->shopItem ? m_pendingPurchase->shopItem
                          : sale.shopItemName.empty() ? nullptr
                                                      : ShopManager::instance().GetShopItemConfig(sale.shopItemName);
    RewardHelper::ApplyRewards(sale.rewards);

    IncrementBundlePurchasedCounter(bundle.name, 1, bundle.gameMode);
    SetIsPayer(bundle);
    SetMostRecentPurchaseTime(bundle);
    SmartShopSystemHelper::RecordSuccessPurchaseStats(item.get());
    // A restored purchase raises the bundle's counter but not the money spent. Otherwise 499 paid
    // in another mode adds 499 to that mode and 499 to the default one, which stays the total.
    if (!m_pendingPurchase->isRestorePurchase) {
        IncrementRealMoneySpentCounter(bundle.realMoneyValue, GameMode::Default);
        if (const GameMode mode = GameManager::instance().gameMode; mode != GameMode::Default)
            IncrementRealMoneySpentCounter(bundle.realMoneyValue, mode);
    }
    UserManager::instance().TryAddRealMoneyCache(bundle.realMoneyValue, bundle.name, sale.shopItemName,
                                                 RewardHelper::GetAppliedRewards(sale.rewards));
}

// The player may have changed game modes since: resources belong to the mode in which they were bought.
static void KeepResourcesAt(GameMode gameMode, Rewards& rewards) {
    for (auto& reward : rewards) {
        const auto* resource = dynamic_cast<const ResourceReward*>(reward.get());
        // Only resources that name no mode are bound here; one with a mode of its own keeps it.
        if (!resource || resource->gameMode != GameMode::None)
            continue;
        // Cloned because the reward object may be shared with the shop item's configuration, which
        // must stay as it is for later purchases.
        std::shared_ptr<ResourceReward> kept = JsonUtil::Clone(*resource);
        kept->gameMode = gameMode;
        reward = std::move(kept);
    }
}

// Takes the sale as it was saved before the payment. A purchase without such a note gives what the market offers now,
// or else what the store's own list says.
PendingSaleModel IAPManager::TakeSale(const IAPBundleConfig& bundle) {
    PendingSaleModel sale;
    auto* sales = GetPendingSales();
    if (const PendingSaleModel* noted = sales ? sales->Find(bundle.productId()) : nullptr) {
        // Copied before the erase, which ends the life of what noted points to.
        sale = *noted;
        sales->erase(bundle.productId());
        if (sale.gameMode != GameManager::instance().gameMode)
            KeepResourcesAt(sale.gameMode, sale.rewards);
    } else if (const ShopItem item =
                   m_pendingPurchase->shopItem ? m_pendingPurchase->shopItem : GetShopItemConfig(bundle.name)) {
        sale.shopItemName = item->GetName();
        sale.rewards = item->GetRewards();
    } else {
        sale.rewards = bundle.rewards;
    }
    if (!sale.rewards.empty())
        return sale;
    // The sale isn't known any more, but it was paid for: the player gets its worth.
    if (auto worth =
            ShopManager::instance().ConvertRealMoneyValueToReward(ResourceName::PREMIUM, bundle.realMoneyValue, 0))
        sale.rewards.push_back(std::move(worth));
    return sale;
}

void IAPManager::OnConsumeSuccess(bool isNew) {
    // A purchase begun by the player that turns out to carry an old mark was answered with an
    // earlier transaction. For a delivery from the queue a repeat is normal, and it just ends.
    if (!isNew && !m_pendingProvisionInProgress)
        return MeetOldOne();
    // The last delivery of the row swaps the processing dialog for the closing one. This has to
    // come before OnPurchaseComplete, which clears m_isUnpacking.
    if (m_isUnpacking && m_pendingProvisionQueue.empty()) {
        if (m_processingAlert)
            m_processingAlert->Close();
        DialogHelper::DisplayAlertDialog("PurchasesProcessed");
    }
    OnPurchaseComplete();
}

// The store hadn't heard that an earlier purchase was granted, and delivered that one again in place of the new one. It
// has heard now, so the new one is asked for once more.
void IAPManager::MeetOldOne() {
    // One more try is allowed; a second old purchase ends in Fail, so the two sides can't go round
    // for ever. The note is still there for the retry, as Grant was skipped.
    if (std::exchange(m_pendingPurchase->hasMetOldOne, true))
        Fail("The store delivers an old purchase", "StoreUnavailable");
    else
        AskStore(*GetBundleConfigByProductId(m_pendingPurchase->productId));
}

// The rewards are granted and saved by now, so the purchase simply ends. If the store delivers it
// again, the mark of its transaction id prevents a second grant and consuming is tried once more.
void IAPManager::OnConsumeFailure(const std::string& reason) {
    DialogHelper::DisplayAlertDialog("PurchaseConsumptionFailed", {{"error", reason}});
    Log::Error("ConsumeFailure: " + reason);
    OnPurchaseComplete();
}

// The callback may begin the next purchase.
void IAPManager::OnPurchaseComplete() {
    m_pendingProvisionInProgress = false;
    // The row goes on while deliveries wait, so the next ProvisionNext doesn't open a second
    // dialog.
    m_isUnpacking = m_isUnpacking && !m_pendingProvisionQueue.empty();
    if (!m_pendingPurchase)
        return;
    ClosePendingAlert();
    // Moved out, and the slot emptied, before the call: a purchase begun by the callback would
    // otherwise be refused as pending, or be wiped by the reset.
    const IAPPurchase purchase = std::move(*m_pendingPurchase);
    m_pendingPurchase.reset();
    if (UserManager::instance().GetPendingPurchaseProductId() == purchase.productId)
        UserManager::instance().SetPendingPurchaseProductId("");
    if (purchase.purchaseCallback)
        purchase.purchaseCallback(purchase);
}

// --- Purchases that the store delivers by itself

void IAPManager::EnqueueProvision(IAPPurchase purchase) {
    // Only queues it, where IsOwed can see it too. OnTick starts one delivery at a time when the
    // slot is free, so an arrival in the middle of a purchase can't overwrite the player's own.
    m_pendingProvisionQueue.push_back(std::move(purchase));
}

void IAPManager::OnTick(float deltaTime) {
    if (!initialized || !GameManager::IsReady())
        return;
    m_restoreTransactionsCooldownRemaining -= deltaTime;
    if (!m_pendingPurchase && !m_pendingProvisionQueue.empty())
        ProvisionNext();
}

// Several deliveries in a row are announced once.
void IAPManager::ProvisionNext() {
    m_pendingPurchase = std::move(m_pendingProvisionQueue.front());
    m_pendingProvisionQueue.pop_front();
    // Subscriptions, repeats and unknown products are handled without a dialog.
    const bool isWorthWords = m_pendingPurchase->productType != IAPType::Subscription &&
                              !IsGranted(*m_pendingPurchase) &&
                              GetBundleConfigByProductId(m_pendingPurchase->productId);
    if (isWorthWords && !std::exchange(m_isUnpacking, true))
        m_processingAlert = DialogHelper::DisplayAlertDialog("ProcessingPurchases");
    // Set before provisioning: OnConsumeSuccess would otherwise take a repeated delivery for an
    // old purchase met by a new one.
    m_pendingProvisionInProgress = true;
    ProvisionRewards();
}

void IAPManager::RestoreTransactions(const std::function<void(bool started)>& callback) {
    if (m_restoreTransactionsCooldownRemaining > 0)
        return callback(false);
    // Started before the answer is known. Sell and AskUntilAnswered ask the platform directly and
    // don't wait for this cooldown.
    m_restoreTransactionsCooldownRemaining = config ? config->restoreTransactionsCooldown : DEFAULT_RESTORE_COOLDOWN;
    IAPPlatformManager::instance().RestoreTransactions(callback);
}

// --- What is kept with the player

std::string IAPManager::GetBundlePurchaseCounterKey(std::string_view bundleName) {
    // The name is part of the stored key, so a renamed bundle loses sight of its earlier count.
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
    // Counts at today's prices: two purchases at 499 and one at 999 give 1997. A negative counter
    // is taken as 0, and bundles no longer in the configuration add nothing.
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
    // Read once, so that both modes get the same moment.
    const int64_t now = Now();
    UserManager::instance().SetTimer(MOST_RECENT_PURCHASE_TIME, now, GameMode::Default);
    if (bundle.gameMode != GameMode::Default)
        UserManager::instance().SetTimer(MOST_RECENT_PURCHASE_TIME, now, bundle.gameMode);
}

}  // namespace wendlow
