#include "rewards/views/PackRewardsPreviewDialog.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/PackRewards.h"
#include "rewards/views/RewardCell.h"

namespace wendlow {

WENDLOW_REGISTER(PackRewardsPreviewDialog)

namespace {

void Fill(const BaseBehaviour& dialog, RewardCellLayout* list, const Rewards& rewards) {
    if (!list)
        return;
    dialog.SetActive(list, !rewards.empty());
    list->PopulateOffers(rewards);
}

}  // namespace

void PackRewardsPreviewDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    const auto* packOptions = dynamic_cast<const Options*>(newOptions.get());
    if (!packOptions)
        return Log::Warning("Cannot set rewards; options is not set or it is not of type Options");
    if (!packOptions->packRewards)
        return Log::Warning("Cannot set rewards to grant; packRewards is not set");
    const PackRewards& pack = *packOptions->packRewards;
    SetTitleText(pack.LocalizeName());
    PopulateChest(pack);
    Fill(*this, resourcesRewardCellLayout, pack.GetPackRewardDatas());
    Fill(*this, workersRewardCellLayout, RewardHelper::CombineRewards(pack.GetPackGuaranteedRewardDatas(), false));
}

void PackRewardsPreviewDialog::PopulateChest(const PackRewards& pack) {
    const SceneObject* chest = pack.GetChest("ChestClose_");
    const bool showsChest = chest && chestPfxContainer;
    if (showsChest)
        ViewLibrary::Copy(*chest, chestPfxContainer).SetActive(true);
    else
        SetSprite(rewardIcon, pack.GetIcon());
    SetActive(chestPfxContainer, showsChest);
    SetActive(rewardIcon, !showsChest);
}

}  // namespace wendlow
