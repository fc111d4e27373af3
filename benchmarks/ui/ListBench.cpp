/*
 * Times frames of a scrolling list of 500 cells without a played game around it. The benchmark
 * sets up the asset folders, a clock, a scene and a stage itself, and makes the list from a view
 * given as text. Each round then moves the list a little and runs one frame, whose drawing ends in
 * a DrawList.
 */
#include <benchmark/benchmark.h>

#include "BuildPaths.h"
#include "benchmarks/PlayedGame.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Stage.h"
#include "engine/views/ViewLibrary.h"
#include "platform/Platform.h"
#include "ui/lists/IconAndLabelCell.h"

namespace wendlow {
namespace {

// A list of 500 cells that scrolls. No frame may take longer than 4 ms, see "slowest_ms".
void ScrollingAListOfCells(benchmark::State& state) {
    Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
    SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
    ViewLibrary::AddFolder(WENDLOW_SOURCE_DIR "/content/views");
    ViewLibrary::AddSource("BenchList",
                           R"(<IconAndLabelCellLayout cellTemplate="IconAndLabelCell" layoutGroup="list/content">
        <ScrollList name="list"/></IconAndLabelCellLayout>)");
    Platform platform({MakeBenchFolder("list"), WENDLOW_SOURCE_DIR "/content", true});
    // Stands still but for the Advance in each frame, so animations see a sixtieth of a second
    // however long the work takes.
    const auto time = std::make_shared<ManualTimeSource>(1'800'000'000);
    Clock clock{time};
    Scene scene;
    Stage stage;
    Input input;
    DrawList list;
    Display::SetWindow({540, 960});
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.AddComponent<CanvasScaler>();
    canvas.AddComponent<Canvas>();

    auto& layout = *ViewLibrary::Create<IconAndLabelCellLayout>("BenchList", &canvas);
    IconAndLabelCellLayout::DataList cellDatas;
    for (int i = 0; i < 500; ++i) {
        cellDatas.push_back(std::make_shared<IconAndLabelCellData>());
        cellDatas.back()->iconSprite = SpriteAtlas::Find(i % 2 ? "WorkerIcon_Mira" : "WorkerIcon_Ada");
        cellDatas.back()->labelText = "Cell " + std::to_string(i);
        cellDatas.back()->subLabelText = "Level 12";
    }
    layout.PopulateCells(cellDatas);
    ScrollView& view = *layout.GetObject().GetComponentInChildren<ScrollView>();
    float position = 1;
    // The steps of a frame in their order: time goes first, so that all after it sees the new
    // moment, and the drawing comes after the updates it has to show.
    const auto frame = [&] {
        time->Advance(1.0 / 60);
        clock.BeginFrame();
        input.BeginFrame();
        Tween::UpdateAll();
        scene.Update();
        stage.Draw(list);
        scene.EndFrame();
    };
    // The first frame with the new cells runs ahead of the loop, so it doesn't count for the
    // slowest.
    frame();
    double slowest = 0;
    for (auto _ : state) {
        position = position < 0 ? 1 : position - 0.002f;
        view.SetVerticalPosition(position);
        const double start = GetWorkMilliseconds();
        frame();
        slowest = std::max(slowest, GetWorkMilliseconds() - start);
    }
    state.counters["slowest_ms"] = slowest;
}
BENCHMARK(ScrollingAListOfCells)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace wendlow
