#include "tutorial/TutorialUIPointer.h"

#include <cmath>

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/RectTransform.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TutorialUIPointer)
WENDLOW_METHOD(TutorialUIPointer, OnClick)

void TutorialUIPointer::OnTick(float) {
    if (!image)
        return;
    SetVisible(m_isVisible);  // anything can cover it meanwhile
    const float pivot = imagePivot ? imagePivot->GetRect().GetAnchoredPosition().y : 0;
    const auto phase = static_cast<float>(Clock::Current().GetRealTime()) * hoverSpeedMultiplier;
    image->GetRect().SetAnchoredPosition({0, pivot + hoverHeight * std::sin(phase)});
}

void TutorialUIPointer::SetPointingUp(bool up) {
    if (m_pointingUp == up || m_rotation.IsRunning())
        return;
    m_pointingUp = up;
    m_rotation = Tween::Rotate(GetObject(), up ? 180 : 0, TWEEN_ROTATE_TIME).SetRealTime();
}

void TutorialUIPointer::SetPointingUpInstant(bool up) {
    m_rotation.Cancel();
    m_pointingUp = up;
    GetRect().SetRotation(up ? 180 : 0);
}

void TutorialUIPointer::SetCanvasSorting(std::string_view sortingLayerName) {
    if (canvas && !sortingLayerName.empty() && canvas->GetSortingLayer() != sortingLayerName)
        canvas->SetSortingLayer(sortingLayerName);
}

const std::string& TutorialUIPointer::GetCanvasSortingString() const {
    static const std::string NONE;
    return canvas ? canvas->GetSortingLayer() : NONE;
}

void TutorialUIPointer::SetVisible(bool visible) {
    m_isVisible = visible;
    SetActive(image, visible && !IsCovered(GetObject()));
}

bool TutorialUIPointer::IsCovered(const SceneObject& target) {
    const ViewManager& views = ViewManager::instance();
    const BaseDialog* const dialog = views.activeDialog();
    return views.IsLoadingPanelShown() || (dialog && !target.IsDescendantOf(dialog->root()));
}

void TutorialUIPointer::SetOnClick(TutorialUIPointerDelegate onClick) {
    if (!onClick)
        return;
    m_onPointerClick = std::move(onClick);
    SetActive(button, true);
}

void TutorialUIPointer::OnClick() {
    if (m_onPointerClick)
        m_onPointerClick(*this);
}

}  // namespace wendlow
