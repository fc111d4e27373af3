#include <benchmark/benchmark.h>
#include <time.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "BuildPaths.h"
#include "app/GameDriver.h"
#include "engine/ui/ScrollView.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// Of this thread, whatever else the machine does.
double GetWorkMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// Two hundred dresses in three tiers each: four times as many as there are.
class FullWardrobe {
public:
    FullWardrobe() : m_driver({MakeFolder("player"), {540, 960}, 1'800'000'000, MakeContent()}) {
        m_driver.Execute("ready");
        m_driver.Execute("skip-tutorials");
        m_driver.Execute("run 5");
    }

    double RunFrame() {
        m_driver.GetClock().Advance(1.0 / 60);
        const double start = GetWorkMilliseconds();
        m_driver.GetGame().GetApplication().RunFrame();
        return GetWorkMilliseconds() - start;
    }
    // The slowest frame until it stands.
    double Open() {
        const double start = GetWorkMilliseconds();
        ViewManager::instance().LoadScreen("CosmeticsScreen");
        double slowest = GetWorkMilliseconds() - start + RunFrame();
        for (int i = 0; i < 20; ++i)
            slowest = std::max(slowest, RunFrame());
        return slowest;
    }
    void Close() {
        ViewManager::instance().UnloadActiveScreen();
        for (int i = 0; i < 20; ++i)
            RunFrame();
    }

private:
    static std::filesystem::path MakeFolder(const char* name) {
        const auto folder = std::filesystem::temp_directory_path() / "wendlow-wardrobe-bench" / name;
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        return folder;
    }
    static std::filesystem::path MakeContent() {
        const std::filesystem::path shipped = WENDLOW_SOURCE_DIR "/content", content = MakeFolder("content");
        for (const char* part : {"config", "data", "texts", "backend", "quality"})
            std::filesystem::copy(shipped / part, content / part, std::filesystem::copy_options::recursive);
        const auto file = content / "config/cosmetics/Plaques.json";
        nlohmann::json dresses = nlohmann::json::parse(std::ifstream(file));
        std::ofstream sprites(content / "texts/Sprites.csv", std::ios::app);
        const nlohmann::json owl = dresses.front();
        for (int i = 0; i < 150; ++i) {
            nlohmann::json copy = owl;
            copy["name"] = "Copy" + std::to_string(i);
            dresses.push_back(copy);
            for (const char* tier : {"1", "2", "3"})
                sprites << "Cosmetic_Plaque_Copy" << i << "_Tier" << tier << ",Cosmetic_Plaque_Honeybee_Tier" << tier
                        << "\n";
        }
        std::ofstream(file) << dresses;
        return content;
    }

    GameDriver m_driver;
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
        position = position < 0 ? 1 : position - 0.002f;
        list.SetVerticalPosition(position);
        state.SetIterationTime(wardrobe.RunFrame() / 1e3);
    }
}
BENCHMARK(ScrollingTheWardrobe)->Unit(benchmark::kMillisecond)->UseManualTime();

}  // namespace
}  // namespace wendlow
