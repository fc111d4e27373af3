#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/scene/Answer.h"
#include "engine/time/Clock.h"

namespace wendlow {
namespace {

class SceneTest : public testing::Test {
protected:
    std::shared_ptr<ManualTimeSource> time = std::make_shared<ManualTimeSource>(1'700'000'000);
    Clock clock{time};
    Scene scene;

    void Frames(int count, double seconds = 0.1) {
        for (int i = 0; i < count; ++i) {
            time->Advance(seconds);
            clock.BeginFrame();
            scene.Update();
            scene.EndFrame();
        }
    }
};

std::string s_calls;

class Recorder : public Component {
public:
    char name = 'a';
    void Note(const char* what) { s_calls += std::string(1, name) + what + " "; }
    void OnCreated() override { Note("created"); }
    void OnEnabled() override { Note("enabled"); }
    void OnStarted() override { Note("started"); }
    void OnTick(float) override { Note("tick"); }
    void OnDisabled() override { Note("disabled"); }
    void OnDestroyed() override { Note("destroyed"); }
};

std::string TakeCalls() {
    return std::exchange(s_calls, {});
}

TEST_F(SceneTest, HooksComeInTheirOrder) {
    TakeCalls();
    SceneObject& object = SceneObject::Create("a");
    object.SetActive(false);
    object.AddComponent<Recorder>();
    Frames(1);
    EXPECT_EQ(TakeCalls(), "acreated ");
    object.SetActive(true);
    Frames(2);
    EXPECT_EQ(TakeCalls(), "aenabled astarted atick atick ");
    object.SetActive(false);
    object.SetActive(true);
    object.Destroy();
    EXPECT_EQ(TakeCalls(), "adisabled aenabled ");
    Frames(1);
    EXPECT_EQ(TakeCalls(), "atick adisabled adestroyed ");
}

TEST_F(SceneTest, AWholeSubtreeIsBuiltBeforeItsHooksRun) {
    TakeCalls();
    {
        const Scene::Construction construction;
        SceneObject& parent = SceneObject::Create("parent");
        Recorder& first = parent.AddComponent<Recorder>();
        SceneObject::Create("child", &parent).AddComponent<Recorder>().name = 'b';
        first.name = 'p';
        EXPECT_EQ(TakeCalls(), "");
    }
    EXPECT_EQ(TakeCalls(), "pcreated penabled bcreated benabled ");
}

TEST_F(SceneTest, ADestroyedObjectReadsAsMissingWhileItsOwnCodeGoesOn) {
    SceneObject& object = SceneObject::Create("a");
    const Ref<Component> component(&object.AddComponent<Component>());
    const Ref<SceneObject> child(&SceneObject::Create("child", &object));
    object.DestroyNow();
    EXPECT_FALSE(component);
    EXPECT_FALSE(child);
    EXPECT_EQ(object.GetName(), "a");
    EXPECT_TRUE(scene.GetRoots().empty());
}

Routine Step(std::string& log, std::string name, double seconds) {
    log += name + "1 ";
    co_await WaitSeconds(seconds);
    log += name + "2 ";
}

Routine AwaitBoth(std::string& log, RoutineHandle other) {
    co_await Step(log, "nested", 0.15);
    co_await other;
    log += "done ";
}

TEST_F(SceneTest, RoutinesRunAtOnceAndWaitForEachOther) {
    Component& owner = SceneObject::Create("a").AddComponent<Component>();
    Component& other = SceneObject::Create("b").AddComponent<Component>();
    std::string log;
    RoutineHandle slow = other.StartRoutine(Step(log, "slow", 0.35));
    RoutineHandle waiter = owner.StartRoutine(AwaitBoth(log, slow));
    EXPECT_EQ(log, "slow1 nested1 ");
    Frames(2);
    EXPECT_EQ(log, "slow1 nested1 nested2 ");
    Frames(2);
    EXPECT_EQ(log, "slow1 nested1 nested2 slow2 done ");
    EXPECT_FALSE(waiter.IsRunning());
}

TEST_F(SceneTest, ACancelledRoutineTakesItsWaitersWithIt) {
    Component& owner = SceneObject::Create("a").AddComponent<Component>();
    Component& other = SceneObject::Create("b").AddComponent<Component>();
    std::string log;
    const RoutineHandle waiter = owner.StartRoutine(AwaitBoth(log, other.StartRoutine(Step(log, "slow", 9))));
    Frames(3);
    other.GetObject().SetActive(false);
    EXPECT_FALSE(waiter.IsRunning());
    other.GetObject().SetActive(true);
    Frames(99);
    EXPECT_EQ(log, "slow1 nested1 nested2 ");
    EXPECT_EQ(scene.GetRoutines().GetRunningCount(), 0u);
}

Routine Ask(std::function<void(std::string)>& question, std::string& heard) {
    const Answer<std::string> answer;
    question = answer.Callback();
    heard = co_await answer;
}

TEST_F(SceneTest, ARoutineIsGivenAnAnswerAndMayBeGoneWhenItComes) {
    Component& owner = SceneObject::Create("a").AddComponent<Component>();
    std::function<void(std::string)> question;
    std::string heard;
    owner.StartRoutine(Ask(question, heard));
    Frames(2);
    EXPECT_EQ(heard, "");
    question("an answer too long to be kept in place");
    Frames(1);
    EXPECT_EQ(heard, "an answer too long to be kept in place");
    owner.StartRoutine(Ask(question, heard));
    owner.StopAllRoutines();
    question("too late");
    Frames(1);
    EXPECT_NE(heard, "too late");
}

Routine Fail() {
    co_await NextFrame();
    throw std::runtime_error("broken");
}

Routine SurviveFailure(bool& survived) {
    co_await Fail();
    survived = true;
}

Routine StopOwner(Component& owner, bool& wentOn) {
    owner.StopAllRoutines();
    co_await NextFrame();
    wentOn = true;
}

TEST_F(SceneTest, AFailureEndsARoutineAndAStoppedOneEndsAtItsNextWait) {
    Component& owner = SceneObject::Create("a").AddComponent<Component>();
    bool survived = false, wentOn = false;
    owner.StartRoutine(SurviveFailure(survived));
    Frames(2);
    EXPECT_TRUE(survived);
    owner.StartRoutine(StopOwner(owner, wentOn));
    Frames(3);
    EXPECT_FALSE(wentOn);
}

TEST_F(SceneTest, LoadingKeepsOnlyWhatIsKept) {
    SceneObject::Create("kept").KeepAcrossLoads();
    const Ref<SceneObject> lost(&SceneObject::Create("lost"));
    scene.SetBuilder([] { SceneObject::Create("new"); });
    scene.Load();
    Frames(1);
    ASSERT_EQ(scene.GetRoots().size(), 2u);
    EXPECT_FALSE(lost);
    EXPECT_EQ(scene.GetRoots()[1]->GetName(), "new");
}

TEST_F(SceneTest, RectanglesFollowTheirAnchorsThroughMirroredParents) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.GetRect().SetSizeDelta({200, 100});
    SceneObject& child = SceneObject::Create("child", &parent);
    child.GetRect().Stretch(10, 20, 30, 40);
    EXPECT_EQ(child.GetRect().GetWorldBounds(), (Rect{-90, -30, 160, 40}));
    parent.GetRect().SetScale({-1, 1});
    EXPECT_EQ(child.GetRect().GetWorldBounds(), (Rect{-70, -30, 160, 40}));
    parent.GetRect().SetSizeDelta({300, 100});
    EXPECT_EQ(child.GetRect().GetSize(), (Vec2{260, 40}));
    EXPECT_TRUE(child.GetRect().ContainsWorldPoint({139, 0}));
    EXPECT_FALSE(child.GetRect().ContainsWorldPoint({-139, 0}));
}

}  // namespace
}  // namespace wendlow
