#include "economy/idle/views/ResourceConsumptionConfirmationDialog.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceCost.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "shop/ShopItemUIHelper.h"
#include "ui/lists/IconAndAmountCell.h"

namespace wendlow {

WENDLOW_REGISTER(ResourceConsumptionConfirmationDialog)

void ResourceConsumptionConfirmationDialog::Populate(std::shared_ptr<Options> newOptions) {
    if (newOptions) {
        const LocalizationManager& texts = LocalizationManager::instance();
        const std::string name(ClassName(*this));
        newOptions->titleText = texts.GetPrefixedText("ConfirmTitle_", name);
        newOptions->messageText =
            texts.GetPrefixedText("ConfirmMessage_", name, {{"multiplier", std::to_string(newOptions->multiplier)}});
        if (costPanel && resourceCostCellTemplate && newOptions->resourceCost)
            ShopItemUIHelper::PopulateCostCell(&costPanel->GetRect(), resourceCostCellTemplate.Get(),
                                               std::make_shared<ResourceCostCellData>(newOptions->resourceCost));
        const double points = newOptions->resourcesEarned.Get("Points");
        SetText(originalAmountText, StringUtil::Abbreviate(points));
        SetText(bonusAmountText, StringUtil::Abbreviate(points * newOptions->multiplier));
        const double tea = newOptions->resourcesEarned.Get("Workers");
        SetActive(teaRow, tea > 0);
        SetText(originalTeaText, StringUtil::Abbreviate(tea));
        SetText(bonusTeaText, StringUtil::Abbreviate(tea * newOptions->multiplier));
    }
    ConfirmDialog::Populate(std::move(newOptions));
}

}  // namespace wendlow
