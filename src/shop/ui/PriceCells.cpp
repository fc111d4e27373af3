#include "shop/ui/PriceCells.h"

#include "content/localization/LocalizationManager.h"
#include "economy/resources/ResourceCost.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "shop/BaseShopItemConfig.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/store/IAPManager.h"
#include "ui/lists/IconAndAmountCell.h"
#include "ui/widgets/ButtonFace.h"

namespace wendlow {

WENDLOW_REGISTER(IAPBundleCostCell)

void IAPBundleCostCell::OnCreated() {
    connections += IAPManager::lateInitialization.Subscribe([this] { RefreshPrice(); });
}

void IAPBundleCostCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseCell::Populate(std::move(cellData));
    RefreshPrice();
}

void IAPBundleCostCell::RefreshPrice() {
    if (!data)
        return;
    m_amount = IAPManager::instance().GetRealMoneyPrice(data->iapBundleName);
    SetText(costText, IAPManager::instance().GetFormattedProductPrice(data->iapBundleName));
}

// Green is the player's to take.
static const Sprite& GetFace(const ICost* cost) {
    return *SpriteAtlas::Get(cost && cost->GetIcon() ? "Button_Honey" : "ButtonGreen");
}

ResourceCostCell* ShowPrice(SceneObject* costPanel, ResourceCostCell* resourceTemplate,
                            IAPBundleCostCell* storeTemplate, IShopItemConfig& item) {
    if (!costPanel)
        return nullptr;
    costPanel->DestroyChildrenNow();
    RectTransform* panel = &costPanel->GetRect();
    if (auto cost = std::dynamic_pointer_cast<ResourceCost>(ShopItemUIHelper::GetCost(&item))) {
        if (costPanel->GetComponent<Button>())
            SetButtonFace(*costPanel->GetComponent<Image>(), GetFace(cost.get()));
        return ShopItemUIHelper::PopulateCostCell(panel, resourceTemplate,
                                                  std::make_shared<ResourceCostCellData>(std::move(cost)));
    }
    if (const auto* storeItem = dynamic_cast<const IAPShopItemConfig*>(&item))
        ShopItemUIHelper::PopulateCostCell(panel, storeTemplate,
                                           std::make_shared<IAPBundleCostCellData>(storeItem->GetIAPBundleName()));
    return nullptr;
}

void ShowPrice(ConfirmDialog::Options& question, const ICost* cost) {
    question.acceptButtonText = cost ? cost->LocalizeAmount(1) : LocalizationManager::instance().GetText("Free");
    question.acceptButtonIconSprite = cost ? cost->GetIcon() : nullptr;
    question.acceptButtonBackgroundSprite = &GetFace(cost);
}

}  // namespace wendlow
