#include "ui/navigation/HintsArrowsPanel.h"

#include "board/GameboardPanel.h"
#include "board/hud/GameboardTopPanel.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/views/ViewLibrary.h"
#include "ui/navigation/TopHUDPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(HintsArrowsPanel)

HintsArrowsPanel* HintsArrowsPanel::OfBoard() {
    const GameboardPanel* gameboard = ViewManager::instance().GetGameboardPanel();
    const TopHUDPanel* top = gameboard ? gameboard->topHUDPanel.Get() : nullptr;
    return top && top->topPanelInstance ? top->topPanelInstance->hintsArrowsPanel.Get() : nullptr;
}

void HintsArrowsPanel::OnCreated() {
    m_usualHeight = GetRect().GetAnchoredPosition().y;
}

void HintsArrowsPanel::OnTick(float) {
    const bool makesWay = banners && banners->IsActiveInHierarchy() && banners->GetChildCount() > 0;
    const float height = makesWay ? m_usualHeight - banners->GetRect().GetSize().y : m_usualHeight;
    const Vec2 position = GetRect().GetAnchoredPosition();
    if (position.y != height)
        GetRect().SetAnchoredPosition({position.x, height});
}

Button* HintsArrowsPanel::FindArrow(const SceneObject& hintedObject) const {
    for (const Arrow& arrow : m_spawnedArrows)
        if (arrow.hintedObject == &hintedObject)
            return arrow.button;
    return nullptr;
}

void HintsArrowsPanel::ShowNewHintArrow(const SceneObject& hintedObject, float xPosition,
                                        std::function<void()> onClickAction) {
    Button* arrow = FindArrow(hintedObject);
    if (!arrow && arrowTemplate) {
        arrow = ViewLibrary::Copy(*arrowTemplate, &GetObject());
        arrow->GetRect().SetWorldPosition({xPosition, arrow->GetRect().GetWorldPosition().y});
        AddButtonListener(arrow, std::move(onClickAction));
        m_spawnedArrows.push_back({&hintedObject, arrow});
    }
    SetActive(arrow, true, true);
}

void HintsArrowsPanel::HideHintArrow(const SceneObject& hintedObject) {
    SetActive(FindArrow(hintedObject), false, true);
}

}  // namespace wendlow
