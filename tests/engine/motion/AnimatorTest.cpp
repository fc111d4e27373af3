/*
 * Plays a small animation written as XML on an object with one child, and checks states,
 * parameters, poses and calls. SetUp writes the file, adds its folder and sets the animation; the
 * tests then change parameters or call Play and let frames pass with chosen lengths. Recorder
 * receives the calls that states make and notes them in a string, which shows their number and
 * order. Two more tests work on AnimationData alone, with the game's own files and with faulty
 * XML.
 */
#include "engine/motion/Animator.h"

#include <filesystem>
#include <fstream>

#include "BuildPaths.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "tests/support/LogWatch.h"
#include "tests/support/SceneFixture.h"

namespace wendlow {
namespace {

// Idle comes first and is where the animation starts. Look is drawn from 7 up to but not including
// 8, which makes it 7. A part without a name is the object itself. Nod gives no length and lasts
// 0.5 seconds, up to its last key and call.
constexpr const char* DRONE = R"(<Animation>
  <Float name="Speed"/>
  <State name="Idle" length="1" loop="true">
    <Part name="arm" rotation="0 0, 1 10"/>
    <RandomIntParam intName="Look" rangeStart="7" rangeEnd="8"/>
    <Go to="Nod" when="Look = 3, Speed > 0.5"/>
  </State>
  <State name="Walk" on="WalkDirection > 0" loop="true" length="1">
    <Part name="arm" x="5" scale="2"/>
    <Go to="Idle" when="WalkDirection = 0"/>
  </State>
  <State name="Nod" on="Nod" then="Idle">
    <Part rotation="0 0, 0.5 90"/>
    <Call at="0.25" method="PlayAudio" text="Nod"/>
    <Call at="0.5" method="HandleAnimationEvent"/>
  </State>
  <State name="Fade"><Part name="arm" alpha="0 1, 1 0"/></State>
</Animation>)";

// Takes the calls that the animation makes by name. The string must be set before the first call,
// because Note writes through the pointer unchecked.
class Recorder : public Component {
public:
    void PlayAudio(const std::string& name) { Note("PlayAudio(" + name + ") "); }
    void HandleAnimationEvent() { Note("HandleAnimationEvent() "); }

    std::string* calls = nullptr;
    std::function<void()> next;

private:
    void Note(const std::string& call) {
        *calls += call;
        // Lets a test act from inside the call, while the animator is still busy with its frame.
        if (next)
            next();
    }
};
WENDLOW_METHOD(Recorder, PlayAudio)
WENDLOW_METHOD(Recorder, HandleAnimationEvent)

class AnimatorTest : public SceneFixture {
protected:
    void SetUp() override {
        recorder.calls = &calls;
        const auto folder = std::filesystem::path(testing::TempDir()) / "wendlow-animations";
        std::filesystem::create_directories(folder);
        std::ofstream(folder / "Drone.xml") << DRONE;
        AnimationData::AddFolder(folder.string());
        animator.SetAnimation("Drone");
        // A frame without time begins the first state but doesn't move it on.
        Frames(1, 0);
    }

    std::string calls;
    // The order of these members matters: the object must exist before its child and its
    // components are made.
    SceneObject& object = SceneObject::Create("drone");
    SceneObject& arm = SceneObject::Create("arm", &object);
    Recorder& recorder = object.AddComponent<Recorder>();
    Animator& animator = object.AddComponent<Animator>();
};

TEST_F(AnimatorTest, ParametersLeadFromStateToState) {
    EXPECT_EQ(animator.GetState(), "Idle");
    EXPECT_EQ(animator.GetInt("Look"), 7);
    // A quarter of the way from 0 to 10 degrees gives 2.5.
    Frames(1, 0.25);
    EXPECT_NEAR(arm.GetRect().GetRotation(), 2.5, 0.001);

    animator.SetInt("WalkDirection", 2);
    // The first frame enters Walk and the second moves it on by 0.25 of its one second. Entering
    // again in the second frame would leave the fraction at 0.
    Frames(2, 0.25);
    EXPECT_EQ(animator.GetState(), "Walk");
    EXPECT_NEAR(animator.GetStateFraction(), 0.25, 1e-5) << "a condition that goes on holding must not begin it anew";
    animator.SetInt("WalkDirection", 0);
    Frames(1, 0.1);
    EXPECT_EQ(animator.GetState(), "Idle");

    // Both conditions in the list must hold. Speed is still 0, so Look alone doesn't lead to Nod.
    animator.SetInt("Look", 3);
    Frames(1, 0.1);
    EXPECT_EQ(animator.GetState(), "Idle");
    animator.SetFloat("Speed", 1);
    Frames(1, 0.1);
    EXPECT_EQ(animator.GetState(), "Nod");
}

TEST_F(AnimatorTest, PartsReturnToWhereTheyWerePutMeanwhile) {
    arm.GetRect().SetAnchoredPosition({20, 3});
    // Without this the next frame would go back to Idle, because Walk ends when WalkDirection is
    // 0.
    animator.SetInt("WalkDirection", 1);
    animator.Play("Walk");
    // The 5 of the animation is added to the place where the arm was put, and Play shows it at
    // once without a frame.
    EXPECT_EQ(arm.GetRect().GetAnchoredPosition(), (Vec2{25, 3}));
    EXPECT_EQ(arm.GetRect().GetScale(), (Vec2{2, 2}));
    // A position set during the state counts as the new resting place: 50 + 5 in the next frame,
    // and 50 once Idle lets go of it.
    arm.GetRect().SetAnchoredPosition({50, 3});
    Frames(1, 0.1);
    EXPECT_EQ(arm.GetRect().GetAnchoredPosition(), (Vec2{55, 3}));
    animator.Play("Idle");
    EXPECT_EQ(arm.GetRect().GetAnchoredPosition(), (Vec2{50, 3}));
    EXPECT_EQ(arm.GetRect().GetScale(), (Vec2{1, 1}));
}

TEST_F(AnimatorTest, MakesItsCallsOnceAndInOrder) {
    animator.SetTrigger("Nod");
    // This frame only enters Nod. The next reaches 0.3 and passes the call at 0.25, the one after
    // reaches 0.6, passes the call at 0.5 and leads back to Idle.
    Frames(1, 0.1);
    Frames(1, 0.3);
    EXPECT_EQ(calls, "PlayAudio(Nod) ");
    Frames(1, 0.3);
    EXPECT_EQ(calls, "PlayAudio(Nod) HandleAnimationEvent() ");
    EXPECT_EQ(animator.GetState(), "Idle");
    Frames(3, 0.3);
    EXPECT_EQ(calls, "PlayAudio(Nod) HandleAnimationEvent() ");

    // Destroys the object and changes the state in the middle of a call. The note is made before
    // that, so the call itself is still counted.
    recorder.next = [this] { object.Destroy(), animator.Play("Walk"); };
    animator.Play("Nod");
    Frames(1, 0.3);
    EXPECT_EQ(calls, "PlayAudio(Nod) HandleAnimationEvent() PlayAudio(Nod) ");
}

TEST_F(AnimatorTest, StandsStillWhileDisabledAndBeginsAnewWhenShownAgain) {
    animator.Play("Nod");
    Frames(1, 0.25);
    animator.SetEnabled(false);
    Frames(1, 1);
    animator.SetEnabled(true);
    EXPECT_EQ(animator.GetState(), "Nod");
    // The second that passed while disabled doesn't count: 0.25 of 0.5 seconds is still one half.
    EXPECT_NEAR(animator.GetStateFraction(), 0.5, 1e-5);
    object.SetActive(false);
    object.SetActive(true);
    // Hiding the object, unlike disabling the animator, starts again with the first state and
    // takes back the 45 degrees that Nod had reached.
    EXPECT_EQ(animator.GetState(), "Idle");
    EXPECT_EQ(object.GetRect().GetRotation(), 0);
}

TEST_F(AnimatorTest, WhatDrawsNothingItselfFadesWithAllBelowIt) {
    animator.Play("Fade");
    Frames(2, 0.25);
    // The arm has nothing of its own to fade, so the animator gives it a group. After 0.5 of 1
    // second its alpha is one half.
    ASSERT_TRUE(arm.GetComponent<CanvasGroup>());
    EXPECT_NEAR(arm.GetComponent<CanvasGroup>()->GetAlpha(), 0.5, 1e-5);
}

TEST_F(AnimatorTest, IgnoresNamesThatItLacks) {
    animator.SetTrigger("Fidget");
    animator.SetBool("WalkDirection", true);
    animator.Play("Fly");
    // Replaces the animation by none, so from here on there is no state and no parameter, and the
    // trigger finds nothing to start.
    animator.SetAnimation("Nobody");
    animator.SetTrigger("Nod");
    Frames(1);
    EXPECT_EQ(animator.GetState(), "");
    EXPECT_FALSE(animator.HasParameter("WalkDirection", ParameterKind::Int));
}

TEST(AnimationDataTest, EveryAnimationOfTheGameIsSound) {
    SpriteAtlas::AddFolder(WENDLOW_BUILD_DIR "/assets/sprites");
    AnimationData::AddFolder(WENDLOW_SOURCE_DIR "/content/animations");
    // Begins after the folders are added, so only what Find reports about the animations is
    // counted.
    LogWatch log;
    for (const std::string& name : AnimationData::GetNames())
        AnimationData::Find(name);
    EXPECT_EQ(log.Take(), "");
}

TEST(AnimationDataTest, SaysWhatIsWrongAndWhere) {
    struct Case {
        const char* xml;
        const char* problem;
    };
    // Each text has one fault, and the message must contain the given words. In the last one, two
    // pictures at 1e30 per second would make a loop far shorter than a frame.
    for (const Case& c :
         {Case{"<Animation>\n<State", "line 2: "},
          {"<Animation>\n<State name='A'>\n<Part x='0 0, z'/></State></Animation>", "line 3: \" z\""},
          {"<Animation><State name='A' then='B'/></Animation>", "goes to \"B\", which isn't there"},
          {"<Animation><State name='A' on='B'/><State name='C' on='B = 3'/></Animation>",
           "\"B\" is compared with different kinds"},
          {"<Animation><State name='A'><Boom/></State></Animation>", "knows no <Boom>"},
          {"<Animation><State name='A' looop='true'/></Animation>", "\"looop\""},
          {"<Animation><State name='A'><Part sprites='a b'/></State></Animation>", "need a rate"},
          {"<Animation><State name='A' loop='true'><Part sprites='a b' rate='1e30'/></State></Animation>",
           "over within a frame"}}) {
        std::string problem;
        // A fault leaves no states at all, not just those before it.
        EXPECT_TRUE(AnimationData::Parse(c.xml, problem)->states.empty());
        EXPECT_NE(problem.find(c.problem), problem.npos) << problem;
    }
}

}  // namespace
}  // namespace wendlow
