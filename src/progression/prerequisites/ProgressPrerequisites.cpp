/*
 * Answers conditions on the player's progress by comparing configured targets with the managers
 * that hold the state, from prestige and investments to loot. Checks usually reject missing fields
 * first and then compare. For tests, Force works backwards: it derives a state that gives the
 * wanted result and writes it through the manager. Numeric targets get that value from
 * GetForcedValue, whereas flags use `field == valid`, which is the state to set. TryValidate and
 * TryInvalidate call Force only after Check has shown that the result must turn.
 */
#include "progression/prerequisites/ProgressPrerequisites.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/GachaBoxManager.h"
#include "collection/ItemManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "rewards/loot/LootManager.h"
#include "social/profiles/ProfileManager.h"
#include "tutorial/TutorialManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(PrestigeLevelPrerequisite)
WENDLOW_REGISTER(SoftWallPrerequisite)
WENDLOW_REGISTER(InvestmentLevelPrerequisite)
WENDLOW_REGISTER(InvestmentActivePrerequisite)
WENDLOW_REGISTER(InvestmentAutomationPrerequisite)
WENDLOW_REGISTER(InvestmentTypeAutomationPrerequisite)
WENDLOW_REGISTER(ResourceAmountPrerequisite)
WENDLOW_REGISTER(WorkerLevelPrerequisite)
WENDLOW_REGISTER(AnyWorkerLevelPrerequisite)
WENDLOW_REGISTER(WorkerCardSurplusPrerequisite)
WENDLOW_REGISTER(StatisticPrerequisite)
WENDLOW_REGISTER(TrophyClaimedPrerequisite)
WENDLOW_REGISTER(TrophiesClaimedPrerequisite)
WENDLOW_REGISTER(TutorialFinishedPrerequisite)
WENDLOW_REGISTER(ItemCountPrerequisite)
WENDLOW_REGISTER(OwnedCosmeticsCountPrerequisite)
WENDLOW_REGISTER(GachaBoxHasPullsLeftPrerequisite)
WENDLOW_REGISTER(IsGachaBoxCompletedPrerequisite)
WENDLOW_REGISTER(LootTableValidPrerequisite)
WENDLOW_REGISTER(RewardLimitPrerequisite)

namespace {

// The same marker by which GetForcedValue recognizes a missing result, so a field holding it can't
// serve as a real target.
constexpr int UNSET = ValidatableUtil::UNDEFINED_INT;

// With group separators; nothing for 0.
std::string FormatCount(int count) {
    return count == 0 ? std::string() : StringUtil::FormatInt(count);
}

// Both managers must call the investment active; either one alone is not enough.
bool IsOnBoard(std::string_view investmentName) {
    return InvestmentManager::instance().IsInvestmentActive(investmentName) &&
           PrestigeManager::instance().IsInvestmentActive(investmentName);
}

bool IsWorkerLevel(std::optional<int> level) {
    // Takes the optional as it comes from GetForcedValue, so no value is refused together with
    // values out of range. With a cap of 10, levels 0 and 10 pass, and -1 and 11 do not.
    return level && *level >= 0 && *level <= WorkerManager::instance().GetLevelCap();
}

}  // namespace

// --- Prestige ---

bool PrestigeLevelPrerequisite::Check() const {
    if (prestigeLevel == UNSET)
        return WarnFieldNotSet("prestigeLevel");
    const PrestigeManager& prestige = PrestigeManager::instance();
    const int level = prestige.GetTotalPrestigeLevel(gameMode);
    // Quests matter only at exactly the target level; at other levels the level alone decides. For
    // at least level 3 with 5 quests, level 4 passes with no quests, level 2 fails with any
    // number, and level 3 passes from 5 quests on.
    if (questsCompleted <= 0 || level != prestigeLevel)
        return ComparisonUtil::Compare(level, prestigeLevel, comparisonType);
    const PrestigeModel* model = prestige.GetPrestigeModel(gameMode);
    // Without a model the quests count as 0, so the comparison still gives an answer.
    return ComparisonUtil::Compare(model ? model->questsCompleted : 0, questsCompleted, comparisonType);
}

OrderedMap<std::string, std::string> PrestigeLevelPrerequisite::GetLocalizationReplacements() const {
    return {{"prestigeLevel", std::to_string(prestigeLevel)},
            {"comparisonType", LocalizationManager::instance().GetText(comparisonType)},
            {"questsCompleted", std::to_string(questsCompleted)}};
}

// Nothing is changed here; tells only whether a fitting level exists.
bool PrestigeLevelPrerequisite::Force(bool valid) {
    return GetForcedValue(prestigeLevel, comparisonType, valid).has_value();
}

bool SoftWallPrerequisite::Check() const {
    // Equality lets one field ask for either state: with `value` false the condition holds while
    // the wall is down.
    return PrestigeManager::instance().IsSoftWallActive() == value;
}

bool SoftWallPrerequisite::Force(bool valid) {
    PrestigeManager::instance().SetSoftWallActive(value == valid);
    return false;
}

// --- Investments and resources ---

bool InvestmentLevelPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    if (level == UNSET)
        return WarnFieldNotSet("level");
    // The level comes first and the target second; swapping them would turn every one-sided
    // comparison round.
    return ComparisonUtil::Compare(InvestmentManager::instance().GetInvestmentLevel(name), level, comparisonType);
}

OrderedMap<std::string, std::string> InvestmentLevelPrerequisite::GetLocalizationReplacements() const {
    // A level of 0 leaves its replacement empty, so the description shows no number.
    return {{"investment", InvestmentManager::instance().GetLocalizedName(name)}, {"level", FormatCount(level)}};
}

bool InvestmentLevelPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(level, comparisonType, valid);
    // An unknown comparison gives no value; the level then stays as it is and the caller hears
    // false.
    if (forced)
        InvestmentManager::instance().SetInvestmentLevel(name, *forced);
    return forced.has_value();
}

bool InvestmentActivePrerequisite::Check() const {
    return name.empty() ? WarnFieldNotSet("name") : IsOnBoard(name);
}

bool InvestmentActivePrerequisite::Force(bool valid) {
    InvestmentManager::instance().SetInvestmentLevel(name, valid ? 1 : 0);
    return true;
}

bool InvestmentAutomationPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    // Being on the board is required for both settings of `automated`. An investment that is off
    // the board fails even when the condition asks for one without automation.
    return IsOnBoard(name) && InvestmentManager::instance().IsAutomationUnlocked(name) == automated;
}

bool InvestmentTypeAutomationPrerequisite::Check() const {
    if (type == InvestmentType::None)
        return WarnFieldNotSet("type");
    const InvestmentManager& investments = InvestmentManager::instance();
    // One matching investment is enough, also when `automated` is false: the condition then asks
    // for any without automation, not for all. With no enabled investment of the type it fails
    // either way.
    return std::ranges::any_of(investments.enabledInvestmentConfigs, [&](const InvestmentConfig* config) {
        // Generators that have a template count only if they yield points; those without a
        // template and investments of other types are not held to that. The template is tested
        // before GetResource, so generators without one never reach that call.
        return config->type == type &&
               (type != InvestmentType::Generator || !config->templateConfig ||
                config->GetResource() == ResourceName::POINTS) &&
               investments.IsAutomationUnlocked(config->name) == automated;
    });
}

bool ResourceAmountPrerequisite::Check() const {
    if (resourceName.empty())
        return WarnFieldNotSet("resourceName");
    // Amounts are doubles and so have a marker of their own; UNSET is for the int fields.
    if (amount == ValidatableUtil::UNDEFINED_DOUBLE)
        return WarnFieldNotSet("amount");
    return ComparisonUtil::Compare(ResourceManager::instance().GetResourceAmount(resourceName, gameMode), amount,
                                   comparisonType);
}

OrderedMap<std::string, std::string> ResourceAmountPrerequisite::GetLocalizationReplacements() const {
    // The amount is shortened for display only; the check uses the full number.
    return {{"resource", LocalizationManager::instance().GetResourceName(resourceName)},
            {"amount", StringUtil::Abbreviate(amount)}};
}

bool ResourceAmountPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(amount, comparisonType, valid);
    if (!forced)
        return false;
    ResourceManager& resources = ResourceManager::instance();
    // The manager takes a change and not a total, so the present amount is subtracted. With 30
    // held and 100 wanted it gets 70; with 100 held and 30 wanted, -70. Reading and changing must
    // use the same game mode, or the difference would be wrong.
    resources.ModifyResourceAmount(resourceName, *forced - resources.GetResourceAmount(resourceName, gameMode), false,
                                   gameMode);
    return true;
}

// --- Workers ---

bool WorkerLevelPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    // Zero counts as not set, so a target must be at least 1.
    if (level <= 0)
        return WarnFieldNotSet("level");
    return ComparisonUtil::Compare(WorkerManager::instance().GetWorkerLevel(name), level, comparisonType);
}

std::string WorkerLevelPrerequisite::GetLocalizationKey() const {
    // The comparison becomes part of the key, so each has a sentence of its own. A key "Worker"
    // with the comparison "x" gives "Worker_x".
    return fmt::format("{}_{}", BasePrerequisite::GetLocalizationKey(), comparisonType);
}

OrderedMap<std::string, std::string> WorkerLevelPrerequisite::GetLocalizationReplacements() const {
    return {{"workerName", LocalizationManager::instance().GetPrefixedText("WorkerName_", name)},
            {"level", std::to_string(level)}};
}

bool WorkerLevelPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(level, comparisonType, valid);
    // Arithmetic on the target can leave the range of real levels, for instance one above the cap.
    // Such a level is refused before anything is written.
    if (!IsWorkerLevel(forced))
        return false;
    WorkerManager::instance().SetWorkerLevel(name, *forced);
    return true;
}

bool AnyWorkerLevelPrerequisite::Check() const {
    if (level < 1)
        return WarnFieldNotSet("level");
    const WorkerManager& workers = WorkerManager::instance();
    // One worker of the type at the level or above is enough. A type without workers fails.
    return std::ranges::any_of(workers.GetWorkerConfigsByType(type), [&](const WorkerConfig* worker) {
        return workers.GetWorkerLevel(worker->name) >= level;
    });
}

std::string AnyWorkerLevelPrerequisite::GetLocalizationKey() const {
    return fmt::format("{}_{}", BasePrerequisite::GetLocalizationKey(), comparisonType);
}

OrderedMap<std::string, std::string> AnyWorkerLevelPrerequisite::GetLocalizationReplacements() const {
    return {{"level", std::to_string(level)}};
}

bool AnyWorkerLevelPrerequisite::Force(bool valid) {
    WorkerManager& workers = WorkerManager::instance();
    const WorkerConfigs& candidates = workers.GetWorkerConfigsByType(type);
    const auto forced = GetForcedValue(level, comparisonType, valid);
    // The list must not be empty, because validating takes its first worker without another test.
    if (!IsWorkerLevel(forced) || candidates.empty())
        return false;
    // A single worker suffices to make the condition hold, but one left at the level would keep it
    // from failing. Invalidating therefore goes over all workers, beyond the configured type too.
    // A forced level of 0 removes them instead of setting a level.
    if (valid)
        workers.SetWorkerLevel(candidates.front()->name, *forced);
    else if (*forced == 0)
        workers.RemoveWorkers(workers.GetAllWorkerConfigs());
    else
        workers.SetWorkerLevels(workers.GetAllWorkerConfigs(), *forced);
    return true;
}

bool WorkerCardSurplusPrerequisite::Check() const {
    if (minimumSurplus < 1)
        return WarnFieldNotSet("minimumSurplus");
    return WorkerManager::instance().HasWorkerWithCardSurplus(minimumSurplus);
}

bool WorkerCardSurplusPrerequisite::Force(bool valid) {
    // One card less than the minimum is the largest surplus that fails. A minimum of 3 is
    // invalidated with 2; a minimum of 1 would need 0, which is refused below, so that condition
    // can't be invalidated here.
    const int surplus = valid ? minimumSurplus : minimumSurplus - 1;
    if (surplus <= 0)
        return false;
    WorkerManager::instance().SetWorkerCardSurplus(surplus);
    return true;
}

// --- Statistics, trophies and tutorials ---

bool StatisticPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    if (type.empty())
        return WarnFieldNotSet("type");
    if (value == UNSET)
        return WarnFieldNotSet("value");
    // The value is looked up by type, name, context and game mode together. Force has to write
    // with the same four, or it would change a statistic that this check doesn't read.
    return ComparisonUtil::Compare(StatisticManager::instance().GetStatisticValue(type, name, context, gameMode), value,
                                   comparisonType);
}

bool StatisticPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(value, comparisonType, valid);
    if (forced)
        StatisticManager::instance().SetStatisticValue(type, name, context, *forced, gameMode);
    return forced.has_value();
}

bool TrophyClaimedPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    if (tier == UNSET)
        return WarnFieldNotSet("tier");
    // The type goes along with the name in the lookup, but only the name is required to be set.
    return ComparisonUtil::Compare(TrophyManager::instance().GetClaimedTier(name, type), tier, comparisonType);
}

bool TrophyClaimedPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(tier, comparisonType, valid);
    // Writes the claimed tier itself, the same figure that Check reads.
    if (forced)
        TrophyManager::instance().SetClaimedTier(name, type, *forced);
    return forced.has_value();
}

bool TrophiesClaimedPrerequisite::Check() const {
    if (trophyType.empty())
        return WarnFieldNotSet("trophyType");
    if (count == UNSET)
        return WarnFieldNotSet("count");
    // The count is a minimum; there is no choice of comparison here.
    return TrophyManager::instance().GetAchievedTrophyCount(trophyType) >= count;
}

OrderedMap<std::string, std::string> TrophiesClaimedPrerequisite::GetLocalizationReplacements() const {
    return {{"amount", FormatCount(count)}};
}

bool TutorialFinishedPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    // With `finished` false the condition holds until the tutorial is done.
    return TutorialManager::instance().IsTutorialFinished(name) == finished;
}

bool TutorialFinishedPrerequisite::Force(bool valid) {
    TutorialManager& tutorials = TutorialManager::instance();
    // An unknown tutorial is turned away before any flag is set. The flag is true when both sides
    // agree: invalidating a condition that wants the tutorial unfinished gives false == false, so
    // it is marked finished.
    return tutorials.HasTutorial(name) && tutorials.SetTutorialFlag(name, finished == valid);
}

// --- Collections and loot ---

bool ItemCountPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    if (count == UNSET)
        return WarnFieldNotSet("count");
    return ComparisonUtil::Compare(ItemManager::instance().GetItemCount(name), count, comparisonType);
}

OrderedMap<std::string, std::string> ItemCountPrerequisite::GetLocalizationReplacements() const {
    // A count of 0 gives an empty text, as in the investment description.
    return {{"item", LocalizationManager::instance().GetItemName(name)}, {"count", FormatCount(count)}};
}

bool ItemCountPrerequisite::Force(bool valid) {
    const auto forced = GetForcedValue(count, comparisonType, valid);
    // The count is set outright, not added to, so what the player had before doesn't matter.
    if (forced)
        ItemManager::instance().SetItemCount(name, *forced);
    return forced.has_value();
}

bool OwnedCosmeticsCountPrerequisite::Check() const {
    // No field is tested for being set, so whatever `count` holds goes into the comparison.
    return ComparisonUtil::Compare(ProfileManager::instance().GetOwnedCosmeticsCount(), count, comparisonType);
}

bool GachaBoxHasPullsLeftPrerequisite::Check() const {
    // An empty name fails without a warning, whichever state is wanted. Otherwise one pull left is
    // enough to count as having some.
    return !gachaBoxName.empty() && (GachaBoxManager::instance().GetPullsLeft(gachaBoxName) >= 1) == hasPullsLeft;
}

bool GachaBoxHasPullsLeftPrerequisite::Force(bool valid) {
    GachaBoxManager& boxes = GachaBoxManager::instance();
    // Equal flags mean that pulls should be left, so the used ones are cleared; otherwise they are
    // used up. Invalidating a condition that wants none left also clears them, as false equals
    // false.
    return hasPullsLeft == valid ? boxes.ClearPulls(gachaBoxName) : boxes.MaxOutPulls(gachaBoxName);
}

bool IsGachaBoxCompletedPrerequisite::Check() const {
    if (index < 0)
        return WarnFieldNotSet("index");
    const GachaBoxManager& boxes = GachaBoxManager::instance();
    const std::string name = boxes.GetGachaBoxName(index, gameMode);
    // A disabled feature or an index without a box fails for both settings of `completed`. A box
    // that doesn't exist therefore never passes as one not completed.
    return boxes.IsEnabled(gameMode) && !name.empty() && boxes.IsGachaBoxCompleted(name) == completed;
}

bool IsGachaBoxCompletedPrerequisite::Force(bool valid) {
    GachaBoxManager& boxes = GachaBoxManager::instance();
    // The box is found by index and game mode as in Check, so both speak of the same one.
    return boxes.SetGachaBoxCompleted(boxes.GetGachaBoxName(index, gameMode), completed == valid);
}

bool LootTableValidPrerequisite::Check() const {
    if (name.empty())
        return WarnFieldNotSet("name");
    const LootManager& loot = LootManager::instance();
    const LootTableConfig* table = loot.GetLootTableConfig(name);
    // A table that can't be found is not the same as an invalid one: the condition fails even when
    // `valid` is false, and the log tells why.
    if (!table) {
        Log::Warning(fmt::format("Cannot check {}; loot table config not found \"{}\"", ClassName(*this), name));
        return false;
    }
    return loot.IsLootTableValid(table) == valid;
}

bool RewardLimitPrerequisite::Check() const {
    if (!limitedReward)
        return WarnFieldNotSet("limitedReward");
    // The limit is asked about for `applicationCount` applications at once, and `withinLimit`
    // false turns the answer round.
    return limitedReward->IsWithinLimit(applicationCount) == withinLimit;
}

bool RewardLimitPrerequisite::Force(bool valid) {
    // The cast gives null both for a missing reward and for one that can't be changed, so the line
    // below needs only one test.
    auto* validatable = dynamic_cast<IValidatable*>(limitedReward.get());
    // The reward does the changing. A condition that wants the limit exceeded is validated by
    // invalidating the reward, and the other way round.
    return validatable && (valid == withinLimit ? validatable->TryValidate() : validatable->TryInvalidate());
}

}  // namespace wendlow
