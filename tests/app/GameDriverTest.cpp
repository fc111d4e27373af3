#include "app/GameDriver.h"

#include <gtest/gtest.h>

#include "app/SceneReport.h"
#include "engine/app/StateValues.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "tests/platform/TemporaryFolder.h"
#include "ui/shell/CanvasPanel.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/DialogPanel.h"
#include "ui/shell/TextInputDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

class GameDriverTest : public testing::Test {
protected:
    void SetUp() override { BuildScene(); }

    // A screen with a list that is longer than its view, on top of whatever the game shows.
    void BuildScene() {
        SceneObject& canvas = SceneObject::Create("TestScreen");
        canvas.AddComponent<CanvasScaler>();
        canvas.AddComponent<Canvas>().SetSortingLayer("UI - Dialog");
        canvas.AddComponent<TouchArea>();
        SceneObject& list = SceneObject::Create("list", &canvas);
        list.GetRect().SetSize({1000, 1000});
        SceneObject& content = SceneObject::Create("content", &list);
        content.GetRect().SetAnchors({0, 1}, {1, 1});
        content.GetRect().SetPivot({0.5f, 1});
        content.GetRect().SetSize({1000, 4000});
        list.AddComponent<TouchArea>();
        list.AddComponent<ScrollView>().SetContent(&content);
        for (int i = 0; i < 10; ++i)
            AddRow(content, i);
    }
    void AddRow(SceneObject& content, int index) {
        SceneObject& row = SceneObject::Create("row" + std::to_string(index), &content);
        row.GetRect().SetAnchors({0.5f, 1}, {0.5f, 1});
        row.GetRect().SetSize({900, 300});
        row.GetRect().SetAnchoredPosition({0, -200.f - 400.f * static_cast<float>(index)});
        SceneObject& button = SceneObject::Create("buyButton", &row);
        button.AddComponent<Image>();
        button.AddComponent<Button>().onClick.Add([this, index] { bought += std::to_string(index); });
        SceneObject& label = SceneObject::Create("price", &row);
        label.AddComponent<Label>().SetText("Price " + std::to_string(index));
    }
    std::string Ask(std::string_view line) {
        const GameDriver::Answer answer = driver.Execute(line);
        return (answer.ok ? "ok " : "error: ") + answer.text;
    }

    TemporaryFolder folder;
    GameDriver driver{{folder.path}};
    std::string bought;
};

TEST_F(GameDriverTest, TapsWhatAPlayerCouldTap) {
    EXPECT_EQ(Ask("tap TestScreen/row0/buyButton"), "ok ");
    EXPECT_EQ(Ask("tap row8/buyButton"), "ok ") << "it must scroll there";
    EXPECT_EQ(bought, "08");
    EXPECT_EQ(Ask("tap row8/sellButton"), "error: there is no row8/sellButton");

    SceneObject& row = *SceneReport::Find("TestScreen/row8");
    row.FindChild("buyButton")->GetComponent<Button>()->SetInteractable(false);
    EXPECT_EQ(Ask("tap row8/buyButton"), "error: TestScreen/list/content/row8/buyButton is disabled");
    row.FindChild("buyButton")->GetComponent<Button>()->SetInteractable(true);
    SceneObject& lid = SceneObject::Create("lid", &row);
    lid.GetRect().SetSize({900, 300});
    lid.AddComponent<Image>();
    EXPECT_EQ(Ask("tap row8/buyButton"),
              "error: TestScreen/list/content/row8/buyButton is covered by TestScreen/list/content/row8/lid");
    row.SetActive(false);
    EXPECT_EQ(Ask("tap row8/buyButton"), "error: TestScreen/list/content/row8/buyButton is hidden");
    EXPECT_EQ(bought, "08");
}

TEST_F(GameDriverTest, ReportsTextsThatAreSeen) {
    EXPECT_EQ(Ask("run 0.1"), "ok ");
    const std::string texts = Ask("texts");
    EXPECT_NE(texts.find("TestScreen/list/content/row0/price: Price 0"), texts.npos) << texts;
    EXPECT_EQ(texts.find("Price 9"), texts.npos) << texts;
    EXPECT_EQ(texts.find("Price 0 (too long)"), texts.npos) << texts;
    SceneReport::Find("TestScreen/list/content/row0/price")->GetRect().SetSize({20, 20});
    EXPECT_NE(Ask("texts").find("Price 0 (too long)"), texts.npos);
    EXPECT_EQ(Ask("drag 270 600 270 300"), "ok ");
    EXPECT_LT(SceneReport::Find("TestScreen/list")->GetComponent<ScrollView>()->GetVerticalPosition(), 0.9f);
}

TEST_F(GameDriverTest, TimePassesAsAsked) {
    const double start = driver.GetClock().GetUtcSeconds();
    const uint64_t frame = Clock::Current().GetFrame();
    EXPECT_EQ(Ask("run 2"), "ok ");
    EXPECT_EQ(Clock::Current().GetFrame(), frame + 120);
    std::vector<bool> pauses;
    const Connection connection =
        driver.GetGame().GetApplication().pauseEvent.Subscribe([&](bool paused) { pauses.push_back(paused); });
    EXPECT_EQ(Ask("away 3600"), "ok ");
    EXPECT_EQ(pauses, (std::vector{true, false}));
    EXPECT_NEAR(driver.GetClock().GetUtcSeconds(), start + 3602, 0.1);
    EXPECT_LT(Clock::Current().GetFrame(), frame + 240);
    EXPECT_EQ(Ask("run -1"), "error: time only goes forwards");
}

TEST_F(GameDriverTest, RestartLetsTheGameFinishItsLastWork) {
    Application& application = driver.GetGame().GetApplication();
    std::shared_ptr<const void> save;
    int framesAfterQuit = 0;
    const Connection quit = application.quitEvent.Subscribe([&] { save = application.StayAwake(); });
    const Connection frame = application.frameEvent.Subscribe([&] {
        if (save && ++framesAfterQuit == 10)
            save.reset();
    });
    EXPECT_EQ(Ask("restart 100"), "ok ");
    EXPECT_EQ(framesAfterQuit, 10);
    EXPECT_EQ(Ask("tree TestScreen"), "error: there is no TestScreen");
    EXPECT_EQ(Ask("ready"), "ok ");
}

TEST_F(GameDriverTest, ReadsValuesAndTheLog) {
    StateValues::Add("test",
                     [](std::string_view name) { return name == "two words" ? std::optional(2.5) : std::nullopt; });
    EXPECT_EQ(Ask("value test two words"), "ok 2.5");
    EXPECT_EQ(Ask("value test nothing"), "error: there is no test \"nothing\"");
    EXPECT_TRUE(Ask("value tset nothing").starts_with("error: there is no kind \"tset\"; known are:"));
    Ask("log");
    Log::Warning("Careful.");
    Log::Info("Fine.");
    EXPECT_EQ(Ask("log"), "ok warning: Careful.");
    EXPECT_EQ(Ask("log"), "ok ");
}

TEST(ScreenKeyboardTest, TheFieldThatIsFilledRisesAboveIt) {
    const TemporaryFolder folder;
    GameDriver driver({.dataFolder = folder.path, .hasScreenKeyboard = true});
    ASSERT_TRUE(driver.Execute("ready").ok && driver.Execute("skip-tutorials").ok);
    auto options = std::make_shared<TextInputDialog::Options>();
    DialogHelper::DisplayTextInputDialog(options);
    driver.Execute("run 1");
    SceneObject& field = *SceneReport::Find("TextInputDialog/inputField");
    const auto getBottom = [&field] { return field.GetRect().GetWorldBounds().y; };
    const float before = getBottom();
    ASSERT_EQ(driver.Execute("tap TextInputDialog/inputField").text, "");
    driver.Execute("run 0.1");
    const RectTransform& canvas = ViewManager::instance().canvasPanel()->GetRect();
    EXPECT_GE(getBottom(), canvas.LocalToWorld({0, canvas.GetLocalRect().y + DialogPanel::KEYBOARD_HEIGHT}).y);
    Input::Current().Select(nullptr);
    driver.Execute("run 0.1");
    EXPECT_EQ(getBottom(), before);
}

}  // namespace
}  // namespace wendlow
