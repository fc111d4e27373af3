/*
 * Starts, extends and ends named bundles of effects. The user model keeps start, end and stack
 * count of each ability, while appliedAbilities holds the effects in force and is rebuilt from the
 * model. PreInitialize indexes the config, Initialize then applies what is still running,
 * ActivateAbility writes new times and applies the effects, and OnTick takes off what has run out.
 * Changes to appliedAbilities go through ApplyAbility and RemoveAbility, which keep it in step
 * with EffectManager.
 */
#include "economy/abilities/AbilityManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "core/managers/SingletonInstance.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/GameModeConfig.h"
#include "economy/abilities/AbilityModel.h"
#include "economy/effects/EffectManager.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

WENDLOW_SINGLETON(AbilityManager)
WENDLOW_REGISTER(AbilityStackType)
WENDLOW_REGISTER(AbilityConfig)
WENDLOW_REGISTER(AbilitiesConfig)

namespace {

constexpr int FOREVER = AbilityModel::FOREVER;

// A time already past gives 0, and one too long for an int gives FOREVER instead of overflowing.
int ToDuration(int64_t seconds) {
    return static_cast<int>(std::clamp<int64_t>(seconds, 0, FOREVER));
}

}  // namespace

// Both indexes hold pointers into config->abilities, so they are emptied before another config is
// fetched, and that vector must not change while they are in use.
Routine AbilityManager::PreInitialize() {
    abilityConfigsByName.clear();
    abilityConfigsByCategory.clear();
    config = GetGameModeConfig(&UserEventTemplateConfig::GetAbilitiesConfig<>);
    if (!config) {
        Log::Error("Unable to load abilities config.");
        co_return;
    }
    for (const AbilityConfig& ability : config->abilities) {
        if (ability.name.empty()) {
            Log::Error(fmt::format("AbilityConfig is missing name. Possible category={}", ability.category));
            continue;
        }
        // The first of two abilities with one name keeps it. The second is still listed under its
        // category.
        if (!abilityConfigsByName.try_emplace(ability.name, &ability).second)
            Log::Warning(fmt::format("Duplicate ability name {}", ability.name));
        if (!ability.category.empty())
            abilityConfigsByCategory[ability.category].push_back(&ability);
    }
}

Routine AbilityManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    // Comes first, because the next line picks the abilities by these times.
    RepairTimes();
    ApplyOnly(GetAbilitiesRunningAt(Now()));
}

// Takes the effects off while the records in the user model stay as they are.
Routine AbilityManager::Reset(bool initialize) {
    RemoveAllAbilities();
    co_await ContinueReset(initialize);
}

const AbilityConfig* AbilityManager::GetAbilityConfig(std::string_view name) const {
    const AbilityConfig* const* ability = abilityConfigsByName.Find(name);
    if (!ability && !name.empty())
        Log::Warning(fmt::format("Cannot find ability config for {}.", name));
    return ability ? *ability : nullptr;
}

OrderedMap<std::string, AbilityModel>* AbilityManager::GetAbilities() const {
    UserModel* user = UserManager::instance().GetUser(GameMode::None);
    return user ? &user->abilities : nullptr;
}

AbilityModel* AbilityManager::GetAbility(std::string_view name, bool createIfEmpty) const {
    auto* abilities = name.empty() ? nullptr : GetAbilities();
    if (!abilities)
        return nullptr;
    return createIfEmpty ? &(*abilities)[name] : abilities->Find(name);
}

int64_t AbilityManager::GetStartTime(std::string_view name) const {
    const AbilityModel* ability = GetAbility(name);
    return ability ? ability->startTime : 0;
}
int64_t AbilityManager::GetEndTime(std::string_view name) const {
    const AbilityModel* ability = GetAbility(name);
    return ability ? ability->endTime : 0;
}
int AbilityManager::GetEffectsStackCount(std::string_view name) const {
    const AbilityModel* ability = GetAbility(name);
    return ability ? ability->effectsStackCount : 0;
}
int AbilityManager::GetCooldown(std::string_view name) const {
    const AbilityConfig* ability = GetAbilityConfig(name);
    return ability ? ability->cooldown : 0;
}
int AbilityManager::GetAbilityResetWindow(std::string_view name) const {
    const AbilityConfig* ability = GetAbilityConfig(name);
    return ability ? ability->maxDurationResetWindow : 0;
}
AbilityStackType AbilityManager::GetAbilityStackType(std::string_view name) const {
    const AbilityConfig* ability = GetAbilityConfig(name);
    return ability ? ability->stack : AbilityStackType::None;
}
bool AbilityManager::IsPermanentAbility(std::string_view name) const {
    const AbilityConfig* ability = GetAbilityConfig(name);
    return ability && ability->permanent;
}

int AbilityManager::GetMaxDuration(std::string_view name) const {
    const AbilityConfig* ability = GetAbilityConfig(name);
    if (!ability)
        return 0;
    return ability->maxDuration < 1 ? FOREVER : ability->maxDuration;
}

// An endless ability is answered before the subtraction, which would turn the mark into an
// ordinary number of seconds.
int AbilityManager::GetDurationRemaining(std::string_view name) const {
    const AbilityModel* ability = GetAbility(name);
    return !ability ? 0 : ability->endTime == FOREVER ? FOREVER : ToDuration(ability->endTime - Now());
}

// The cooldown counts from the end. With an end at 1000 and a cooldown of 60, 40 seconds are left
// at 1020 and none from 1060 on. While the ability runs, the answer is 0.
int AbilityManager::GetCooldownRemaining(std::string_view name) const {
    const int64_t now = Now();
    const int64_t endTime = GetEndTime(name);
    return now < endTime || endTime == FOREVER ? 0 : ToDuration(endTime + GetCooldown(name) - now);
}

// With a start at 1000, a limit of 600 and a window of 100, this is true from 1500 on.
bool AbilityManager::CanReset(std::string_view name) const {
    return Now() >= GetStartTime(name) + GetMaxDuration(name) - GetAbilityResetWindow(name);
}

// How many activations of this length still fit under the limit, where a begun one counts as
// whole. Limit 600 and length 100 give 6 in total; with a start at 1000 and an end at 1250, 250
// seconds are used, so 6 - 2 - 1 = 3. Once CanReset holds, the time counts from now. After the end
// it is negative, and the min keeps the answer at the total.
int AbilityManager::GetRemainingActivations(std::string_view name, int duration) const {
    if (duration < 1 || !GetAbilityConfig(name))
        return 0;
    const int total = GetMaxDuration(name) / duration;
    const int64_t used = GetEndTime(name) - (CanReset(name) ? Now() : GetStartTime(name));
    return static_cast<int>(std::min<int64_t>(total - used / duration - (used % duration > 0 ? 1 : 0), total));
}

OrderedMap<std::string, int64_t> AbilityManager::GetAbilitiesThatExpiredBetweenTimestamps(int64_t startTimestamp,
                                                                                          int64_t endTimestamp) const {
    OrderedMap<std::string, int64_t> expired;
    if (const auto* abilities = GetAbilities())
        for (const auto& [name, ability] : *abilities)
            if (startTimestamp < ability.endTime && !ability.RunsAt(endTimestamp - 1))
                expired[name] = ability.endTime;
    return expired;
}

bool AbilityManager::IsAbilityApplied(std::string_view name, int applicationCount) const {
    const EffectApplicators& applicators = GetAppliedEffects(name);
    // The test for empty is needed because all_of is true for an empty list, which would make an
    // ability that was never applied look applied.
    return !applicators.empty() && std::ranges::all_of(applicators, [=](const auto& applicator) {
        return applicator->GetApplicationCount() >= applicationCount;
    });
}

const EffectApplicators& AbilityManager::GetAppliedEffects(std::string_view name) const {
    // Lets the method return a reference for unknown names too. A reference to a real entry must
    // not be kept across ApplyAbility or RemoveAbility.
    static const EffectApplicators NONE;
    const EffectApplicators* applicators = appliedAbilities.Find(name);
    return applicators ? *applicators : NONE;
}

bool AbilityManager::ActivateAbility(std::string_view name, int duration, int applicationCount) {
    if (!initialized) {
        Log::Warning("AbilityManager is not initialized yet.");
        return false;
    }
    const AbilityConfig* ability = GetAbilityConfig(name);
    if (!ability) {
        Log::Warning(fmt::format("Unable to activate ability, ability config for {} not found.", name));
        return false;
    }
    if (const int cooldown = GetCooldownRemaining(name); cooldown > 0) {
        Log::Warning(fmt::format("Unable to activate ability, {} still has a cooldown of {}s.", name, cooldown));
        return false;
    }
    AbilityModel* model = GetAbility(name, true);
    if (!model)
        return false;

    const int64_t now = Now();
    // Read before the model changes, since it depends on the old end time.
    const bool extends = ability->stack == AbilityStackType::Duration && GetDurationRemaining(name) > 0;
    // The start must move before the limit below is worked out from it. Otherwise an activation
    // inside the reset window would still be cut off at the old start plus maxDuration.
    if (CanReset(name))
        model->startTime = now;
    if (ability->permanent)
        model->endTime = FOREVER;
    else
        model->endTime = extends ? model->endTime + int64_t(duration) * applicationCount : now + duration;
    if (!ability->permanent && ability->maxDuration > 0)
        model->endTime = std::min(model->endTime, model->startTime + ability->maxDuration);
    model->effectsStackCount =
        ability->stack == AbilityStackType::Effects ? model->effectsStackCount + applicationCount : 1;

    // Effects already in force often enough are left alone, so adding time doesn't take them off
    // and on again.
    if (!IsAbilityApplied(name, model->effectsStackCount))
        ApplyAbility(name, model->effectsStackCount);
    abilityActivatedEvent.Raise(ability->name);
    return true;
}

void AbilityManager::ApplyAbility(std::string_view name, int applicationCount) {
    if (IsAbilityApplied(name, applicationCount)) {
        Log::Warning(fmt::format("Unable to apply ability, {} is already applied.", name));
        return;
    }
    const AbilityConfig* ability = GetAbilityConfig(name);
    if (!ability) {
        Log::Warning(fmt::format("Unable to apply ability, ability config for {} not found.", name));
        return;
    }
    // The old effects go first, so a higher count replaces them instead of coming on top.
    RemoveAbility(name);
    appliedAbilities[name] =
        EffectManager::instance().ApplyEffects(ability->effects, "Ability-" + ability->name, applicationCount);
}

void AbilityManager::RemoveAbility(std::string_view name) {
    const auto applied = appliedAbilities.find(name);
    if (applied == appliedAbilities.end())
        return;
    // Moved out and erased before the effects are removed, so whoever asks during RemoveEffects
    // already finds the ability gone.
    const EffectApplicators applicators = std::move(applied->second);
    appliedAbilities.erase(applied);
    EffectManager::instance().RemoveEffects(applicators);
}

void AbilityManager::RemoveAllAbilities() {
    // Copies the name, because the erase in RemoveAbility destroys the key that a view would point
    // to.
    while (!appliedAbilities.empty())
        RemoveAbility(std::string(appliedAbilities.front().first));
}

std::vector<std::string> AbilityManager::GetAppliedAbilityNames() const {
    std::vector<std::string> names;
    for (const auto& [name, applicators] : appliedAbilities)
        names.push_back(name);
    return names;
}

std::vector<std::string> AbilityManager::GetAbilitiesRunningAt(int64_t time) const {
    std::vector<std::string> names;
    if (const auto* abilities = GetAbilities())
        for (const auto& [name, ability] : *abilities)
            if (ability.RunsAt(time) && GetAbilityConfig(name))
                names.push_back(name);
    return names;
}

// Brings the applied effects in line with the given names. Abilities that are in both stay
// untouched; GetAppliedAbilityNames returns copies, so removing during the loop is possible.
void AbilityManager::ApplyOnly(const std::vector<std::string>& names) {
    for (const std::string& name : GetAppliedAbilityNames())
        if (std::ranges::find(names, name) == names.end())
            RemoveAbility(name);
    for (const std::string& name : names)
        if (!appliedAbilities.contains(name))
            ApplyAbility(name, GetAbilityStackType(name) == AbilityStackType::Effects ? GetEffectsStackCount(name) : 1);
}

void AbilityManager::OnTick(float deltaTime) {
    if (!initialized || !GameManager::IsReady())
        return;
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    EndExpiredAbilities();
}

void AbilityManager::RepairTimes() {
    if (auto* abilities = GetAbilities())
        for (auto& [name, ability] : *abilities)
            TimeHelper::RepairStart(ability.startTime, ability.endTime == FOREVER ? nullptr : &ability.endTime);
}

void AbilityManager::EndExpiredAbilities() {
    RepairTimes();
    // Collected first, because RemoveAbility erases from the map being walked. An ability without
    // a record has 0 seconds left and goes too.
    std::vector<std::string> expired;
    for (const auto& [name, applicators] : appliedAbilities)
        if (GetDurationRemaining(name) == 0)
            expired.push_back(name);
    for (const std::string& name : expired) {
        RemoveAbility(name);
        // Raised once the effects are off. The record stays in the user model, where
        // GetCooldownRemaining still needs its end time.
        abilityExpiredEvent.Raise(name);
    }
}

}  // namespace wendlow
