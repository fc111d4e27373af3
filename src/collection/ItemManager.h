#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "economy/effects/IEffectApplicator.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class ItemConfig;
class RectTransform;
class SubscriptionConfig;
enum class ItemType;

// The items that the player has. Their effects act for as long as the player has them. Subscriptions lend items for
// their time; those count as held, but are never saved. Whoever adds an item asks for the save.
class ItemManager : public BaseManager<ItemManager> {
public:
    using Config = std::shared_ptr<ItemConfig>;
    using Configs = std::vector<Config>;

    static constexpr std::string_view SEEN_COUNTER_PREFIX = "item_seen_";

    Event<const std::string&, int> itemCountModifiedCallbacks;  // name, count

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize);
    void OnCreated() override;

    const Configs& GetItemConfigs() const;
    const ItemConfig* GetItemConfig(std::string_view itemName) const;  // null, with a warning, for an unknown one
    // Those whose conditions hold, of these types; no types stand for all.
    Configs GetAvailableItemConfigs(const std::vector<ItemType>& filterTypes = {}) const;
    static int GetItemLimit(const ItemConfig* itemConfig);  // 0: none
    int GetItemLimit(std::string_view itemName) const { return GetItemLimit(GetItemConfig(itemName)); }
    static int GetItemApplicationLimit(const ItemConfig* itemConfig);

    OrderedMap<std::string, int>* GetItems(GameMode gameMode) const;
    int GetItemCount(const ItemConfig* itemConfig, bool includeSubscriptions = false) const;
    int GetItemCount(std::string_view itemName, bool includeSubscriptions = false) const;
    bool HasItem(std::string_view itemName) const { return GetItemCount(itemName, true) > 0; }
    // Adds all of them, or none when the player may not have so many.
    void AddItem(std::string_view itemName, int count, const RectTransform* dooberOrigin = nullptr);
    void SetItemCount(const ItemConfig* itemConfig, int count);
    void SetItemCount(std::string_view itemName, int count) { SetItemCount(GetItemConfig(itemName), count); }

    int GetApplicationCount(const ItemConfig* itemConfig) const;  // how many of the player's do anything
    void ApplyItemEffects(const ItemConfig* itemConfig, bool forceApply = false);
    void ApplyItemEffects(std::string_view itemName, bool forceApply = false) {
        ApplyItemEffects(GetItemConfig(itemName), forceApply);
    }
    void RemoveItemEffects(std::string_view itemName);
    void RefreshItemEffects(std::string_view itemName);
    void RemoveAllItemEffects();

    // Whether there are more than when the player last looked.
    bool IsItemMarkedNew(const ItemConfig* itemConfig) const;
    bool IsAnyItemMarkedNew(const std::vector<ItemType>& filterTypes = {}) const;
    void MarkItemAsOld(const ItemConfig* itemConfig);

private:
    void OnSubscriptionModified(const SubscriptionConfig& subscription);

    bool m_hasConfig = false;
    Configs m_itemConfigs;
    OrderedMap<std::string, Config> m_itemConfigsByName;
    OrderedMap<std::string, EffectApplicators> m_effectApplicatorsByItemName;
};

}  // namespace wendlow
