#include <benchmark/benchmark.h>
#include <time.h>

#include <filesystem>

#include "app/GameDriver.h"
#include "ui/navigation/LanguageSelectDialog.h"
#include "ui/navigation/SettingsDialog.h"
#include "ui/navigation/SettingsDialogs.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// Of this thread, whatever else the machine does.
double GetWorkSeconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Opening a dialog, the first frame with it included. Must stay below 8 ms, also the first time.
template <class Open>
void OpeningADialog(benchmark::State& state, Open open) {
    const auto folder = std::filesystem::temp_directory_path() / "wendlow-dialog-bench";
    std::filesystem::remove_all(folder);
    GameDriver driver({folder});
    driver.Execute("ready");
    driver.Execute("skip-tutorials");
    double slowest = 0;
    for (auto _ : state) {
        const double start = GetWorkSeconds();
        open();
        driver.GetClock().Advance(1.0 / 60);
        driver.GetGame().GetApplication().RunFrame();
        const double seconds = GetWorkSeconds() - start;
        state.SetIterationTime(seconds);
        slowest = std::max(slowest, seconds * 1000);
        ViewManager::instance().CloseAllDialogs();
        driver.Execute("run 0.2");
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
