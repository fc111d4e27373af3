#include "ui/navigation/HintsArrowsPanel.h"

#include <algorithm>

#include "board/GameboardPanel.h"
#include "board/hud/GameboardTopPanel.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "ui/navigation/TopHUDPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(HintsArrowsPanel)
WENDLOW_METHOD(HintsArrowsPanel, OnArrowClick)

HintsArrowsPanel* HintsArrowsPanel::OfBoard() {
    const GameboardPanel* gameboard = ViewManager::instance().GetGameboardPanel();
    const TopHUDPanel* top = gameboard ? gameboard->topHUDPanel.Get() : nullptr;
    return top && top->topPanelInstance ? top->topPanelInstance->hintsArrowsPanel.Get() : nullptr;
}

void HintsArrowsPanel::OnCreated() {
    SetActive(arrow, false);
}

bool HintsArrowsPanel::IsOutOfSight(const SceneObject& boardObject) const {
    const auto getHeight = [](const SceneObject& object) {
        return WorldToScreen(object, object.GetRect().GetWorldBounds().Center()).y;
    };
    return getHeight(boardObject) > getHeight(GetObject());
}

void HintsArrowsPanel::ShowHintArrow(const SceneObject& hintedObject, std::function<void()> onClickAction) {
    if (std::ranges::any_of(m_hints, [&](const Hint& hint) { return hint.object == &hintedObject; }))
        return;
    m_hints.push_back({&hintedObject, std::move(onClickAction)});
    SetActive(arrow, true, true);
}

void HintsArrowsPanel::HideHintArrow(const SceneObject& hintedObject) {
    if (std::erase_if(m_hints, [&](const Hint& hint) { return !hint.object || hint.object == &hintedObject; }) > 0)
        SetActive(arrow, !m_hints.empty(), true);
}

void HintsArrowsPanel::OnArrowClick() {
    std::erase_if(m_hints, [](const Hint& hint) { return !hint.object; });
    const auto nearest = std::ranges::min_element(
        m_hints, {}, [](const Hint& hint) { return hint.object->GetRect().GetWorldPosition().y; });
    if (nearest == m_hints.end())
        return;
    const auto action = nearest->onClickAction;
    action();
}

}  // namespace wendlow
