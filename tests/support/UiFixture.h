#pragma once

#include <fstream>
#include <sstream>
#include <string>

#include "BuildPaths.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Stage.h"
#include "engine/views/ViewLibrary.h"
#include "tests/support/SceneFixture.h"

namespace wendlow {

// A scene with a canvas of 1080 x 1920, fingers, and the pictures, fonts and views of the game.
class UiFixture : public SceneFixture {
protected:
    static void SetUpTestSuite() {
        static const bool loaded = [] {
            Font::SetFolder(WENDLOW_BUILD_DIR "/assets/fonts");
            SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
            return true;
        }();
        (void)loaded;
    }

    void SetUp() override {
        Display::SetWindow({1080, 1920});
        canvas = &SceneObject::Create("Canvas");
        canvas->AddComponent<CanvasScaler>();
        canvas->AddComponent<Canvas>();
    }
    void TearDown() override { ViewLibrary::Clear(); }

    static std::string ReadFile(const std::string& file) {
        std::ostringstream text;
        text << std::ifstream(file).rdbuf();
        return text.str();
    }
    // The theme and the pieces of which all views are made.
    static void AddSharedViews() {
        const std::string views = WENDLOW_SOURCE_DIR "/content/views";
        ViewLibrary::AddSource("theme", ReadFile(views + "/theme.xml"));
        ViewLibrary::AddFolder(views + "/common");
    }

    // Whole frames, drawing included.
    void Run(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            time->Advance(1.0 / 60);
            clock.BeginFrame();
            input.BeginFrame();
            scene.Update();
            stage.Draw(list);
            scene.EndFrame();
        }
    }
    void Tap(const SceneObject& target) {
        const Input::Reach reach = input.FindReach(target);
        ASSERT_TRUE(reach.reachable) << target.GetName() << " is covered by "
                                     << (reach.coveredBy ? reach.coveredBy->GetName() : "nothing; it is hidden");
        input.Press(reach.window);
        input.Release(reach.window);
    }
    void Drag(Vec2 from, Vec2 to, int frames = 10) {
        input.Press(from);
        for (int i = 1; i <= frames; ++i) {
            Run();
            input.Move(Lerp(from, to, static_cast<float>(i) / static_cast<float>(frames)));
        }
        input.Release(to);
    }
    // Below the build folder.
    void Shoot(const std::string& file) {
        const Vec2 size = Display::GetWindow();
        const auto renderer = Renderer::CreateSoftware(static_cast<int>(size.x), static_cast<int>(size.y));
        stage.Draw(list);
        renderer->Draw(list);
        EXPECT_TRUE(renderer->SaveScreenshot(WENDLOW_BUILD_DIR "/" + file));
    }

    Stage stage;
    Input input;
    DrawList list;
    SceneObject* canvas = nullptr;
};

}  // namespace wendlow
