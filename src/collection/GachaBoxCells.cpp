#include "collection/GachaBoxCells.h"

#include <fmt/format.h>

#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/views/RewardCell.h"
#include "ui/widgets/ProgressBarBehaviour.h"
#include "workers/WorkerManager.h"
#include "workers/views/WorkerDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(BaseGachaBoxItemCell)
WENDLOW_REGISTER(GachaBoxItemCell)
WENDLOW_REGISTER(GachaBoxCardsCell)
WENDLOW_REGISTER(GachaBoxItemCellOld)
WENDLOW_REGISTER(GachaBoxItemCellLayout)
WENDLOW_METHOD(BaseGachaBoxItemCell, OnClick)

std::string GachaBoxItemCellData::GetId() const {
    return fmt::format("{}_{}", gachaBoxName, boxItemConfig ? boxItemConfig->name : std::string());
}

// --- BaseGachaBoxItemCell ---

std::shared_ptr<IReward> BaseGachaBoxItemCell::GetReward() const {
    return data && data->boxItemConfig ? data->boxItemConfig->reward : nullptr;
}

int BaseGachaBoxItemCell::GetPullsLeft() const {
    return GachaBoxManager::instance().GetPullsLeftForBoxItem(data->boxItemConfig.get(), data->gachaBoxName);
}

void BaseGachaBoxItemCell::PopulateReward() {
    if (rewardCell && GetReward())
        rewardCell->Populate(GetReward());
    if (background && data && data->boxItemConfig)
        SetSprite(background, data->boxItemConfig->GetRarityBackground());
}

void BaseGachaBoxItemCell::OnClick() {
    const auto reward = std::dynamic_pointer_cast<IWorkerCardReward>(GetReward());
    const std::string worker = reward ? reward->GetWorkerName() : std::string();
    if (!worker.empty())
        DialogHelper::DisplayWorkerInfoDialog(WorkerManager::instance().GetWorkerConfig(worker), true);
}

// --- GachaBoxItemCell ---

void GachaBoxItemCell::Populate(std::shared_ptr<CellData> cellData) {
    BaseGachaBoxItemCell::Populate(std::move(cellData));
    PopulateReward();
    const std::shared_ptr<IReward> reward = GetReward();
    if (!reward)
        return;
    SetSprite(icon, reward->GetIcon());
    SetText(rewardCount, reward->LocalizeAmount(1));
    const int count = data->boxItemConfig->count;
    const int drawn = count - GetPullsLeft();
    SetText(pulledCount, std::to_string(drawn));
    SetActive(darkForeGround, drawn == 0);
    SetNormalizedAlpha(darkForeGround, drawn == 0 ? 0.5f : 1.0f);
    SetActive(maxLabel, drawn == count);
    SetParentActive(simpleMaxLabelText, false);
}

void GachaBoxItemCell::SetParentActive(const Component* component, bool active) const {
    if (SceneObject* parent = component ? component->GetObject().GetParent() : nullptr)
        parent->SetActive(active);
}

void GachaBoxItemCell::SetSimpleView() {
    SetParentActive(pulledCount, false);
    SetActive(maxLabel, false);
    SetActive(darkForeGround, false);
    SetParentActive(simpleMaxLabelText, true);
    const int count = data && data->boxItemConfig ? data->boxItemConfig->count : 0;
    SetText(simpleMaxLabelText,
            LocalizationManager::instance().GetText("MysteryBox_Max", {{"count", std::to_string(count)}}));
}

void GachaBoxCardsCell::Populate(std::shared_ptr<CellData> cellData) {
    GachaBoxItemCell::Populate(std::move(cellData));
    if (data && data->boxItemConfig)
        SetSprite(cardsIcon, SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode(
                                 "EventCardsStack_", EnumName(data->boxItemConfig->rarity)));
}

// --- GachaBoxItemCellOld ---

void GachaBoxItemCellOld::Populate(std::shared_ptr<CellData> cellData) {
    BaseGachaBoxItemCell::Populate(std::move(cellData));
    PopulateReward();
    if (progressBar && data && data->boxItemConfig) {
        progressBar->SetMinValue(0);
        progressBar->SetMaxValue(data->boxItemConfig->count);
    }
    Refresh();
}

void GachaBoxItemCellOld::Refresh() {
    if (!data || !data->boxItemConfig)
        return;
    const int left = GetPullsLeft();
    if (progressBar)
        progressBar->SetCurrentValue(progressBar->GetMaxValue() - left);
    SetActive(completedCheckmark, left == 0);
}

}  // namespace wendlow
