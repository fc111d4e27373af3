#include "content/bundles/AssetBundleManager.h"

#include "backend/PlayFabManager.h"
#include "content/assets/AssetManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/startup/GameManager.h"
#include "tests/platform/bundles/ContentServer.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class AssetBundleManagerTest : public PlatformFixture {
protected:
    AssetBundleManagerTest() : PlatformFixture(true) {
        TextTable::Clear();
        GameManager::instance().SetEnabled(false);
        WriteContent("config/Bridge.json", R"({"planks": 1})");
        server.Write("data_bridges/config/Bridge.json", R"({"planks": 2})");
        server.Write("data_bridges/dependencies.txt", "names");
        server.Write("names/texts/Localization.csv", "Key,English\nhello,Hello from afar\n");
        server.Write("pictures/config/Frame.json", "{}");
        WriteContent("data/config/environment.json",
                     fmt::format(R"({{"EnableAssetBundles": true, "downloadUrls": {{"Standalones": "{}"}},
                                      "Linux": {{"PromptDLCSize": true}}}})",
                                 server.server.Url("")));
        EnvironmentManager::instance().Initialize();
    }
    void TearDown() override { TextTable::Clear(); }

    // Frames with the time that real answers need.
    template <class Condition>
    bool PlayUntil(Condition condition) {
        for (int i = 0; i < 20'000 && !condition(); ++i) {
            std::this_thread::sleep_for(std::chrono::microseconds(100));
            platform.Pump();
            Frames(1);
        }
        return condition();
    }
    void Initialize() {
        bundles.StartRoutine(bundles.PreInitialize());
        bundles.StartRoutine(bundles.Initialize());
        ASSERT_TRUE(PlayUntil([&] { return bundles.initialized; }));
    }
    static std::string Planks() {
        const TextAsset* asset = AssetManager::instance().LoadAsset<TextAsset>("config/Bridge");
        return asset ? asset->text : std::string();
    }

    ContentServer server;
    AssetBundleManager& bundles = AssetBundleManager::instance();
};

TEST_F(AssetBundleManagerTest, FetchesAndOpensTheCurrentVersion) {
    const std::string version = server.Publish();
    EXPECT_EQ(Planks(), R"({"planks": 1})");
    Initialize();
    EXPECT_TRUE(bundles.AreAllBundlesLoaded());
    EXPECT_EQ(bundles.cachedDLCVersion, version);
    EXPECT_EQ(bundles.currentDownloadProgress, 1);
    AssetManager::instance().UpdateAssets();
    EXPECT_EQ(Planks(), R"({"planks": 2})");
    EXPECT_EQ(*TextTable::Get("hello"), "Hello from afar");
    EXPECT_FALSE(AssetManager::instance().IsAssetUpdateRequired());

    // The next start needs no network.
    const size_t requests = server.server.requests.size();
    bundles.StartRoutine(bundles.Reset());
    ASSERT_TRUE(PlayUntil([&] { return !bundles.initialized; }));
    bundles.StartRoutine(bundles.PreInitialize());
    EXPECT_TRUE(PlayUntil([&] { return bundles.AreAllBundlesLoaded(); }));
    EXPECT_EQ(server.server.requests.size(), requests);
    server.cutAfter = 1;
    LogWatch log;
    bundles.StartRoutine(bundles.Initialize());
    EXPECT_TRUE(PlayUntil([&] { return bundles.initialized; }));
    EXPECT_EQ(log.Take().find("DLCPinError"), std::string::npos) << "nobody is asked for what is there";
}

TEST_F(AssetBundleManagerTest, ANewPlayerGetsTheDataAlone) {
    server.Publish();
    PlayFabManager::instance().newlyCreated = true;
    Initialize();
    EXPECT_EQ(bundles.GetLoadedBundles().size(), 2u);
    EXPECT_FALSE(bundles.AreAllBundlesLoaded());
}

TEST_F(AssetBundleManagerTest, GoesOnWithoutWhatCannotBeFetched) {
    const std::string version = server.Publish();
    PlayFabManager::instance().titleData["DLC_Standalones_Default"] = version;
    server.spoil = true;
    LogWatch log;
    Initialize();
    EXPECT_TRUE(bundles.GetLoadedBundles().empty());
    EXPECT_FALSE(bundles.IsNewDLCVersionAvailable()) << "only the next start tries again";
    EXPECT_EQ(Planks(), R"({"planks": 1})");
    EXPECT_NE(log.Take().find("Retries: 1 remain"), std::string::npos);
}

TEST_F(AssetBundleManagerTest, ASizeThatNobodyTellsIsAskedForAgain) {
    server.Publish();
    server.silentHeads = 4;  // of three bundles each time
    Initialize();
    EXPECT_EQ(std::ranges::count_if(server.server.requests,
                                    [](const std::string& request) { return request.starts_with("HEAD"); }),
              9);
    EXPECT_TRUE(bundles.AreAllBundlesLoaded());
}

TEST_F(AssetBundleManagerTest, TheVersionIsPinnedForTheClient) {
    TitleData& titleData = PlayFabManager::instance().titleData;
    titleData["DLC_Standalones_Default"] = "content_1";
    EXPECT_EQ(bundles.GetPlayFabTitleDataDLCVersion(), "content_1");
    std::string client = SystemInfoHelper::bundleVersion();
    client[client.find('.')] = '_';
    titleData["DLC_Standalones_" + client] = "content_2";
    EXPECT_EQ(bundles.GetPlayFabTitleDataDLCVersion(), "content_2");
}

}  // namespace
}  // namespace wendlow
