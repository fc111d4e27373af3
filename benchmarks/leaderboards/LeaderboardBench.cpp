#include <benchmark/benchmark.h>
#include <time.h>

#include <filesystem>

#include "app/GameDriver.h"
#include "engine/ui/ScrollView.h"
#include "events/MicroeventManager.h"
#include "events/views/EventDialogs.h"
#include "events/views/MicroeventLeaderboardDialog.h"
#include "leaderboards/LeaderboardManager.h"
#include "progression/statistics/StatisticManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// Of this thread, whatever else the machine does.
double GetWorkMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// A player in the middle of a festival's board, where a few thousand others are ahead of him.
class BoardOfThousands {
public:
    BoardOfThousands() : m_driver({MakeFolder()}) {
        m_driver.Execute("ready");
        m_driver.Execute("skip-tutorials");
        StatisticManager::instance().ModifyCareerStatistic("InvestmentAutomate_All", 3);
        m_driver.Execute("run 60");
        m_driver.Execute("away 140000");  // until nearly all have come
        const std::string board = MicroeventManager::instance().GetMicroeventLeaderboardName();
        LeaderboardManager::instance().UpdateLeaderboard(board, 10);
        m_driver.Execute("run 20");
        ViewManager::instance().CloseAllDialogs();
        m_driver.Execute("run 1");
        position = LeaderboardManager::instance().GetPosition(board);
    }

    double RunFrame() {
        m_driver.GetClock().Advance(1.0 / 60);
        const double start = GetWorkMilliseconds();
        m_driver.GetGame().GetApplication().RunFrame();
        return GetWorkMilliseconds() - start;
    }

    int position = 0;

private:
    static std::filesystem::path MakeFolder() {
        const auto folder = std::filesystem::temp_directory_path() / "wendlow-board-bench";
        std::filesystem::remove_all(folder);
        return folder;
    }

    GameDriver m_driver;
};

// Until the answers have come and all rows stand. No frame may take longer than 5 ms.
void OpeningALeaderboard(benchmark::State& state) {
    BoardOfThousands board;
    double slowest = 0;
    for (auto _ : state) {
        const double start = GetWorkMilliseconds();
        DialogHelper::DisplayMicroeventLeaderboard(true);
        slowest = std::max(slowest, GetWorkMilliseconds() - start + board.RunFrame());
        for (int i = 0; i < 60; ++i)
            slowest = std::max(slowest, board.RunFrame());
        ViewManager::instance().CloseAllDialogs();
        for (int i = 0; i < 30; ++i)
            board.RunFrame();
    }
    state.counters["slowest_ms"] = slowest;
    state.counters["position"] = board.position;
}
BENCHMARK(OpeningALeaderboard)->Unit(benchmark::kMillisecond)->Iterations(10);

// Two hundred rows, and those around the player. A frame must stay below 1 ms.
void ScrollingALeaderboard(benchmark::State& state) {
    BoardOfThousands board;
    const auto* dialog = DialogHelper::DisplayMicroeventLeaderboard(true);
    for (int i = 0; i < 120; ++i)
        board.RunFrame();
    auto& list = *dialog->root().FindDescendant("rows")->GetComponent<ScrollView>();
    float position = 1;
    for (auto _ : state) {
        position = position < 0 ? 1 : position - 0.002f;
        list.SetVerticalPosition(position);
        state.SetIterationTime(board.RunFrame() / 1e3);
    }
}
BENCHMARK(ScrollingALeaderboard)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace wendlow
