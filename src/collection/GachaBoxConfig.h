#pragma once

#include <map>
#include <optional>

#include "rewards/IReward.h"
#include "shop/PurchaseLimits.h"

namespace wendlow {

class CounterPrerequisite;
class ICost;
class ResourceCost;

enum class GachaBoxItemRarity { None, Common, Rare, Epic, Legendary };
WENDLOW_DESCRIBE_ENUM(GachaBoxItemRarity, None, Common, Rare, Epic, Legendary)

// One kind of prize in a box.
class GachaBoxItemConfig : public Object, public ICellData {
public:
    std::string name;  // within its box
    GachaBoxItemRarity rarity = GachaBoxItemRarity::None;
    int count = 0;  // how often it is in a full box
    std::shared_ptr<IReward> reward;

    std::string GetId() const override { return name; }
    const Sprite* GetRarityBackground() const;

    WENDLOW_DESCRIBE(GachaBoxItemConfig, (), (name, rarity, count, reward))
};

// What one pull costs when so many or more are bought at once.
class GachaBoxPullAmountAndSingleCost : public Object {
public:
    int amount = 0;
    std::shared_ptr<ICost> singleCost;

    WENDLOW_DESCRIBE(GachaBoxPullAmountAndSingleCost, (), (amount, singleCost))
};

// An urn of prizes: every pull takes one out, until the box is empty.
class GachaBoxConfig : public Object, public IResetPurchasableShopItemConfig {
public:
    std::string analyticName;
    std::string name;                 // unique; the player's state goes by it
    bool allowMaxAmountPull = false;  // as many as can be paid, too
    Prerequisites prereqs;
    std::string shopCategory;
    std::vector<std::shared_ptr<GachaBoxPullAmountAndSingleCost>> pullCosts;  // by rising amount
    // Added to the price of each pull from that number on; the first pull of a full box is 1.
    std::map<int, double> pullCostIncreaseAmounts;
    int forceNonCommonPull = 0;                          // after so many common draws in a row; 0: never
    std::shared_ptr<GachaBoxItemConfig> completionItem;  // for emptying the box
    std::vector<std::shared_ptr<GachaBoxItemConfig>> boxItems;
    int completionCountLimit = 0;
    int completionRefillLimit = 0;
    int period = 0;                   // seconds
    int gachaBoxPullAdsCooldown = 0;  // seconds between two pulls for a video; 0: there are none
    bool hideIfAllRewardsMaxOut = false;
    bool adPullIsFree = false;
    std::string chestTemplateName;  // opened for all to see; empty: nothing is shown

    GameMode gameMode = GameMode::None;  // that it was loaded for

    const Prerequisites& GetPrerequisites() override;
    const std::string& GetPurchaseItemName() const override { return name; }
    PurchaseItemLimitResetConfig* GetPurchaseItemLimitResetConfig() const override { return nullptr; }
    int GetPurchaseCountRefillLimit() const override { return completionRefillLimit; }
    int GetPurchaseRefillPeriod() const override { return period; }
    int GetPurchaseLimit() const override;
    int GetPurchaseLimitCount() const override;
    const StartEndPrerequisite* GetValidStartEndPrerequisite() const override;
    int64_t GetEndPeriodTimestamp() override;
    std::string GetPurchaseLimitCounterKey() const override;
    GameMode GetPurchaseLimitGameMode() const override;

    bool IsEnabled();
    GachaBoxItemConfig* GetBoxItemConfig(std::string_view boxItemName) const;
    GachaBoxItemConfig* GetBoxItemConfigByRewardIdentifier(const IGachaBoxReward* gachaBoxReward) const;
    // Of one pull, when so many are bought. Below 1: as many as can be paid. Null, with a warning, for none.
    std::shared_ptr<ICost> GetSinglePullResourceCost(int amount) const;
    double GetPullCostIncreaseAmount(int totalPullAmount) const;
    // The amounts on offer, one after the other; the index is brought back into the list. 0: as many as can be paid.
    int GetPullAmount(int& index) const;
    int GetTotalBoxPulls() const;
    std::shared_ptr<CounterPrerequisite> CreatePurchaseLimitPrerequisite() const;
    SceneObject* GetTemplate() const;
    // The text with what there is for emptying the box in place of {{present}}. Empty where there is nothing.
    std::string LocalizeCompletion(std::string_view textKey) const;

    WENDLOW_DESCRIBE(GachaBoxConfig, (),
                     (analyticName, name, allowMaxAmountPull, prereqs, shopCategory, pullCosts, pullCostIncreaseAmounts,
                      forceNonCommonPull, completionItem, boxItems, completionCountLimit, completionRefillLimit, period,
                      gachaBoxPullAdsCooldown, hideIfAllRewardsMaxOut, adPullIsFree, chestTemplateName))

private:
    std::string GetCompletionCounterKey() const;
    void AddLimitPrerequisite();
    void AddPullsLeftPrerequisite();

    bool m_prerequisitesAssembled = false;
    std::shared_ptr<CounterPrerequisite> m_limitPrerequisite;
};

class GachaBoxesConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<GachaBoxConfig>> gachaBoxes;
    std::vector<std::string> gachaBoxFiles;  // further boxes, one in each file

    // False when there is one of that name.
    bool TryAddGachaBox(std::shared_ptr<GachaBoxConfig> gachaBoxConfig);

    WENDLOW_DESCRIBE(GachaBoxesConfig, (), (prereqs, gachaBoxes, gachaBoxFiles))
};

}  // namespace wendlow
