#include <benchmark/benchmark.h>

#include "benchmarks/PlayedGame.h"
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

}  // namespace
}  // namespace wendlow
