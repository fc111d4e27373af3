#pragma once

#include <string>

#include "rewards/IReward.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

struct SoftWallCompleteDialogOptions {
    int leaderboardPosition = 0;  // -1: not on the leaderboard; 0: there is none
    int leaderboardTier = 0;      // from 1; 0 or less: none
    Rewards leaderboardRewards;   // granted already
};

// The wall has opened: how far the player came on its leaderboard, and what that gave.
class SoftWallCompleteDialog : public BaseDialog {
public:
    using Options = SoftWallCompleteDialogOptions;

    void Populate(const Options* options);
    void SetPlaqueInfo(const Options& options);
    void SetPlacementInfo(const Options& options);
    void SetRewardInfo(const Options& options);
    void SetBackgroundStyle();
    static std::string GetLocalizedPlacement(int placement);

private:
    WENDLOW_DESCRIBE(SoftWallCompleteDialog, (BaseDialog),
                     (messageText, leaderboardPlaqueContainer, leaderboardPlaque, leaderboardPositionText,
                      placementInfoText, leaderboardRewardContainer, leaderboardRewardIcon, leaderboardRewardText))

    OptionalRef<Label> messageText;
    OptionalRef<SceneObject> leaderboardPlaqueContainer;
    OptionalRef<Image> leaderboardPlaque;
    OptionalRef<Label> leaderboardPositionText;
    OptionalRef<Label> placementInfoText;
    OptionalRef<SceneObject> leaderboardRewardContainer;
    OptionalRef<Image> leaderboardRewardIcon;
    OptionalRef<Label> leaderboardRewardText;
};

}  // namespace wendlow
