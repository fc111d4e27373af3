#pragma once

#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class CosmeticCellLayout;

// Within a live event: the dresses that can be earned there, and what there is for earning all of them.
class EventAchievementsDialog : public BaseDialog {
public:
    void Populate();
    void ClaimReward();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(EventAchievementsDialog, (BaseDialog),
                     (cellLayout, textCompletionAmount, rewardIcon, rewardAmountText, rewardButton, rewardButtonText))

    void RefreshCellLayout();
    void RefreshRewardButton();

    Ref<CosmeticCellLayout> cellLayout;
    Ref<Label> textCompletionAmount;
    Ref<Image> rewardIcon;
    Ref<Label> rewardAmountText;
    Ref<Button> rewardButton;
    Ref<Label> rewardButtonText;
};

}  // namespace wendlow
