/*
 * Declares conditions that hold the player's level, investments, workers, trophies, items and loot
 * against the public fields of each class. The answer comes from a const Check(). Classes built on
 * ValidatablePrerequisite also override a protected Force(), whose argument is the answer Check()
 * is meant to give afterwards, while those built on BasePrerequisite declare only the reading
 * side. The fields of each class are listed again in its WENDLOW_DESCRIBE, so adding or renaming
 * one means changing both places.
 */
#pragma once

#include "core/GameMode.h"
#include "core/utilities/ComparisonUtil.h"
#include "economy/investments/InvestmentType.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "workers/WorkerTypes.h"

// Conditions on what the player has achieved and owns.

namespace wendlow {

// At exactly `prestigeLevel`, a number of quests above 0 decides instead of the level.
class PrestigeLevelPrerequisite : public ValidatablePrerequisite {
public:
    int prestigeLevel = 0;
    // With prestigeLevel 3 and questsCompleted 5, a player at level 3 is judged by the 5 quests,
    // one at level 2 or 4 by the level alone. The default of 0 leaves quests out of it.
    int questsCompleted = 0;
    std::string comparisonType = "ge";
    GameMode gameMode = GameMode::None;

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(PrestigeLevelPrerequisite, (ValidatablePrerequisite),
                     (prestigeLevel, questsCompleted, comparisonType, gameMode))

protected:
    bool Force(bool valid) override;
};

class SoftWallPrerequisite : public ValidatablePrerequisite {
public:
    // False turns the condition round, so Force() has two booleans to combine: forcing true with
    // `value` false asks for the opposite of what forcing true with `value` true does.
    bool value = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(SoftWallPrerequisite, (ValidatablePrerequisite), (value))

protected:
    bool Force(bool valid) override;
};

// --- Investments and resources ---

class InvestmentLevelPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    // Starts at the undefined marker instead of a level meant for comparing, so that one nobody
    // filled in can be recognised by testing against that constant.
    int level = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(InvestmentLevelPrerequisite, (ValidatablePrerequisite), (name, level, comparisonType))

protected:
    bool Force(bool valid) override;
};

class InvestmentActivePrerequisite : public ValidatablePrerequisite {
public:
    std::string name;

    bool Check() const override;

    WENDLOW_DESCRIBE(InvestmentActivePrerequisite, (ValidatablePrerequisite), (name))

protected:
    bool Force(bool valid) override;
};

// Fails for an investment that isn't on the board, whatever `automated` says.
class InvestmentAutomationPrerequisite : public BasePrerequisite {
public:
    std::string name;
    // False doesn't mean "either way": a description that leaves this out asks for an investment
    // without automation.
    bool automated = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(InvestmentAutomationPrerequisite, (BasePrerequisite), (name, automated))
};

// Some investment of the type is automated, or isn't. Of generators only those that make Points count.
class InvestmentTypeAutomationPrerequisite : public BasePrerequisite {
public:
    InvestmentType type = InvestmentType::None;
    bool automated = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(InvestmentTypeAutomationPrerequisite, (BasePrerequisite), (type, automated))
};

class ResourceAmountPrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    std::string resourceName;
    // A double holds whole numbers exactly only up to 2^53, which is 9007199254740992. Above that
    // neighbouring amounts can fall together, so a comparison that turns on equality is exact only
    // for smaller ones.
    double amount = ValidatableUtil::UNDEFINED_DOUBLE;
    std::string comparisonType = "ge";

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(ResourceAmountPrerequisite, (ValidatablePrerequisite),
                     (gameMode, resourceName, amount, comparisonType))

protected:
    bool Force(bool valid) override;
};

// --- Workers ---

class WorkerLevelPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    // Unlike an investment's level this starts at 0, so a level left out looks the same as one set
    // to 0.
    int level = 0;
    std::string comparisonType = "ge";

    bool Check() const override;
    // The key picks the text and GetLocalizationReplacements() supplies what is filled into it, so
    // the two overrides have to agree; another key may need other replacements.
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(WorkerLevelPrerequisite, (ValidatablePrerequisite), (name, level, comparisonType))

protected:
    bool Force(bool valid) override;
};

// Some worker of the type has at least that level; the comparison only chooses the text.
class AnyWorkerLevelPrerequisite : public ValidatablePrerequisite {
public:
    int level = 0;
    WorkerType type = WorkerType::Base;
    std::string comparisonType = "ge";

    bool Check() const override;
    std::string GetLocalizationKey() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(AnyWorkerLevelPrerequisite, (ValidatablePrerequisite), (level, type, comparisonType))

protected:
    bool Force(bool valid) override;
};

// Some worker has that many cards more than its next level costs.
class WorkerCardSurplusPrerequisite : public ValidatablePrerequisite {
public:
    // A worker holding 25 cards whose next level costs 20 has a surplus of 5, and it is this
    // difference that counts, not the 25.
    int minimumSurplus = 0;

    bool Check() const override;

    WENDLOW_DESCRIBE(WorkerCardSurplusPrerequisite, (ValidatablePrerequisite), (minimumSurplus))

protected:
    bool Force(bool valid) override;
};

// --- Statistics, trophies and tutorials ---

class StatisticPrerequisite : public ValidatablePrerequisite {
public:
    GameMode gameMode = GameMode::None;
    // Plain text and not an enum, so the compiler won't catch a misspelt type.
    std::string type = "Career";
    std::string name;
    std::string context;
    // Starts at 0 and not at the undefined marker, so leaving it out can't be told from asking for
    // 0.
    double value = 0;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(StatisticPrerequisite, (ValidatablePrerequisite),
                     (gameMode, type, name, context, value, comparisonType))

protected:
    bool Force(bool valid) override;
};

class TrophyClaimedPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    // Has a default, whereas trophyType in TrophiesClaimedPrerequisite starts empty, so a type
    // left out goes unnoticed here.
    std::string type = "Trophy";
    int tier = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;

    WENDLOW_DESCRIBE(TrophyClaimedPrerequisite, (ValidatablePrerequisite), (name, type, tier, comparisonType))

protected:
    bool Force(bool valid) override;
};

// Achieved tiers of all trophies of a type.
class TrophiesClaimedPrerequisite : public BasePrerequisite {
public:
    std::string trophyType;
    // Counts tiers, not trophies: one trophy with 3 achieved tiers and another with 2 make 5.
    int count = ValidatableUtil::UNDEFINED_INT;

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(TrophiesClaimedPrerequisite, (BasePrerequisite), (trophyType, count))
};

class TutorialFinishedPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    // The state asked for, not the one the player is in: false makes this a condition on a
    // tutorial that isn't finished.
    bool finished = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(TutorialFinishedPrerequisite, (ValidatablePrerequisite), (name, finished))

protected:
    bool Force(bool valid) override;
};

// --- Collections and loot ---

class ItemCountPrerequisite : public ValidatablePrerequisite {
public:
    std::string name;
    int count = ValidatableUtil::UNDEFINED_INT;
    std::string comparisonType = "ge";

    bool Check() const override;
    OrderedMap<std::string, std::string> GetLocalizationReplacements() const override;

    WENDLOW_DESCRIBE(ItemCountPrerequisite, (ValidatablePrerequisite), (name, count, comparisonType))

protected:
    bool Force(bool valid) override;
};

class OwnedCosmeticsCountPrerequisite : public BasePrerequisite {
public:
    int count = 0;
    // The other comparisons in this file start at "ge". A description that leaves this one out
    // asks for fewer than `count`, so 0 to 4 cosmetics for a count of 5, and not for 5 or more.
    std::string comparisonType = "lt";

    bool Check() const override;

    WENDLOW_DESCRIBE(OwnedCosmeticsCountPrerequisite, (BasePrerequisite), (count, comparisonType))
};

class GachaBoxHasPullsLeftPrerequisite : public ValidatablePrerequisite {
public:
    std::string gachaBoxName;
    bool hasPullsLeft = true;

    bool Check() const override;
    // Both public calls go straight to Force(), so whatever ValidatablePrerequisite does in its
    // own versions of them is skipped for this class. A step added there has to be repeated here
    // if it is to apply to gacha boxes too.
    bool TryValidate() override { return Force(true); }
    bool TryInvalidate() override { return Force(false); }

    WENDLOW_DESCRIBE(GachaBoxHasPullsLeftPrerequisite, (ValidatablePrerequisite), (gachaBoxName, hasPullsLeft))

protected:
    bool Force(bool valid) override;
};

class IsGachaBoxCompletedPrerequisite : public ValidatablePrerequisite {
public:
    int index = 0;
    bool completed = true;
    GameMode gameMode = GameMode::None;

    bool Check() const override;

    WENDLOW_DESCRIBE(IsGachaBoxCompletedPrerequisite, (ValidatablePrerequisite), (index, completed, gameMode))

protected:
    bool Force(bool valid) override;
};

class LootTableValidPrerequisite : public BasePrerequisite {
public:
    std::string name;
    // The state asked of the loot table, not the `valid` that Force() takes in other classes.
    // Should this class get a Force(), a parameter of that name would hide the field.
    bool valid = true;

    bool Check() const override;

    WENDLOW_DESCRIBE(LootTableValidPrerequisite, (BasePrerequisite), (name, valid))
};

class RewardLimitPrerequisite : public ValidatablePrerequisite {
public:
    // Empty until a reward is assigned, so code that uses it has to allow for null. Ownership is
    // shared: the reward lives at least as long as this condition holds on to it.
    std::shared_ptr<ILimitedReward> limitedReward;
    bool withinLimit = true;
    int applicationCount = 1;

    bool Check() const override;

    WENDLOW_DESCRIBE(RewardLimitPrerequisite, (ValidatablePrerequisite), (limitedReward, withinLimit, applicationCount))

protected:
    bool Force(bool valid) override;
};

}  // namespace wendlow
