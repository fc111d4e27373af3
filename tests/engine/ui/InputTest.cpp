/*
 * Plays touches, keys and wheel turns into views built on a test canvas and checks what they
 * answer, from plain hit testing up to buttons, toggles, text fields, sliders and scrolling. The
 * cases about widgets build their view from XML through Show, which runs two frames before handing
 * it out, then act through the input object and read the widget. Some expectations follow an
 * action directly and others follow Run, and that difference is part of what is tested: a press or
 * a change of value counts at once, while glides and easing need frames.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "tests/support/UiFixture.h"

namespace wendlow {
namespace {

// Writes down the pointer events it gets, in order, as one string of words that each end in a
// space, so that a whole gesture can be compared in one expectation.
class Recorder : public Component,
                 public IPointerDownHandler,
                 public IPointerUpHandler,
                 public IPointerExitHandler,
                 public IPointerClickHandler {
public:
    std::string heard;
    void OnPointerDown(PointerEvent&) override { heard += "down "; }
    void OnPointerUp(PointerEvent&) override { heard += "up "; }
    void OnPointerExit(PointerEvent&) override { heard += "exit "; }
    void OnPointerClick(PointerEvent&) override { heard += "click "; }
};

class InputTest : public UiFixture {
protected:
    // The place is in world coordinates even under a parent, because the centre is set as a world
    // position. {450, 450, 200, 200} spans 450 to 650 both ways, with its centre at 550.
    SceneObject& AddPicture(const char* name, Rect place, SceneObject* parent = nullptr) {
        SceneObject& object = SceneObject::Create(name, parent ? parent : canvas);
        object.AddComponent<Image>();
        object.GetRect().SetSize(place.Size());
        object.GetRect().SetWorldPosition(place.Center());
        return object;
    }
    // An empty string stands for no hit, so pictures need a name to be told apart from nothing.
    std::string HitAt(Vec2 point) {
        const SceneObject* hit = stage.HitTest(point);
        return hit ? hit->GetName() : "";
    }
    // The XML must contain a T, at its root or below, since the result of the search is
    // dereferenced unchecked.
    template <class T>
    T& Show(const std::string& xml) {
        AddSharedViews();
        ViewLibrary::AddSource("Case", xml);
        T& view = *ViewLibrary::Create("Case", canvas)->GetComponentInChildren<T>();
        Run(2);
        return view;
    }
};

TEST_F(InputTest, HitsWhatTheEyeSees) {
    SceneObject& low = AddPicture("low", {0, 0, 400, 400});
    SceneObject& high = AddPicture("high", {100, 100, 400, 400});
    AddPicture("part", {450, 450, 200, 200}, &high);
    EXPECT_EQ(HitAt({150, 150}), "high");
    EXPECT_EQ(HitAt({600, 600}), "part");

    // The mask cuts its children to the rectangle of "high", which ends at 500: the point at 600
    // is lost to "part", the one at 480 is not.
    high.AddComponent<Mask>();
    EXPECT_EQ(HitAt({600, 600}), "") << "masked away";
    EXPECT_EQ(HitAt({480, 480}), "part");

    // Mirroring about the centre at x = 300 takes x to 600 - x, so "part" now spans -50 to 150.
    // 480 is thus free of it, and 120 lies both in "part" and inside the mask, which begins at
    // 100.
    high.GetRect().SetScale({-1, 1});
    EXPECT_EQ(HitAt({480, 480}), "high") << "mirrored to the other side";
    EXPECT_EQ(HitAt({120, 480}), "part");

    SortingLayers::Set({"UI - Gameboard", "UI - Screen", "UI - Dialog"});  // as the game, which others may still play
    // A nested canvas alone changes nothing in the order. It takes the override together with a
    // higher layer to lift "low" over its later sibling.
    Canvas& lifted = low.AddComponent<Canvas>();
    EXPECT_EQ(HitAt({150, 150}), "high") << "a part of the canvas above it";
    lifted.SetSortingLayer("UI - Dialog");
    lifted.SetOverrideSorting(true);
    EXPECT_EQ(HitAt({150, 150}), "low");

    CanvasGroup& group = low.AddComponent<CanvasGroup>();
    group.SetAlpha(0);
    EXPECT_EQ(HitAt({150, 150}), "low") << "unseen, but in the way";
    group.SetBlocksTouches(false);
    EXPECT_EQ(HitAt({150, 150}), "high");
}

TEST_F(InputTest, CamerasMapPointsBothWays) {
    SceneObject& board = SceneObject::Create("Board");
    Canvas& world = board.AddComponent<Canvas>();
    SceneObject& eye = SceneObject::Create("Camera");
    Camera& camera = eye.AddComponent<Camera>();
    // 540 units fill the 1080 pixels of the display, so one unit is two pixels. The house spans
    // 1000 to 1050 in the world and 540 to 640 on the screen, which is why 590 hits and 700
    // misses.
    camera.SetViewWidth(540);
    world.SetCamera(&camera);
    eye.GetRect().SetWorldPosition({1000, 3000});
    AddPicture("house", {1000, 3000, 50, 50}, &board);
    EXPECT_EQ(camera.WorldToScreen({1000, 3000}), (Vec2{540, 960}));
    EXPECT_EQ(HitAt({590, 1010}), "house");
    EXPECT_EQ(HitAt({700, 1010}), "");
    // 10 units right of the camera are 20 pixels right of the middle: 540 + 20 = 560.
    EXPECT_EQ(ConvertPoint(board, board.GetRect().WorldToLocal({1010, 3000}), *canvas),
              canvas->GetRect().WorldToLocal({560, 960}));
    Run();
}

TEST_F(InputTest, PointersTellTheirStory) {
    SceneObject& object = AddPicture("object", {400, 400, 200, 200});
    Recorder& recorder = object.AddComponent<Recorder>();
    Recorder& second = object.AddComponent<Recorder>();
    SceneObject& child = AddPicture("child", {400, 400, 100, 100}, &object);
    // Input takes window points while the pictures stand in canvas coordinates, hence the
    // conversion.
    const auto at = [](float x, float y) { return Display::ToWindow({x, y}); };
    // Hands out what was heard since the last call and empties both recorders, so that each
    // expectation covers just its own gesture.
    const auto take = [&] {
        EXPECT_EQ(recorder.heard, second.heard) << "every handler of the object hears the same";
        second.heard.clear();
        return std::exchange(recorder.heard, "");
    };
    int presses = 0;
    const Connection counting = input.pressEvent.Subscribe([&](const PointerEvent&) { ++presses; });

    input.Press(at(450, 450));  // on the child, which has no handlers
    // Three pixels of movement still make a click.
    input.Release(at(453, 450));
    EXPECT_EQ(take(), "down up click ");
    input.Press(at(550, 550));
    // The object ends at 600, so 700 is outside: the exit comes with the move, and the later
    // release brings an "up" without a click.
    input.Move(at(700, 550));
    EXPECT_EQ(take(), "down exit ");
    input.Release(at(700, 550));
    EXPECT_EQ(take(), "up ");
    // 590 is inside at first. At a scale of 0.8 the object spans 420 to 580, so the release at 591
    // is outside it, yet the finger has hardly moved and the click counts.
    input.Press(at(590, 500));
    child.GetRect().SetWorldPosition({0, 0});
    object.GetRect().SetScale(0.8f);  // sinks away under a finger that rests
    input.Release(at(591, 500));
    EXPECT_EQ(take(), "down up click ");
    input.Press(at(550, 550));
    SceneObject& cover = AddPicture("cover", {500, 500, 100, 100});
    input.Release(at(550, 550));
    EXPECT_EQ(take(), "down up ") << "something has opened over the finger";
    cover.DestroyNow();
    input.Press(at(500, 500));
    // The pressed object is gone before the release, which must cope with that. Both recorders die
    // with it, so take must not be called from here on.
    object.DestroyNow();
    input.Release(at(500, 500));
    input.Press(at(500, 500), 0);
    input.Press(at(900, 500), 1);
    // Five presses that were released again, plus fingers 0 and 1, which stay down. After two
    // frames those two are the touches that remain.
    EXPECT_EQ(presses, 7);
    EXPECT_EQ(input.GetLastPressPosition(), (Vec2{900, 500}));
    EXPECT_EQ(input.GetTouches().size(), 7u) << "taps within one frame are seen too";
    Run(2);
    EXPECT_EQ(input.GetTouches().size(), 2u);
}

TEST_F(InputTest, ButtonsAnswerOnlyWhenTheyCan) {
    Button& button = Show<Button>(R"(<Object><PrimaryButton anchor="center" text="Go"/></Object>)");
    int clicks = 0, wired = 0;
    // Wire and Add both get the clicks, but RemoveAll clears just what Add has put in: the second
    // tap raises wired to 2 and leaves clicks at 1.
    button.onClick.Wire([&] { ++wired; });
    button.onClick.Add([&] { ++clicks; });
    Tap(button.GetObject());
    EXPECT_EQ(clicks, 1);
    button.onClick.RemoveAll();
    Tap(button.GetObject());
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(wired, 2) << "what the view file wired stays";

    const Sprite* normal = button.GetComponent<Image>()->GetSprite();
    input.Press(input.FindReach(button.GetObject()).window);
    EXPECT_NE(button.GetComponent<Image>()->GetSprite(), normal);
    // The sprite changes with the press itself, the shrinking takes frames. The world bounds
    // include the scale and the size doesn't, so comparing them shows it.
    Run(30);
    EXPECT_LT(button.GetRect().GetWorldBounds().width, button.GetRect().GetSize().x);
    // Cancel ends the press without a click: the sprite is back at once, the full size after some
    // frames, and wired is still 2 further down.
    input.Cancel();
    EXPECT_EQ(button.GetComponent<Image>()->GetSprite(), normal);
    Run(60);
    EXPECT_EQ(button.GetRect().GetWorldBounds().width, button.GetRect().GetSize().x);

    // Two separate ways to switch it off: first through a group on an ancestor, then, with the
    // group open again, through the button's own flag.
    canvas->AddComponent<CanvasGroup>().SetInteractable(false);
    Tap(button.GetObject());
    canvas->GetComponent<CanvasGroup>()->SetInteractable(true);
    button.SetInteractable(false);
    Tap(button.GetObject());
    EXPECT_EQ(wired, 2);

    // Covers the full 1080 by 1920 canvas, so no point of the button is left to press and the
    // reach names what is in the way.
    SceneObject& cover = AddPicture("cover", {0, 0, 1080, 1920});
    const Input::Reach reach = input.FindReach(button.GetObject());
    EXPECT_FALSE(reach.reachable);
    EXPECT_EQ(reach.coveredBy, &cover);
}

TEST_F(InputTest, TogglesOfAGroupTakeTurns) {
    ToggleGroup& group =
        Show<ToggleGroup>(R"(<ToggleGroup with="Row"><Switch on="true"/><Switch/><Switch/></ToggleGroup>)");
    std::string heard;
    // The listeners come after the view is built, so the initial state of the first switch isn't
    // heard.
    for (int i = 0; i < 3; ++i)
        group.GetToggles()[static_cast<size_t>(i)]->onChanged.Add(
            [&heard, i](bool on) { heard += std::to_string(i) + (on ? "+" : "-"); });
    Tap(group.GetToggles()[1]->GetObject());
    Tap(group.GetToggles()[1]->GetObject());
    group.GetToggles()[2]->SetOn(true);
    // The first tap gives "0-1+": the old one goes off before the new one comes on. The second tap
    // and SetOn together add "1-2+", so a change made by code is reported as well.
    EXPECT_EQ(heard, "0-1+1-2+");
}

TEST_F(InputTest, FieldsCountCharactersNotBytes) {
    InputField& field =
        Show<InputField>(R"(<Object><TextField anchor="center" width="500" characterLimit="5"/></Object>)");
    std::string changes, left;
    field.onChanged.Add([&](const std::string& text) { changes += text + "|"; });
    field.onLeft.Add([&](const std::string& text) { left = text; });
    // Nothing has the focus yet, so this text goes nowhere and doesn't appear among the changes.
    input.Type("lost");
    Tap(field.GetObject());
    EXPECT_TRUE(InputField::IsAnyFocused());
    input.Type("äöü");
    // The caret steps from behind "ü" to before it, so Backspace takes the whole "ö", two bytes in
    // UTF-8.
    input.PressKey(Key::Left);
    input.PressKey(Key::Backspace);
    // Two of the five characters are in use, so "<b>" fits and "xy" is dropped. The tag counts and
    // stays as plain text, and the call reports one change.
    input.Type("<b>xy");
    EXPECT_EQ(changes, "äöü|äü|ä<b>ü|");
    field.SetReadOnly(true);
    input.Type("!");
    Run(2);
    // A press beside the field takes its focus, and onLeft then reports the text, even though the
    // field is read-only by now.
    input.Press({5, 5});
    EXPECT_EQ(left, "ä<b>ü");
    EXPECT_FALSE(InputField::IsAnyFocused());
    field.SetReadOnly(false);
    Tap(field.GetObject());
    // Switching off the focused field clears the selection at once, without a frame in between.
    field.GetObject().SetActive(false);
    EXPECT_EQ(input.GetSelected(), nullptr);
}

TEST_F(InputTest, FieldsShowWhereOneTypes) {
    const std::string longText =
        "Hello neighbours, how are you all doing today? Who has some honey to spare for my bees?";
    // The second view lists no caret of its own, so the search below counts on the field to supply
    // one.
    const char* const cases[] = {R"(<Object><TextField anchor="center" width="500"/></Object>)",
                                 R"(<Object><InputField anchor="center" size="500 120" with="Image">
                                     <Object with="Mask"><Label name="textLabel"/></Object></InputField></Object>)"};
    for (const char* view : cases) {
        InputField& field = Show<InputField>(view);
        const RectTransform& caret = field.GetObject().FindDescendant("caret")->GetRect();
        const auto isCaretInSight = [&] { return field.GetRect().ContainsWorldPoint(caret.GetWorldBounds().Center()); };
        Tap(field.GetObject());
        input.Type(longText);
        Run(2);
        EXPECT_TRUE(isCaretInSight()) << "at the end";
        input.PressKey(Key::Home);
        Run(2);
        EXPECT_TRUE(isCaretInSight()) << "at the beginning";
        input.PressKey(Key::End);
        Run(2);
        // The sum of both coordinates reacts whether the text has been shifted sideways or
        // upwards.
        const float scrolled = caret.GetWorldPosition().x + caret.GetWorldPosition().y;
        input.Select(nullptr);
        Run(2);
        EXPECT_NE(caret.GetWorldPosition().x + caret.GetWorldPosition().y, scrolled) << "goes back to its beginning";
        field.GetObject().DestroyNow();
    }
}

TEST_F(InputTest, MarkedTextIsSeenAndReplaced) {
    PagingView& pages = Show<PagingView>(R"(<PagingView anchor="center" size="1000 800"><Object name="content">
        <Object><TextField anchor="center" width="700"/></Object><Object/></Object></PagingView>)");
    InputField& field = *pages.GetObject().GetComponentInChildren<InputField>();
    Tap(field.GetObject());
    // The line break "\r\n" turns into a single space.
    input.Type("one\r\ntwo");
    EXPECT_EQ(field.GetText(), "one two") << "pasted lines stay apart";
    input.PressKey(Key::SelectAll);
    EXPECT_EQ(input.GetMarkedText(), "one two");
    // End lifts the marking; otherwise the "!" would replace the text instead of following it.
    input.PressKey(Key::End);
    input.Type("!");
    EXPECT_EQ(field.GetText(), "one two!");

    // The field is 700 wide around x = 540, so it spans 190 to 890 and the drag stays inside it.
    // It begins right of the short text and ends near the left edge, which marks the whole of it.
    Drag({850, 960}, {200, 960});
    Run(60);
    EXPECT_EQ(pages.GetPage(), 0) << "the field takes the drag";
    EXPECT_EQ(input.GetMarkedText(), "one two!");
    input.Type("three");
    EXPECT_EQ(field.GetText(), "three");
    // The field sits on page 0 and loses its focus with the call itself, not when the pages have
    // come to rest.
    pages.SetPage(1);
    EXPECT_FALSE(InputField::IsAnyFocused()) << "out of sight";
}

TEST_F(InputTest, SlidersFollowTheFinger) {
    Slider& slider = Show<Slider>(
        R"(<Object><ValueSlider anchor="center" width="484" maxValue="10" wholeNumbers="true"/></Object>)");
    const Vec2 middle = input.FindReach(slider.GetObject()).window;
    input.Press(middle);
    EXPECT_EQ(slider.GetValue(), 5);
    input.Move(middle + Vec2{79, 0});
    EXPECT_EQ(slider.GetValue(), 7);
    // The edge is 242 from the middle, so this is far outside: the slider keeps following the
    // finger and stops at its maximum.
    input.Move(middle + Vec2{900, 0});
    EXPECT_EQ(slider.GetValue(), 10);
    EXPECT_NEAR(slider.GetFill()->GetRect().GetAnchorMax().x, 1, 0.001f);
}

TEST_F(InputTest, ScrollingGlidesStopsAndSpringsBack) {
    // The content is 400 + 700 + 400 = 1500 high in a view of 500, which leaves 1000 to scroll.
    // Position 1 is the top and 0 the bottom, so 0.1 stands for 100 units.
    ScrollView& view = Show<ScrollView>(R"(<ScrollView anchor="center" size="600 500">
        <Column name="content" anchor="fillTop" fitHeight="true">
            <PrimaryButton name="first" height="400"/><Object height="700"/><PrimaryButton name="last" height="400"/>
        </Column></ScrollView>)");
    int clicks = 0;
    view.GetObject().FindDescendant("first")->GetComponent<Button>()->onClick.Add([&] { ++clicks; });
    EXPECT_EQ(view.GetVerticalPosition(), 1);
    // Starts on the first button. Of the 100 moved, about 70 count, which takes the position from
    // 1 to 0.93.
    Drag({540, 960}, {540, 860});
    EXPECT_EQ(clicks, 0) << "a drag is no click";
    const float released = view.GetVerticalPosition();
    EXPECT_NEAR(released, 0.93f, 0.01f) << "the way up to the drag threshold doesn't count";
    Run(10);
    EXPECT_LT(view.GetVerticalPosition(), released) << "goes on by itself";
    input.Press({540, 960});
    const float held = view.GetVerticalPosition();
    Run(5);
    EXPECT_EQ(view.GetVerticalPosition(), held) << "a press stops it";
    input.Release({540, 960});
    EXPECT_EQ(clicks, 0) << "and means nothing else";
    Tap(*view.GetObject().FindDescendant("first"));
    EXPECT_EQ(clicks, 1);

    view.SetVerticalPosition(1.05f);
    EXPECT_NEAR(view.GetVerticalPosition(), 1.05f, 0.001f) << "may be set past its end";
    Run(60);
    EXPECT_NEAR(view.GetVerticalPosition(), 1, 0.001f);

    // One notch of the wheel is worth 200 units, from 1 to 0.8, and is spread over several frames.
    input.Scroll({540, 960}, {0, -1});
    Run(2);
    EXPECT_LT(view.GetVerticalPosition(), 1);
    EXPECT_GT(view.GetVerticalPosition(), 0.81f) << "the wheel doesn't jump";
    Run(30);
    EXPECT_NEAR(view.GetVerticalPosition(), 0.8f, 0.001f);

    // At 0.8 the view shows 200 to 700 of the content, and the last button spans 1100 to 1500.
    // Reveal goes there without waiting for a frame.
    const SceneObject& last = *view.GetObject().FindDescendant("last");
    EXPECT_FALSE(input.FindReach(last).reachable);
    view.Reveal(last);
    EXPECT_NEAR(view.GetVerticalPosition(), 0, 0.001f);
    EXPECT_TRUE(input.FindReach(last).reachable);
}

TEST_F(InputTest, PagesComeToRest) {
    PagingView& pages = Show<PagingView>(R"(<PagingView anchor="center" size="1000 800"><Object name="content">
        <ScrollView><Object name="content" anchor="fillTop" height="2000"/></ScrollView><Object/><Object/></Object></PagingView>)");
    std::string heard;
    pages.onPageChangeStart.Add([&] { heard += "start "; });
    pages.onPageChangeEnd.Add([&](int page) { heard += std::to_string(page) + " "; });
    // The drag is 500 across and 10 up or down, so the pages take it although the finger rests on
    // a vertical list.
    Drag({800, 960}, {300, 970});  // over a list that scrolls the other way
    Run(60);
    EXPECT_EQ(heard, "start 1 ");
    pages.SetPage(2);
    Run(60);
    EXPECT_EQ(heard, "start 1 start 2 ");
    // The position runs from 0 to 1 over three pages, so the last one is at 1.
    EXPECT_NEAR(pages.GetHorizontalPosition(), 1, 0.001f);
    // Switching off and on returns to page 0 directly, but the end event waits for the next frame
    // and comes without a start.
    pages.GetObject().SetActive(false);
    pages.GetObject().SetActive(true);
    EXPECT_EQ(pages.GetPage(), 0);
    Run();
    EXPECT_EQ(heard, "start 1 start 2 0 ");
}

TEST_F(InputTest, CellsKnowWhetherTheyAreSeen) {
    // The content is 800 high and the cell spans 600 to 800, so it is below the 500 seen at the
    // top. Position 0 shows 300 to 800.
    ScrollView& view = Show<ScrollView>(R"(<ScrollView anchor="center" size="600 500">
        <Column name="content" anchor="fillTop" fitHeight="true"><Object height="600"/>
        <Object name="cell" with="VisibilityWatcher" height="200"/></Column></ScrollView>)");
    const VisibilityWatcher& watcher = *view.GetObject().FindDescendant("cell")->GetComponent<VisibilityWatcher>();
    EXPECT_FALSE(watcher.IsVisible());
    view.SetVerticalPosition(0);
    Run();
    EXPECT_TRUE(watcher.IsVisible());
    // Here no frame passes: a watcher in a view that is switched off answers false right away.
    view.GetObject().SetActive(false);
    EXPECT_FALSE(watcher.IsVisible());
}

}  // namespace
}  // namespace wendlow
