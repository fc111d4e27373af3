#include "events/views/MicroeventMilestoneBar.h"

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "events/MicroeventManager.h"
#include "ui/shell/TapTooltip.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventRewardsProgressBar)
WENDLOW_REGISTER(MicroeventMilestoneRewardsProgressBar)

void MicroeventRewardsProgressBar::Populate(const Sprite* iconSprite, const MicroeventMilestoneInfo& milestone,
                                            bool claimed) {
    SetSprite(icon, iconSprite);
    SetText(rewardText, "x" + std::to_string(milestone.rewardCount));
    SetText(rewardPointsCountText, std::to_string(milestone.rewardPointsToComplete));
    SetActive(outfit, milestone.outfit != nullptr);
    if (milestone.outfit)
        SetSprite(outfit, milestone.outfit);
    SetActive(checkImage, claimed);
    SetActive(glow, false);
    if (hint)
        hint->SetText(LocalizationManager::instance().GetText(
            claimed ? "Microevent_MilestoneReached" : "Microevent_MilestoneHint", {{"rewards", milestone.contents}}));
}

void MicroeventRewardsProgressBar::SetHighlighted() {
    SetActive(glow, true);
}

void MicroeventMilestoneRewardsProgressBar::OnStarted() {
    const MicroeventManager& microevents = MicroeventManager::instance();
    if (microevents.IsMicroeventActive())
        Populate(microevents.GetMicroeventIcon(), microevents.GetMicroeventMilestones(),
                 microevents.GetProgressPoints());
}

void MicroeventMilestoneRewardsProgressBar::Populate(const Sprite* iconSprite,
                                                     const std::vector<MicroeventMilestoneInfo>& milestones,
                                                     int progress) {
    const std::array steps{rewardStepOneContainer.Get(), rewardStepTwoContainer.Get(), rewardStepThreeContainer.Get()};
    bool isNext = true;
    for (size_t i = 0; i < std::min(STEPS, milestones.size()); ++i) {
        m_thresholds[i] = milestones[i].rewardPointsToComplete;
        const bool claimed = progress >= m_thresholds[i];
        if (steps[i])
            steps[i]->Populate(iconSprite, milestones[i], claimed);
        if (steps[i] && !claimed && std::exchange(isNext, false))
            steps[i]->SetHighlighted();
    }
    SetProgress(progress);
}

void MicroeventMilestoneRewardsProgressBar::SetProgress(int progress) {
    if (!rewardsProgressBar)
        return;
    rewardsProgressBar->SetMaxValue(100);
    rewardsProgressBar->SetCurrentValue(GetBarValue(progress, m_thresholds));
}

float MicroeventMilestoneRewardsProgressBar::GetBarValue(int progress, const std::array<int, STEPS>& thresholds) {
    const auto percent = [&](size_t step) {
        return static_cast<float>(int64_t{100} * progress / std::max(1, thresholds[step]));
    };
    if (progress >= thresholds[2])
        return 100;
    if (progress <= thresholds[0])
        return 0.25f * percent(0);
    return progress <= thresholds[1] ? 25 + 0.35f * percent(1) : 50 + 0.4f * percent(2);
}

}  // namespace wendlow
