#include "events/trackers/TrackerKinds.h"

#include <limits>

#include "collection/GachaBoxManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/reflection/Register.h"
#include "progression/statistics/StatisticManager.h"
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

class BalloonTappedTrackableEvent : public TrackableEvent {
public:
    BalloonTappedTrackableEvent() {
        connections += AdHocRewardManager::instance().onAdHocClicked.Subscribe([this] { Notify(1); });
    }
};

// However often the resource is in the loot, it counts once.
class BalloonLootTrackableEvent : public TrackableEvent {
public:
    BalloonLootTrackableEvent(Event<const Rewards&>& collected, const BalloonLootTracker& tracker) {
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

class ChestOpenedTrackableEvent : public TrackableEvent {
public:
    ChestOpenedTrackableEvent() {
        for (Event<>* opened : {&GachaBoxManager::gachaBoxPulledCallbacks, &TrophyManager::onTaskCollected})
            connections += opened->Subscribe([this] { Notify(1); });
        connections += PackRewards::onPackApplied.Subscribe([this] {
            if (!TrophyManager::instance().IsGrantingQuest())  // that is one chest, whatever lies in it
                Notify(1);
        });
    }
};

class InvestmentLevelingUpTrackableEvent : public TrackableEvent {
public:
    InvestmentLevelingUpTrackableEvent() {
        connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
            [this](const std::string&, const Rewards&, bool rankedUp, bool) {
                if (rankedUp)
                    Notify(1);
            });
    }
};

class WorkerUpgradedTrackableEvent : public TrackableEvent {
public:
    WorkerUpgradedTrackableEvent() {
        connections += WorkerManager::workerLevelUpEvent.Subscribe([this](const std::string&, int level) {
            if (level > 1)
                Notify(1);
        });
    }
};

class WorkerResourceCollectedTrackableEvent : public TrackableEvent {
public:
    WorkerResourceCollectedTrackableEvent() {
        connections +=
            ResourceManager::resourceAmountModifiedEvent.Subscribe([this](const std::string& resource, double delta) {
                constexpr double LIMIT = std::numeric_limits<int>::max();
                if (resource == "Workers" && delta >= 1)
                    Notify(static_cast<int>(std::min(delta, LIMIT)));
            });
    }
};

// Counts in the frame of the move itself: whoever leaves the game amid the gifts of the new village has moved, too.
class PrestigeTrackableEvent : public TrackableEvent {
public:
    PrestigeTrackableEvent() {
        connections += StatisticManager::prestigeStatisticsResetEvent.Subscribe([this] { Notify(1); });
    }
};

class QuestCollectedTrackableEvent : public TrackableEvent {
public:
    QuestCollectedTrackableEvent() {
        connections += TrophyManager::onTaskCollected.Subscribe([this] { Notify(1); });
    }
};

}  // namespace

BalloonTappedTracker::BalloonTappedTracker() {
    SubscribeToTrackableEvent(std::make_unique<BalloonTappedTrackableEvent>());
}

BalloonTappedRewardTracker::BalloonTappedRewardTracker() {
    SubscribeToTrackableEvent(
        std::make_unique<BalloonLootTrackableEvent>(AdHocRewardManager::instance().onAdHocRewardClicked, *this));
}

BalloonTappedRewardWithBonusTracker::BalloonTappedRewardWithBonusTracker() {
    SubscribeToTrackableEvent(std::make_unique<BalloonLootTrackableEvent>(
        AdHocRewardManager::instance().onAdHocRewardWithBonusClicked, *this));
}

ChestOpenedTracker::ChestOpenedTracker() {
    SubscribeToTrackableEvent(std::make_unique<ChestOpenedTrackableEvent>());
}

InvestmentLevelingUpTracker::InvestmentLevelingUpTracker() {
    SubscribeToTrackableEvent(std::make_unique<InvestmentLevelingUpTrackableEvent>());
}

WorkerUpgradedTracker::WorkerUpgradedTracker() {
    SubscribeToTrackableEvent(std::make_unique<WorkerUpgradedTrackableEvent>());
}

WorkerResourceCollectedTracker::WorkerResourceCollectedTracker() {
    SubscribeToTrackableEvent(std::make_unique<WorkerResourceCollectedTrackableEvent>());
}

PrestigeTracker::PrestigeTracker() {
    SubscribeToTrackableEvent(std::make_unique<PrestigeTrackableEvent>());
}

QuestCollectedTracker::QuestCollectedTracker() {
    SubscribeToTrackableEvent(std::make_unique<QuestCollectedTrackableEvent>());
}

}  // namespace wendlow
