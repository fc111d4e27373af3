#include "content/particles/ParticleSystemManager.h"

#include "content/assets/AssetPoolManager.h"
#include "engine/motion/ParticleEmitter.h"
#include "engine/views/ViewLibrary.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {

namespace {

constexpr const char* CONFIG = R"({"particleSystems": [
    {"name": "Burst", "template": "TestBurst", "seedOnPlay": true},
    {"name": "Plain", "template": "TestPlain"},
    {"name": "Lost", "template": "NoSuchView"}]})";

class ParticleSystemManagerTest : public PlatformFixture {
protected:
    ParticleSystemManagerTest() : PlatformFixture(true) {
        WriteContent("config/ParticleSystemsConfig.json", CONFIG);
        ViewLibrary::AddSource(
            "TestBurst",
            R"(<ParticleEmitter duration="0.4" burst="5" life="0.2 0.3"><ParticleEmitter duration="0.1" burst="5" life="2 2"/></ParticleEmitter>)");
        ViewLibrary::AddSource("TestPlain", "<Object/>");
        auto& manager = ParticleSystemManager::instance();
        manager.StartRoutine(manager.Initialize());
        Frames(2);
    }
    ~ParticleSystemManagerTest() override { ViewLibrary::Clear(); }

    ParticleSystemManager& manager = ParticleSystemManager::instance();
    SceneObject& parent = SceneObject::Create("Parent");
};

TEST_F(ParticleSystemManagerTest, PlaysAtTheParentAndReturnsToThePool) {
    SceneObject* played = manager.Play("Burst", &parent);
    ASSERT_TRUE(played);
    EXPECT_EQ(played->GetParent(), &parent);
    EXPECT_TRUE(played->GetComponent<ParticleEmitter>()->IsPlaying());
    Frames(8, 0.1);
    EXPECT_EQ(AssetPoolManager::instance().GetPoolCount("TestBurst"), 0u);
    Frames(2, 0.1);
    EXPECT_EQ(AssetPoolManager::instance().GetPoolCount("TestBurst"), 1u);
    EXPECT_EQ(manager.Play("Burst", &parent), played);
}

TEST_F(ParticleSystemManagerTest, SaysWhyNothingPlays) {
    LogWatch log;
    EXPECT_FALSE(manager.Play("", &parent));
    EXPECT_EQ(log.Take(), "Cannot play particle system; particleSystemName is null.");
    EXPECT_FALSE(manager.Play("Burst", nullptr));
    EXPECT_EQ(log.Take(), "Cannot play particle system; parent is null.");
    EXPECT_FALSE(manager.Play("Unknown", &parent));
    EXPECT_EQ(log.Take(), "Cannot play particle system; particleSystemConfig for Unknown not found.");
    EXPECT_FALSE(manager.Play("Plain", &parent));
    EXPECT_EQ(log.Take(), "Cannot play particle system; Plaindoes not have a particle system component.");
    EXPECT_EQ(AssetPoolManager::instance().GetPoolCount("TestPlain"), 1u);
    EXPECT_FALSE(manager.Play("Lost", &parent));
    EXPECT_EQ(log.messages.size(), 2u);  // the pool's and the manager's
}

}  // namespace

}  // namespace wendlow
