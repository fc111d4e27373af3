/*
 * Measures drawing a crowded board with the software renderer, without scenes or components. Each
 * round writes the whole picture into a draw list and hands it to the renderer. The frame number
 * drives what changes, so the three cases differ just in whether things move and whether the view
 * scrolls. Sprites and text layouts live in the board and are used again from frame to frame.
 */
#include <benchmark/benchmark.h>

#include <cmath>
#include <string>
#include <vector>

#include "BuildPaths.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteAtlas.h"

namespace wendlow {

namespace {

constexpr int OBJECTS = 2000;
constexpr int SPRITES = 300;
constexpr int TEXTS = 100;
constexpr int MOVING = 20;

// A late game's board: a backdrop, terraces full of buildings, goods and workers, and a price on every button. The
// objects beyond the visible ones stand above the picture, as most of a tall board does.
class Board {
public:
    Board() {
        if (SpriteAtlas::Names().empty()) {
            SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
            Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
        }
        for (const std::string& name : SpriteAtlas::Names())
            if (const Sprite* sprite = SpriteAtlas::Find(name); sprite->size.x < 600 && sprite->size.y < 600)
                m_sprites.push_back(sprite);
        m_backdrop = SpriteAtlas::Get("Sky_Noon");
        m_button = SpriteAtlas::Get("ButtonGreen");
        // One layout for each button is kept between frames; 80 of the 100 get the same text every
        // time.
        m_texts.resize(TEXTS);
        m_style.size = 30;
        m_style.outline = 3;
        m_style.horizontal = HorizontalAlign::Center;
        m_style.vertical = VerticalAlign::Middle;
        m_style.wrap = false;
    }

    void Fill(DrawList& list, Vec2 pixels, int frame, float scroll) {
        list.Begin(pixels, {143, 211, 232, 255});
        // The board is 1,080 units wide: at 540 pixels the scale is 0.5, and the backdrop's 1,920
        // units become 960 pixels.
        const float scale = pixels.x / 1080;
        list.SetView({scale, 0, 0, scale, 0, 0});
        list.Image({}, {0, 0, 1080, 1920}, m_backdrop);
        // Only what follows scrolls, while the backdrop stays put. At half scale a scroll of 30
        // shifts the view by 15 pixels.
        list.SetView({scale, 0, 0, scale, 0, -scroll * scale});
        // Without the backdrop and the buttons.
        constexpr int VISIBLE = SPRITES - TEXTS - 1;
        for (int i = 0; i < OBJECTS; ++i) {
            const bool isVisible = i < VISIBLE;
            const float column = static_cast<float>(i % 12), row = static_cast<float>(i / 12);
            // Object 14 stands in column 2, row 1, at (180, 112). Object 200 is in row 16 and gets
            // a y of 5,216, far outside the picture's 1,920 units.
            Matrix world{1, 0, 0, 1, column * 90, isVisible ? row * 112 : 4000 + row * 76};
            if (i < MOVING)
                world.ty += std::sin(static_cast<float>(frame) * 0.1f + column) * 30;
            list.Image(world, {0, 0, 130, 130}, m_sprites[static_cast<size_t>(i) % m_sprites.size()]);
        }
        ImageStyle sliced;
        sliced.sliced = true;
        for (int i = 0; i < TEXTS; ++i) {
            const Matrix world{1, 0, 0, 1, static_cast<float>(i % 5) * 216 + 8, static_cast<float>(i / 5) * 96};
            const Rect box{0, 0, 200, 84};
            list.Image(world, box, m_button, sliced);
            TextLayout& text = m_texts[static_cast<size_t>(i)];
            // Label 3 reads 77 in frame 2. From label 20 on the number doesn't depend on the
            // frame.
            m_label = std::to_string(i < MOVING ? frame * 37 + i : i * 1234);
            text.Update(m_label, m_style, box.Size());
            list.Text(world, {}, text);
        }
    }

private:
    std::vector<const Sprite*> m_sprites;
    const Sprite* m_backdrop;
    const Sprite* m_button;
    std::vector<TextLayout> m_texts;
    TextStyle m_style;
    std::string m_label;
};

enum class Moment { Quiet, TwentyMoving, Scrolling };

void DrawBoard(benchmark::State& state, Moment moment) {
    Board board;
    DrawList list;
    const auto renderer = Renderer::CreateSoftware(540, 960);
    int frame = 0;
    const auto draw = [&] {
        // Runs from 0 to 597 in steps of 3, then starts over.
        const float scroll = moment == Moment::Scrolling ? static_cast<float>(frame % 200) * 3 : 0;
        // A constant frame number keeps even the first 20 sprites and labels still.
        board.Fill(list, renderer->Size(), moment == Moment::Quiet ? 0 : frame, scroll);
        renderer->Draw(list);
        ++frame;
    };
    // Draws one whole run of the scroll before the timing, which then starts again at 0.
    for (int i = 0; i < 200; ++i)
        draw();
    for (auto _ : state)
        draw();
}

}  // namespace

BENCHMARK_CAPTURE(DrawBoard, Quiet, Moment::Quiet)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawBoard, TwentyMoving, Moment::TwentyMoving)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(DrawBoard, Scrolling, Moment::Scrolling)->Unit(benchmark::kMillisecond);

}  // namespace wendlow
