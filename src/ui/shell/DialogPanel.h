#pragma once

#include <vector>

#include "engine/input/PointerHandlers.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Type.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

// The layer of the dialogs and their stack. Only the top one takes input: the background lies right below it, over
// everything else.
class DialogPanel : public BaseBehaviour {
public:
    static constexpr float BACKGROUND_FADE_TIME = 0.33f;
    static constexpr float KEYBOARD_HEIGHT = 800;  // of the device, when it covers the lower part of the screen

    // Null when the dialog has no template, or when the top one allows none above it.
    template <class T>
    T* StackDialog(bool hideCurrentDialog) {
        return dynamic_cast<T*>(StackDialog(Type::Of<T>(), hideCurrentDialog));
    }
    BaseDialog* StackDialog(const Type& dialogClass, bool hideCurrentDialog);
    // Takes a dialog that has closed off the stack.
    void CloseDialog(BaseDialog* dialog);
    // Closes the dialogs that are open now; one that opens meanwhile stays.
    void CloseAllDialogs();

    bool HasDialogs() const { return !m_displayList.empty(); }  // or one that is still closing
    // The topmost one that isn't closing.
    BaseDialog* activeDialog() const;
    void ActivateIfNotNull();
    void OnBackgroundClick();
    void OnBackgroundPress();

    void OnCreated() override;
    void OnLateTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(DialogPanel, (BaseBehaviour), (dialogContainer, backgroundImage))
    friend class BaseDialog;

    BaseDialog* DisplayDialog(const Type& dialogClass);
    void AddFrame(BaseDialog& dialog) const;
    void LimitSize(BaseDialog& dialog) const;
    float GetLift() const;
    void SetBackground();
    // Below the dialog that is in front, or at the very bottom while there is none.
    void PlaceBackground();
    BaseDialog* GetTopOfStack() const;

    Ref<SceneObject> dialogContainer;
    Ref<Image> backgroundImage;
    std::vector<Ref<BaseDialog>> m_displayList;  // the top one last
    Ref<BaseDialog> m_front;                     // the one that was last shown as the top
    Tween m_fadeBackground;
};

// Hears what is tapped beside a dialog.
class DialogBackground : public Component, public IPointerDownHandler, public IPointerClickHandler {
public:
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    WENDLOW_DESCRIBE(DialogBackground, (Component), ())
};

}  // namespace wendlow
