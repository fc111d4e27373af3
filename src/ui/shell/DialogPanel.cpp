/*
 * Keeps the stack of open dialogs and the background that lies beneath the front one.
 * `StackDialog` copies a template into the container, shows it, and only then adds it to
 * `m_displayList`; `CloseDialog` removes it and brings back the one below. A closing dialog stays
 * in the list until `CloseDialog`, so `activeDialog` skips it while `GetTopOfStack` still returns
 * it, and taps on the background depend on that difference. Each late tick also raises the
 * container when the keyboard would cover the selected field.
 */
#include "ui/shell/DialogPanel.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "content/names/TemplateManager.h"
#include "engine/base/Log.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Display.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/views/ViewLibrary.h"
#include "ui/shell/BaseDialogFrame.h"
#include "ui/shell/ConfirmDialog.h"
#include "ui/shell/DialogHelper.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/TapPause.h"

namespace wendlow {

WENDLOW_REGISTER(DialogPanel)
WENDLOW_REGISTER(DialogBackground)

namespace {

// A size limit is a wish that the object then takes as its size.
void Limit(SceneObject& object, Axis axis, float size) {
    // Missing components are added once and reused, so a second limit on the same object builds on
    // the first.
    LayoutElement* element = object.GetComponent<LayoutElement>();
    if (!element)
        element = &object.AddComponent<LayoutElement>();
    element->SetPreferred(axis, size);
    SizeFitter* fitter = object.GetComponent<SizeFitter>();
    if (!fitter)
        fitter = &object.AddComponent<SizeFitter>();
    // The other axis keeps the fit it had. After a width limit, a height limit leaves both axes
    // fitted instead of dropping the width.
    fitter->SetFit(axis == Axis::Horizontal || fitter->Fits(Axis::Horizontal),
                   axis == Axis::Vertical || fitter->Fits(Axis::Vertical));
}

}  // namespace

void DialogPanel::OnCreated() {
    if (!dialogContainer)
        Log::Error(std::string(ClassName(*this)) + " has an empty dialogContainer!");
}

void DialogPanel::OnLateTick(float) {
    if (!Input::Current().GetTouches().empty())
        return;  // a button must not slip away from under the finger
    // The position is written only when the lift has changed, not on every frame.
    if (const float lift = GetLift(); dialogContainer && lift != dialogContainer->GetRect().GetAnchoredPosition().y)
        dialogContainer->GetRect().SetAnchoredPosition({0, lift});
}

// How far the dialogs rise, so that the device's keyboard doesn't cover the field that is being filled.
float DialogPanel::GetLift() const {
    constexpr float MARGIN = 40;
    const SceneObject* field = Display::IsKeyboardShown() ? Input::Current().GetSelected() : nullptr;
    // A field outside the dialogs, or none at all, brings the container back to 0.
    if (!field || !dialogContainer || !field->IsDescendantOf(*dialogContainer))
        return 0;
    const RectTransform& container = dialogContainer->GetRect();
    // In the container's own coordinates the field's height stays the same while the container
    // rises. Measured on the screen, each lift would alter the next one.
    const Vec2 corner = container.WorldToLocal(field->GetRect().GetWorldBounds().Position());
    const float height = corner.y - container.GetLocalRect().y;  // above the container's lower edge
    // A field 200 above the edge needs 800 + 40 - 200 = 640. At 0 the sum is 840 and is cut to
    // 800; at 900 it is -60 and becomes 0.
    return std::clamp(KEYBOARD_HEIGHT + MARGIN - height, 0.f, KEYBOARD_HEIGHT);
}

BaseDialog* DialogPanel::StackDialog(const Type& dialogClass, bool hideCurrentDialog) {
    BaseDialog* const current = activeDialog();
    if (current && !current->AllowsDialogsAbove())
        return nullptr;
    // The current dialog is hidden only after the new one exists, so a failed opening leaves it in
    // view.
    BaseDialog* const dialog = DisplayDialog(dialogClass);
    if (!dialog)
        return nullptr;
    if (hideCurrentDialog && current)
        current->Hide(dialog->tweenDisabled);
    m_displayList.emplace_back(dialog);
    m_front = dialog;
    Input::Current().Select(nullptr);  // keys are for this dialog from now on
    // This must follow the push, as it takes its colour and place from `activeDialog`.
    SetBackground();
    // Before the view manager is initialized, other dialogs are stacked without activating the
    // panel; `ActivateIfNotNull` can do so later.
    if (ViewManager::instance().initialized || dialog->shownWhileLoading || dynamic_cast<ConfirmDialog*>(dialog))
        SetActive(true);
    dialog->GuardPrices();
    return dialog;
}

BaseDialog* DialogPanel::DisplayDialog(const Type& dialogClass) {
    if (!dialogContainer) {
        Log::Warning("Dialog container is empty!");
        return nullptr;
    }
    const std::string name(dialogClass.GetName());
    const std::string canvasName(EnumName(ViewManager::instance().canvasType()));
    const TemplateManager& templates = TemplateManager::instance();
    // A template made for the current canvas type, named with "@" and that type, wins over the
    // plain one.
    const SceneObject* dialogTemplate = templates.GetTemplate(name + "@" + canvasName, {}, true);
    if (!dialogTemplate)
        dialogTemplate = templates.GetTemplate(name, {}, true);
    if (!dialogTemplate) {
        Log::Warning("There is no dialog template for " + name + ".");
        return nullptr;
    }
    if (!ViewLibrary::IsComplete(*dialogTemplate)) {
        Log::Error("The view of " + name + " is damaged.");
        // The alert is itself a `ConfirmDialog`. If that view were the damaged one, warning about
        // it would lead back here without end.
        if (&dialogClass != &Type::Of<ConfirmDialog>())
            DialogHelper::DisplayAlertDialog("DamagedView");
        return nullptr;
    }
    const BaseDialog* pattern = dialogTemplate->GetComponent<BaseDialog>();
    // The template may carry a subclass of the class that was asked for.
    if (!pattern || !Type::Of(*pattern).IsKindOf(dialogClass)) {
        Log::Warning("Dialog does not have a " + name + " component.");
        return nullptr;
    }
    BaseDialog& dialog = *ViewLibrary::Copy(*pattern, dialogContainer);
    dialog.GetObject().SetName(name);
    AddFrame(dialog);
    if (!dialog.root().GetComponent<CanvasGroup>())
        dialog.root().AddComponent<CanvasGroup>();
    LimitSize(dialog);
    // The new dialog isn't in the list yet, so `activeDialog` still means the one beneath it.
    dialog.Show(false, activeDialog() != nullptr);
    dialog.SetDefaultTitleText();
    // A dialog that is already closing after `Show` counts as not opened, and `StackDialog` won't
    // add it.
    return dialog.IsClosing() ? nullptr : &dialog;
}

void DialogPanel::AddFrame(BaseDialog& dialog) const {
    if (!dialog.frameTemplate)
        return;
    SceneObject& object = ViewLibrary::Copy(*dialog.frameTemplate, dialogContainer);
    if (auto* frame = object.GetComponent<BaseDialogFrame>())
        frame->Populate(&dialog);
    else
        Log::Warning("Dialog frame resource was loaded but does not have a component of sub-class BaseDialogFrame.");
}

void DialogPanel::LimitSize(BaseDialog& dialog) const {
    SceneObject& root = dialog.root();
    // A limit of 0 means none, and one that the container doesn't exceed changes nothing: a
    // `maxWidth` of 900 applies in a space of 1200, not in one of 800.
    const Vec2 space = dialogContainer->GetRect().GetSize();
    if (dialog.maxWidth != 0 && space.x > dialog.maxWidth)
        Limit(root, Axis::Horizontal, dialog.maxWidth);
    if (dialog.maxHeight == 0)
        return;
    if (space.y > dialog.maxHeight)
        Limit(root, Axis::Vertical, dialog.maxHeight);
    root.GetRect().SetAnchoredPosition(root.GetRect().GetAnchoredPosition() +
                                       Vec2{dialog.xPositionOffset, dialog.yPositionOffset});
}

void DialogPanel::CloseDialog(BaseDialog* dialog) {
    if (!dialog)
        return;
    // References whose dialog is gone are swept out along with this one.
    std::erase_if(m_displayList, [&](const Ref<BaseDialog>& open) { return !open || open == dialog; });
    SceneObject& root = dialog->root();
    // The root leaves the container at once, so it no longer counts among the siblings while it
    // waits to be destroyed.
    if (root.GetParent() == dialogContainer) {
        root.SetParent(nullptr, false);
        root.DestroyAfter(0.1);
    }
    // When a dialog further down closes, the front one and its background stay as they are.
    if (m_front == dialog) {
        m_front = activeDialog();
        if (m_front) {
            SetBackground();
            m_front->Show(!m_front->IsHidden(), false);
            m_front->GuardPrices();
        }
    }
    // The list decides here, not `activeDialog`: a dialog that is still closing keeps the panel
    // active.
    SetActive(!m_displayList.empty());
    if (m_displayList.empty())
        for (const auto& shown : GetScene().GetRoots())
            TapPause::BeginUnderFinger(*shown);
}

void DialogPanel::CloseAllDialogs() {
    // The loop runs over a copy because closing a dialog can take it out of `m_displayList`. The
    // topmost goes first.
    const std::vector<Ref<BaseDialog>> open = m_displayList;
    for (size_t i = open.size(); i-- > 0;)
        if (open[i])
            open[i]->Close(true);
}

BaseDialog* DialogPanel::GetTopOfStack() const {
    return m_displayList.empty() ? nullptr : m_displayList.back().Get();
}

BaseDialog* DialogPanel::activeDialog() const {
    for (size_t i = m_displayList.size(); i-- > 0;)
        if (m_displayList[i] && !m_displayList[i]->IsClosing())
            return m_displayList[i];
    return nullptr;
}

void DialogPanel::ActivateIfNotNull() {
    if (activeDialog())
        SetActive(true);
}

// A tap while a dialog closes is meant for that one, and must not close the next one, too.
void DialogPanel::OnBackgroundClick() {
    BaseDialog* top = GetTopOfStack();
    if (top && !top->IsClosing())
        top->OnBackgroundPanelClick();
}

void DialogPanel::OnBackgroundPress() {
    BaseDialog* top = GetTopOfStack();
    if (top && !top->IsClosing())
        top->OnBackgroundPanelPress();
}

void DialogPanel::SetBackground() {
    const BaseDialog* top = activeDialog();
    if (!backgroundImage || !top)
        return;
    // An earlier fade must stop before the new colour is set, or it would go on writing its own
    // alpha over it.
    m_fadeBackground.Cancel();
    backgroundImage->SetColor(top->backgroundColor);
    backgroundImage->GetObject().SetActive(top->backgroundEnabled);
    PlaceBackground();
    if (!top->fadeInBackground)
        return;
    // Read after `SetColor`, this is the alpha the dialog asks for. The sine rises fast and then
    // eases: halfway, an alpha of 0.6 has reached about 0.42.
    const float full = backgroundImage->GetAlpha();
    backgroundImage->SetAlpha(0);
    m_fadeBackground = Tween::Value(GetObject(), 0, 1, BACKGROUND_FADE_TIME, [this, full](float share) {
                           backgroundImage->SetAlpha(full * std::sin(share * std::numbers::pi_v<float> / 2));
                       }).SetRealTime();
}

void DialogPanel::PlaceBackground() {
    if (!backgroundImage || backgroundImage->GetObject().GetParent() != dialogContainer)
        return;
    SceneObject& background = backgroundImage->GetObject();
    // Moving to the front of the siblings first makes the index below reliable. With the
    // background at 0, A at 1 and B at 2, index 2 - 1 puts it between A and B.
    background.SetAsFirstSibling();
    for (size_t i = m_displayList.size(); i-- > 0;) {
        const BaseDialog* dialog = m_displayList[i];
        if (dialog && !dialog->IsLeaving()) {
            background.SetSiblingIndex(dialog->root().GetSiblingIndex() - 1);
            return;
        }
    }
}

void DialogBackground::OnPointerDown(PointerEvent&) {
    // Without a panel among its parents, the background ignores the press.
    if (DialogPanel* panel = GetObject().GetComponentInParent<DialogPanel>())
        panel->OnBackgroundPress();
}

void DialogBackground::OnPointerClick(PointerEvent&) {
    if (DialogPanel* panel = GetObject().GetComponentInParent<DialogPanel>())
        panel->OnBackgroundClick();
}

}  // namespace wendlow
