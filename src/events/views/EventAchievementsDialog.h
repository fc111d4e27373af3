#pragma once

#include <string>
#include <vector>

#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class CosmeticCellLayout;
class TieredCosmeticConfig;

// Within a live event: the dresses that can be earned there, and what there is for earning all of them.
class EventAchievementsDialog : public BaseDialog {
public:
    static constexpr int TOTAL_ACHIEVEMENTS_TO_COMPLETE = 4;
    static constexpr std::string_view PREFIX_TOP5 = "FinishTop5";  // their dresses are prizes, no achievements

    void Populate();
    void ClaimReward();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(EventAchievementsDialog, (BaseDialog),
                     (cellLayout, textCompletionAmount, rewardIcon, rewardAmountText, rewardButton, rewardButtonText))

    static std::vector<const TieredCosmeticConfig*> GetAchievements();
    static int CountUnlocked();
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
