#pragma once

#include <memory>

#include "rewards/BaseReward.h"

namespace wendlow {

class WorkerRarityCardReward;

// What a worker brings home. Only made by code.
class WorkerQuestReward : public BaseReward {
public:
    WorkerQuestReward() = default;
    WorkerQuestReward(double coins, int gold, std::shared_ptr<WorkerRarityCardReward> cards)
        : m_coinsAmount(coins), m_goldAmount(gold), m_workerCardReward(std::move(cards)) {}

    double coinsAmount() const { return m_coinsAmount; }
    int goldAmount() const { return m_goldAmount; }
    WorkerRarityCardReward* workerCardReward() const { return m_workerCardReward.get(); }

    // Once, whatever it is asked for.
    void Apply(int, bool, const RectTransform*, int) override;

    WENDLOW_DESCRIBE(WorkerQuestReward, (BaseReward), ())

private:
    double m_coinsAmount = 0;
    int m_goldAmount = 0;
    std::shared_ptr<WorkerRarityCardReward> m_workerCardReward;
};

}  // namespace wendlow
