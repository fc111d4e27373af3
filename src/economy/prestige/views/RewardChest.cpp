/*
 * Packs the rewards and the chest template into new options and hands them to the reward confirm
 * dialog; nothing is granted here, just shown.
 */
#include "economy/prestige/views/RewardChest.h"

#include "rewards/views/RewardsConfirmDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

void DisplayRewardChest(const Rewards& rewards, const SceneObject* chestTemplate, bool hideCurrentDialog) {
    auto options = std::make_shared<RewardsConfirmDialogOptions>();
    options->rewards = rewards;
    options->chestTemplate = chestTemplate;
    DialogHelper::DisplayRewardConfirmDialog(std::move(options), hideCurrentDialog);
}

}  // namespace wendlow
