#include "shop/ui/GachaBoxStall.h"

#include "collection/CollectionDialogs.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(GachaBoxStallCell)
WENDLOW_REGISTER(GachaBoxShopCategoryCell)
WENDLOW_METHOD(GachaBoxStallCell, OnClick)

void GachaBoxStallCell::Populate(std::shared_ptr<GachaBoxConfig> box) {
    m_box = std::move(box);
    SetText(nameText, LocalizationManager::instance().GetPrefixedText("GachaBoxName_", m_box->name));
    SetSprite(picture, SpriteManager::instance().LoadPrefixedSprite("ShopItemIcon_", m_box->name));
    Refresh();
}

void GachaBoxStallCell::Refresh() {
    if (!m_box)
        return;
    const GachaBoxManager& boxes = GachaBoxManager::instance();
    SetActive(m_box->IsEnabled());
    SetText(leftText, LocalizationManager::instance().GetText(
                          "MysteryBox_PrizesLeft", {{"left", StringUtil::FormatInt(boxes.GetPullsLeft(m_box->name))},
                                                    {"total", StringUtil::FormatInt(m_box->GetTotalBoxPulls())}}));
    SetActive(freePullTag, boxes.CanTriggerFreePullAd(m_box.get()));
}

void GachaBoxStallCell::OnClick() {
    DialogHelper::DisplayMysteryBoxDialog(m_box.get());
}

void GachaBoxShopCategoryCell::Populate(std::shared_ptr<ShopCategoryConfig> category) {
    boxes->DestroyChildrenNow();
    for (const auto& box : GachaBoxManager::instance().GetGachaBoxConfigsForShop())
        if (category && box->shopCategory == category->name)
            ViewLibrary::Copy(*boxTemplate, boxes)->Populate(box);
    ShopCategoryCell::Populate(std::move(category));
}

void GachaBoxShopCategoryCell::Refresh() {
    ShopCategoryCell::Refresh();
    if (!GetObject().IsActiveSelf())
        return;
    for (GachaBoxStallCell* box : boxes->GetComponentsInChildren<GachaBoxStallCell>(true))
        box->Refresh();
}

}  // namespace wendlow
