#include "board/SeasonalPicture.h"
#include "collection/CosmeticConfig.h"
#include "collection/CosmeticManager.h"
#include "collection/ItemManager.h"
#include "collection/ItemsConfig.h"
#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/reflection/Json.h"
#include "engine/views/ViewLibrary.h"
#include "events/UserEventConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/IReward.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/ShopManager.h"
#include "tests/events/UserEventPlay.h"

namespace wendlow {
namespace {

// Whatever a player can win, earn or buy has its picture and its words, in every language.
class ShownThingsTest : public UserEventPlayTest {
protected:
    ~ShownThingsTest() override {
        std::string list;
        for (const std::string& problem : m_problems)
            list += "\n" + problem;
        EXPECT_TRUE(m_problems.empty()) << m_problems.size() << " things lack something:" << list;
        EXPECT_GT(m_count, 0);
    }

    void Picture(const std::string& thing, const Sprite* picture) {
        ++m_count;
        if (!picture || picture == SpriteManager::instance().missingSprite)
            m_problems.insert(thing + " has no picture");
    }
    // `get` reads a text in the language that is chosen then.
    template <class Get>
    void Text(const std::string& thing, const char* kind, const Get& get) {
        for (const std::string& language : TextTable::GetLanguages()) {
            const TextTable::LanguageScope scope(language);
            const std::string text = get();
            if (text.empty() || HasGap(text))
                m_problems.insert(thing + " has no " + kind + " in " + language + ": \"" + text + "\"");
        }
    }

    void CheckTrophies() {
        TrophyManager& trophies = TrophyManager::instance();
        for (const std::string_view type :
             {TrophyType::TROPHY, TrophyType::DAILY, TrophyType::USER_EVENT_ACHIEVEMENT, TrophyType::QUEST})
            for (const auto& trophy : trophies.GetTrophyConfigsByType(type))
                for (int tier = 1; tier <= trophy->GetMaxTier(); ++tier) {
                    const auto model = trophy->BuildTrophyModel();
                    const std::string thing = trophy->GetName() + " " + std::to_string(tier);
                    Picture(thing, trophy->GetIconSprite(tier, model.get()));
                    Text(thing, "name", [&] { return trophy->LocalizeName(tier, model.get()); });
                    Text(thing, "description", [&] { return trophy->LocalizeDescription(tier, model.get()); });
                }
    }
    void CheckOffers() {
        for (const auto& offer : ShopManager::instance().GetShopItemConfigs()) {
            Picture("Offer " + offer->GetName(), ShopItemUIHelper::GetIcon(offer.get()));
            Text("Offer " + offer->GetName(), "name", [&] { return offer->LocalizeName(); });
        }
    }

private:
    // A key without its text, or a value that nobody filled in.
    static bool HasGap(const std::string& text) {
        for (size_t i = text.find('<'); i != text.npos; i = text.find('<', i + 1))
            if (!std::ranges::any_of(std::initializer_list<std::string_view>{"sprite", "color", "/"},
                                     [&](std::string_view tag) { return text.substr(i + 1).starts_with(tag); }))
                return true;
        return text.find("{{") != text.npos || text.find("[[") != text.npos;
    }

    std::set<std::string> m_problems;
    int m_count = 0;
};

}  // namespace

TEST_F(ShownThingsTest, InTheVillage) {
    CheckTrophies();
    CheckOffers();
    const CosmeticManager& wardrobe = CosmeticManager::instance();
    for (const auto* dresses : {&wardrobe.cosmeticConfigs, &wardrobe.guildCosmeticConfigs})
        for (const TieredCosmeticConfig* dress : *dresses)
            for (int tier = 1; tier <= dress->GetNumTiers(); ++tier) {
                const std::string thing = "Dress " + dress->name + " " + std::to_string(tier);
                Picture(thing, dress->GetSprite(tier));
                Text(thing, "name", [&] { return dress->GetLocalizedName(tier); });
                Text(thing, "description", [&] { return dress->GetLocalizedDescriptionText(tier); });
            }
    for (const auto& item : ItemManager::instance().GetItemConfigs()) {
        const auto text = [&](const char* prefix) {
            return LocalizationManager::instance().GetPrefixedText(prefix, item->name, {{"effect", "2x"}});
        };
        Picture("Item " + item->name, SpriteManager::instance().LoadPrefixedSprite("ItemIcon_", item->name));
        Text("Item " + item->name, "name", [&] { return text("ItemName_"); });
        Text("Item " + item->name, "description", [&] { return text("ItemDescription_"); });
    }
}

TEST_F(ShownThingsTest, OnJourneys) {
    Travel(FIRST);
    CheckTrophies();
    CheckOffers();
    Kill(7 * 86400);
    Travel(SECOND);
    CheckTrophies();
    CheckOffers();
}

TEST_F(ShownThingsTest, InEachSeasonAndPlace) {
    std::vector<std::string> looks{""};
    for (const std::string_view season : std::span(PrestigeManager::SEASON_NAMES).subspan(1))
        looks.push_back("_" + std::string(season));
    for (const auto& place : UserEventManager::instance().config->templates)
        looks.push_back("_" + place->name);
    for (const std::string& view : ViewLibrary::GetNames())
        for (const SeasonalPicture* picture :
             ViewLibrary::FindTemplate(view)->GetComponentsInChildren<SeasonalPicture>(true)) {
            const std::string name = Type::Of(*picture).FindField("picture")->GetText(*picture);
            for (const std::string& look : looks)
                Picture(name + look, SpriteManager::instance().LoadSprite(name + look));
        }
}

// Wherever it stands in the configuration.
TEST_F(ShownThingsTest, Rewards) {
    const std::function<void(const std::string&, const nlohmann::json&)> check = [&](const std::string& file,
                                                                                     const nlohmann::json& value) {
        if (value.is_object() && value.value("$type", "").ends_with("Reward")) {
            const std::string json = value.dump();
            const std::shared_ptr<Object> object(ReadJsonObject(Type::Of<IReward>(), json));
            const auto reward = std::dynamic_pointer_cast<IReward>(object);
            ASSERT_TRUE(reward) << json;
            const std::string thing = file + ": " + json.substr(0, 160);
            Text(thing, "description", [&] { return reward->Localize(1); });
            if (value["$type"] != "BundleReward" && value["$type"] != "InboxReward")  // their content is shown
                Picture(thing, reward->GetIcon());
        }
        if (value.is_structured())
            for (const nlohmann::json& part : value)
                check(file, part);
    };
    for (const auto& file : std::filesystem::recursive_directory_iterator(contentFolder))
        if (file.path().extension() == ".json")
            check(file.path().filename(), nlohmann::json::parse(std::ifstream(file.path())));
}

}  // namespace wendlow
