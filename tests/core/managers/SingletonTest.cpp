#include "core/managers/BaseManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/startup/GameManager.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class BravoManager : public BaseManager<BravoManager> {};
class AlphaManager : public BaseManager<AlphaManager> {};
class LastingManager : public BaseManager<LastingManager> {
public:
    void OnCreated() override { SetDontDestroyOnLoad(); }
};

using SingletonTest = PlatformFixture;

TEST_F(SingletonTest, IsFoundOrCreatedOnceAndAnnouncedOnce) {
    int announced = 0;
    const Connection connection = SingletonRegistry::instanceAddedEvent.Subscribe([&](Component&) { ++announced; });
    EXPECT_FALSE(AlphaManager::exists());
    AlphaManager& created = AlphaManager::instance();
    EXPECT_EQ(created.GetObject().GetName(), "AlphaManager");
    EXPECT_EQ(&AlphaManager::instance(), &created);
    BravoManager& placed = SceneObject::Create("by hand").AddComponent<BravoManager>();
    EXPECT_EQ(&BravoManager::instance(), &placed);
    EXPECT_EQ(announced, 2);
    created.GetObject().DestroyNow();
    EXPECT_FALSE(AlphaManager::exists());
    EXPECT_TRUE(AlphaManager::instance().GetObject().IsActiveInHierarchy());
}

TEST_F(SingletonTest, ManagersGatherUnderTheRootInTheOrderOfTheirNames) {
    SceneObject& root = SceneObject::Create("GameManager");
    root.AddComponent<GameManager>();
    BravoManager::instance();
    AlphaManager::instance();
    LastingManager::instance();
    std::vector<std::string> names;
    for (const auto& child : root.GetChildren())
        names.push_back(child->GetName());
    EXPECT_TRUE(std::ranges::is_sorted(names));
    EXPECT_EQ(std::ranges::count(names, "AlphaManager"), 1);
    EXPECT_EQ(std::ranges::count(names, "BravoManager"), 1);
    EXPECT_EQ(std::ranges::count(names, "LastingManager"), 0);
}

}  // namespace

WENDLOW_SINGLETON(BravoManager)
WENDLOW_SINGLETON(AlphaManager)
WENDLOW_SINGLETON(LastingManager)

}  // namespace wendlow
