/*
 * Describes what the shop offers: category files pair a category with its items, and ShopConfig
 * names the files to include and joins their contents. The configured fields are listed in the
 * describe macros, while the joined lists and the flags for work already done are private and left
 * out of them. Reading is put off until a getter needs it, which is why the getters that trigger
 * it are not const.
 */
#pragma once

#include <limits>
#include <optional>

#include "shop/IShopItemConfig.h"

namespace wendlow {

class RewardCostConfig;

// The categories that the game knows by name.
struct ShopCategory {
    static constexpr std::string_view BLACK_MARKET_WORKERS = "BlackMarket";
    static constexpr std::string_view DYNAMIC_SALE = "DynamicSale";
    static constexpr std::string_view HIDDEN = "Hidden";
    static constexpr std::string_view LOOT_CRATE = "WorkerCrates";
    static constexpr std::string_view PREMIUM = "Premium";
    static constexpr std::string_view WORKERS = "Workers";
    static constexpr std::string_view EVENT_WORKERS = "EventWorkers";
    static constexpr std::string_view TIME_WARP = "TimeWarp";
    static constexpr std::string_view SUBSCRIPTION = "Subscription";
    static constexpr std::string_view EVENT_PASS = "EventPass";
    static constexpr std::string_view MICROBOOST = "Microboost";
    static constexpr std::string_view GACHA_BOX = "GachaBox";  // its boxes are no items
};

class ShopCategoryConfig : public Object, public ICellData {
public:
    // The lowest value marks a field as not configured, so that 0 remains distinguishable from it.
    static constexpr int COLUMNS_NOT_SET = std::numeric_limits<int>::lowest();
    // For float, lowest() is the most negative value; min() would be a tiny positive one.
    static constexpr float SIZE_NOT_SET = std::numeric_limits<float>::lowest();

    std::string name;
    int maxColumn = COLUMNS_NOT_SET;  // of its grid of items
    float cellWidth = SIZE_NOT_SET;
    float cellHeight = SIZE_NOT_SET;
    Prerequisites prereqs;

    std::string GetId() const override { return name; }

    WENDLOW_DESCRIBE(ShopCategoryConfig, (), (name, maxColumn, cellWidth, cellHeight, prereqs))
};

using ShopCategories = std::vector<std::shared_ptr<ShopCategoryConfig>>;

// Items and the values they have in common. Read the items through GetShopItemConfigs and not from
// the field, which may not have been completed yet.
class ShopItemsConfig : public Object {
public:
    ShopItem commonValues;  // what its items take over where they say nothing themselves
    ShopItems items;

    const ShopItems& GetShopItemConfigs();

    WENDLOW_DESCRIBE(ShopItemsConfig, (), (commonValues, items))

private:
    // Changes the item behind the pointer, not this object, and can therefore be const.
    void ApplyCommonValues(const ShopItem& item) const;

    bool m_hasAppliedCommonValues = false;
};

// One file: a category and its items.
class ShopCategoryFileConfig : public Object {
public:
    // Either part may be missing; the loader takes each one by itself.
    std::shared_ptr<ShopCategoryConfig> shopCategoryConfig;
    std::shared_ptr<ShopItemsConfig> shopItemsConfig;

    WENDLOW_DESCRIBE(ShopCategoryFileConfig, (), (shopCategoryConfig, shopItemsConfig))
};

class ShopConfig : public Object {
public:
    static constexpr std::string_view CATEGORIES_PATH = "config/shop_categories";

    Prerequisites saleBundleInterstitialPrereqs;
    double singleDollarToPremium = 0;
    OrderedMap<std::string, std::shared_ptr<RewardCostConfig>> resourceToRewardCostConfig;
    std::vector<std::string> categoryDisplayOrder;
    // Its order is also the order in which files are joined, for categories and items alike.
    OrderedMap<std::string, bool> includedFileNames;  // true: only once all content is there

    // Read on the first call.
    const ShopCategories& GetShopCategoryConfigs();
    // A reference to the list kept here, so it must not outlive this object.
    const ShopItems& GetShopItemConfigs();
    // What rewards are worth in that resource; may be null.
    const RewardCostConfig* GetRewardCostConfig(std::string_view resourceName) const;

    WENDLOW_DESCRIBE(ShopConfig, (),
                     (saleBundleInterstitialPrereqs, singleDollarToPremium, resourceToRewardCostConfig,
                      categoryDisplayOrder, includedFileNames))

private:
    // Fills both lists together, whichever getter is called first.
    void LoadCategories();

    bool m_loaded = false;
    // The pointers are shared with the file configurations, so a change to an object here is seen
    // there too.
    ShopCategories m_shopCategoryConfigs;
    ShopItems m_shopItemConfigs;
};

}  // namespace wendlow
