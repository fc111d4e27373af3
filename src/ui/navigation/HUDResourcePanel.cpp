#include "ui/navigation/HUDResourcePanel.h"

#include "content/names/SpriteManager.h"
#include "core/input/DeepLinkHelper.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace wendlow {

WENDLOW_REGISTER(HUDResourcePanel)
WENDLOW_METHOD(HUDResourcePanel, OnClick)

void HUDResourcePanel::Populate(std::string_view resourceName, std::string_view shopCategory) {
    if (m_resourceName != resourceName)
        m_amount = -1;
    m_resourceName = resourceName;
    m_shopCategory = shopCategory;
    const SpriteManager& sprites = SpriteManager::instance();
    const GameMode mode = GameManager::instance().gameMode;
    SetSprite(icon, sprites.GetResourceIcon(resourceName, mode), true);
    SetSprite(frame, sprites.LoadPrefixedSprite("HUDElement_", "ResourceFrame", false, mode), true);
    SetAddResourceButtonActive(DeepLinkHelper::CanLinkToShop());
}

void HUDResourcePanel::RefreshAmount(float delay) {
    const double amount = 0.0 /* TODO-economy */;
    if (amount == m_amount)
        return;
    const bool isFirst = m_amount < 0;
    m_amount = amount;
    m_count.Cancel();
    if (isFirst) {
        ShowAmount(amount);
        return;
    }
    const double from = m_shownAmount;
    m_count =
        Tween::Value(GetObject(), 0, 1, 0.6f,
                     [this, from](float share) {
                         ShowAmount(share >= 1 ? m_amount : from + (m_amount - from) * static_cast<double>(share));
                     })
            .SetEase(Ease::OutQuad)
            .SetDelay(delay);
}

void HUDResourcePanel::ShowAmount(double amount) {
    m_shownAmount = amount;
    SetText(amountText, StringUtil::Abbreviate(amount));
}

void HUDResourcePanel::OnClick() {
    DeepLinkHelper::LoadShopScreen(m_shopCategory);
}

void HUDResourcePanel::SetAddResourceButtonActive(bool active) {
    SetActive(addResourcesButton, active, true);
}

SceneObject* HUDResourcePanel::GetDooberTarget() const {
    return icon ? &icon->GetObject() : nullptr;
}

void HUDResourcePanel::SetOverrideSorting(bool overrideSorting, std::string_view sortingLayerName) {
    if (!sortingCanvas)
        return;
    sortingCanvas->SetOverrideSorting(overrideSorting);
    sortingCanvas->SetSortingLayer(sortingLayerName.empty() ? "UI - Gameboard" : sortingLayerName);
}

}  // namespace wendlow
