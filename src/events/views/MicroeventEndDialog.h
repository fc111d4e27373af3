#pragma once

#include <functional>
#include <string>
#include <vector>

#include "events/MicroeventManager.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class MicroeventMilestoneRewardsProgressBar;
class MicroeventPrizes;

struct MicroeventEndDialogOptions {
    std::vector<MicroeventMilestoneInfo> milestoneInfo;
    std::vector<MicroeventPrizeInfo> prizeList;
    std::string leaderboardName;
    std::function<void(int)> onLeaderboardConfirmed;  // once, with the player's position if he has one
    std::function<void()> onDialogClosed;
};

// How far the player came in a micro-event that is over.
class MicroeventEndDialog : public BaseDialog {
public:
    using Options = MicroeventEndDialogOptions;

    // While the micro-event that ends is still the running one.
    void Populate(Options options);
    void OnAcceptClick() { Close(); }
    void OnClosed() override;

private:
    WENDLOW_DESCRIBE(MicroeventEndDialog, (BaseDialog),
                     (bannerImage, microeventsInfoText, microeventsThankYouText, scoreText, scoreIcon, milestone,
                      prizes))

    void ConfirmPosition();

    OptionalRef<Image> bannerImage;
    OptionalRef<Label> microeventsInfoText;
    OptionalRef<Label> microeventsThankYouText;
    OptionalRef<Label> scoreText;
    OptionalRef<Image> scoreIcon;
    OptionalRef<MicroeventMilestoneRewardsProgressBar> milestone;
    OptionalRef<MicroeventPrizes> prizes;
    Options m_options;
};

}  // namespace wendlow
