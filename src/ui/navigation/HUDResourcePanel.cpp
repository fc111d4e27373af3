#include "ui/navigation/HUDResourcePanel.h"

#include <algorithm>

#include "content/names/SpriteManager.h"
#include "core/startup/GameManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/navigation/DeepLinkHelper.h"
#include "ui/widgets/IconAndAmountBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(HUDResourcePanel)
WENDLOW_METHOD(HUDResourcePanel, OnClick)
WENDLOW_METHOD(HUDResourcePanel, ShowInfo)

void HUDResourcePanel::Populate(std::string_view resourceName, std::string_view shopCategory) {
    if (resourceName != m_resourceName)
        m_awaited = 0;
    m_resourceName = resourceName;
    m_shopCategory = shopCategory;
    const SpriteManager& sprites = SpriteManager::instance();
    const GameMode mode = GameManager::instance().gameMode;
    resourceLabel->SetIconSprite(sprites.GetResourceIcon(resourceName, mode));
    SetSprite(frame, sprites.LoadPrefixedSprite("HUDElement_", "ResourceFrame", false, mode));
    RefreshShopLink();
}

void HUDResourcePanel::RefreshAmount(float delay) {
    resourceLabel->RefreshAmount(GetShownAmount(), delay);
}

double HUDResourcePanel::GetShownAmount() const {
    return std::max(ResourceManager::instance().GetResourceAmount(m_resourceName) - m_awaited, 0.);
}

void HUDResourcePanel::AwaitReward(double amount) {
    m_awaited += amount;
    resourceLabel->ShowAtOnce(GetShownAmount());
}

void HUDResourcePanel::ReceiveReward(double amount, float delay) {
    constexpr double ROUNDING = 1e-9;
    const double rest = m_awaited - amount;
    m_awaited = rest > amount * ROUNDING ? rest : 0;
    RefreshAmount(delay);
}

// What was to fly here ended when the HUD was hidden.
void HUDResourcePanel::OnEnabled() {
    if (m_awaited > 0)
        ReceiveReward(m_awaited, 0);
}

void HUDResourcePanel::OnClick() {
    DeepLinkHelper::LoadShopScreen(m_shopCategory);
}

void HUDResourcePanel::ShowInfo() {
    ResourceCell::ShowInfo(m_resourceName, GetObject());
}

void HUDResourcePanel::SetAddResourceButtonActive(bool active) {
    SetActive(addResourcesButton, active);
}

void HUDResourcePanel::RefreshShopLink() {
    SetAddResourceButtonActive(DeepLinkHelper::CanLinkToShop(m_shopCategory));
}

void HUDResourcePanel::SetOverrideSorting(bool overrideSorting, std::string_view sortingLayer) {
    if (!sortingCanvas || sortingCanvas->OverridesSorting() == overrideSorting)
        return;
    sortingCanvas->SetOverrideSorting(overrideSorting);
    sortingCanvas->SetSortingLayer(sortingLayer.empty() ? "UI - Gameboard" : sortingLayer);
}

SceneObject* HUDResourcePanel::GetDooberTarget() const {
    return resourceLabel->GetIcon() ? &resourceLabel->GetIcon()->GetObject() : nullptr;
}

}  // namespace wendlow
