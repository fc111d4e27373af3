/*
 * Times dialogs and screens as they open and close. OpeningADialog works in a PlayedGame and
 * reports the time of the opening to the library itself, while SeeingAView runs a Game in real
 * time, without a manual clock, and writes its results to counters. Both take the action to
 * measure as a parameter, so that one body serves several views.
 */
#include <benchmark/benchmark.h>

#include <chrono>
#include <thread>

#include "benchmarks/PlayedGame.h"
#include "economy/worldmap/WorldMapScreen.h"
#include "shop/ui/ShopScreen.h"
#include "tutorial/TutorialManager.h"
#include "ui/navigation/LanguageSelectDialog.h"
#include "ui/navigation/SettingsDialog.h"
#include "ui/navigation/SettingsDialogs.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// Opening a dialog, the first frame with it included. Must stay below 8 ms, also the first time.
template <class Open>
void OpeningADialog(benchmark::State& state, Open open) {
    // The library may call this several times to find a fitting number of rounds, and each call
    // starts a new game.
    PlayedGame game;
    double slowest = 0;
    for (auto _ : state) {
        const double start = GetWorkMilliseconds();
        open();
        const double time = GetWorkMilliseconds() - start + game.RunFrame();
        state.SetIterationTime(time / 1e3);
        slowest = std::max(slowest, time);
        ViewManager::instance().CloseAllDialogs();
        game.Do("run 0.2");
    }
    state.counters["slowest_ms"] = slowest;
}

BENCHMARK_CAPTURE(OpeningADialog, Confirm, [] { DialogHelper::DisplayAlertDialog("A title", "A message"); })
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpeningADialog, Settings,
                  [] { ViewManager::instance().StackDialog<SettingsDialog>(true)->Populate("Bench"); })
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(OpeningADialog, Languages, [] { DialogHelper::DisplayLanguageSelectDialog({}, true); })
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond);

// There and back on a phone without a graphics card, for the first time and once more. No frame may take longer than
// 16 ms.
template <class Open, class Close>
void SeeingAView(benchmark::State& state, Open open, Close close) {
    Game game({MakeBenchFolder("player"), {720, 1280}});
    // Gives the slowest frame's milliseconds of work.
    const auto run = [&](int frames) {
        double slowest = 0;
        for (int i = 0; i < frames; ++i) {
            const double start = GetWorkMilliseconds();
            game.GetApplication().RunFrame();
            slowest = std::max(slowest, GetWorkMilliseconds() - start);
            // The game goes by the real clock here, so without the pause 60 frames could be over
            // before an animation is. The sleep comes after the measuring and doesn't count.
            std::this_thread::sleep_for(std::chrono::milliseconds(16));
        }
        return slowest;
    };
    while (!game.IsReady())
        run(1);
    TutorialManager::instance().SkipAllTutorials();
    run(60);
    const auto measure = [&](const char* name, const auto& action) {
        const double start = GetWorkMilliseconds();
        action();
        const double time = GetWorkMilliseconds() - start + run(1);
        // If the action and its first frame took 11 ms and the worst of the next 60 took 13, the
        // counter shows 13.
        state.counters[name] = std::max(time, run(60));
    };
    for (auto _ : state) {
        // The first pair includes whatever loads once; the second shows what is left without it.
        // The digits keep the counters in this order, as the library sorts them by name.
        measure("1_opening_ms", open);
        measure("2_closing_ms", close);
        measure("3_opening_ms", open);
        measure("4_closing_ms", close);
    }
    state.counters["megabytes"] = GetMegabytes();
}

void LeaveScreen() {
    ViewManager::instance().UnloadActiveScreen();
}
// One round, as a second would write over the counters, and its first opening would no longer be
// the first.
BENCHMARK_CAPTURE(
    SeeingAView, Market, [] { ViewManager::instance().LoadScreen<ShopScreen>(); }, &LeaveScreen)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);
BENCHMARK_CAPTURE(SeeingAView, Map, &WorldMapScreen::Open, &LeaveScreen)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK_CAPTURE(
    SeeingAView, Settings, [] { ViewManager::instance().StackDialog<SettingsDialog>(true)->Populate("Bench"); },
    [] { ViewManager::instance().CloseAllDialogs(); })
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1);

}  // namespace
}  // namespace wendlow
