/*
 * Keeps the progress bar, the sprite animation and the hurry effect of a loading drone in step
 * with its visual stash and its boosts.
 */
#include "economy/drones/TransportDrone.h"

#include <algorithm>

#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(TransportDrone)

void TransportDrone::DeliverGoods() {
    BaseInvestmentDrone::DeliverGoods();
    m_visualStashAmount = 0;
    UpdateStorageProgress(false);
}

void TransportDrone::UpdateStorageProgress(bool doTween) {
    if (!storageProgressBar)
        return;
    storageProgressBar->SetMaxValue(GetMaxCapacity());
    if (doTween)
        storageProgressBar->SetTweenValue(m_visualStashAmount);
    else
        storageProgressBar->SetCurrentValue(m_visualStashAmount);
}

// The two boosts multiply up to a cap: 2 and 2 give 3, not 4. The animator and the effect are
// touched when the factor changes, not in each frame.
float TransportDrone::Hurry(float microboostSpeed) {
    const float speedFactor = std::min(microboostSpeed * m_workerQuestSpeed, MAX_SPEED_MULTIPLIER);
    if (std::exchange(m_speedFactor, speedFactor) == speedFactor)
        return speedFactor;
    if (spriteAnimator)
        spriteAnimator->SetSpeed(speedFactor);
    SetActive(hurryEffect, speedFactor > 1);
    return speedFactor;
}

}  // namespace wendlow
