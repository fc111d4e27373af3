#pragma once

#include <optional>

#include "core/GameMode.h"
#include "progression/statistics/IObjective.h"

namespace wendlow {

// Reaches a value of one statistic in one of its scopes.
class StatisticObjective : public BaseObjective {
public:
    enum class UpdateType { None, Increment, Decrement };
    WENDLOW_DESCRIBE_NESTED_ENUM(UpdateType, None, Increment, Decrement)

    std::string name;
    std::string type;  // a scope, see StatisticType
    std::string context;
    double value = NOT_SET;
    std::string comparisonType = "ge";
    UpdateType updateType = UpdateType::None;
    GameMode gameMode = GameMode::None;

    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;
    std::string_view GetComparisonType() const override { return comparisonType; }
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;
    std::string LocalizeSubject() const;
    std::string GetKey() const override { return name; }
    void AppendSuffixToKey(std::string_view suffix) override { name += suffix; }
    void UpdateProgress() override;
    void CheatProgress() override;

    WENDLOW_DESCRIBE(StatisticObjective, (BaseObjective),
                     (name, type, context, value, comparisonType, updateType, gameMode))
};

// Other objectives, joined by "and" or "or".
class ComplexObjective : public BaseObjective {
public:
    std::string operatorType;
    std::optional<Objectives> objectives;

    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;

    WENDLOW_DESCRIBE(ComplexObjective, (BaseObjective), (operatorType, objectives))

private:
    bool IsValid() const;
};

// The current amounts of other objectives together.
class CumulativeObjective : public BaseObjective {
public:
    Objectives objectives;
    double requiredAmount = 0;

    double GetRequiredAmount() const override { return requiredAmount; }
    double GetCurrentAmount() const override;

    WENDLOW_DESCRIBE(CumulativeObjective, (BaseObjective), (objectives, requiredAmount))
};

class PrestigeLevelObjective : public BaseObjective {
public:
    int prestigeLevel = std::numeric_limits<int>::min();

    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(PrestigeLevelObjective, (BaseObjective), (prestigeLevel))
};

// Tiers of all trophies of a type.
class TrophiesObjective : public BaseObjective {
public:
    std::string trophyType;

    std::string GetLocalizationKey() const override;

    WENDLOW_DESCRIBE(TrophiesObjective, (BaseObjective), (trophyType))
};

class TrophiesAchievedObjective : public TrophiesObjective {
public:
    int count = std::numeric_limits<int>::min();

    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;

    WENDLOW_DESCRIBE(TrophiesAchievedObjective, (TrophiesObjective), (count))
};

// All but one, for the one may be the trophy that asks for it.
class TrophiesAllAchievedObjective : public TrophiesObjective {
public:
    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;

    WENDLOW_DESCRIBE(TrophiesAllAchievedObjective, (TrophiesObjective), ())
};

class TrophiesClaimedObjective : public TrophiesObjective {
public:
    int count = std::numeric_limits<int>::min();

    double GetRequiredAmount() const override;
    double GetCurrentAmount() const override;

    WENDLOW_DESCRIBE(TrophiesClaimedObjective, (TrophiesObjective), (count))
};

}  // namespace wendlow
