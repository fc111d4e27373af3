#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class PackRewards;
class RewardCellLayout;

struct PackRewardsPreviewDialogOptions : ConfirmDialog::Options {
    std::shared_ptr<PackRewards> packRewards;
};

// What is in a crate that is still closed.
class PackRewardsPreviewDialog : public ConfirmDialog {
public:
    using Options = PackRewardsPreviewDialogOptions;

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;

private:
    WENDLOW_DESCRIBE(PackRewardsPreviewDialog, (ConfirmDialog),
                     (rewardIcon, resourcesRewardCellLayout, workersRewardCellLayout, chestPfxContainer))

    void PopulateChest(const PackRewards& pack);

    OptionalRef<Image> rewardIcon;
    OptionalRef<RewardCellLayout> resourcesRewardCellLayout;
    OptionalRef<RewardCellLayout> workersRewardCellLayout;
    OptionalRef<SceneObject> chestPfxContainer;
};

}  // namespace wendlow
