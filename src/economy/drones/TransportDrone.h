#pragma once

#include "economy/drones/BaseInvestmentDrone.h"

namespace wendlow {

class ProgressBarBehaviour;

// A drone that loads bit by bit, with a bar over it that follows, and that boosts can hurry.
class TransportDrone : public BaseInvestmentDrone {
public:
    static constexpr float MAX_SPEED_MULTIPLIER = 3;

    void SetWorkerQuestSpeed(float factor) { m_workerQuestSpeed = factor; }
    void DeliverGoods() override;

protected:
    WENDLOW_DESCRIBE(TransportDrone, (BaseInvestmentDrone), (storageProgressBar, hurryEffect))

    void UpdateStorageProgress(bool doTween);
    // Each frame: how many times as fast it moves, and shows that it does.
    float Hurry(float microboostSpeed);

    double m_visualStashAmount = 0;  // follows the stash smoothly

private:
    OptionalRef<ProgressBarBehaviour> storageProgressBar;
    OptionalRef<SceneObject> hurryEffect;
    float m_workerQuestSpeed = 1;
    float m_speedFactor = 1;
};

}  // namespace wendlow
