#pragma once

#include "events/trackers/Tracker.h"

// The kinds of trackers; configuration names them by class.

namespace wendlow {

// An offer that floated by was tapped.
class BalloonTappedTracker : public Tracker {
public:
    BalloonTappedTracker();

    WENDLOW_DESCRIBE(BalloonTappedTracker, (Tracker), ())
};

// What the two kinds share that want a certain resource among the loot of a floating offer.
class BalloonLootTracker : public Tracker {
public:
    std::string GetTrackerName() const override { return Tracker::GetTrackerName() + resourceName; }
    const std::string& GetResourceName() const { return resourceName; }

    WENDLOW_DESCRIBE(BalloonLootTracker, (Tracker), (resourceName))

private:
    std::string resourceName;
};

// The loot was taken as it was.
class BalloonTappedRewardTracker : public BalloonLootTracker {
public:
    BalloonTappedRewardTracker();

    WENDLOW_DESCRIBE(BalloonTappedRewardTracker, (BalloonLootTracker), ())
};

// The loot was multiplied for a video.
class BalloonTappedRewardWithBonusTracker : public BalloonLootTracker {
public:
    BalloonTappedRewardWithBonusTracker();

    WENDLOW_DESCRIBE(BalloonTappedRewardWithBonusTracker, (BalloonLootTracker), ())
};

// A prize was drawn from a box, a crate was opened, or the chest of a quest.
class ChestOpenedTracker : public Tracker {
public:
    ChestOpenedTracker();

    WENDLOW_DESCRIBE(ChestOpenedTracker, (Tracker), ())
};

// A workshop reached another rank.
class InvestmentLevelingUpTracker : public Tracker {
public:
    InvestmentLevelingUpTracker();

    WENDLOW_DESCRIBE(InvestmentLevelingUpTracker, (Tracker), ())
};

// A worker learned something; being hired doesn't count.
class WorkerUpgradedTracker : public Tracker {
public:
    WorkerUpgradedTracker();

    WENDLOW_DESCRIBE(WorkerUpgradedTracker, (Tracker), ())
};

// Each unit that was earned of what workers are trained with.
class WorkerResourceCollectedTracker : public Tracker {
public:
    WorkerResourceCollectedTracker();

    WENDLOW_DESCRIBE(WorkerResourceCollectedTracker, (Tracker), ())
};

class PrestigeTracker : public Tracker {
public:
    PrestigeTracker();

    WENDLOW_DESCRIBE(PrestigeTracker, (Tracker), ())
};

class QuestCollectedTracker : public Tracker {
public:
    QuestCollectedTracker();

    WENDLOW_DESCRIBE(QuestCollectedTracker, (Tracker), ())
};

}  // namespace wendlow
