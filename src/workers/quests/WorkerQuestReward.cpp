#include "workers/quests/WorkerQuestReward.h"

#include "economy/resources/ResourceManager.h"
#include "economy/resources/ResourceName.h"
#include "rewards/kinds/WorkerCardRewards.h"

namespace wendlow {

void WorkerQuestReward::Apply(int, bool, const RectTransform*, int) {
    ResourceManager& resources = ResourceManager::instance();
    if (m_coinsAmount > 0)
        resources.ModifyResourceAmount(ResourceName::POINTS, m_coinsAmount);
    if (m_goldAmount > 0)
        resources.ModifyResourceAmount(ResourceName::PREMIUM, m_goldAmount);
    if (m_workerCardReward)
        m_workerCardReward->Apply(1, true, nullptr, 0);
}

}  // namespace wendlow
