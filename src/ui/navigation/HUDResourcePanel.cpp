#include "ui/navigation/HUDResourcePanel.h"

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
    m_resourceName = resourceName;
    m_shopCategory = shopCategory;
    const SpriteManager& sprites = SpriteManager::instance();
    const GameMode mode = GameManager::instance().gameMode;
    resourceLabel->SetIconSprite(sprites.GetResourceIcon(resourceName, mode));
    SetSprite(frame, sprites.LoadPrefixedSprite("HUDElement_", "ResourceFrame", false, mode));
    RefreshShopLink();
}

void HUDResourcePanel::RefreshAmount(float delay) {
    resourceLabel->RefreshAmount(ResourceManager::instance().GetResourceAmount(m_resourceName), delay);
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
    SetAddResourceButtonActive(DeepLinkHelper::CanLinkToShop());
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
