#include "backend/PlayFabManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "shop/store/HalvestaZorbitsManager.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

// The products that ship with the game, and the embedded page that sells them.
class WebProductsTest : public PlatformFixture {
protected:
    WebProductsTest() {
        EnvironmentManager::instance().Initialize();
        PlayFabManager& backend = PlayFabManager::instance();
        const auto logIn = [&backend]() -> Routine {
            co_await backend.PreInitialize();
            co_await backend.Initialize();
        };
        backend.StartRoutine(logIn());
        Pass();
        platform.backend->LoginWithCustomId("me", true, nullptr, [](const auto&) {});
        Pass();
    }
    void Pass() {
        for (int i = 0; i < 20; ++i) {
            platform.Pump();
            Frames(1, 0.1);
        }
    }
    std::string GetUnused() {
        std::string names;
        const Connection connection =
            HalvestaZorbitsManager::unusedProductListReceivedEvent.Subscribe([&](const auto& products) {
                for (const auto& product : products)
                    names += product ? product->identifier + ";" : "?;";
            });
        manager.RequestUnusedProductData();
        Pass();
        return names;
    }
    bool Provision(const char* identifier) {
        bool isGranted = false;
        manager.ProvisionRewards({{"identifier", CloudScriptParserHelper::ToJson(identifier)}},
                                 [&](bool success, const CloudScriptData&) { isGranted = success; });
        Pass();
        return isGranted;
    }

    HalvestaZorbitsManager& manager = HalvestaZorbitsManager::instance();
};

TEST_F(WebProductsTest, AreBoughtAndHandedOverOnce) {
    manager.StartRoutine(manager.Initialize());
    manager.OnHalvestaAPILoaded();
    Pass();
    EXPECT_FALSE(manager.initialized) << "nobody has asked for the products";
    manager.RequestProductData();
    Pass();
    EXPECT_TRUE(manager.initialized);
    ASSERT_TRUE(manager.GetHalvestaProductWithId("TeaChest"));
    EXPECT_EQ(manager.GetHalvestaProductWithId("TeaChest")->ToDictionary().Get("tags"), R"(["Workers"])");

    std::string results;
    const Connection success =
        HalvestaZorbitsManager::purchaseSuccessfulEvent.Subscribe([&](const auto&) { results += "bought;"; });
    const Connection failure =
        HalvestaZorbitsManager::purchaseFailedEvent.Subscribe([&](const auto&) { results += "refused;"; });
    manager.PurchaseProduct("TeaChest");
    Pass();
    manager.PurchaseProduct("Moon");
    Pass();
    EXPECT_EQ(results, "bought;refused;");
    EXPECT_EQ(GetUnused(), "TeaChest;");
    EXPECT_TRUE(Provision("TeaChest"));
    const LogWatch log;
    EXPECT_FALSE(Provision("TeaChest"));
    EXPECT_EQ(GetUnused(), "");
}

}  // namespace
}  // namespace wendlow
