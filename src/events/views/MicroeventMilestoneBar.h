#pragma once

#include <array>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class ProgressBarBehaviour;
class TapTooltip;
struct MicroeventMilestoneInfo;

// One milestone: its cards, the points that it takes, and whether it was reached.
class MicroeventRewardsProgressBar : public BaseBehaviour {
public:
    void Populate(const Sprite* iconSprite, const MicroeventMilestoneInfo& milestone, bool claimed);
    void SetHighlighted();

private:
    WENDLOW_DESCRIBE(MicroeventRewardsProgressBar, (BaseBehaviour),
                     (rewardText, rewardPointsCountText, icon, outfit, checkImage, glow, hint))

    OptionalRef<Label> rewardText;
    OptionalRef<Label> rewardPointsCountText;
    OptionalRef<Image> icon;
    OptionalRef<Image> outfit;
    OptionalRef<SceneObject> checkImage;
    OptionalRef<SceneObject> glow;
    OptionalRef<TapTooltip> hint;
};

// The first three milestones, and the way to them. Fills itself when a micro-event runs.
class MicroeventMilestoneRewardsProgressBar : public BaseBehaviour {
public:
    static constexpr size_t STEPS = 3;

    void OnStarted() override;
    void Populate(const Sprite* iconSprite, const std::vector<MicroeventMilestoneInfo>& milestones, int progress);
    void SetProgress(int progress);
    // 0 to 100: each milestone has its fixed place on the bar.
    static float GetBarValue(int progress, const std::array<int, STEPS>& thresholds);

private:
    WENDLOW_DESCRIBE(MicroeventMilestoneRewardsProgressBar, (BaseBehaviour),
                     (rewardStepOneContainer, rewardStepTwoContainer, rewardStepThreeContainer, rewardsProgressBar))

    OptionalRef<MicroeventRewardsProgressBar> rewardStepOneContainer;
    OptionalRef<MicroeventRewardsProgressBar> rewardStepTwoContainer;
    OptionalRef<MicroeventRewardsProgressBar> rewardStepThreeContainer;
    OptionalRef<ProgressBarBehaviour> rewardsProgressBar;
    std::array<int, STEPS> m_thresholds{};
};

}  // namespace wendlow
