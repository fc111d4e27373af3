/*
 * Answers what the shop needs to know of an item: its conditions, texts, price and the labels for
 * economy events. Conditions are completed on first use, when GetPrerequisites lets the item's
 * class add its derived ones to the configured ones. The price in game resources is worked out
 * from the configured amount and the current cost tier each time it is asked for. Store items take
 * their conditions from the bundle and the subscription, and their limits from a separate config
 * that may be absent.
 */
#include "shop/BaseShopItemConfig.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/GamePrerequisites.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "shop/store/IAPManager.h"
#include "shop/store/IconizedListItemConfig.h"
#include "shop/store/SubscriptionManager.h"

namespace wendlow {

WENDLOW_REGISTER(IShopItemConfig)
WENDLOW_REGISTER(ShopItemSaleConfig)
WENDLOW_REGISTER(BaseShopItemConfig)
WENDLOW_REGISTER(PurchasableShopItemConfig)
WENDLOW_REGISTER(IAPShopItemConfig)

// --- All items ---

const Prerequisites& BaseShopItemConfig::GetPrerequisites() {
    // The flag is set before the call, so the conditions are added once, and a nested call during
    // that step returns the list instead of recursing.
    if (!std::exchange(m_hasDerivedPrerequisites, true))
        AddDerivedPrerequisites();
    return prereqs;
}

void BaseShopItemConfig::AddPrerequisite(std::shared_ptr<IPrerequisite> prerequisite) {
    // Derives first, so that the new condition lands behind the derived ones.
    GetPrerequisites();
    prereqs.push_back(std::move(prerequisite));
}

std::string BaseShopItemConfig::GetEconomyEventContext() const {
    return economyEventContextOverride.empty() ? category : economyEventContextOverride;
}

std::string BaseShopItemConfig::GetEconomyEventSummary() const {
    // An empty override means that the name is used, so a special marker is needed to ask for a
    // summary that is really empty.
    if (economyEventSummaryOverride == EMPTY_SUMMARY)
        return {};
    return economyEventSummaryOverride.empty() ? name : economyEventSummaryOverride;
}

OrderedMap<std::string, std::string> BaseShopItemConfig::GetLocalizationReplacementStrings() {
    OrderedMap<std::string, std::string> texts;
    for (const auto& [placeholder, key] : localizationReplacements)
        if (!placeholder.empty())
            texts[placeholder] = LocalizationManager::instance().GetText(key);
    return texts;
}

std::string BaseShopItemConfig::GetLocalizationKey(std::string_view prefix) const {
    return std::string(prefix) + (localizationKeyOverride.empty() ? name : localizationKeyOverride);
}

std::string BaseShopItemConfig::LocalizePrefixed(std::string_view prefix) {
    return LocalizationManager::instance().GetText(GetLocalizationKey(prefix), GetLocalizationReplacementStrings());
}

std::string BaseShopItemConfig::GetSaleLocalizedText() {
    if (!sale || sale->localizationKey.empty())
        return {};
    return LocalizationManager::instance().GetText(sale->localizationKey,
                                                   {{"amount", StringUtil::FormatDouble(sale->amount)}});
}

// Fills gaps in this item from another one and tells whether it took anything over. Only fields of
// the given type are considered, and they are looked up by name in both actual types, so the two
// items may be of different classes.
bool BaseShopItemConfig::TakeSetFields(const BaseShopItemConfig& source, const Type& fieldsOf,
                                       bool prerequisitesFirst) {
    bool taken = false;
    for (const Field& described : fieldsOf.GetFields()) {
        const Field* from = Type::Of(source).FindField(described.GetName());
        const Field* to = Type::Of(*this).FindField(described.GetName());
        // A value that this item has set itself wins, and a default in the source is not worth
        // taking. Conditions are left out here because they are merged below instead of replaced.
        if (!from || !to || described.GetName() == "prereqs" || from->IsDefault(source) || !to->IsDefault(*this))
            continue;
        if (to->GetKind() == ValueKind::Pointer)
            to->GetValueType().Share(to->In(*this), from->In(source));
        else
            to->Copy(*this, source);
        taken = true;
    }
    if (source.prereqs.empty())
        return taken;
    // Derived conditions come last, because they may follow from what the item has just taken over.
    if (prerequisitesFirst)
        GetPrerequisites();
    // With own condition A, source condition B and derived D, taking the source first gives B, A,
    // D. Otherwise B goes to the end, giving A, B, and D still follows if it hasn't been derived
    // yet.
    prereqs.insert(prerequisitesFirst ? prereqs.begin() : prereqs.end(), source.prereqs.begin(), source.prereqs.end());
    return true;
}

// --- Items with a price in the game ---

void PurchasableShopItemConfig::AddDerivedPrerequisites() {
    ResetPurchasableShopItemConfigHelper::AddLimitPrerequisites(prereqs, *this, gameMode);
}

std::shared_ptr<ICost> PurchasableShopItemConfig::GetCost() {
    // A new object for each call, so scaling it leaves the configured amount alone.
    auto cost = std::make_shared<ResourceCost>(resourceCostName, resourceCostAmount);
    cost->ScaleAmount(GetCostTierModifier(GetCostTier()));
    return cost;
}

// Tier 0 is the full price, and tier 1 uses the first entry. With modifiers 0.8 and 0.5, tier 1
// gives 0.8, and tier 2 or higher gives 0.5. A negative modifier counts as 0.
float PurchasableShopItemConfig::GetCostTierModifier(int tier) const {
    if (tier <= 0 || costTierModifiers.empty())
        return 1;
    // The tier is at least 1 and the list isn't empty here, so subtracting 1 can't wrap around.
    const size_t index = std::min<size_t>(tier, costTierModifiers.size()) - 1;
    return std::max(costTierModifiers[index], 0.0f);
}

void PurchasableShopItemConfig::ModifyCostTier(int delta) {
    // Kept between 0 and the number of modifiers; without modifiers it stays at 0. Items that
    // can't be bought again keep their tier.
    if (canRebuy)
        m_costTier = std::clamp<int>(m_costTier + delta, 0, static_cast<int>(costTierModifiers.size()));
}

std::string PurchasableShopItemConfig::LocalizeCost() {
    const auto cost = std::dynamic_pointer_cast<ResourceCost>(GetCost());
    if (!cost)
        return {};
    // A price of 100 at a modifier of 0.8 is 80 and gets the discount text. At the full price the
    // plain text is used.
    const bool isCheaper = cost->resourceName == resourceCostName && cost->GetAmount() < resourceCostAmount;
    return LocalizationManager::instance().GetText(
        isCheaper ? "RebuyWithDiscount" : "RebuyLootPull",
        {{"name", cost->LocalizeName()}, {"amount", cost->LocalizeAmount(1)}});
}

std::string PurchasableShopItemConfig::GetEconomyEventType() {
    if (!economyEventTypeOverride.empty())
        return economyEventTypeOverride;
    const auto cost = std::dynamic_pointer_cast<ResourceCost>(GetCost());
    // This is the amount after the tier modifier, so an item whose modifier is 0 counts as free
    // too.
    if (!cost || cost->GetAmount() <= 0)
        return "FreeShopItem";
    return cost->resourceName == ResourceName::PREMIUM ? "PurchaseHC" : "PurchaseSC";
}

// --- Items of the store ---

IAPBundleConfig* IAPShopItemConfig::GetIAPBundleConfig() const {
    // A bundle that was found is remembered; if there was none, the next call looks again.
    if (!m_bundleConfig)
        m_bundleConfig = IAPManager::instance().GetBundleConfig(GetIAPBundleName());
    return m_bundleConfig;
}

void IAPShopItemConfig::AddDerivedPrerequisites() {
    // The conditions are copied into this item's list once, so entries added to the bundle's or
    // subscription's list later don't appear here.
    const auto add = [this](const Prerequisites& added) { prereqs.insert(prereqs.end(), added.begin(), added.end()); };
    if (IAPBundleConfig* bundle = GetIAPBundleConfig())
        add(bundle->GetPrerequisites());
    if (const auto* subscription = SubscriptionManager::instance().GetSubscriptionConfigByShopItemConfigName(name))
        add(subscription->prereqs);
}

std::string IAPShopItemConfig::GetEconomyEventType() {
    return economyEventTypeOverride.empty() ? "PurchaseIAP" : economyEventTypeOverride;
}

const std::string& IAPShopItemConfig::GetPurchaseItemName() const {
    // Static, because the method returns a reference that must outlive the call.
    static const std::string NONE;
    const auto* limited = GetResetPurchasableConfig();
    return limited ? limited->GetPurchaseItemName() : NONE;
}

// An item without a limit config answers null here, and the methods around it give an empty name
// or 0.
PurchaseItemLimitResetConfig* IAPShopItemConfig::GetPurchaseItemLimitResetConfig() const {
    const auto* limited = GetResetPurchasableConfig();
    return limited ? limited->GetPurchaseItemLimitResetConfig() : nullptr;
}

int IAPShopItemConfig::GetPurchaseRefillPeriod() const {
    const auto* limited = GetResetPurchasableConfig();
    return limited ? limited->GetPurchaseRefillPeriod() : 0;
}

int64_t IAPShopItemConfig::GetEndPeriodTimestamp() {
    auto* limited = GetResetPurchasableConfig();
    return limited ? limited->GetEndPeriodTimestamp() : 0;
}

}  // namespace wendlow
