#include <set>

#include "collection/ItemManager.h"
#include "collection/ItemsConfig.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "economy/traits/TraitManager.h"
#include "shop/store/SubscriptionManager.h"
#include "tests/events/UserEventPlay.h"
#include "ui/navigation/MoreScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// The items that ship with the game.
class ItemPlayTest : public UserEventPlayTest {
protected:
    static ItemManager& Items() { return ItemManager::instance(); }
    // Of the items alone: what else strengthens a building differs from place to place.
    static double GetStrength(std::string_view trait) {
        const Trait* found = TraitManager::instance().GetTrait(trait);
        double strength = found ? 1 : 0;
        if (found)
            for (const auto& multiplier : found->GetMultipliers())
                if (multiplier->GetId().starts_with("Item-"))
                    strength *= multiplier->GetModValue();
        return strength;
    }
};

TEST_F(ItemPlayTest, ActOnceHereAndThereAndAfterTheEnd) {
    constexpr std::string_view HOME = "InvestmentSpeed_HoneyTerrace", AWAY = "InvestmentSpeed_IceCarver";
    Items().AddItem("HoneyDipper", 2);
    Items().AddItem("FrostmereBadge", 1);
    SubscriptionManager::instance().StartSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    EXPECT_EQ(GetStrength(HOME), 5);
    for (int i = 0; i < 2; ++i) {
        Travel(FIRST);
        EXPECT_EQ(GetStrength(AWAY), 2.5);
        Items().AddItem("FrostmereBadge", 1);
        EXPECT_EQ(GetStrength(AWAY), 5);
        Items().SetItemCount("FrostmereBadge", 1);
        Return();
        EXPECT_EQ(GetStrength(HOME), 5);
    }
    Do("restart");
    Do("ready");
    EXPECT_EQ(GetStrength(HOME), 5);
    SubscriptionManager::instance().CancelSubscription(SubscriptionManager::FULL_VIP_MONTHLY);
    EXPECT_EQ(GetStrength(HOME), 4);
    Do("restart");
    Do("ready");
    EXPECT_EQ(GetStrength(HOME), 4);
    EXPECT_EQ(Items().GetItemCount("HoneyDipper"), 2);
}

TEST_F(ItemPlayTest, EachCanBeWonAndSaysWhatItDoesAndWhereItComesFrom) {
    std::string sources;
    for (const auto& file : std::filesystem::recursive_directory_iterator(content.path))
        if (file.path().extension() == ".json" && file.path().filename() != "ItemsConfig.json") {
            std::ifstream stream(file.path());
            sources.append(std::istreambuf_iterator<char>(stream), {});
        }
    const LocalizationManager& texts = LocalizationManager::instance();
    for (const auto& item : Items().GetItemConfigs()) {
        EXPECT_NE(sources.find('"' + item->name + '"'), std::string::npos) << item->name << " can't be won";
        EXPECT_FALSE(item->effects.empty()) << item->name;
        EXPECT_NE(SpriteManager::instance().LoadPrefixedSprite("ItemIcon_", item->name),
                  SpriteManager::instance().missingSprite)
            << item->name;
        for (const char* prefix : {"ItemName_", "ItemDescription_", "ItemInfo_"})
            EXPECT_TRUE(texts.HasPrefixedText(prefix, item->name)) << prefix << item->name;
    }
}

TEST_F(ItemPlayTest, TheChestShowsWhatIsNewOnce) {
    const auto isNew = [] { return Items().IsAnyItemMarkedNew(); };
    Items().AddItem("SunDial", 1);
    EXPECT_TRUE(isNew());
    Do("tap settingsButton");
    Do("run 2");
    for (MoreButtonCell* cell :
         ViewManager::instance().activeScreen()->GetObject().GetComponentsInChildren<MoreButtonCell>())
        if (cell->data->name == "InventoryButton")
            cell->OnClick();
    Do("run 1");
    EXPECT_NE(Do("texts").find("Sundial"), std::string::npos);
    EXPECT_FALSE(isNew());
    Do("tap ItemInventoryCell/Row/infoButton");
    Do("run 1");
    EXPECT_NE(Do("texts").find("It runs by itself"), std::string::npos);
}

}  // namespace
}  // namespace wendlow
