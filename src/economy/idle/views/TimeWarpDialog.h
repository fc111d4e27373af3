#pragma once

#include <memory>
#include <string>

#include "core/utilities/IntervalTimer.h"
#include "rewards/IReward.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class TemplateAndLabelBehaviour;
class TimeWarpShopItemConfig;

struct TimeWarpDialogOptions : ConfirmDialog::Options {
    std::string timeWarpShopItemName;
};

// Sells a stretch of time, and says what the village would make in it.
class TimeWarpDialog : public ConfirmDialog {
public:
    using Options = TimeWarpDialogOptions;

    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    // The dialog stays open until the purchase has succeeded.
    void OnAcceptButtonClick() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TimeWarpDialog, (ConfirmDialog), (costText, rewardText, templateContainer, itemIcon))

    void ShowItem(Options& options);
    void ShowReward();
    void OnPurchaseSuccess(const Rewards& grantedRewards);

    OptionalRef<Label> costText;
    OptionalRef<Label> rewardText;
    OptionalRef<TemplateAndLabelBehaviour> templateContainer;
    OptionalRef<Image> itemIcon;  // stands there for an item without a template
    std::shared_ptr<TimeWarpShopItemConfig> m_timeWarpShopItemConfig;
    IntervalTimer m_updateInterval{1};
};

}  // namespace wendlow
