#include "ui/shell/TooltipWindow.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TooltipWindow)
WENDLOW_REGISTER(TooltipController)

namespace {

constexpr float TIP_OVERLAP = 10;  // hides the bubble's outline there

Tween Fade(SceneObject& object, CanvasGroup* group, float from, float to, float seconds) {
    return Tween::Value(object, from, to, seconds,
                        [group = Ref<CanvasGroup>(group)](float alpha) {
                            if (group)
                                group->SetAlpha(alpha);
                        })
        .SetRealTime();
}

}  // namespace

void TooltipWindow::Show() {
    m_tween.Cancel();
    m_tween = Fade(GetObject(), canvasGroup, 0, 1, tweenInTime);
}

void TooltipWindow::Hide(std::function<void()> onHidden) {
    m_tween.Cancel();
    m_tween = Fade(GetObject(), canvasGroup, 1, 0, tweenOutTime);
    if (onHidden)
        m_tween.OnComplete(std::move(onHidden));
}

void TooltipWindow::Reset() {
    m_tween.Cancel();
    if (canvasGroup)
        canvasGroup->SetAlpha(0);
    SetTooltipText({});
}

void TooltipWindow::SetTooltipText(std::string_view text) {
    SetText(tooltipText, text);
}

void TooltipWindow::PointAt(float x, bool above) {
    RectTransform& place = tip->GetRect();
    const float edge = above ? 1 : 0;
    place.SetAnchors({0.5f, edge}, {0.5f, edge});
    place.SetScale({1, above ? -1.0f : 1.0f});
    place.SetAnchoredPosition({x, above ? -TIP_OVERLAP : TIP_OVERLAP});
}

void TooltipController::OnCreated() {
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen&) {
        if (GetObject().IsActiveSelf() && m_startShowTime >= 0)
            Hide();
    });
}

void TooltipController::Show() {
    m_startShowTime = 0;
    SetActive(true);
    m_tween.Cancel();
    m_tween = Fade(GetObject(), canvasGroup, 0, 1, tweenInTime).OnComplete([this] {
        m_startShowTime = Clock::Current().GetGameTime();
    });
}

void TooltipController::Hide(std::function<void()> onHidden) {
    m_startShowTime = -1;
    m_tween.Cancel();
    m_tween = Fade(GetObject(), canvasGroup, 1, 0, tweenOutTime).OnComplete([this, onHidden = std::move(onHidden)] {
        if (onHidden)
            onHidden();
        SetActive(false);
    });
}

void TooltipController::SwitchOnOff() {
    if (GetObject().IsActiveSelf() && m_startShowTime >= 0)
        Hide();
    else
        Show();
}

void TooltipController::OnPointerDown(PointerEvent&) {
    if (m_startShowTime > 0)
        Hide();
}

void TooltipController::OnTick(float) {
    if (autoHideTime > 0 && m_startShowTime > 0 && Clock::Current().GetGameTime() > m_startShowTime + autoHideTime)
        Hide();
}

}  // namespace wendlow
