#include "ui/shell/BaseBehaviour.h"

#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "tests/support/LogWatch.h"
#include "tests/support/SceneFixture.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class PathView : public BaseViewBehaviour {
    WENDLOW_DESCRIBE(PathView, (BaseViewBehaviour), ())
};
WENDLOW_REGISTER(PathView)

namespace {

class BaseBehaviourTest : public SceneFixture {
protected:
    BaseBehaviourTest() : view(SceneObject::Create("view").AddComponent<PathView>()) {}

    template <class T>
    T& Add(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent ? parent : &view.GetObject()).AddComponent<T>();
    }

    PathView& view;
    LogWatch log;
};

TEST_F(BaseBehaviourTest, WhatIsMissingOnlyLeavesAWarning) {
    struct Case {
        std::function<void(bool suppress)> set;
        const char* warning;
    };
    const Ref<Image> gone = &Add<Image>("gone");
    gone->GetObject().DestroyNow();
    const Case cases[] = {
        {[&](bool quiet) { view.SetActive(static_cast<Component*>(nullptr), true, quiet); },
         "Cannot set active; Component is null."},
        {[&](bool quiet) { view.SetEnabled(nullptr, true, quiet); }, "Cannot set enabled; behaviour is null."},
        {[&](bool quiet) { view.SetInteractable(static_cast<Control*>(nullptr), true, quiet); },
         "Cannot set active; selectable is null."},
        {[&](bool quiet) { view.SetSprite(gone, nullptr, quiet); }, "Cannot set sprite; image is null."},
        {[&](bool quiet) { view.SetNormalizedAlpha(gone, 1, quiet); }, "Cannot set alpha; image is null."},
        {[&](bool quiet) { view.SetText(static_cast<Label*>(nullptr), "", quiet); },
         "Cannot set text; tmpText is null."},
        {[&](bool quiet) { view.SetText(static_cast<InputField*>(nullptr), "", quiet); },
         "Cannot set text; tmpInputField is null."},
        {[&](bool quiet) { view.AddButtonListener(&Add<Button>("b"), nullptr, quiet); }, "Cannot add button listener."},
        {[&](bool quiet) {
             view.AddToggleListener(
                 nullptr, [](bool) {}, quiet);
         },
         "Cannot add toggle listener."},
    };
    for (const Case& missing : cases) {
        missing.set(true);
        EXPECT_EQ(log.Take(), "");
        missing.set(false);
        EXPECT_EQ(log.Take(), missing.warning);
    }
}

TEST_F(BaseBehaviourTest, ExactlyTheControlsComeBackThatWereShutOff) {
    Button& usual = Add<Button>("usual");
    Button& excluded = Add<Button>("excluded");
    Button& off = Add<Button>("off");
    Button& hidden = Add<Button>("hidden");
    Button& destroyed = Add<Button>("destroyed");
    off.SetInteractable(false);
    hidden.GetObject().SetActive(false);
    const std::vector<Control*> excludeList{&excluded};
    view.DisableSelectableComponents(&excludeList);
    EXPECT_FALSE(usual.IsInteractable());
    EXPECT_TRUE(excluded.IsInteractable());
    EXPECT_TRUE(hidden.IsInteractable());
    view.DisableSelectableComponents();
    EXPECT_EQ(log.Take(), "Selectable components are already disabled.");
    destroyed.GetObject().DestroyNow();
    view.ReenableSelectableComponents();
    EXPECT_TRUE(usual.IsInteractable());
    EXPECT_FALSE(off.IsInteractable());
    EXPECT_EQ(log.Take(), "");
    view.ReenableSelectableComponents();
    EXPECT_EQ(log.Take(), "Selectable components were not disabled.");
    EXPECT_EQ(view.GetLocalizationPrefix(), "PathView_");
}

}  // namespace
}  // namespace wendlow
