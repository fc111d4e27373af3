#include "content/assets/AssetPoolManager.h"

#include "engine/reflection/Register.h"
#include "engine/views/ViewLibrary.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {

class PoolProbe : public Component, public IAssetPoolable {
public:
    std::string calls;
    void AssetPoolAwake() override { calls += "awake "; }
    void AssetPoolStart() override { calls += "start "; }
    void AssetPoolRelease() override { calls += "release "; }

    WENDLOW_DESCRIBE(PoolProbe, (Component), ())
};
WENDLOW_REGISTER(PoolProbe)

namespace {

class AssetPoolTest : public PlatformFixture {
protected:
    AssetPoolTest() : PlatformFixture(true) {
        ViewLibrary::AddSource("Coin", "<PoolProbe/>");
        ViewLibrary::AddSource("ListA", "<Object><PoolProbe name=\"cell\"/></Object>");
        ViewLibrary::AddSource("ListB", "<Object><PoolProbe name=\"cell\" width=\"7\"/></Object>");
    }
    void TearDown() override { ViewLibrary::Clear(); }

    AssetPoolManager& pools = AssetPoolManager::instance();
};

TEST_F(AssetPoolTest, HandsOutWhatWasGivenBack) {
    SceneObject* first = pools.LoadAsset("Coin");
    SceneObject* second = pools.LoadAsset("Coin");
    ASSERT_TRUE(first && second);
    EXPECT_NE(first, second);
    EXPECT_EQ(first->GetName(), "Coin");
    PoolProbe& probe = *first->GetComponent<PoolProbe>();
    Frames(2);
    pools.ReleaseAsset(first);
    EXPECT_EQ(probe.calls, "awake start release ");
    EXPECT_EQ(pools.GetPoolCount("Coin"), 1u);
    EXPECT_FALSE(first->IsActiveInHierarchy());

    EXPECT_EQ(pools.LoadAsset("Coin"), first);
    EXPECT_NE(pools.LoadAsset("Coin"), first) << "it is out, although nobody has moved it yet";
    EXPECT_TRUE(first->IsActiveInHierarchy());
}

TEST_F(AssetPoolTest, GivesBackLater) {
    SceneObject* coin = pools.LoadAsset("Coin");
    SceneObject* lost = pools.LoadAsset("Coin");
    pools.ReleaseAsset(coin, 1);
    pools.ReleaseAsset(lost, 1);
    lost->DestroyNow();
    Frames(30);
    EXPECT_EQ(pools.GetPoolCount("Coin"), 0u);
    LogWatch log;
    Frames(40);
    EXPECT_EQ(pools.GetPoolCount("Coin"), 1u);
    EXPECT_EQ(log.Take(), "") << "the lost one is no problem";
}

TEST_F(AssetPoolTest, TemplatesInsideOfViewsHavePoolsOfTheirOwn) {
    const SceneObject& a = ViewLibrary::FindTemplate("ListA")->GetChild(0);
    const SceneObject& b = ViewLibrary::FindTemplate("ListB")->GetChild(0);
    pools.ReleaseAsset(pools.LoadAsset(&a));
    SceneObject* cell = pools.LoadAsset(&b);
    EXPECT_EQ(cell->GetRect().GetSize().x, 7);
}

}  // namespace
}  // namespace wendlow
