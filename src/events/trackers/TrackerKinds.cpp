#include "events/trackers/TrackerKinds.h"

#include <limits>

#include "collection/GachaBoxManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/loot/PackRewards.h"
#include "shop/ads/AdHocRewardManager.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(BalloonTappedTracker)
WENDLOW_REGISTER(BalloonLootTracker)
WENDLOW_REGISTER(BalloonTappedRewardTracker)
WENDLOW_REGISTER(BalloonTappedRewardWithBonusTracker)
WENDLOW_REGISTER(ChestOpenedTracker)
WENDLOW_REGISTER(InvestmentLevelingUpTracker)
WENDLOW_REGISTER(WorkerUpgradedTracker)
WENDLOW_REGISTER(WorkerResourceCollectedTracker)
WENDLOW_REGISTER(PrestigeTracker)
WENDLOW_REGISTER(QuestCollectedTracker)

namespace {

class BalloonTappedTrackeableEvent : public TrackeableEvent {
public:
    BalloonTappedTrackeableEvent() {
        connections += AdHocRewardManager::instance().onAdHocClicked.Subscribe([this] { Notify(1); });
    }
};

// However often the resource is in the loot, it counts once.
class BalloonLootTrackeableEvent : public TrackeableEvent {
public:
    BalloonLootTrackeableEvent(Event<const Rewards&>& collected, const BalloonLootTracker& tracker) {
        connections += collected.Subscribe([this, &tracker](const Rewards& rewards) {
            const bool isWanted = std::ranges::any_of(rewards, [&](const std::shared_ptr<IReward>& reward) {
                const auto* resource = dynamic_cast<const ResourceReward*>(reward.get());
                return resource && resource->resourceName == tracker.GetResourceName();
            });
            if (isWanted)
                Notify(1);
        });
    }
};

class ChestOpenedTrackeableEvent : public TrackeableEvent {
public:
    ChestOpenedTrackeableEvent() {
        for (Event<>* opened :
             {&GachaBoxManager::gachaBoxPulledCallbacks, &PackRewards::onPackApplied, &TrophyManager::onTaskCollected})
            connections += opened->Subscribe([this] { Notify(1); });
    }
};

class InvestmentLevelingUpTrackeableEvent : public TrackeableEvent {
public:
    InvestmentLevelingUpTrackeableEvent() {
        connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
            [this](const std::string&, const Rewards&, bool rankedUp, bool) {
                if (rankedUp)
                    Notify(1);
            });
    }
};

class WorkerUpgradedTrackeableEvent : public TrackeableEvent {
public:
    WorkerUpgradedTrackeableEvent() {
        connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string&, int level) {
            if (level > 1)
                Notify(1);
        });
    }
};

class WorkerResourceCollectedTrackebleEvent : public TrackeableEvent {
public:
    WorkerResourceCollectedTrackebleEvent() {
        connections +=
            ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double delta) {
                constexpr double LIMIT = std::numeric_limits<int>::max();
                if (resource == "Workers" && delta >= 1)
                    Notify(static_cast<int>(std::min(delta, LIMIT)));
            });
    }
};

class PrestigeTrackeableEvent : public TrackeableEvent {
public:
    PrestigeTrackeableEvent() {
        connections += PrestigeManager::onPrestigeEvent.Subscribe([this] { Notify(1); });
    }
};

class QuestCollectedTrackebleEvent : public TrackeableEvent {
public:
    QuestCollectedTrackebleEvent() {
        connections += TrophyManager::onTaskCollected.Subscribe([this] { Notify(1); });
    }
};

}  // namespace

BalloonTappedTracker::BalloonTappedTracker() {
    SubscribeToTrackeableEvent(std::make_unique<BalloonTappedTrackeableEvent>());
}

BalloonTappedRewardTracker::BalloonTappedRewardTracker() {
    SubscribeToTrackeableEvent(
        std::make_unique<BalloonLootTrackeableEvent>(AdHocRewardManager::instance().onAdHocRewardClicked, *this));
}

BalloonTappedRewardWithBonusTracker::BalloonTappedRewardWithBonusTracker() {
    SubscribeToTrackeableEvent(std::make_unique<BalloonLootTrackeableEvent>(
        AdHocRewardManager::instance().onAdHocRewardWithBonusClicked, *this));
}

ChestOpenedTracker::ChestOpenedTracker() {
    SubscribeToTrackeableEvent(std::make_unique<ChestOpenedTrackeableEvent>());
}

InvestmentLevelingUpTracker::InvestmentLevelingUpTracker() {
    SubscribeToTrackeableEvent(std::make_unique<InvestmentLevelingUpTrackeableEvent>());
}

WorkerUpgradedTracker::WorkerUpgradedTracker() {
    SubscribeToTrackeableEvent(std::make_unique<WorkerUpgradedTrackeableEvent>());
}

WorkerResourceCollectedTracker::WorkerResourceCollectedTracker() {
    SubscribeToTrackeableEvent(std::make_unique<WorkerResourceCollectedTrackebleEvent>());
}

PrestigeTracker::PrestigeTracker() {
    SubscribeToTrackeableEvent(std::make_unique<PrestigeTrackeableEvent>());
}

QuestCollectedTracker::QuestCollectedTracker() {
    SubscribeToTrackeableEvent(std::make_unique<QuestCollectedTrackebleEvent>());
}

}  // namespace wendlow
