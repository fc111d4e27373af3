/*
 * Measures the engine on a made-up board: updating alone, a full frame with drawing, and tweens
 * alone. A Program loads the assets, lets the application build the board and runs a few frames.
 * The benchmarks then advance its manual clock by a sixtieth of a second per round, so game time
 * moves by the same step however long a round really takes.
 */
#include <benchmark/benchmark.h>

#include <string>
#include <vector>

#include "BuildPaths.h"
#include "engine/app/Application.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {
namespace {

constexpr int OBJECTS = 2000;
constexpr int SPRITES = 300;
constexpr int TEXTS = 100;
constexpr int CHANGING = 20;
constexpr double FRAME = 1.0 / 60;

void LoadAssets() {
    // If there are names, an earlier Program has loaded the assets already.
    if (!SpriteAtlas::Names().empty())
        return;
    Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
    SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
}

// What every manager and building does each frame: looks at the time, and at times does something.
class Worker : public Component {
public:
    void OnTick(float deltaTime) override {
        m_elapsed += deltaTime;
        if (m_elapsed >= 1)
            m_elapsed = 0;
    }

private:
    float m_elapsed = 0;
};

// Needs a Label on the same object. The number grows by 12,345 each tick, so the text is new in
// every frame.
class Counter : public Component {
public:
    void OnTick(float) override { GetComponent<Label>()->SetText(std::to_string(m_value += 12345)); }

private:
    uint64_t m_value = 1'000'000;
};

// Fills a grid of 12 columns and 25 rows: index 14 is column 2, row 1, at (-300, -825). From index
// 300 on the places repeat, so objects lie on top of each other.
SceneObject& Place(SceneObject& parent, int index, float size) {
    SceneObject& object = SceneObject::Create("object", &parent);
    object.GetRect().SetSize({size, size});
    object.GetRect().SetAnchoredPosition(
        {static_cast<float>(index % 12) * 85 - 470, static_cast<float>(index / 12 % 25) * 75 - 900});
    return object;
}

// A full board: sprites, prices, counters that run, goods that fly, and objects that only work.
void BuildBoard() {
    SceneObject& canvas = SceneObject::Create("Canvas");
    canvas.AddComponent<CanvasScaler>();
    canvas.AddComponent<Canvas>();
    std::vector<const Sprite*> sprites;
    // Large pictures are left out. At least one sprite has to remain, since the index below is
    // taken modulo their number.
    for (const std::string& name : SpriteAtlas::Names())
        if (const Sprite* sprite = SpriteAtlas::Find(name); sprite->size.x < 600 && sprite->size.y < 600)
            sprites.push_back(sprite);
    for (int i = 0; i < SPRITES; ++i) {
        SceneObject& object = Place(canvas, i, 130);
        object.AddComponent<Image>().SetSprite(sprites[static_cast<size_t>(i) % sprites.size()]);
        if (i < CHANGING)
            Tween::MoveY(object, 300, 2).SetEase(Ease::InOutQuad).SetLoop(TweenLoop::PingPong);
    }
    for (int i = 0; i < TEXTS; ++i) {
        // Taking every third place spreads the 100 texts over the whole grid.
        SceneObject& object = Place(canvas, i * 3, 160);
        object.AddComponent<Label>().SetText("Price " + std::to_string(i));
        if (i < CHANGING)
            object.AddComponent<Counter>();
    }
    // These are the 1,600 that remain of the 2,000.
    for (int i = SPRITES + TEXTS; i < OBJECTS; ++i)
        Place(canvas, i, 100).AddComponent<Worker>();
}

class Program {
public:
    Program() {
        LoadAssets();
        // BuildBoard picks its sprites from the loaded names, so the assets must be there by now.
        application.Start(&BuildBoard);
        // Ten frames pass here, so that what only the first ones have to do stays out of the
        // timing.
        for (int i = 0; i < 10; ++i)
            Step();
    }
    void Step() {
        clock->Advance(FRAME);
        application.RunFrame();
    }

    // Must stay declared before the application, whose initializer uses it.
    std::shared_ptr<ManualTimeSource> clock = std::make_shared<ManualTimeSource>(1'800'000'000);
    Application application{{"", {540, 960}, clock}};
};

// 2,000 active objects with 300 sprites and 100 texts, 20 of each changing. Must stay below 1 ms.
void Tick(benchmark::State& state) {
    Program program;
    for (auto _ : state) {
        // Goes through the steps one by one instead of calling RunFrame, so that only updating is
        // timed. The clock begins its frame first, since tweens and components go by its time.
        program.clock->Advance(FRAME);
        Clock::Current().BeginFrame();
        Tween::UpdateAll();
        Scene::Current().Update();
        Scene::Current().EndFrame();
    }
}
BENCHMARK(Tick)->Unit(benchmark::kMillisecond);

// The same with layout and drawing by the processor. Must stay below 8 ms.
void FullFrame(benchmark::State& state) {
    Program program;
    for (auto _ : state) {
        program.Step();
        program.application.DrawPicture();
    }
}
BENCHMARK(FullFrame)->Unit(benchmark::kMillisecond);

// 550 tweens at once.
void Tweens(benchmark::State& state) {
    Program program;
    // All tweens act on this one object, and the rounds don't update the scene, so they measure
    // the tweens alone.
    SceneObject& object = SceneObject::Create("object");
    for (int i = 0; i < 550; ++i)
        Tween::Scale(object, 2, 1).SetEase(Ease::OutBack).SetLoop(TweenLoop::PingPong);
    for (auto _ : state) {
        program.clock->Advance(FRAME);
        Clock::Current().BeginFrame();
        Tween::UpdateAll();
    }
}
BENCHMARK(Tweens)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace wendlow
