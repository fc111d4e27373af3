/*
 * Measures the UI from a change in the scene to the filled draw list, with no renderer involved. A
 * World bundles the clock, scene, stage and input that a frame needs and moves them on by a
 * sixtieth of a second. The benchmarks put a busy scene, a dialog or a long list on its canvas,
 * and each round makes a change and runs a frame.
 */
#include <benchmark/benchmark.h>

#include <fstream>
#include <sstream>

#include "BuildPaths.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Stage.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {
namespace {

struct World {
    // The order of these members matters: the clock takes the time source, and on destruction the
    // stage goes before the scene and the scene before the clock.
    std::shared_ptr<ManualTimeSource> time = std::make_shared<ManualTimeSource>(1'800'000'000);
    Clock clock{time};
    Scene scene;
    Stage stage;
    Input input;
    DrawList list;
    SceneObject* canvas;

    World() {
        // As a static local this runs once per process, so later Worlds don't register the fonts,
        // sprites and views again.
        static const bool loaded = [] {
            Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
            SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
            const std::string views = WENDLOW_SOURCE_DIR "/content/views";
            std::ostringstream theme;
            theme << std::ifstream(views + "/theme.xml").rdbuf();
            ViewLibrary::AddSource("theme", theme.str());
            ViewLibrary::AddFolder(views + "/common");
            return true;
        }();
        (void)loaded;
        Display::SetWindow({540, 960});
        canvas = &SceneObject::Create("Canvas");
        canvas->AddComponent<CanvasScaler>();
        canvas->AddComponent<Canvas>();
    }
    // Time moves on before the components update, and the list is drawn from what the update has
    // left, so a change made before the call shows in the same frame.
    void Frame() {
        time->Advance(1.0 / 60);
        clock.BeginFrame();
        input.BeginFrame();
        scene.Update();
        stage.Draw(list);
        scene.EndFrame();
    }
};

// 2,000 active objects, 300 pictures and 100 texts in view, 20 of them changing each frame, half of those in layouts.
void TickOfABusyScene(benchmark::State& state) {
    World world;
    std::vector<Label*> labels;
    std::vector<Image*> images;
    for (int i = 0; i < 100; ++i) {
        SceneObject& row = SceneObject::Create("row", world.canvas);
        row.GetRect().SetSize({500, 30});
        // Rows alternate between left and right, each 18 units from the last: row 3 is at (250,
        // -846).
        row.GetRect().SetAnchoredPosition({i % 2 ? 250.f : -250.f, static_cast<float>(i * 18 - 900)});
        if (i % 2)
            row.AddComponent<Row>();
        for (int k = 0; k < 3; ++k) {
            images.push_back(&SceneObject::Create("image", &row).AddComponent<Image>());
            images.back()->SetSprite(SpriteAtlas::Get("ResourceIcon_Points"));
            images.back()->GetRect().SetSize({30, 30});
        }
        labels.push_back(&SceneObject::Create("label", &row).AddComponent<Label>());
        labels.back()->SetText("1,234,567");
        SceneObject* parent = &row;
        // Every fourth object starts a new chain below the row and the others nest in the one
        // before, which gives chains of 4, 4, 4 and 3. These 1,500 complete the 2,000, with 100
        // rows, 300 images and 100 labels.
        for (int k = 0; k < 15; ++k)
            parent = &SceneObject::Create("plain", k % 4 ? parent : &row);
    }
    int frame = 0;
    for (auto _ : state) {
        ++frame;
        // Reaches up to label 82 and image 261, within the 100 and 300 there are. Text and angle
        // follow the frame number, so they differ from those of the round before.
        for (size_t i = 0; i < 10; ++i) {
            labels[i * 9 + i % 2]->SetText(std::to_string(frame * 7 + static_cast<int>(i)));
            images[i * 29]->GetRect().SetRotation(static_cast<float>(frame));
        }
        world.Frame();
    }
    // Counts the draw commands of the last frame.
    state.counters["drawn"] = static_cast<double>(world.list.Commands().size());
}
BENCHMARK(TickOfABusyScene)->Unit(benchmark::kMicrosecond);

constexpr const char* DIALOG = R"(<Panel anchor="center" width="920" padding="48"><Column spacing="32">
    <Label style="title" text="A dialog"/><Label text="With a text of a usual length that needs two lines."/>
    <ScrollList height="800">%</ScrollList>
    <Row spacing="24" alignment="Center"><SecondaryButton text="Later"/><PrimaryButton text="Now"/></Row>
    </Column></Panel>)";
constexpr const char* CELL = R"(<Image sprite="Panel_Inset" with="Row" height="120" padding="12" spacing="16">
    <Image sprite="WorkerIcon_Ada" width="96"/><Label text="Name" flexibleWidth="1"/><PurchaseButton text="250"/></Image>)";

// From the request to the first frame, its file being read before.
void OpeningADialog(benchmark::State& state) {
    World world;
    std::string xml = DIALOG;
    // Puts seven cells in place of the only percent sign in the dialog's text.
    xml.replace(xml.find('%'), 1,
                "<BenchCell/><BenchCell/><BenchCell/><BenchCell/><BenchCell/><BenchCell/><BenchCell/>");
    ViewLibrary::AddSource("BenchCell", CELL);
    ViewLibrary::AddSource("BenchDialog", xml);
    ViewLibrary::FindTemplate("BenchDialog");
    for (auto _ : state) {
        SceneObject* dialog = ViewLibrary::Create("BenchDialog", world.canvas);
        world.Frame();
        // Taking the dialog down isn't timed, but has to happen in each round, or the dialogs
        // would pile up on the canvas.
        state.PauseTiming();
        dialog->DestroyNow();
        world.Frame();
        state.ResumeTiming();
    }
}
BENCHMARK(OpeningADialog)->Unit(benchmark::kMicrosecond);

void ScrollingFiveHundredCells(benchmark::State& state) {
    World world;
    ViewLibrary::AddSource("BenchCell", CELL);
    ViewLibrary::AddSource("BenchList", R"(<ScrollList/>)");
    ScrollView& view = *ViewLibrary::Create<ScrollView>("BenchList", world.canvas);
    for (int i = 0; i < 500; ++i)
        ViewLibrary::Create("BenchCell", view.GetContent());
    // The first frame with all 500 new cells stays outside the timing.
    world.Frame();
    float position = 0;
    for (auto _ : state) {
        // Goes from 0 to just above 1 in about 1,000 frames, then jumps back to 0.
        position = position > 1 ? 0 : position + 0.001f;
        view.SetVerticalPosition(position);
        world.Frame();
    }
    state.counters["drawn"] = static_cast<double>(world.list.Commands().size());
}
BENCHMARK(ScrollingFiveHundredCells)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace wendlow
