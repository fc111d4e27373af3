/*
 * Draws lists of images, texts, solids, clips and masks, then looks at single pixels or compares
 * whole pictures. The suite writes three made-up sprites to a page once; each test gets a software
 * renderer, a laid-out text and a list begun on opaque black. A test fills the list, hands it to
 * Draw and reads the result through At or Picture. The software renderer is also measured against
 * a fresh one, against one without patience and against the graphics card, and FillWithEverything
 * is the common scene for two of these comparisons.
 */
#include "engine/graphics/Renderer.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "BuildPaths.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/GpuRenderer.h"
#include "engine/graphics/SoftwareRenderer.h"
#include "engine/graphics/SpriteAtlas.h"
#include "tests/engine/graphics/TestPage.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/Allocations.h"
#include "tests/support/Pictures.h"

namespace wendlow {

namespace {

// Pixels have alpha in the highest byte, then red, green and blue. The list takes its colours as
// red, green, blue, alpha instead, so {255, 0, 0, 255} is expected to come out as RED.
constexpr uint32_t RED = 0xFFFF0000, GREEN = 0xFF00FF00, BLUE = 0xFF0000FF, BLACK = 0xFF000000, WHITE = 0xFFFFFFFF;
constexpr Vec2 SIZE{200, 160};

class RendererTest : public testing::Test {
protected:
    // Runs once before the first test. The sprites stay in the static atlas after this function
    // returns, although the folder that held their page is a local object.
    static void SetUpTestSuite() {
        Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
        const TemporaryFolder folder;
        TestPage page;
        // Left half red, right half green, four blue rows at the top.
        Bitmap halves = Plain(16, 16, RED);
        for (int y = 0; y < 16; ++y)
            std::fill_n(halves.Row(y) + 8, 8, GREEN);
        // Rows lie one behind the other in memory, so 64 pixels from the start of row 0 are four
        // whole rows of 16.
        std::fill_n(halves.Row(0), 64, BLUE);
        page.Add("RendererTest_Halves", halves);
        // A white frame of 4 pixels around green.
        Bitmap frame = Plain(24, 24, WHITE);
        for (int y = 4; y < 20; ++y)
            std::fill_n(frame.Row(y) + 4, 16, GREEN);
        page.Add("RendererTest_Frame", frame, {4, 4, 4, 4});
        Bitmap disc(64, 64);
        for (int y = 0; y < 64; ++y)
            for (int x = 0; x < 64; ++x) {
                // The middle of 64 pixels lies at 31.5. Clamping to 0..1 gives an edge one pixel
                // wide: at a distance of 30.5 inside is 0.5 and alpha becomes 127, below 30 the
                // disc is opaque and beyond 31 it is clear.
                const float inside = 31 - std::hypot(static_cast<float>(x) - 31.5f, static_cast<float>(y) - 31.5f);
                const auto alpha = static_cast<uint32_t>(std::clamp(inside, 0.f, 1.f) * 255);
                // The colour is multiplied by its alpha first, because bitmaps are handed to the
                // page in that form.
                disc.Row(y)[x] = Premultiply(alpha << 24 | 0x00FFC040u);
            }
        page.Add("RendererTest_Disc", disc);
        SpriteAtlas::AddPage(page.Write(folder.path / "renderer.page"));
    }

    void SetUp() override {
        m_halves = SpriteAtlas::Get("RendererTest_Halves");
        m_frame = SpriteAtlas::Get("RendererTest_Frame");
        m_disc = SpriteAtlas::Get("RendererTest_Disc");
        m_text.Update("Ink <color=#FF4040>red</color> 12", {.size = 30, .outline = 3}, {160, 40});
        m_list.Begin(SIZE, {0, 0, 0, 255});
    }

    // y from the bottom, as everywhere outside the renderers.
    uint32_t At(int x, int y) {
        // Row 0 of a bitmap is the top one, so At(x, 0) reads row 159 of a picture 160 high.
        const Bitmap& picture = m_renderer->Picture();
        return picture.Row(picture.height - 1 - y)[x];
    }

    // Begins the list anew and puts the different kinds of drawing into it. Only the turned image,
    // the turned solid and the first text depend on time, so two calls with the same time give the
    // same list.
    void FillWithEverything(DrawList& list, float time) {
        const float turn = time * 0.3f, c = std::cos(turn), s = std::sin(turn);
        ImageStyle sliced, radial, half;
        sliced.sliced = true;
        radial.fill = ImageFill::Radial;
        radial.amount = 0.65f;
        half.fill = ImageFill::Horizontal;
        half.amount = 0.4f;
        half.grayscale = true;
        list.Begin(SIZE, {60, 90, 160, 255});
        list.Image({}, {4, 4, 90, 50}, m_frame, sliced);
        list.Image({}, {100, 4, 48, 48}, m_disc, radial);
        list.Image({}, {150, 4, 48, 48}, m_disc, half);
        // A matrix holds the images of the x and y axes and then the shift: x' = c * x - s * y +
        // 40 and y' = s * x + c * y + 80. The rectangle lies around the origin, so the picture
        // turns about its own middle.
        list.Image({c, s, -s, c, 40, 80}, {-16, -16, 32, 32}, m_halves);
        list.Image({-1, 0, 0, 1, 110, 60}, {0, 0, 32, 32}, m_halves);
        list.Solid({c, s, -s, c, 140, 76}, {-14, -14, 28, 28}, {240, 110, 80, 255});
        // The solid overlaps the mask only for x from 160 to 180 and y from 60 to 92, so a disc
        // with its right part cut off remains.
        list.PushMask({}, {160, 60, 32, 32}, m_disc, false);
        list.Solid({}, {150, 50, 30, 60}, {250, 240, 100, 255});
        list.PopClip();
        // The clip starts 4 above the lower edge of the text's box and ends 10 below its upper
        // edge.
        list.PushClip({}, {10, 104, 150, 26});
        list.Text({}, {20 + time, 100}, m_text);
        list.PopClip();
        list.PushAlpha(0.5f);
        // This matrix turns the text by about 12.5 degrees and shrinks it to 0.92 of its size, so
        // the glyphs don't fall on whole pixels.
        list.Text({0.9f, 0.2f, -0.2f, 0.9f, 30, 110}, {}, m_text);
        list.PopAlpha();
        StripVertex strip[14];
        // Odd vertices lie 8 higher than even ones, which makes a band that sinks slightly to the
        // right while its colour goes from red towards yellow.
        for (size_t i = 0; i < std::size(strip); ++i) {
            const auto share = static_cast<float>(i) / std::size(strip);
            strip[i] = {{10 + 190 * share, 150 - 10 * share + 8 * (i % 2)}, {}, {255, uint8_t(255 * share), 0, 255}};
        }
        list.Strip({}, strip, nullptr);
    }

    // Made anew for each test, as the fixture is, so what one test painted can't help or disturb
    // the next.
    std::unique_ptr<Renderer> m_renderer = Renderer::CreateSoftware(static_cast<int>(SIZE.x), static_cast<int>(SIZE.y));
    DrawList m_list;
    TextLayout m_text;
    const Sprite* m_halves;
    const Sprite* m_frame;
    const Sprite* m_disc;
};

}  // namespace

TEST_F(RendererTest, ImagesLandWhereTheyShould) {
    ImageStyle half, top, right, quarter, ring;
    half.fill = ImageFill::Horizontal;
    half.amount = 0.25f;
    right = half;
    right.reversed = true;
    top.fill = ImageFill::Vertical;
    top.amount = 0.5f;
    quarter.fill = ImageFill::Radial;
    quarter.amount = 0.25f;
    ring = quarter;
    ring.reversed = true;
    // The colours expected near the four corners. Fills follow the picture's own axes and not the
    // screen: mirrored, a quarter filled from the left appears on the right and still shows the
    // red half.
    const struct {
        const char* what;
        Matrix world;
        ImageStyle style;
        uint32_t lowerLeft, lowerRight, upperLeft, upperRight;
    } cases[] = {
        {"plain", {}, {}, RED, GREEN, BLUE, BLUE},
        {"mirrored", {-1, 0, 0, 1, 32, 0}, {}, GREEN, RED, BLUE, BLUE},
        {"upside down", {1, 0, 0, -1, 0, 32}, {}, BLUE, BLUE, RED, GREEN},
        {"turned left", {0, 1, -1, 0, 32, 0}, {}, BLUE, RED, BLUE, GREEN},
        {"from the left", {}, half, RED, BLACK, BLUE, BLACK},
        {"from the right", {}, right, BLACK, GREEN, BLACK, BLUE},
        {"mirrored from the left", {-1, 0, 0, 1, 32, 0}, half, BLACK, RED, BLACK, BLUE},
        {"from below", {}, top, RED, GREEN, BLACK, BLACK},
        {"clockwise", {}, quarter, BLACK, BLACK, BLACK, BLUE},
        {"counter-clockwise", {}, ring, BLACK, BLACK, BLUE, BLACK},
        {"mirrored clockwise", {-1, 0, 0, 1, 32, 0}, quarter, BLACK, BLACK, BLUE, BLACK},
    };
    for (const auto& test : cases) {
        m_list.Begin(SIZE, {0, 0, 0, 255});
        // The view moves the picture to x from 40 to 72 and y from 20 to 52. The points at 41, 70,
        // 21 and 51 lie just inside, 38 and 73 just outside. Doubled in size, the blue rows reach
        // down to 44.
        m_list.SetView({1, 0, 0, 1, 40, 20});
        m_list.Image(test.world, {0, 0, 32, 32}, m_halves, test.style);
        m_renderer->Draw(m_list);
        EXPECT_EQ(At(41, 21), test.lowerLeft) << test.what;
        EXPECT_EQ(At(70, 21), test.lowerRight) << test.what;
        EXPECT_EQ(At(41, 51), test.upperLeft) << test.what;
        EXPECT_EQ(At(70, 51), test.upperRight) << test.what;
        EXPECT_EQ(At(38, 30), BLACK) << test.what;
        EXPECT_EQ(At(73, 30), BLACK) << test.what;
    }
}

TEST_F(RendererTest, ANineSliceKeepsItsFrameWithoutSeams) {
    ImageStyle sliced;
    sliced.sliced = true;
    // The smallest side is 24, the size of the sprite itself. The last size reaches far beyond the
    // picture, so its upper frame is never seen and only rows below 160 are looked at.
    for (const Vec2 size : {Vec2{100, 60}, Vec2{101, 24}, Vec2{24, 99}, Vec2{24, 9000}}) {
        m_list.Begin(SIZE, {0, 0, 0, 255});
        m_list.Image({}, {10, 10, size.x, size.y}, m_frame, sliced);
        m_renderer->Draw(m_list);
        const int right = 10 + static_cast<int>(size.x), top = 10 + static_cast<int>(size.y);
        for (int y = 10; y < std::min(top, static_cast<int>(SIZE.y)); ++y)
            for (int x = 10; x < right; ++x) {
                // The frame must stay 4 pixels wide at each size. Exact colours leave no room for
                // a blended pixel where two slices meet.
                const bool isFrame = x < 14 || y < 14 || x >= right - 4 || y >= top - 4;
                ASSERT_EQ(At(x, y), isFrame ? WHITE : GREEN) << x << ", " << y;
            }
    }
}

TEST_F(RendererTest, ClipsMasksAndGroupsShapeWhatFollowsThem) {
    m_list.PushClip({}, {0, 0, 50, 160});
    m_list.PushAlpha(0.5f);
    // Clips add up: with the outer one only x from 20 to 50 and y from 0 to 20 remain. That is why
    // the point at 60, 10 stays black although the inner clip alone would contain it.
    m_list.PushClip({}, {20, 0, 100, 20});
    m_list.Solid({}, {0, 0, 200, 160}, {255, 255, 255, 255});
    m_list.PopClip();
    m_list.PopAlpha();
    m_list.PopClip();
    m_list.PushMask({}, {100, 60, 64, 64}, m_disc, false);
    m_list.Solid({}, {0, 0, 200, 160}, {0, 0, 255, 255});
    m_list.PopClip();
    // Lies outside the clips and the mask, so it appears in full red only if the pops have undone
    // them and the alpha.
    m_list.Solid({}, {190, 150, 10, 10}, {255, 0, 0, 255});
    m_renderer->Draw(m_list);
    EXPECT_EQ(At(10, 10), BLACK);
    // Half of white over black is 127.5, which is expected as 128, or 0x80.
    EXPECT_EQ(At(30, 10), 0xFF808080);
    EXPECT_EQ(At(30, 30), BLACK);
    EXPECT_EQ(At(60, 10), BLACK);
    EXPECT_EQ(At(132, 92), BLUE);
    EXPECT_EQ(At(102, 62), BLACK);
    EXPECT_EQ(At(195, 155), RED);
}

TEST_F(RendererTest, PaintingOnlyChangesGivesTheWholePicture) {
    // A fixed seed gives the same moves in each run.
    std::mt19937 random(3);
    std::vector<Vec2> places(12);
    for (int frame = 0; frame < 60; ++frame) {
        // One of the twelve discs moves per frame. Places run from -20 to 199.9 and 159.9, so
        // discs of 24 also hang over the edges.
        places[random() % places.size()] = {static_cast<float>(random() % 2200) / 10 - 20,
                                            static_cast<float>(random() % 1800) / 10 - 20};
        // The division is one of whole numbers: the scene changes every tenth frame, and in
        // between only a disc moves.
        FillWithEverything(m_list, static_cast<float>(frame / 10));
        for (const Vec2 place : places)
            m_list.Image({1, 0, 0, 1, place.x, place.y}, {0, 0, 24, 24}, m_disc);
        m_renderer->Draw(m_list);
        // A new renderer has nothing to build on and must paint everything, which makes its
        // picture the measure for the one that lives through all the frames.
        const auto fresh = Renderer::CreateSoftware(static_cast<int>(SIZE.x), static_cast<int>(SIZE.y));
        fresh->Draw(m_list);
        ASSERT_EQ(m_renderer->Picture().pixels, fresh->Picture().pixels) << frame;
    }
    // Frame 59 was drawn with time 5 too, so sizes and glyphs are already known. The first Draw
    // below removes the twelve discs, the second has nothing to change, and neither may allocate.
    const Allocations allocations;
    FillWithEverything(m_list, 5);
    m_renderer->Draw(m_list);
    FillWithEverything(m_list, 5);
    m_renderer->Draw(m_list);
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(RendererTest, ImpatienceOnlyPostponesPictures) {
    constexpr int WIDTH = 300, HEIGHT = 900;
    SoftwareRenderer patient(WIDTH, HEIGHT), impatient(WIDTH, HEIGHT, 0);
    const auto draw = [&](float width) {
        m_list.Begin({WIDTH, HEIGHT}, {0, 0, 0, 255});
        // Widths run from 30 to 49 in the first call and from 60 to 79 in the second, so the
        // second call needs twenty sizes that neither renderer has had before.
        for (int i = 0; i < 20; ++i)
            m_list.Image({}, {10, static_cast<float>(i) * 45, width + static_cast<float>(i), 40}, m_disc);
        patient.Draw(m_list);
        impatient.Draw(m_list);
    };
    draw(30);
    EXPECT_EQ(impatient.Picture().pixels, patient.Picture().pixels) << "the first one comes whole";
    draw(60);
    EXPECT_NE(impatient.Picture().pixels, patient.Picture().pixels);
    EXPECT_FALSE(impatient.IsWhole());
    // The list isn't filled again. Drawing the same one is enough to let the postponed pictures
    // catch up, and the Draw after that has nothing left to paint.
    for (int frame = 0; frame < 2; ++frame)
        impatient.Draw(m_list);
    EXPECT_TRUE(impatient.IsWhole());
    EXPECT_EQ(impatient.Picture().pixels, patient.Picture().pixels);
    impatient.Draw(m_list);
    EXPECT_TRUE(impatient.Painted().empty());
}

TEST_F(RendererTest, BrokenPlacesAreHarmless) {
    const float nan = std::nanf(""), endless = INFINITY;
    // Each value is used as a scale, as a shear, as a shift and in all four places at once. The
    // last makes a matrix without an inverse, as does a scale of 0. No pixel is checked: the test
    // passes if each Draw returns.
    for (const float value : {nan, endless, -endless, 1e30f, 1e-30f, 0.f}) {
        for (const Matrix& world : {Matrix{value, 0, 0, 1, 0, 0}, Matrix{1, value, 0, 1, 0, 0},
                                    Matrix{1, 0, 0, 1, value, 5}, Matrix{value, value, value, value, 50, 50}}) {
            m_list.Begin(SIZE, {0, 0, 0, 255});
            m_list.PushClip(world, {0, 0, 150, 150});
            m_list.PopClip();
            m_list.PushMask(world, {0, 0, 150, 150}, m_disc);
            m_list.Solid({}, {0, 0, 100, 100}, {255, 255, 255, 255});
            m_list.PopClip();
            m_list.Image(world, {0, 0, 50, 50}, m_frame, {.sliced = true, .fill = ImageFill::Radial, .amount = 0.3f});
            m_list.Text(world, {}, m_text);
            m_list.Solid(world, {0, 0, 50, 50}, {255, 255, 255, 100});
            m_renderer->Draw(m_list);
        }
    }
}

// In a process of its own: drivers keep memory until the end, and must not take the other tests down with them.
TEST_F(RendererTest, TheGraphicsCardShowsTheSame) {
    // Differs from the 0 and 1 that stand for the result of the comparison.
    constexpr int NO_DRIVER = 3;
    // Runs in the child process and ends it on each path. std::_Exit skips destructors and exit
    // handlers, so nothing of the driver is torn down.
    const auto compare = [&] {
        SDL_VideoInit("offscreen");
        SDL_Window* window =
            SDL_CreateWindow("", 0, 0, static_cast<int>(SIZE.x), static_cast<int>(SIZE.y), SDL_WINDOW_OPENGL);
        const auto card = window ? GpuRenderer::Create(window) : nullptr;
        if (!card) {
            std::_Exit(NO_DRIVER);
        }
        double worst = 0;
        // Time 4.5 puts the first text between two pixels, at x = 24.5.
        for (const float time : {0.f, 3.f, 4.5f}) {
            FillWithEverything(m_list, time);
            m_renderer->Draw(m_list);
            card->Draw(m_list);
            worst = std::max(worst, Difference(card->Picture(), m_renderer->Picture()));
        }
        card->SaveScreenshot(WENDLOW_BUILD_DIR "/card.png");
        m_renderer->SaveScreenshot(WENDLOW_BUILD_DIR "/processor.png");
        std::fprintf(stderr, "Share of different pixels: %g\n", worst);
        // Fewer than 64 of the 32000 pixels may differ, in the worst of the three pictures.
        std::_Exit(worst < 0.002 ? 0 : 1);
    };
    // The fast style goes on straight from the fork, so the child has the sprites, the text and
    // the renderer of this test.
    GTEST_FLAG_SET(death_test_style, "fast");
    bool hasDriver = true;
    // Called in the parent with the child's status, which is how hasDriver gets out of the other
    // process. A lack of drivers counts as fine here and turns into a skip below.
    const auto isFine = [&](int status) {
        hasDriver = !testing::ExitedWithCode(NO_DRIVER)(status);
        return !hasDriver || testing::ExitedWithCode(0)(status);
    };
    EXPECT_EXIT(compare(), isFine, "");
    if (!hasDriver)
        GTEST_SKIP() << "this machine has no graphics driver";
}

}  // namespace wendlow
