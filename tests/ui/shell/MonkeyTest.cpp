#include <random>

#include "core/startup/GameManager.h"
#include "engine/ui/Button.h"
#include "tests/ui/shell/ShellFixture.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {
namespace {

class MonkeyTest : public ShellFixture {
protected:
    Vec2 AnyPoint() { return {Random(0, 540), Random(0, 960)}; }
    float Random(int from, int to) { return static_cast<float>(std::uniform_int_distribution(from, to - 1)(random)); }

    void Act() {
        const float dice = Random(0, 100);
        Input& input = Input::Current();
        if (dice < 30) {
            TapAt(AnyPoint());
        } else if (dice < 55) {
            TapAnyButton();
        } else if (dice < 70) {
            input.Press(AnyPoint());
            for (int i = 0; i < 3; ++i) {
                Run();
                Input::Current().Move(AnyPoint());
            }
            Input::Current().Release(AnyPoint());
        } else if (dice < 76) {  // two fingers
            input.Press(AnyPoint(), 1);
            input.Press(AnyPoint(), 2);
            Run();
            Input::Current().Release(AnyPoint(), 2);
            Input::Current().Release(AnyPoint(), 1);
        } else if (dice < 82) {
            PressBack();
        } else if (dice < 90) {
            Views().LoadScreenByName("MoreScreen");
        } else if (dice < 94) {
            Views().UnloadActiveScreen();
        } else {
            DialogHelper::DisplayAlertDialog("Monkey", "A message", {}, dice < 97);
        }
        Run(static_cast<int>(Random(0, 4)));
        StayInTheGame();
    }
    void TapAnyButton() {
        std::vector<Button*> buttons;
        for (const auto& root : Scene::Current().GetRoots())
            for (Button* button : root->GetComponentsInChildren<Button>())
                buttons.push_back(button);
        if (buttons.empty())
            return;
        const Button& button = *buttons[static_cast<size_t>(Random(0, static_cast<int>(buttons.size())))];
        if (const Input::Reach reach = Input::Current().FindReach(button.GetObject()); reach.reachable)
            TapAt(reach.window);
    }
    // Answering the question whether to leave the game would be the right end of it, not a fault.
    static void StayInTheGame() {
        const auto* dialog = dynamic_cast<ConfirmDialog*>(Views().activeDialog());
        if (dialog && dialog->options() && dialog->options()->titleText == "Leaving already?")
            Views().CloseAllDialogs();
    }
    // As a player would who wants to see the board again.
    void ReturnToTheBoard() {
        for (int i = 0; i < 600 && !GameManager::IsReady(); ++i)
            Run();
        ASSERT_TRUE(GameManager::IsReady());
        for (int i = 0; i < 100 && (Views().activeDialog() || Views().activeScreen()); ++i) {
            PressBack();
            Settle();
        }
        ASSERT_EQ(Views().activeDialog(), nullptr);
        ASSERT_EQ(Views().activeScreen(), nullptr);
        Run(10 * 60);  // toasts and tooltips go too
        Tap(*Find("settingsButton"));
        Settle();
        ASSERT_TRUE(Views().IsActiveScreen("MoreScreen"));
        Tap(*Find("menuTab"));
        Settle();
        ASSERT_EQ(Views().activeScreen(), nullptr);
    }
    static size_t CountObjects(const SceneObject& object) {
        size_t count = 1;
        for (const auto& child : object.GetChildren())
            count += CountObjects(*child);
        return count;
    }
    static size_t CountObjects() {
        size_t count = 0;
        for (const auto& root : Scene::Current().GetRoots())
            count += CountObjects(*root);
        return count;
    }

    std::mt19937 random{20260401};
};

TEST_F(MonkeyTest, TenThousandActionsLeaveTheBoardInReach) {
    size_t objects = 0;
    for (int i = 0; i < 10'000; ++i) {
        Act();
        if (i == 3000) {  // by now everything exists that is made once and then kept
            ReturnToTheBoard();
            objects = CountObjects();
        }
    }
    ReturnToTheBoard();
    EXPECT_LE(CountObjects(), objects + objects / 10);  // the village itself goes on
}

}  // namespace
}  // namespace wendlow
