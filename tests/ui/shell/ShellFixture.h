#pragma once

#include <string>

#include "app/Game.h"
#include "engine/base/Log.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Control.h"
#include "gtest/gtest.h"
#include "platform/Platform.h"
#include "tests/platform/TemporaryFolder.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

// The whole game, started, with fingers on it.
class ShellFixture : public testing::Test {
protected:
    void SetUp() override {
        clock = std::make_shared<ManualTimeSource>(1'800'000'000);
        Start();
        if (isNewcomer)
            return;
        TutorialManager::instance().SkipAllTutorials();
        Run(3);  // until the HUD is complete
    }
    // A game that runs already ends as by a crash: nothing is saved, and nobody is told.
    void Start(Vec2 window = {540, 960}) {
        game.reset();
        game = std::make_unique<Game>(Game::Options{folder.path, window, clock});
        for (int i = 0; i < 3000 && !game->IsReady(); ++i)
            Run();
        ASSERT_TRUE(game->IsReady());
    }
    void Run(int frames = 1) {
        for (int i = 0; i < frames; ++i) {
            clock->Advance(1.0 / 60);
            game->GetApplication().RunFrame();
        }
    }
    void Settle() { Run(30); }  // until all tweens are over
    template <class Condition>
    bool RunUntil(Condition condition, int frames = 6000) {
        for (int i = 0; i < frames && !condition(); ++i)
            Run();
        return condition();
    }
    // A dialog that has just opened doesn't answer yet, and prices under the finger take a little longer.
    void Tap(const SceneObject& target) {
        const Ref<Control> control = target.GetComponent<Control>();
        RunUntil([&] { return !control || control->CanAnswer(); }, 70);
        const Input::Reach reach = Input::Current().FindReach(target);
        ASSERT_TRUE(reach.reachable) << target.GetName() << " is covered by "
                                     << (reach.coveredBy ? reach.coveredBy->GetName() : "nothing; it is hidden");
        TapAt(reach.window);
    }
    void TapAt(Vec2 window) {
        Input::Current().Press(window);
        Run();
        Input::Current().Release(window);
        Run();
    }
    void PressBack() {
        Input::Current().PressKey(Key::Back);
        Run();
        Input::Current().ReleaseKey(Key::Back);
        Run();
    }
    static SceneObject* Find(std::string_view name) {
        for (const auto& root : Scene::Current().GetRoots())
            if (SceneObject* found = root->FindDescendant(name))
                return found;
        return nullptr;
    }
    static std::string GetDialog() {
        const BaseDialog* dialog = Views().activeDialog();
        return dialog ? std::string(ClassName(*dialog)) : "none";
    }
    std::string AwaitDialog() {
        Settle();
        return GetDialog();
    }
    // A server function, for so many calls; below 0 for all.
    static void BreakDown(const std::string& function, Fault::Kind kind = Fault::Kind::Fail, int times = -1) {
        Fault fault;
        fault.kind = kind;
        fault.times = times;
        Platform::Current().dispatcher.SetFault("backend/" + function, fault);
    }
    static ViewManager& Views() { return ViewManager::instance(); }

    bool isNewcomer = false;  // set before the start: the tutorials begin
    TemporaryFolder folder;
    std::shared_ptr<ManualTimeSource> clock;
    std::unique_ptr<Game> game;
};

}  // namespace wendlow
