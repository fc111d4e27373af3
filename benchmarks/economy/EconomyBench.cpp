/*
 * Measures the economy's rules on a full board. The board writes its own small config files, sets
 * a player who owns and automates everything, starts the economy and then fills up each trait's
 * multipliers. One benchmark repeats a frame's queries with nothing changed from outside, one
 * changes the shared modifier before each frame, and one changes the money before asking how many
 * levels it buys.
 */
#include <benchmark/benchmark.h>

#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentTypeConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/traits/TraitManager.h"
#include "tests/economy/EconomyWorld.h"

namespace wendlow {

namespace {

// With the Seller and the Collector this makes the 20 investments.
constexpr int GENERATORS = 18;
constexpr int MODIFIERS = 40;

// A late board: 20 investments, all automated, each of whose numbers has 40 modifiers.
class LateBoard : public EconomyWorld {
public:
    LateBoard() : EconomyWorld(true) {
        for (const char* empty : {"ResourcesConfig", "TraitsConfig", "AbilitiesConfig", "IdleConfig", "WorkersConfig"})
            WriteConfig(empty, "{}");
        const std::string carriers = R"({"name": "Ship", "type": "Seller"}, {"name": "Cart", "type": "Collector"})";
        std::string investments = carriers;
        std::string places = R"({"name": "Ship"}, {"name": "Cart"})";
        std::string templates = R"("Numbers")";
        // Investments, places and template names grow together, by one of each per generator. The
        // template list starts with one entry and ends with 19, all the same.
        for (int i = 0; i < GENERATORS; ++i) {
            const std::string name = "\"Workshop" + std::to_string(i) + '"';
            investments += R"(, {"type": "Generator", "name": )" + name + "}";
            places += R"(, {"name": )" + name + "}";
            templates += R"(, "Numbers")";
        }
        WriteConfig(
            "InvestmentsConfig", R"({"investmentTypes": {"Generator": "Type", "Collector": "Type", "Seller": "Type"},
              "investments": [)" + investments +
                                     "]}");
        WriteConfig("investment_types/Type", R"({"droneMoveTime": 1, "templateFileNames": [)" + templates + "]}");
        WriteConfig("investment_templates/Numbers",
                    R"({"cost": 10, "costCoefficient": 1.1, "speed": 1, "speedCoefficient": 1,
              "capacity": 1, "capacityCoefficient": 1, "ranks": [{}, {"requiredLevel": 10000}]})");
        WriteConfig("PrestigeConfig", R"({"prestigeLevelConfigsFilename": "Levels"})");
        WriteConfig("prestige/Levels", R"([{"name": "One", "investments": [)" + places + "]}]");
        // Level 1 and automation are set in the model before the economy starts on it.
        auto player = std::make_unique<UserModel>();
        for (int i = 0; i < GENERATORS; ++i)
            Automate(player->investments["Workshop" + std::to_string(i)]);
        Automate(player->investments["Ship"]);
        Automate(player->investments["Cart"]);
        SetPlayer(std::move(player));
        StartEconomy();
        // Starts at the number a trait already has, so one with 3 multipliers gets 37 more and one
        // with 40 or more gets none. All share one modifier object, so a single SetModValue
        // changes it for every trait it was added to.
        for (const auto& [name, trait] : traits.traits)
            for (int i = static_cast<int>(trait->GetMultipliers().size()); i < MODIFIERS; ++i)
                trait->AddMultiplier(modifier);
    }

    // What a frame asks of the rules.
    double Tick() {
        NextFrame();
        idle.ProcessIdle();
        // Adding up the answers gives the caller a result to keep, so that the queries can't be
        // optimized away.
        double sum = 0;
        for (const std::string& name : investments.enabledInvestmentNames) {
            // Work whose time has run out goes back to progress 0, so the board stays busy however
            // many rounds are run.
            if (investments.GetInvestmentTimeLeft(name) <= 0)
                investments.SetInvestmentProgress(name, 0);
            investments.SetInvestmentGeneratorState(name, InvestmentGeneratorState::Generating);
            sum += investments.GetInvestmentStorage(name);
            sum += investments.IsAutomationUnlockedAndNotSuspended(name);
        }
        return sum;
    }

    void Give(double points) { resources.SetResourceAmount(ResourceName::POINTS, points); }
    int CountAffordable() { return investments.GetMaxPurchasableInvestmentLevels("Workshop0"); }

    // Initialized before the constructor's body, which adds it to the traits.
    std::shared_ptr<TraitModifier> modifier = std::make_shared<TraitModifier>("Extra", 1.01);

private:
    static void Automate(InvestmentModel& investment) {
        investment.level = 1;
        investment.automated = true;
    }
};

}  // namespace

static void EconomyTick(benchmark::State& state) {
    LateBoard board;
    for (auto _ : state)
        benchmark::DoNotOptimize(board.Tick());
}
BENCHMARK(EconomyTick)->Unit(benchmark::kMicrosecond);

// Every number is worked out anew.
static void EconomyTickAfterAChange(benchmark::State& state) {
    LateBoard board;
    double value = 1;
    for (auto _ : state) {
        // Alternates between about 1.01 and 1, so each round brings another value than the one
        // before.
        board.modifier->SetModValue(value = 2.01 - value);
        benchmark::DoNotOptimize(board.Tick());
    }
}
BENCHMARK(EconomyTickAfterAChange)->Unit(benchmark::kMicrosecond);

static void MostAffordableLevels(benchmark::State& state) {
    LateBoard board;
    double points = 1e300;
    for (auto _ : state) {
        // Alternates between about 1e299 and 1e300, so no round asks about the same amount as the
        // one before.
        board.Give(points = 1.1e300 - points);
        benchmark::DoNotOptimize(board.CountAffordable());
    }
}
BENCHMARK(MostAffordableLevels)->Unit(benchmark::kMicrosecond);

}  // namespace wendlow
