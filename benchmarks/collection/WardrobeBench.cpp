/*
 * Measures how much work it takes to open and to scroll the cosmetics screen of a running game
 * that has far more dresses than ship with it. The enlarged content is first written to a folder
 * of its own, and the game is then started on that folder. Both benchmarks hand the thread's work
 * time to the library themselves, turned from milliseconds into seconds.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "BuildPaths.h"
#include "benchmarks/PlayedGame.h"
#include "engine/ui/ScrollView.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// Two hundred dresses in three tiers each: four times as many as there are.
class FullWardrobe : public PlayedGame {
public:
    // MakeContent is static and runs before the base class is constructed, so the files are
    // complete when the driver gets their folder.
    FullWardrobe() : PlayedGame(MakeContent()) { Do("run 5"); }

    // The slowest frame until it stands.
    double Open() {
        const double start = GetWorkMilliseconds();
        ViewManager::instance().LoadScreen("CosmeticsScreen");
        // The request's own work is charged to the first frame: 2 ms of loading and a frame of 3
        // ms count as 5 ms, which then competes with the 20 frames after it.
        const double first = GetWorkMilliseconds() - start + RunFrame();
        return std::max(first, RunFrames(20));
    }
    void Close() {
        ViewManager::instance().UnloadActiveScreen();
        RunFrames(20);
    }

private:
    static std::filesystem::path MakeContent() {
        const std::filesystem::path shipped = WENDLOW_SOURCE_DIR "/content", content = MakeBenchFolder("content");
        for (const char* part : {"config", "data", "texts", "backend", "quality"})
            std::filesystem::copy(shipped / part, content / part, std::filesystem::copy_options::recursive);
        const auto file = content / "config/cosmetics/Plaques.json";
        nlohmann::json dresses = nlohmann::json::parse(std::ifstream(file));
        // Appending keeps the shipped rows. The stream is closed when the function returns, still
        // before the game starts.
        std::ofstream sprites(content / "texts/Sprites.csv", std::ios::app);
        const nlohmann::json owl = dresses.front();
        for (int i = 0; i < 150; ++i) {
            nlohmann::json copy = owl;
            copy["name"] = "Copy" + std::to_string(i);
            dresses.push_back(copy);
            // Copy 7 gets the row "Cosmetic_Plaque_Copy7_Tier2,Cosmetic_Plaque_Honeybee_Tier2"
            // among its three, so it needs no picture of its own.
            for (const char* tier : {"1", "2", "3"})
                sprites << "Cosmetic_Plaque_Copy" << i << "_Tier" << tier << ",Cosmetic_Plaque_Honeybee_Tier" << tier
                        << "\n";
        }
        std::ofstream(file) << dresses;
        return content;
    }
};

// Must stay below 5 ms.
void OpeningTheWardrobe(benchmark::State& state) {
    FullWardrobe wardrobe;
    double slowest = 0;
    for (auto _ : state) {
        const double time = wardrobe.Open();
        slowest = std::max(slowest, time);
        state.SetIterationTime(time / 1e3);
        wardrobe.Close();
    }
    state.counters["slowest_ms"] = slowest;
}
BENCHMARK(OpeningTheWardrobe)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

// A frame must stay below 1 ms.
void ScrollingTheWardrobe(benchmark::State& state) {
    FullWardrobe wardrobe;
    wardrobe.Open();
    auto& list = *ViewManager::instance().activeScreen()->GetObject().GetComponentInChildren<ScrollView>();
    float position = 1;
    for (auto _ : state) {
        // Goes from 1 to just below 0 in about 500 frames, then jumps back to 1.
        position = position < 0 ? 1 : position - 0.002f;
        list.SetVerticalPosition(position);
        state.SetIterationTime(wardrobe.RunFrame() / 1e3);
    }
}
BENCHMARK(ScrollingTheWardrobe)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace wendlow
