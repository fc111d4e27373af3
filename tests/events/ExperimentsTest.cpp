#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/base/Random.h"
#include "events/ExperimentManager.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class ExperimentsTest : public PlatformFixture {
protected:
    ExperimentsTest() : PlatformFixture(true) {
        UserManager::instance().SetUser(std::make_unique<UserModel>());
        WriteContent("config/ExperimentsConfig.json", R"({"experiments": [
            {"name": "Sky", "variants": [{"name": "Blue", "percent": 30, "isDefault": true}, {"name": "Green", "percent": 60},
                                         {"name": "Red"}]},
            {"name": "Boats", "variants": [{"name": "Wood", "percent": 1, "isDefault": true}]},
            {"name": "Closed", "variants": [{"name": "A", "percent": 1, "isDefault": true}],
             "prereqs": [{"$type": "DisabledPrerequisite"}]}]})");
    }

    // As a start of the game does.
    ExperimentManager& Begin() {
        ExperimentManager& experiments = ExperimentManager::instance();
        for (const bool initialize : {false, true}) {
            const RoutineHandle step = experiments.StartRoutine(experiments.Reset(initialize));
            FramesUntil([&] { return !step.IsRunning(); });
        }
        return experiments;
    }
    static OrderedMap<std::string, std::string>& Chosen() {
        return UserManager::instance().GetDefaultGameModeUser()->experiments;
    }
};

TEST_F(ExperimentsTest, APlayerKeepsHisVariantForAsLongAsThereIsOne) {
    Chosen() = {{"Sky", "Red"}, {"Gone", "Any"}, {"Boats", "Paper"}};
    Begin();
    const ExperimentManager& experiments = Begin();
    EXPECT_EQ(experiments.GetActiveVariantName("Sky"), "Red");
    EXPECT_EQ(experiments.GetActiveVariantName("Boats"), "Wood");
    EXPECT_EQ(experiments.GetActiveExperimentsTag(), "Sky:Red,Boats:Wood");
    EXPECT_EQ(Chosen().size(), 2u);
}

TEST_F(ExperimentsTest, VariantsAreDrawnByTheirShares) {
    Random::Seed(1);
    std::map<std::string, int> players;
    for (int i = 0; i < 900; ++i) {
        Chosen() = {};
        ++players[Begin().GetActiveVariantName("Sky")];
    }
    EXPECT_NEAR(players["Blue"], 300, 60);
    EXPECT_EQ(players["Blue"] + players["Green"], 900);
}

}  // namespace
}  // namespace wendlow
