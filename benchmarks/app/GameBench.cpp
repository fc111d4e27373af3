#include <benchmark/benchmark.h>
#include <malloc.h>

#include "benchmarks/PlayedGame.h"
#include "core/startup/GameManager.h"

namespace wendlow {
namespace {

// The whole game, from nothing to its first picture in a window. Must stay below 300 ms.
void WindowToFirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        Game game({MakeBenchFolder("player")});
        game.GetApplication().RunFrame();
    }
}
BENCHMARK(WindowToFirstPicture)->Unit(benchmark::kMillisecond)->Iterations(1);

// A new player's first start, until he can play, and what the village takes then. Must stay below 80 MB and 600 ms.
void WindowToVillage(benchmark::State& state) {
    for (auto _ : state) {
        Game game({MakeBenchFolder("player"), {720, 1280}});
        double readyTime = 0;
        const double start = GetWorkMilliseconds();
        const Connection started = GameManager::startedEvent.Subscribe([&] {
            readyTime = Clock::Current().GetRealTimeNow();
            state.counters["work_ms"] = GetWorkMilliseconds() - start;
            game.GetApplication().Quit();
        });
        game.GetApplication().Run();
        state.SetIterationTime(readyTime);
        state.counters["frames"] = static_cast<double>(Clock::Current().GetFrame());
        for (int i = 0; i < 60; ++i)
            game.GetApplication().RunFrame();
        state.counters["megabytes"] = GetMegabytes();
    }
}
BENCHMARK(WindowToVillage)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(1);

// Ten minutes of the game. The memory in use must not grow.
void TenMinutes(benchmark::State& state) {
    GameDriver driver({MakeBenchFolder("player")});
    const auto run = [&driver, &state](const char* command) {
        if (const GameDriver::Answer answer = driver.Execute(command); !answer.ok)
            state.SkipWithError(answer.text.c_str());
        return static_cast<double>(mallinfo2().uordblks);
    };
    run("ready");
    for (auto _ : state) {
        const double start = run("run 60");
        const double growth = run("run 540") - start;
        state.counters["growthBytes"] = growth;
        if (growth > 256 * 1024)
            state.SkipWithError("the memory in use has grown");
    }
}
BENCHMARK(TenMinutes)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
}  // namespace wendlow
