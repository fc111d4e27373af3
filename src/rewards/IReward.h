#pragma once

#include <memory>
#include <string>
#include <vector>

#include "core/GameMode.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class RectTransform;
class SceneObject;
struct Sprite;

enum class RewardRarity { None, Common, Rare, Epic, Legendary };
WENDLOW_DESCRIBE_ENUM(RewardRarity, None, Common, Rare, Epic, Legendary)

// Anything that the game grants. Rewards belong to the configuration that lists them and are shared by all its readers.
class IReward : public ICellData {
public:
    // Below 0 when this reward comes before the other one in a sorted list. Not every kind compares with every other.
    virtual int CompareTo(const IReward* other) const = 0;

    // Grants the reward that many times. `dooberOriginTransform` is where its fly-ups start; `modifierIndex` shifts the
    // odds of loot tables.
    virtual void Apply(int applicationCount = 1, bool displayMessage = false,
                       const RectTransform* dooberOriginTransform = nullptr, int modifierIndex = 0) = 0;
    // Whether the outcome is only known once the reward has been applied.
    virtual bool IsIndeterminatedReward() const = 0;
    virtual void SetIsInAppPurchase(bool value) = 0;

    // None: the game mode that the reward itself names, or else the one being played.
    virtual const Sprite* GetIcon(GameMode gameMode = GameMode::None) const = 0;
    virtual SceneObject* GetTemplate() const = 0;
    virtual RewardRarity GetRarity() const = 0;
    virtual bool IsNew() const = 0;
    virtual int GetAmount() const = 0;

    virtual std::string LocalizeAmount(int applicationCount) const = 0;
    virtual std::string LocalizeName() const = 0;
    virtual std::string LocalizeType() const = 0;
    virtual std::string LocalizeInfo() const = 0;
    virtual std::string LocalizeRarity() const = 0;
    virtual std::string GetLocalizationKey() const = 0;
    virtual OrderedMap<std::string, std::string> GetLocalizationReplacements(int applicationCount) const = 0;
    virtual std::string Localize(int applicationCount) const = 0;
    // For logs and analytics.
    virtual std::string Summarize() const = 0;

    WENDLOW_DESCRIBE(IReward, (), ())
};

using Rewards = std::vector<std::shared_ptr<IReward>>;

// The interfaces below are offered by some kinds beside `IReward`; ask for them with a dynamic cast.

// Rewards with equal keys can be merged.
class ICombinableReward {
public:
    virtual ~ICombinableReward() = default;
    virtual std::string GetCombinableKey() const = 0;
    // A new reward worth both; null when they don't fit after all.
    virtual std::shared_ptr<IReward> TryCombine(const IReward& reward) const = 0;
};

// A reward of which the player can hold only so much.
class ILimitedReward {
public:
    virtual ~ILimitedReward() = default;
    virtual int GetLimit() const = 0;  // the largest int when there is none
    virtual int GetCurrentCount() const = 0;
    virtual bool IsWithinLimit(int applicationCount) const = 0;

    WENDLOW_DESCRIBE(ILimitedReward, (), ())
};

class IResourceReward {
public:
    virtual ~IResourceReward() = default;
    virtual std::string GetResourceName() const = 0;
    virtual double MinAmount() const = 0;
    virtual double MaxAmount() const = 0;
};

class IGachaBoxReward {
public:
    virtual ~IGachaBoxReward() = default;
    virtual std::string GetIdentifier() const = 0;
};

// A reward that members of a guild can ask for and give. An empty schedule name means the main game.
class ITradableReward {
public:
    virtual ~ITradableReward() = default;
    virtual bool IsEmptyReward() const = 0;
    virtual int GetOwnedRewardAmount(std::string_view originEventScheduleName) const = 0;
    virtual bool CanDeduct(int quantity, std::string_view originEventScheduleName) const = 0;
    virtual bool Deduct(int quantity, std::string_view originEventScheduleName) = 0;
    virtual bool ShouldEnforceScheduleCheck() const = 0;
    virtual bool IsRestricted() const = 0;
    virtual std::shared_ptr<IReward> GetDonorReward() const = 0;
    virtual std::string LocalizeForDonation(int applicationCount) const = 0;
};

}  // namespace wendlow
