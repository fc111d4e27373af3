#include "core/configuration/ConfigManager.h"

#include "backend/PlayFabManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/trophies/ITrophyConfig.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {

namespace {

struct FerryConfig : Object {
    int seats = 4;
    WENDLOW_DESCRIBE(FerryConfig, (), (seats))
};
WENDLOW_REGISTER(FerryConfig)

class ConfigTest : public PlatformFixture {
protected:
    ConfigTest() : PlatformFixture(true) {}
    LogWatch log;
};

}  // namespace

TEST_F(ConfigTest, AFileIsReadOnce) {
    ConfigManager& configs = ConfigManager::instance();
    EXPECT_FALSE(configs.GetConfig<FerryConfig>("config", {}, true));
    EXPECT_EQ(log.Take(), "");
    EXPECT_FALSE(configs.GetConfig<FerryConfig>("config"));
    EXPECT_EQ(log.Take(), "Failed to load config FerryConfig");

    WriteContent("config/Broken.json", "{\n\"seats\": []\n}");
    EXPECT_FALSE(configs.GetConfig<FerryConfig>("config", "Broken", true));
    EXPECT_EQ(log.Take(), "Failed to deserialize config Broken: seats (line 2): expected a plain value");
    EXPECT_FALSE(configs.GetConfig<FerryConfig>("config", "Broken"));
    EXPECT_EQ(log.Take(), "");

    WriteContent("config/FerryConfig.json", R"({"seats": 0})");
    const FerryConfig* ferry = configs.GetConfig<FerryConfig>("config");
    ASSERT_TRUE(ferry);
    EXPECT_EQ(ferry->seats, 0);
    WriteContent("config/FerryConfig.json", R"({"seats": 9})");
    EXPECT_EQ(configs.GetConfig<FerryConfig>("config"), ferry);
    EXPECT_EQ(ferry->seats, 0);

    WriteContent("data/boats/fleet.json", R"([{"seats": 1}, {}])");
    const auto* fleet = configs.GetConfig<std::vector<FerryConfig>>("boats", "fleet");
    ASSERT_TRUE(fleet);
    EXPECT_EQ(fleet->back().seats, 4);
    EXPECT_FALSE(configs.GetConfig<FerryConfig>("boats", "fleet"));
    EXPECT_EQ(log.Take(), "Config fleet was loaded as another class.");
}

TEST_F(ConfigTest, AMissingFileIsToldOnceAndMayStillCome) {
    ConfigManager& configs = ConfigManager::instance();
    for (int request = 0; request < 2; ++request)
        EXPECT_FALSE(configs.GetConfig<FerryConfig>("config"));
    EXPECT_EQ(log.Take(), "Failed to load config FerryConfig");
    EXPECT_FALSE(configs.IsWhole());
    WriteContent("config/FerryConfig.json", "{}");
    EXPECT_TRUE(configs.GetConfig<FerryConfig>("config"));
    EXPECT_TRUE(configs.IsWhole());
}

TEST_F(ConfigTest, ADamagedPatchLeavesNewPlayersTheFile) {
    PlayFabManager& backend = PlayFabManager::instance();
    backend.initialized = backend.newlyCreated = true;
    backend.titleData["FerryConfig"] = R"({"seats": )";
    WriteContent("config/FerryConfig.json", R"({"seats": 9})");
    const FerryConfig* ferry = ConfigManager::instance().GetConfig<FerryConfig>("config");
    ASSERT_TRUE(ferry);
    EXPECT_EQ(ferry->seats, 9);
}

TEST_F(ConfigTest, AnEntryThatNamesAnUnknownClassCostsThatEntry) {
    ConfigManager& configs = ConfigManager::instance();
    WriteContent("config/Offers.json", R"([
        {"$type": "DefaultTrophyConfig", "name": "Good", "prereqs": [null]},
        {"$type": "DefaultTrophyConfig", "name": "Odd", "rewards": [{"$type": "MoonReward"}]},
        {"$type": "DefaultTrophyConfig", "name": "Guarded", "prereqs": [{"$type": "MoonPrerequisite", "full": true}]}])");
    const auto* offers = configs.GetConfig<TrophyConfigList>("config", "Offers");
    ASSERT_TRUE(offers);
    ASSERT_EQ(offers->size(), 2u);
    EXPECT_EQ((*offers)[0]->GetName(), "Good");
    EXPECT_FALSE(PrerequisiteHelper::CheckPrerequisites((*offers)[1]->GetPrerequisites()))
        << "a condition that nobody knows is never fulfilled";
    EXPECT_EQ(log.messages.size(), 1u);
    log.Take();
    EXPECT_FALSE(configs.IsWhole("A prize waits"));
    EXPECT_FALSE(configs.IsWhole("A prize waits"));
    EXPECT_EQ(log.Take(), "A prize waits until the configuration is whole. It lacks config/Offers.");
}

TEST_F(ConfigTest, AListWithNothingInItIsDamaged) {
    WriteContent("config/Offers.json", "[]");
    EXPECT_TRUE(ConfigManager::instance().GetConfig<TrophyConfigList>("config", "Offers"));
    EXPECT_FALSE(ConfigManager::instance().IsWhole());
    EXPECT_EQ(log.Take(), "Left out of config Offers: everything, for there is nothing in it");
}

TEST_F(ConfigTest, TheEnvironmentIsReadLeniently) {
    EnvironmentManager& environment = EnvironmentManager::instance();
    environment.Initialize();
    EXPECT_EQ(log.Take(), "Environment config is missing.");
    EXPECT_FALSE(environment.GetConfigValue("playfab"));
    EXPECT_EQ(log.Take(), "EnvironmentManager is not initialized yet.");
    WriteContent("data/config/environment.json",
                 R"({"name": "home", "DevelopmentMode": "yes", "off": "False", "none": null,
                     "halvesta": {"gameID": "9007199254740993", "timeoutPeriod": 2.5}})");
    environment.Initialize();
    ASSERT_TRUE(environment.initialized);
    EXPECT_EQ(environment.GetEnvironmentName(), "home");
    EXPECT_TRUE(environment.IsDevelopmentMode());
    EXPECT_FALSE(environment.GetConfigValue("off").AsBool());
    EXPECT_FALSE(environment.GetConfigValue("none"));
    const JsonNode publisher = environment.GetConfigValue("halvesta");
    EXPECT_EQ(publisher["gameID"].AsInt(), 9007199254740993);
    EXPECT_EQ(publisher["timeoutPeriod"].AsDouble(), 2.5);
    EXPECT_EQ(publisher["adjust"]["appToken"].AsText(), "");
}

TEST_F(ConfigTest, ABrokenEnvironmentStaysClosed) {
    WriteContent("data/config/environment.json", "{\"name\": ");
    EnvironmentManager::instance().Initialize();
    EXPECT_FALSE(EnvironmentManager::instance().initialized);
    EXPECT_EQ(log.messages.size(), 1u);
}

}  // namespace wendlow
