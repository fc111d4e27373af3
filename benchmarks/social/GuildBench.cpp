/*
 * Times the guild hub as it opens, the search for guilds on its own, and the scrolling of a long
 * list of them. Newcomer sets up a player with no dialog open, and can copy the guilds of one
 * search until there are 500. The scrolling gets that list into the open hub by raising the search
 * event itself, with no request for it.
 */
#include <benchmark/benchmark.h>

#include "benchmarks/PlayedGame.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/ui/ScrollView.h"
#include "social/guilds/GuildManager.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/guilds/views/GuildSearchDialog.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// A player who looks for a guild, in the hub.
class Newcomer : public PlayedGame {
public:
    static constexpr size_t GUILDS = 500;

    Newcomer() {
        UserManager::instance().GetDefaultGameModeUser()->prestigeModel.prestigeLevel = 4;
        Do("run 5");
        ViewManager::instance().CloseAllDialogs();
        Do("run 1");
    }

    // All that the backend gives, over and over, as other guilds.
    GuildServerModels FindManyGuilds() {
        GuildServerModels guilds;
        const Connection searched = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& found, const GuildModel&) { guilds = found; });
        GuildManager::instance().QueueQueryGuildsForApplicationRequest({});
        Do("run 10");
        // Walks along the list while it grows, so copies are copied in turn: from guilds a and b
        // come a+, b+, a++ and so on, which gives the copies ids of their own. An empty answer has
        // nothing to copy and stays empty.
        for (size_t i = 0; !guilds.empty() && guilds.size() < GUILDS; ++i) {
            guilds.push_back(std::make_shared<GuildServerModel>(*guilds[i]));
            guilds.back()->entityId += "+";
        }
        return guilds;
    }
};

// Until the guilds have come and stand in their list. No frame may take longer than 5 ms.
void OpeningTheGuildHub(benchmark::State& state) {
    Newcomer newcomer;
    double slowest = 0;
    for (auto _ : state) {
        const double start = GetWorkMilliseconds();
        DialogHelper::DisplayGuildHub();
        const double first = GetWorkMilliseconds() - start + newcomer.RunFrame();
        slowest = std::max({slowest, first, newcomer.RunFrames(60)});
        ViewManager::instance().CloseAllDialogs();
        // Lets the closing pass before the next round; these frames don't count for the slowest.
        newcomer.RunFrames(30);
    }
    state.counters["slowest_ms"] = slowest;
}
BENCHMARK(OpeningTheGuildHub)->Unit(benchmark::kMillisecond)->Iterations(20);

// The backend's answer, with the two frames that it takes. Must stay below 50 ms.
void LookingForGuilds(benchmark::State& state) {
    Newcomer newcomer;
    bool found = false;
    const Connection searched =
        GuildManager::onQueryGuildsForApplicationEvent.Subscribe([&found](auto&&...) { found = true; });
    for (auto _ : state) {
        // Cleared before the request, so that the loop waits for the new answer.
        found = false;
        GuildManager::instance().QueueQueryGuildsForApplicationRequest({});
        while (!found)
            newcomer.RunFrame();
    }
}
BENCHMARK(LookingForGuilds)->Unit(benchmark::kMillisecond)->UseRealTime()->Iterations(20);

// A frame must stay below 1 ms.
void ScrollingAListOf500Guilds(benchmark::State& state) {
    Newcomer newcomer;
    const GuildServerModels guilds = newcomer.FindManyGuilds();
    DialogHelper::DisplayGuildHub();
    newcomer.RunFrames(120);
    // The hub has to be open by now to hear it.
    GuildManager::onQueryGuildsByNameEvent.Raise("", guilds, {});
    newcomer.RunFrames(10);
    const auto* search =
        ViewManager::instance().activeDialog()->GetObject().GetComponentInChildren<GuildSearchDialog>();
    auto& list = *search->GetObject().GetComponentInChildren<ScrollView>();
    float position = 1;
    for (auto _ : state) {
        // Runs from 1 down in steps of 0.002, some 500 frames a pass, and jumps back to 1 after
        // falling below 0.
        position = position < 0 ? 1 : position - 0.002f;
        list.SetVerticalPosition(position);
        // The library takes seconds: a frame of 0.8 ms goes in as 0.0008.
        state.SetIterationTime(newcomer.RunFrame() / 1e3);
    }
    state.counters["guilds"] = static_cast<double>(guilds.size());
}
BENCHMARK(ScrollingAListOf500Guilds)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace wendlow
