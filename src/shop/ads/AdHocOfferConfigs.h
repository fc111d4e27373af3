#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "progression/prerequisites/IPrerequisite.h"

// Offers that come and go by themselves while the player plays.

namespace wendlow {

class ICost;
class IReward;
class SceneObject;
struct Sprite;

enum class AdHocOfferState { Inactive = 0, Active = 2 };
WENDLOW_DESCRIBE_ENUM(AdHocOfferState, Inactive, Active)

// An offer whose price is to watch a video.
class IVideoOfferConfig {
public:
    virtual ~IVideoOfferConfig() = default;
    virtual std::string GetName() const = 0;
    virtual std::string GetRewardVideoName() const = 0;
    virtual std::string GetPlacementName() const = 0;
    virtual int GetBonusMultiplier() const = 0;

    WENDLOW_DESCRIBE(IVideoOfferConfig, (), ())
};

class AdHocOfferConfig : public Object {
public:
    std::string name;
    std::string rewardVideoOfferName;  // the video offer that pays more of what the balloon gave
    std::string lootTableName;         // what a tapped balloon gives
    int cooldownPeriod = 0;            // seconds from the end of an offer to the next one
    int offerPeriod = 0;               // seconds from when it was first seen
    int percentChanceToSuppress = 0;   // that it doesn't appear when it could
    int fidgetDelayTime = 0;           // seconds until its button fidgets
    Prerequisites prereqs;
    bool hasPrestigeCountModifier = false;  // the loot is given once for each prestige level

    virtual int GetCooldownPeriod() const { return cooldownPeriod; }

    WENDLOW_DESCRIBE(AdHocOfferConfig, (),
                     (name, rewardVideoOfferName, lootTableName, cooldownPeriod, offerPeriod, percentChanceToSuppress,
                      fidgetDelayTime, prereqs, hasPrestigeCountModifier))
};

class AdHocVideoOfferConfig : public AdHocOfferConfig, public IVideoOfferConfig {
public:
    std::string rewardVideoName;
    int bonusMultiplier = 0;
    std::string placementName;

    std::string GetName() const override { return name; }
    std::string GetRewardVideoName() const override { return rewardVideoName; }
    std::string GetPlacementName() const override { return placementName; }
    int GetBonusMultiplier() const override { return bonusMultiplier; }

    WENDLOW_DESCRIBE(AdHocVideoOfferConfig, (AdHocOfferConfig, IVideoOfferConfig),
                     (rewardVideoName, bonusMultiplier, placementName))
};

// Holds from its start up to, but without, its end.
class VideoOfferCurvePoint : public Object {
public:
    double rangeStart = 0;
    double rangeEnd = 0;
    std::string rewardVideoName;
    int cooldownPeriod = 0;

    WENDLOW_DESCRIBE(VideoOfferCurvePoint, (), (rangeStart, rangeEnd, rewardVideoName, cooldownPeriod))
};

// Its video and its cooldown depend on how far the player is.
class AdHocVideoOfferRangeSetConfig : public AdHocOfferConfig, public IVideoOfferConfig {
public:
    static constexpr std::string_view PRESTIGE_LEVEL_USER_PROPERTY_KEY = "PrestigeLevel";

    int bonusMultiplier = 0;
    std::string placementName;
    std::string userPropertyToCompareKey;
    std::vector<VideoOfferCurvePoint> rangeSet;

    std::string GetName() const override { return name; }
    std::string GetRewardVideoName() const override;
    std::string GetPlacementName() const override { return placementName; }
    int GetBonusMultiplier() const override { return bonusMultiplier; }
    int GetCooldownPeriod() const override;

    WENDLOW_DESCRIBE(AdHocVideoOfferRangeSetConfig, (AdHocOfferConfig, IVideoOfferConfig),
                     (bonusMultiplier, placementName, userPropertyToCompareKey, rangeSet))

private:
    const VideoOfferCurvePoint* FindRange() const;

    mutable bool m_isReported = false;  // that nothing can be compared
};

// A multiplier for an amount of a resource that follows a curve.
class AdHocExchangeOfferConfig : public AdHocOfferConfig {
public:
    std::string resource;
    int bonusMultiplier = 0;
    std::vector<Vec2> segments;  // corners of the curve

    WENDLOW_DESCRIBE(AdHocExchangeOfferConfig, (AdHocOfferConfig), (resource, bonusMultiplier, segments))
};

class AdHocTradeOfferConfig : public AdHocOfferConfig {
public:
    // Null when the player has nothing to give.
    virtual std::shared_ptr<ICost> GetCost() const = 0;
    virtual std::shared_ptr<IReward> GetReward() const = 0;

    virtual std::string LocalizeCostName() const;
    virtual std::string LocalizeCostAmount(int applicationCount) const;
    virtual std::string LocalizeCostDescription(int applicationCount) const;
    virtual const Sprite* GetCostIcon() const;
    virtual SceneObject* GetCostTemplate() const { return nullptr; }
    // Shows the price in a copy of the template.
    virtual void FillCostView(SceneObject&) const {}
    virtual std::string LocalizeRewardName() const;
    virtual std::string LocalizeRewardAmount(int applicationCount) const;
    virtual std::string LocalizeRewardDescription(int applicationCount) const;
    virtual const Sprite* GetRewardIcon() const;

    WENDLOW_DESCRIBE(AdHocTradeOfferConfig, (AdHocOfferConfig), ())
};

// Takes cards of the worker of whom the player has the most to spare.
class WorkerCardsForWorkersAdHocTradeOfferConfig : public AdHocTradeOfferConfig {
public:
    int workerCardCount = 0;
    double workersAmount = 0;

    std::shared_ptr<ICost> GetCost() const override;
    std::shared_ptr<IReward> GetReward() const override;
    std::string LocalizeCostName() const override;
    std::string LocalizeCostDescription(int applicationCount) const override;
    SceneObject* GetCostTemplate() const override;
    void FillCostView(SceneObject& view) const override;
    std::string LocalizeRewardAmount(int applicationCount) const override;

    WENDLOW_DESCRIBE(WorkerCardsForWorkersAdHocTradeOfferConfig, (AdHocTradeOfferConfig),
                     (workerCardCount, workersAmount))
};

class AdHocRewardConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<AdHocOfferConfig>> offers;  // in the order in which they are considered

    WENDLOW_DESCRIBE(AdHocRewardConfig, (), (prereqs, offers))
};

}  // namespace wendlow
