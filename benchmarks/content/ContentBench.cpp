/*
 * Measures how fast the text, sprite and template managers load their tables and answer lookups by
 * prefix and key. The folders and the platform are set up once outside the timed loop, while clock
 * and scene are built anew in each round, and their teardown is timed too.
 */
#include <benchmark/benchmark.h>

#include "BuildPaths.h"
#include "content/localization/LocalizationManager.h"
#include "content/localization/TextTable.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/time/Clock.h"
#include "engine/views/ViewLibrary.h"
#include "platform/Platform.h"

namespace wendlow {
namespace {

// Reads all tables and finds 10,000 sprites and texts by key. Has to stay below 50 ms.
void LoadTablesAndFind(benchmark::State& state) {
    SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
    ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/views");
    const std::filesystem::path data = std::filesystem::temp_directory_path() / "wendlow-content-bench";
    Platform platform({data, WENDLOW_SOURCE_DIR "/content", true});
    for (auto _ : state) {
        // The scene is destroyed before the clock, as locals go in reverse order.
        Clock clock{std::make_shared<ManualTimeSource>(1'800'000'000)};
        Scene scene;
        LocalizationManager& texts = LocalizationManager::instance();
        SpriteManager& sprites = SpriteManager::instance();
        texts.StartRoutine(texts.Initialize());
        sprites.StartRoutine(sprites.Initialize());
        TemplateManager::instance().StartRoutine(TemplateManager::instance().Initialize());
        size_t found = 0;
        // One text and one sprite per pass make the 10,000.
        for (int i = 0; i < 5'000; ++i) {
            found += texts.GetPrefixedText("InvestmentName_", "HoneyTerrace").size();
            found += sprites.LoadPrefixedSprite("ResourceIcon_", "Points") != nullptr;
        }
        // Uses the sum, so that the compiler can't drop the lookups.
        benchmark::DoNotOptimize(found);
    }
}
BENCHMARK(LoadTablesAndFind)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace wendlow
