#include "economy/resources/ResourceManager.h"
#include "platform/Platform.h"
#include "shop/store/HalvestaZorbitsManager.h"
#include "tests/support/LogWatch.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {

// The products that ship with the game, and the embedded page that sells them.
class WebProductsTest : public ShellFixture {
protected:
    static HalvestaZorbitsManager& Products() { return HalvestaZorbitsManager::instance(); }
    static double GetPremium() { return ResourceManager::instance().GetResourceAmount("Premium"); }
    // As after a crash.
    void StartAnew() {
        Start();
        Products().RequestProductData();
        Settle();
    }
    std::string Buy(const char* identifier) {
        std::string result;
        const Connection success =
            HalvestaZorbitsManager::purchaseSuccessfulEvent.Subscribe([&](const auto&) { result = "bought"; });
        const Connection failure =
            HalvestaZorbitsManager::purchaseFailedEvent.Subscribe([&](const auto&) { result = "refused"; });
        Products().PurchaseProduct(identifier);
        Settle();
        return result;
    }
    std::string GetUnused() {
        std::string names;
        const Connection connection =
            HalvestaZorbitsManager::unusedProductListReceivedEvent.Subscribe([&](const auto& products) {
                for (const auto& product : products)
                    names += product ? product->identifier + ";" : "?;";
            });
        Products().RequestUnusedProductData();
        Settle();
        return names;
    }
    bool Provision(const char* identifier, int frames = 60) {
        const auto isGranted = std::make_shared<bool>(false);
        Products().ProvisionRewards({{"identifier", CloudScriptParserHelper::ToJson(identifier)}},
                                    [isGranted](bool success, const CloudScriptData&) { *isGranted = success; });
        Run(frames);
        return *isGranted;
    }
};

TEST_F(WebProductsTest, AreBoughtAndHandedOverOnce) {
    Products().StartRoutine(Products().Initialize());
    Products().OnHalvestaAPILoaded();
    Settle();
    EXPECT_FALSE(Products().initialized) << "nobody has asked for the products";
    Products().RequestProductData();
    Settle();
    EXPECT_TRUE(Products().initialized);
    ASSERT_TRUE(Products().GetHalvestaProductWithId("TeaChest"));
    EXPECT_EQ(Products().GetHalvestaProductWithId("TeaChest")->ToDictionary().Get("tags"), R"(["Workers"])");

    const double before = GetPremium();
    EXPECT_EQ(Buy("SunstonePouch"), "bought");
    EXPECT_EQ(Buy("Moon"), "refused");
    EXPECT_EQ(GetUnused(), "SunstonePouch;");
    EXPECT_TRUE(Provision("SunstonePouch"));
    EXPECT_EQ(GetPremium(), before + 100);
    const LogWatch log;
    EXPECT_FALSE(Provision("SunstonePouch"));
    EXPECT_EQ(GetUnused(), "");
    EXPECT_EQ(GetPremium(), before + 100);
}

TEST_F(WebProductsTest, AreGrantedOnceWheneverTheGameEnds) {
    double expected = GetPremium();
    for (int frames = 1; frames < 8; ++frames) {
        EXPECT_EQ(Buy("SunstonePouch"), "bought");
        if (frames == 7)
            Platform::Current().dispatcher.SetFault("backend/confirmRewards", {});
        Provision("SunstonePouch", frames);
        StartAnew();
        if (!GetUnused().empty()) {
            EXPECT_TRUE(Provision("SunstonePouch"));
        }
        EXPECT_EQ(GetUnused(), "");
        EXPECT_EQ(GetPremium(), expected += 100) << "killed after " << frames << " frames";
    }
}

}  // namespace wendlow
