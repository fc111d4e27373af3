#include <benchmark/benchmark.h>

#include "benchmarks/PlayedGame.h"
#include "engine/ui/ScrollView.h"
#include "events/MicroeventManager.h"
#include "events/views/EventDialogs.h"
#include "events/views/MicroeventLeaderboardDialog.h"
#include "leaderboards/LeaderboardManager.h"
#include "progression/statistics/StatisticManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// A player in the middle of a festival's board, where a few thousand others are ahead of him.
class BoardOfThousands : public PlayedGame {
public:
    BoardOfThousands() {
        StatisticManager::instance().ModifyCareerStatistic("InvestmentAutomate_All", 3);
        Do("run 60");
        Do("away 140000");  // until nearly all have come
        const std::string board = MicroeventManager::instance().GetMicroeventLeaderboardName();
        LeaderboardManager::instance().UpdateLeaderboard(board, 10);
        Do("run 20");
        ViewManager::instance().CloseAllDialogs();
        Do("run 1");
        position = LeaderboardManager::instance().GetPosition(board);
    }

    int position = 0;
};

// Until the answers have come and all rows stand. No frame may take longer than 5 ms.
void OpeningALeaderboard(benchmark::State& state) {
    BoardOfThousands board;
    double slowest = 0;
    for (auto _ : state) {
        const double start = GetWorkMilliseconds();
        DialogHelper::DisplayMicroeventLeaderboard(true);
        slowest = std::max(slowest, GetWorkMilliseconds() - start + board.RunFrame());
        slowest = std::max(slowest, board.RunFrames(60));
        ViewManager::instance().CloseAllDialogs();
        board.RunFrames(30);
    }
    state.counters["slowest_ms"] = slowest;
    state.counters["position"] = board.position;
}
BENCHMARK(OpeningALeaderboard)->Unit(benchmark::kMillisecond)->Iterations(10);

// Two hundred rows, and those around the player. A frame must stay below 1 ms.
void ScrollingALeaderboard(benchmark::State& state) {
    BoardOfThousands board;
    const auto* dialog = DialogHelper::DisplayMicroeventLeaderboard(true);
    board.RunFrames(120);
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
