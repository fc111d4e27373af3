#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "progression/statistics/IObjective.h"

namespace wendlow {

struct Sprite;

// The player wears at most one of each.
enum class CosmeticType { None, NamePlate, Plaque };
WENDLOW_DESCRIBE_ENUM(CosmeticType, None, NamePlate, Plaque)

class CosmeticTierData : public Object {
public:
    std::shared_ptr<IObjective> objective;                 // earns the tier; may be missing
    OrderedMap<std::string, std::string> locReplacements;  // for its name and description; "amount" is the objective's

    WENDLOW_DESCRIBE(CosmeticTierData, (), (objective, locReplacements))
};

// A dress of a player or a guild, earned and worn tier by tier. Tiers count from 1.
class TieredCosmeticConfig : public Object {
public:
    std::string name;
    CosmeticType cosmeticType = CosmeticType::None;
    std::string associatedTemplateName;  // of the live event that it belongs to; may be empty
    std::vector<std::shared_ptr<CosmeticTierData>> tiersAscending;
    ObjectiveUpdateEvent objectiveUpdateEvent = ObjectiveUpdateEvent::None;  // None: looked at every few seconds
    Prerequisites prereqs;                                                   // to earn it
    std::string tierKeysSuffix;

    int GetNumTiers() const { return static_cast<int>(tiersAscending.size()); }
    // Null for a tier that it hasn't.
    const CosmeticTierData* GetTierData(int tier) const;
    IObjective* GetObjectiveForTier(int tier) const;
    // How far its objective is; 0 while it can't be earned.
    double GetProgress(int tier) const;

    // The name with its tier; empty without a name. Texts, pictures and cells go by it.
    std::string GetLocalizationKey(int tier) const;
    std::string GetLocalizedName(int tier) const;
    std::string GetLocalizedDescriptionText(int tier) const;
    const Sprite* GetSprite(int tier) const;
    std::string GetLocalizedType() const;
    // Of the live event; null and empty without one.
    const Sprite* GetEventIcon() const;
    std::string GetEventName() const;

    WENDLOW_DESCRIBE(TieredCosmeticConfig, (),
                     (name, cosmeticType, associatedTemplateName, tiersAscending, objectiveUpdateEvent, prereqs,
                      tierKeysSuffix))

private:
    std::string Localize(std::string_view prefix, int tier) const;
};

class CosmeticManagerConfig : public Object {
public:
    std::vector<std::string> cosmeticsFileNames;  // in config/cosmetics

    WENDLOW_DESCRIBE(CosmeticManagerConfig, (), (cosmeticsFileNames))
};

}  // namespace wendlow
