/*
 * Measures writing, reading and packing the saved game of a large player. One helper fills the
 * model, and each benchmark prepares its input from it before the timed loop, so a round covers a
 * single step: model to text, text to model, or text to packed text.
 */
#include <benchmark/benchmark.h>

#include "core/state/UserModel.h"
#include "core/utilities/PackedText.h"

namespace wendlow {

namespace {

// What a player has after a year: 300 statistics, 60 workers, 30 investments.
std::unique_ptr<UserModel> MakeLargeUser() {
    auto user = std::make_unique<UserModel>();
    for (int i = 0; i < 300; ++i) {
        const std::string number = std::to_string(i);
        StatisticModel& statistic = user->statistics["Statistic_" + number];
        // Runs from 0 for the first statistic to about 3.69e42 for the last.
        statistic.career = 1.2345678901234567e40 * i;
        statistic.prestige = 1.1 * i;
        statistic.day = i;
        statistic.contexts["Quest_" + number] = 7.77 * i;
        user->counters["Counter_" + number] = i;
        user->flags["Flag_" + number] = true;
        user->timers["Timer_" + number] = 1'800'000'000 + i;
    }
    for (int i = 0; i < 60; ++i)
        user->workers["Worker_" + std::to_string(i)].cards = 3 * i;
    for (int i = 0; i < 30; ++i)
        user->investments["Investment_" + std::to_string(i)].storage = 9.87654321e200 * i;
    return user;
}

void WriteLargeSave(benchmark::State& state) {
    const auto user = MakeLargeUser();
    for (auto _ : state)
        benchmark::DoNotOptimize(UserModel::Serialize(*user));
    // Serializes once more, after the timing, to report the size of the text.
    state.counters["bytes"] = static_cast<double>(UserModel::Serialize(*user).size());
}
BENCHMARK(WriteLargeSave)->Unit(benchmark::kMillisecond);

void ReadLargeSave(benchmark::State& state) {
    // The temporary user lives until the end of this statement, long enough to be written.
    const std::string saved = UserModel::Serialize(*MakeLargeUser());
    for (auto _ : state)
        benchmark::DoNotOptimize(UserModel::Deserialize(saved));
}
BENCHMARK(ReadLargeSave)->Unit(benchmark::kMillisecond);

void PackLargeSave(benchmark::State& state) {
    const std::string saved = UserModel::Serialize(*MakeLargeUser());
    for (auto _ : state)
        benchmark::DoNotOptimize(PackedText::Pack(saved));
}
BENCHMARK(PackLargeSave)->Unit(benchmark::kMillisecond);

}  // namespace

}  // namespace wendlow
