#include <benchmark/benchmark.h>
#include <malloc.h>

#include "benchmarks/PlayedGame.h"
#include "core/startup/GameManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/resources/ResourceManager.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/graphics/SoftwareRenderer.h"
#include "engine/ui/Stage.h"
#include "events/UserEventManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

constexpr double LONG_FRAME = 1.0 / 3;  // the longest that counts in full

// The whole game, on a board with all ten workshops, three villagers each, everything automated.
class FullVillage : public PlayedGame {
public:
    FullVillage() {
        PrestigeManager& prestige = PrestigeManager::instance();
        constexpr int LEVEL = 3;
        prestige.GetPrestigeModel()->prestigeLevel = LEVEL;
        auto& places = const_cast<PrestigeInvestmentConfigs&>(prestige.GetLevelConfig(LEVEL)->investments);
        InvestmentManager& investments = InvestmentManager::instance();
        for (const InvestmentConfig* workshop : investments.GetInvestmentsByType(InvestmentType::Generator))
            if (std::ranges::none_of(places, [&](const auto& place) { return place->name == workshop->name; })) {
                places.push_back(std::make_shared<PrestigeInvestmentConfig>());
                places.back()->name = workshop->name;
            }
        GameManager::instance().SoftRestart(false);
        Do("run 1");
        Do("ready");
        Build();
    }

    // To the live event that runs, where everything is built too.
    void Travel() {
        const UserEventManager& events = UserEventManager::instance();
        PrestigeManager::instance().GetPrestigeModel()->prestigeLevel = events.GetUnlockLevel();
        GameManager::instance().SwitchModeToUserEvent(events.GetEligibleScheduleName());
        Do("run 1");
        Do("ready");
        Do("skip-tutorials");
        Build();
    }

    void Build() {
        InvestmentManager& investments = InvestmentManager::instance();
        for (const std::string& name : investments.enabledInvestmentNames) {
            investments.SetInvestmentLevel(name, 20);
            investments.GetInvestment(name, true)->automated = true;
            if (investments.GetInvestmentConfig(name)->type == InvestmentType::Generator)
                TraitManager::instance().ModifyTraitBase(TraitUtil::GetInvestmentDroneCountTraitName(name), 2);
            InvestmentManager::investmentPurchasedEvent.Raise(name, {}, false, false);
        }
        CloseDialogs();
    }

    // As a player finds it who has been away for a while: full rings, gleaming buildings, quests that are done, and
    // money for every button.
    void AwaitTaps() {
        InvestmentManager& investments = InvestmentManager::instance();
        ResourceManager::instance().ModifyResourceAmount(ResourceName::POINTS, 1e60);
        for (const std::string& name : investments.enabledInvestmentNames) {
            investments.GetInvestment(name, true)->automated = false;
            investments.PurchaseInvestment(name, 80);
        }
        CloseDialogs();
    }

    // Leaves the board alone. New workers introduce themselves one after the other.
    void CloseDialogs() {
        for (int dialogs = 0; dialogs < 2 * 12; ++dialogs) {
            ViewManager::instance().CloseAllDialogs();
            Do("run 2.5");
        }
    }
};

void Tick(benchmark::State& state, FullVillage& village) {
    for (auto _ : state)
        village.RunFrame();
}

// With the software renderer at 540 x 960.
void Frame(benchmark::State& state, FullVillage& village) {
    for (auto _ : state) {
        village.RunFrame();
        village.Draw();
    }
}

// A tick must stay below 1 ms and a frame below 5 ms, after a minute and after eight hours.
void BoardTick(benchmark::State& state) {
    FullVillage village;
    Tick(state, village);
}
BENCHMARK(BoardTick)->Unit(benchmark::kMicrosecond)->Iterations(3000);

void BoardFrame(benchmark::State& state) {
    FullVillage village;
    village.AwaitTaps();
    Frame(state, village);
}
BENCHMARK(BoardFrame)->Unit(benchmark::kMicrosecond)->Iterations(3000);

// Up the mountain for the first time, where each picture is new, in a window without a graphics card. The slowest frame
// must stay below 16 ms.
void FirstFling(benchmark::State& state) {
    constexpr int FLINGS = 6, FRAMES = 60;
    constexpr double PATIENCE = 0.005;
    FullVillage village;
    SoftwareRenderer renderer(540, 960, PATIENCE);
    DrawList picture;
    const auto draw = [&] {
        Stage::Current().Draw(picture);
        renderer.Draw(picture);
    };
    for (int i = 0; i < FRAMES; ++i)
        draw();
    double slowest = 0;
    for (auto _ : state)
        for (int fling = 0; fling < FLINGS; ++fling) {
            village.Do("drag 270 300 270 700");
            for (int i = 0; i < FRAMES; ++i) {
                const double start = GetWorkMilliseconds();
                village.RunFrame();
                draw();
                slowest = std::max(slowest, GetWorkMilliseconds() - start);
            }
        }
    state.counters["slowest_ms"] = slowest;
    state.counters["megabytes"] = GetMegabytes();
}
BENCHMARK(FirstFling)->Unit(benchmark::kMillisecond)->Iterations(1);

void EventBoardTick(benchmark::State& state) {
    FullVillage place;
    place.Travel();
    Tick(state, place);
    if (GameManager::instance().gameMode != GameMode::UserEvent)
        state.SkipWithError("No live event runs.");
}
BENCHMARK(EventBoardTick)->Unit(benchmark::kMicrosecond)->Iterations(3000);

// Home from a live event and there again. Must stay below a second.
void TravellingThereAndBack(benchmark::State& state) {
    FullVillage place;
    place.Travel();
    const auto arrive = [&place] {
        do
            place.RunFrame();
        while (!GameManager::IsReady());
    };
    for (auto _ : state) {
        GameManager::instance().SwitchModeToDefault();
        arrive();
        GameManager::instance().SwitchModeToUserEvent(UserEventManager::instance().GetEligibleScheduleName());
        arrive();
    }
    if (GameManager::instance().gameMode != GameMode::UserEvent)
        state.SkipWithError("No live event runs.");
}
BENCHMARK(TravellingThereAndBack)->Unit(benchmark::kMillisecond)->Iterations(10);

void EventBoardFrame(benchmark::State& state) {
    FullVillage place;
    place.Travel();
    place.AwaitTaps();
    Frame(state, place);
}
BENCHMARK(EventBoardFrame)->Unit(benchmark::kMicrosecond)->Iterations(3000);

void BoardFrameAfterEightHours(benchmark::State& state) {
    FullVillage village;
    const auto memory = [] { return static_cast<double>(mallinfo2().uordblks); };
    const double start = memory();
    for (double seconds = 0; seconds < 8 * 3600; seconds += LONG_FRAME)
        village.RunFrame(LONG_FRAME);
    const double growth = memory() - start;
    state.counters["growthBytes"] = growth;
    if (growth > 512 * 1024)
        state.SkipWithError("the memory in use has grown");
    village.CloseDialogs();
    Frame(state, village);
}
BENCHMARK(BoardFrameAfterEightHours)->Unit(benchmark::kMicrosecond)->Iterations(3000);

}  // namespace
}  // namespace wendlow
