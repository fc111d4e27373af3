#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "progression/statistics/IObjective.h"
#include "rewards/IReward.h"

namespace wendlow {

class BaseTrophyModel;
struct Sprite;

struct TrophyType {
    static constexpr std::string_view TROPHY = "Trophy";                                // lasting
    static constexpr std::string_view DAILY = "Daily";                                  // starts over every day
    static constexpr std::string_view USER_EVENT_ACHIEVEMENT = "UserEventAchievement";  // of a live event
    static constexpr std::string_view QUEST = "Quest";                                  // of a prestige level, one tier
};

// Something to earn in tiers, which count from 1. `trophyModel` is how far the player is with it, or null.
class ITrophyConfig : public ICellData {
public:
    int configsByTypeCollectionIndex = 0;  // among the configurations of its type

    virtual std::string GetName() const = 0;
    virtual std::string_view GetTrophyType() const = 0;
    virtual bool IsAutoClaim() const = 0;  // reached tiers are claimed without the player
    virtual bool IsSecret() const = 0;
    virtual const Prerequisites& GetPrerequisites() const = 0;
    virtual std::string LocalizeName(int tier, const BaseTrophyModel* trophyModel) const = 0;
    virtual std::string LocalizeDescription(int tier, const BaseTrophyModel* trophyModel) const = 0;
    // For the toast that tells of a reached tier; empty for none.
    virtual std::string GetToasterTitle(int tier, const BaseTrophyModel* trophyModel) const = 0;
    virtual std::string GetToasterDescription(int tier, const BaseTrophyModel* trophyModel) const = 0;
    virtual const Sprite* GetIconSprite(int tier, const BaseTrophyModel* trophyModel) const = 0;
    virtual int GetMaxTier() const = 0;
    virtual std::shared_ptr<IObjective> GetObjective(int tier, const BaseTrophyModel* trophyModel) const = 0;
    virtual const Rewards& GetRewards(int tier) const = 0;
    // False keeps the configuration out of the game.
    virtual bool CheckSanity() const = 0;
    virtual int GetSortOrder() const = 0;  // 0: none was configured
    virtual std::shared_ptr<BaseTrophyModel> BuildTrophyModel() const = 0;
    // Called before the model is deleted or put into the archive.
    virtual void OnTrophyModelDelete(const BaseTrophyModel& trophyModel) = 0;
    // Called after the model has moved from another name to this trophy's.
    virtual void OnTrophyModelRename(const BaseTrophyModel& trophyModel, std::string_view oldName,
                                     std::string_view newName) = 0;

    WENDLOW_DESCRIBE(ITrophyConfig, (), ())
};

using TrophyConfigList = std::vector<std::shared_ptr<ITrophyConfig>>;

}  // namespace wendlow
