#include "collection/ItemManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <optional>

#include "backend/publisher/HalvestaManager.h"
#include "collection/ItemsConfig.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/effects/EffectManager.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "rewards/RewardAmounts.h"
#include "shop/store/SubscriptionManager.h"

namespace wendlow {

WENDLOW_SINGLETON(ItemManager)
WENDLOW_REGISTER(ItemType)
WENDLOW_REGISTER(ItemConfig)
WENDLOW_REGISTER(ItemsConfig)

namespace {

[[maybe_unused]] const bool s_values = StateValues::Add("item", [](std::string_view name) -> std::optional<double> {
    return ItemManager::instance().GetItemCount(name, true);
});

std::string GetSeenKey(const ItemConfig& item) {
    return fmt::format("{}{}", ItemManager::SEEN_COUNTER_PREFIX, item.name);
}

}  // namespace

// --- Life cycle ---

void ItemManager::OnCreated() {
    connections += SubscriptionManager::subscriptionModifiedEvent.Subscribe(
        [this](const SubscriptionConfig& subscription) { OnSubscriptionModified(subscription); });
}

// A live event adds its own, and may change what one of the main game's does there.
Routine ItemManager::PreInitialize() {
    const ItemsConfig* main = ConfigManager::instance().GetConfig<ItemsConfig>("config");
    m_hasConfig = main != nullptr;
    m_itemConfigs.clear();
    m_itemConfigsByName.clear();
    if (!main)
        co_return;
    const bool isEvent = GameManager::instance().gameMode == GameMode::UserEvent;
    const UserEventTemplateConfig* event = isEvent ? UserEventManager::instance().GetActivatedTemplate() : nullptr;
    const ItemsConfig* const configs[] = {main, event ? event->GetItemsConfig() : nullptr};
    for (const ItemsConfig* config : configs)
        if (config)
            for (const Config& item : config->items)
                if (item)
                    m_itemConfigsByName[item->name] = item;
    for (const auto& [name, item] : m_itemConfigsByName)
        m_itemConfigs.push_back(item);
    co_await NextFrame();
}

Routine ItemManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    for (const Config& item : GetAvailableItemConfigs())
        ApplyItemEffects(item.get());
    HalvestaManager::instance().TryGrantLoginBonusItem();
}

Routine ItemManager::Reset(bool initialize) {
    RemoveAllItemEffects();
    return ContinueReset(initialize);
}

void ItemManager::OnSubscriptionModified(const SubscriptionConfig& subscription) {
    for (const auto& [itemName, count] : subscription.items)
        RefreshItemEffects(itemName);
}

// --- Configurations ---

const ItemManager::Configs& ItemManager::GetItemConfigs() const {
    if (!m_hasConfig)
        Log::Warning("Config is not set.");
    return m_itemConfigs;
}

const ItemConfig* ItemManager::GetItemConfig(std::string_view itemName) const {
    const Config* item = m_itemConfigsByName.Find(itemName);
    if (!item)
        Log::Warning(m_hasConfig ? fmt::format("Cannot find item config for {}.", itemName) : "Item configs are null.");
    return item ? item->get() : nullptr;
}

ItemManager::Configs ItemManager::GetAvailableItemConfigs(const std::vector<ItemType>& filterTypes) const {
    Configs available;
    std::ranges::copy_if(GetItemConfigs(), std::back_inserter(available), [&](const Config& item) {
        return (filterTypes.empty() || std::ranges::count(filterTypes, item->type) > 0) &&
               PrerequisiteHelper::CheckPrerequisites(item->prereqs);
    });
    return available;
}

int ItemManager::GetItemLimit(const ItemConfig* item) {
    return item ? item->limit : 0;
}

int ItemManager::GetItemApplicationLimit(const ItemConfig* item) {
    return item && item->applicationLimit > 0 ? item->applicationLimit : GetItemLimit(item);
}

// --- What the player has ---

OrderedMap<std::string, int>* ItemManager::GetItems(GameMode gameMode) const {
    UserModel* user = UserManager::instance().GetUser(gameMode);
    return user ? &user->items : nullptr;
}

int ItemManager::GetItemCount(const ItemConfig* item, bool includeSubscriptions) const {
    if (!item)
        return 0;
    const auto* items = GetItems(item->gameMode);
    const int own = items ? items->Get(item->name) : 0;
    return includeSubscriptions
               ? RewardAmounts::Add(own, SubscriptionManager::instance().GetActiveSubscriptionItemCount(item->name))
               : own;
}

int ItemManager::GetItemCount(std::string_view itemName, bool includeSubscriptions) const {
    return GetItemCount(GetItemConfig(itemName), includeSubscriptions);
}

void ItemManager::AddItem(std::string_view itemName, int count, const RectTransform*) {
    const ItemConfig* item = GetItemConfig(itemName);
    if (!item)
        return Log::Error(fmt::format("Unable to add item {}, item config not found.", itemName));
    const int newCount = RewardAmounts::Add(GetItemCount(item), count);
    if (item->limit != 0 && newCount > item->limit)
        return Log::Error("New count exceeds item limit.");
    SetItemCount(item, newCount);
}

void ItemManager::SetItemCount(const ItemConfig* item, int count) {
    auto* items = item ? GetItems(item->gameMode) : nullptr;
    if (!items)
        return;
    if (count > 0)
        (*items)[item->name] = count;
    else
        items->erase(item->name);
    // A subscription may still lend some.
    RefreshItemEffects(item->name);
    itemCountModifiedCallbacks.Raise(item->name, count);
}

// --- What it does ---

int ItemManager::GetApplicationCount(const ItemConfig* item) const {
    const int limit = GetItemApplicationLimit(item);
    const int held = GetItemCount(item, true);
    return limit < 1 ? held : std::min(held, limit);
}

void ItemManager::ApplyItemEffects(const ItemConfig* item, bool forceApply) {
    if (!item || item->effects.empty() || (item->forceApplyOnly && !forceApply))
        return;
    const int applicationCount = GetApplicationCount(item);
    if (applicationCount < 1)
        return;
    RemoveItemEffects(item->name);
    m_effectApplicatorsByItemName[item->name] =
        EffectManager::instance().ApplyEffects(item->effects, "Item-" + item->name, applicationCount);
}

void ItemManager::RemoveItemEffects(std::string_view itemName) {
    const auto applied = m_effectApplicatorsByItemName.find(itemName);
    if (applied == m_effectApplicatorsByItemName.end())
        return;
    const EffectApplicators applicators = std::move(applied->second);
    m_effectApplicatorsByItemName.erase(applied);
    EffectManager::instance().RemoveEffects(applicators);
}

void ItemManager::RefreshItemEffects(std::string_view itemName) {
    RemoveItemEffects(itemName);
    ApplyItemEffects(itemName);
}

void ItemManager::RemoveAllItemEffects() {
    while (!m_effectApplicatorsByItemName.empty())
        RemoveItemEffects(std::string(m_effectApplicatorsByItemName.front().first));
}

// --- Items that the player hasn't looked at yet ---

bool ItemManager::IsItemMarkedNew(const ItemConfig* item) const {
    return item && UserManager::instance().GetCounter(GetSeenKey(*item), item->gameMode) < GetItemCount(item, true);
}

bool ItemManager::IsAnyItemMarkedNew(const std::vector<ItemType>& filterTypes) const {
    return std::ranges::any_of(GetAvailableItemConfigs(filterTypes),
                               [this](const Config& item) { return IsItemMarkedNew(item.get()); });
}

void ItemManager::MarkItemAsOld(const ItemConfig* item) {
    if (item)
        UserManager::instance().SetCounter(GetSeenKey(*item), GetItemCount(item, true), item->gameMode);
}

}  // namespace wendlow
