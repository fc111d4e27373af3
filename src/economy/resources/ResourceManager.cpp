/*
 * Keeps the player's resource balances and everything that follows from a change to them.
 * PreInitialize merges the main and event configs into lookup tables, and Initialize then applies
 * the effects of active resources, so the first must run before the second. A normal change runs
 * from ModifyResourceAmount through SetResourceAmount, which stores it and refreshes effects, to
 * ReportChange, which updates statistics and raises events. The config's game mode decides which
 * user state holds a balance, so reads and writes both pass through GetGameModeForUser.
 */
#include "economy/resources/ResourceManager.h"

#include <fmt/format.h>

#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "core/logging/LogManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/utilities/ConvertUtil.h"
#include "core/utilities/NumberPrecisionUtil.h"
#include "core/utilities/StringUtil.h"
#include "economy/Amount.h"
#include "economy/GameModeConfig.h"
#include "economy/effects/EffectManager.h"
#include "economy/resources/ResourceGeneratorModel.h"
#include "economy/resources/ResourcesConfig.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/app/StateValues.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/statistics/StatisticManager.h"

namespace wendlow {

WENDLOW_SINGLETON(ResourceManager)

namespace {

// Writers and career readers share this format, so both reach the same statistic: "Points" and
// "Earned" give "Resource_Points_Earned".
std::string StatisticNameFor(std::string_view resourceName, std::string_view suffix) {
    return fmt::format("Resource_{}_{}", resourceName, suffix);
}

double GetCareerValue(std::string_view resourceName, std::string_view suffix, GameMode gameMode) {
    return StatisticManager::instance().GetStatisticCareerValue(StatisticNameFor(resourceName, suffix), gameMode);
}

int GetTraitValueAsInt(const std::string& traitName) {
    return ConvertUtil::ToInt32(TraitManager::instance().GetTraitValue(traitName));
}

// Receives the value before it is raised to zero, so the log shows how far the change went below.
void ReportNegativeAmount(std::string_view resourceName, double newValue, double resourceDelta) {
    LogManager::instance().SendLog("NegativeResourceError", LogManager::GetCallStack(), LogKind::Error,
                                   {{"ResourceName", std::string(resourceName)},
                                    {"NewValue", fmt::format("{}", newValue)},
                                    {"Delta", fmt::format("{}", resourceDelta)},
                                    {"ErrorName", "Negative Resource"},
                                    {"ErrorMessage", "ResourceManager attempted to set a negative resource value."}});
}

// Makes balances readable by resource name through StateValues. A name without a config gives no
// value, which keeps it distinct from a resource with a balance of 0. The manager is fetched at
// lookup time, not during static initialization.
[[maybe_unused]] const bool s_values = StateValues::Add("resource", [](std::string_view name) -> std::optional<double> {
    const ResourceManager& manager = ResourceManager::instance();
    return manager.GetResourceConfig(name) ? std::optional(manager.GetResourceAmount(name)) : std::nullopt;
});

}  // namespace

Routine ResourceManager::PreInitialize() {
    // Cleared before the config is loaded, so a failed load leaves empty tables instead of
    // pointers from an earlier run.
    generatedResourceNames.clear();
    resourceConfigs.clear();
    resourceConfigsByName.clear();
    const auto* config = ConfigManager::instance().GetConfig<ResourcesConfig>("config");
    if (!config) {
        Log::Error("Unable to load primary resources config.");
        co_return;
    }
    co_await NextFrame();
    // An event adds its own, and may have others of the same name.
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    // The order matters: the event comes last, so its entry replaces a main one of the same name.
    const ResourcesConfig* const sources[] = {config, event ? event->GetResourcesConfig() : nullptr};
    for (const ResourcesConfig* source : sources)
        if (source)
            for (const ResourceConfig& resource : source->resources)
                resourceConfigsByName.insert_or_assign(resource.name, &resource);
    // Built from the merged map, so a replaced resource doesn't also appear in its main version.
    // The pointers refer to entries inside the loaded configs, which must outlive both tables.
    for (const auto& [name, resource] : resourceConfigsByName)
        resourceConfigs.push_back(resource);
    // Needs the finished list, since it picks the generators from there. The result is a snapshot:
    // when prerequisites change later, it has to be refreshed again.
    RefreshGeneratedResourceNames();
    co_await NextFrame();
}

Routine ResourceManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    // Walks resourceConfigs, so PreInitialize must have filled it by now.
    ApplyAllResourceEffects();
    co_await NextFrame();
}

Routine ResourceManager::Reset(bool initialize) {
    // Effects go first, so none from the previous run are still applied when the reset continues.
    RemoveAllResourceEffects();
    co_await ContinueReset(initialize);
}

void ResourceManager::RefreshGeneratedResourceNames() {
    generatedResourceNames.clear();
    for (const ResourceConfig* resource : resourceConfigs)
        if (resource->generator && resource->IsActive())
            generatedResourceNames.push_back(resource->name);
}

// Rounds down, so a stored 12.7 reads as 12. Without a user the amount is 0.
double ResourceManager::GetResourceAmount(std::string_view resourceName, GameMode gameMode) const {
    const UserModel* user = UserManager::instance().GetUser(GetGameModeForUser(resourceName, gameMode));
    return user ? std::floor(user->resources.Get(resourceName)) : 0;
}

void ResourceManager::SetResourceAmount(std::string_view resourceName, double resourceAmount, GameMode gameMode) {
    UserModel* user = UserManager::instance().GetUser(GetGameModeForUser(resourceName, gameMode));
    if (!user)
        return;
    // Stored before the refresh, so prerequisites checked while effects are reapplied see the new
    // amount.
    user->resources[resourceName] = FiniteAmount(resourceAmount);
    RefreshResourceEffects(resourceName);
}

// Applies one change with its statistics and events. The sum starts from the rounded-down balance:
// 12.7 stored and a change of 5 give 17. Spending more than is held empties the balance and logs
// an error, but doesn't stop the change.
void ResourceManager::ModifyResourceAmount(std::string_view resourceName, double resourceDelta, bool isBought,
                                           GameMode gameMode, const RectTransform*) {
    if (resourceName.empty()) {
        Log::Warning("Cannot modify resource amount; resourceName is null or empty.");
        return;
    }
    if (resourceDelta == 0) {
        Log::Warning("Cannot modify resource amount; delta is zero.");
        return;
    }
    // Infinity and NaN pass the zero test above, and would spoil both the balance and the running
    // statistics.
    if (!std::isfinite(resourceDelta)) {
        Log::Warning("Cannot modify resource amount; delta is not a finite number.");
        return;
    }
    const double newValue = FiniteAmount(GetResourceAmount(resourceName, gameMode) + resourceDelta);
    // With 30 held and a change of -50, newValue is -20: 0 is stored, -20 is logged, and the full
    // -50 is reported below.
    SetResourceAmount(resourceName, std::max(newValue, 0.0), gameMode);
    if (newValue < 0)
        ReportNegativeAmount(resourceName, newValue, resourceDelta);
    // Comes after the store, so listeners that read the balance get the new one.
    ReportChange(resourceName, resourceDelta, isBought);
}

void ResourceManager::ModifyResourceAmounts(const ResourceAmounts& resourceDeltas, bool subtract, bool isBought,
                                            GameMode gameMode, const RectTransform* dooberOriginTransform) {
    // Entries are handled one by one, with an event for each change made. A zero entry is skipped
    // with a warning and doesn't stop the rest.
    for (const auto& [name, delta] : resourceDeltas)
        ModifyResourceAmount(name, subtract ? -delta : delta, isBought, gameMode, dooberOriginTransform);
}

// Works on a local balance first, so a failure halfway changes nothing. With 100 held, prices 30,
// 50 and 40 leave 70, then 20, and fail at 40. Prices 30 and 50 alone store 20 and report -80.
bool ResourceManager::TrySpendResourceAmounts(std::string_view resourceName, std::span<const double> prices) {
    double remaining = GetResourceAmount(resourceName);
    double total = 0;
    for (const double price : prices) {
        if (price > remaining)
            return false;
        remaining -= price;
        total = FiniteAmount(total + price);
    }
    // An empty list or free prices succeed without a store, an event or a statistic.
    if (total > 0) {
        SetResourceAmount(resourceName, remaining);
        ReportChange(resourceName, -total, false);
    }
    return true;
}

// Books a change that has already been stored. Callers don't pass zero, so what isn't positive is
// spending.
void ResourceManager::ReportChange(std::string_view resourceName, double resourceDelta, bool isBought) {
    // Bought amounts without the tag fall through to the next branch and count as earned.
    if (resourceDelta > 0 && isBought && HasResourceTag(resourceName, ResourceTag::TRACK_BOUGHT))
        ModifyResourceBought(resourceName, resourceDelta);
    else if (resourceDelta > 0)
        ModifyResourceEarned(resourceName, resourceDelta);
    else if (HasResourceTag(resourceName, ResourceTag::TRACK_SPEND))
        ModifyResourceSpent(resourceName, -resourceDelta);

    if (resourceName == ResourceName::PREMIUM)
        UserManager::instance().AddPremiumGameLog(resourceDelta);
    resourceAmountModifiedEvent.Raise(std::string(resourceName), resourceDelta);
    if (resourceName == ResourceName::POINTS)
        onGoldChanged.Raise();
}

// Compares with the rounded-down balance: 99.9 stored reads as 99 and doesn't cover 99.5.
bool ResourceManager::HasResourceAmount(std::string_view resourceName, double resourceAmount) const {
    return GetResourceAmount(resourceName) >= resourceAmount;
}

// Takes the names from the configs, so a stored amount whose resource has no config is left out.
// The copy holds whole numbers.
ResourceAmounts ResourceManager::CloneResources() const {
    ResourceAmounts resources;
    for (const ResourceConfig* resource : resourceConfigs)
        resources[resource->name] = GetResourceAmount(resource->name);
    return resources;
}

void ResourceManager::ResetResourceCounts(const std::vector<std::string>& resourceNames) {
    UserModel* user = UserManager::instance().GetUser(GameMode::None);
    if (resourceNames.empty() || !user)
        return;
    const std::unique_ptr<UserModel> defaultUser = SessionManager::instance().GetDefaultUser();
    if (!defaultUser)
        return;
    // Writes straight into the user's map, so no event, statistic or effect refresh follows. A
    // name the user doesn't hold is reported and not added.
    for (const std::string& name : resourceNames) {
        if (name.empty())
            Log::Warning("Cannot reset resource; resourceName is not set");
        else if (double* amount = user->resources.Find(name))
            *amount = defaultUser->resources.Get(name);
        else
            Log::Warning(fmt::format("Cannot reset resource for {}; resources does not contains resource name", name));
    }
}

void ResourceManager::AccumulateResources(ResourceAmounts& resources, std::string_view resourceName,
                                          double resourceAmount) {
    if (resourceName.empty())
        return;
    // Repeated names add up instead of replacing each other: 5 and then 3 of one resource make 8.
    double& amount = resources[resourceName];
    amount = FiniteAmount(amount + resourceAmount);
}

const ResourceConfig* ResourceManager::GetResourceConfig(std::string_view resourceName) const {
    return resourceConfigsByName.Get(resourceName);
}

// An unknown name gives None, which lets GetGameModeForUser keep the mode its caller asked for.
GameMode ResourceManager::GetResourceGameMode(std::string_view resourceName) const {
    const ResourceConfig* resource = GetResourceConfig(resourceName);
    return resource ? resource->gameMode : GameMode::None;
}

// Default is the one configured mode that overrides the request, so such a resource has the same
// balance in whatever mode is played. Other configured modes leave the requested one as it is.
GameMode ResourceManager::GetGameModeForUser(std::string_view resourceName, GameMode targetGameMode) const {
    return GetResourceGameMode(resourceName) == GameMode::Default ? GameMode::Default : targetGameMode;
}

bool ResourceManager::HasResourceTag(std::string_view resourceName, std::string_view tag) const {
    const ResourceConfig* resource = GetResourceConfig(resourceName);
    return resource && resource->HasTag(tag);
}

const ResourceGeneratorConfig* ResourceManager::GetResourceGeneratorConfig(std::string_view resourceName) const {
    const ResourceConfig* resource = GetResourceConfig(resourceName);
    // Points into the config's own optional, so the result lives no longer than that config.
    return resource && resource->generator ? &*resource->generator : nullptr;
}

std::string ResourceManager::TryAppendEligibleEventTemplateName(std::string_view resourceName,
                                                                GameMode gameMode) const {
    // Either condition is enough: the event mode, or a tag on the resource itself.
    if (gameMode == GameMode::UserEvent || HasResourceTag(resourceName, ResourceTag::EVENT))
        return UserEventManager::instance().TryAppendEligibleEventTemplateName(std::string(resourceName));
    return std::string(resourceName);
}

ResourceGeneratorModel* ResourceManager::GetResourceGenerator(std::string_view resourceName, bool createIfEmpty) {
    UserModel* user = UserManager::instance().GetUser(GameMode::None);
    if (!user)
        return nullptr;
    // Creating adds an entry to the user's state; looking up doesn't and may return null. The
    // model stays owned by the user.
    return createIfEmpty ? &user->resourceGenerators[resourceName] : user->resourceGenerators.Find(resourceName);
}

float ResourceManager::GetResourceGeneratorTime(std::string_view resourceName) {
    // Passes false so that merely asking for the time doesn't add a generator to the user's state.
    const ResourceGeneratorModel* generator = GetResourceGenerator(resourceName, false);
    return generator ? generator->generatorTime : 0;
}

// Bonus and interval are read from traits, not from the generator config.
int ResourceManager::GetResourceGeneratorBonus(std::string_view resourceName) const {
    return GetTraitValueAsInt(TraitUtil::GetResourceGeneratorBonusTraitName(resourceName));
}

int ResourceManager::GetResourceGeneratorInterval(std::string_view resourceName) const {
    return GetTraitValueAsInt(TraitUtil::GetResourceGeneratorIntervalTraitName(resourceName));
}

// ReportChange isn't told the mode of the change, so statistics depend on the resource alone:
// Default for resources configured so, None for the others.
GameMode ResourceManager::GetStatisticGameMode(std::string_view resourceName) const {
    return GetGameModeForUser(resourceName, GameMode::None);
}

void ResourceManager::ModifyResourceEarned(std::string_view resourceName, double resourceDelta) {
    StatisticManager::instance().ModifyStatistic(StatisticNameFor(resourceName, "Earned"), resourceDelta,
                                                 GetStatisticGameMode(resourceName));
}

void ResourceManager::ModifyResourceBought(std::string_view resourceName, double resourceDelta) {
    StatisticManager::instance().ModifyStatistic(StatisticNameFor(resourceName, "Bought"), resourceDelta,
                                                 GetStatisticGameMode(resourceName));
}

// Expects a positive amount, as ReportChange passes it.
void ResourceManager::ModifyResourceSpent(std::string_view resourceName, double resourceDelta) {
    StatisticManager::instance().ModifyStatistic(StatisticNameFor(resourceName, "Spent"), resourceDelta,
                                                 GetStatisticGameMode(resourceName));
}

// The career readers use the same name and mode as the writers above; if one side changes, the
// other must follow.
double ResourceManager::GetResourceCareerEarned(std::string_view resourceName) const {
    return GetCareerValue(resourceName, "Earned", GetStatisticGameMode(resourceName));
}

double ResourceManager::GetResourceCareerBought(std::string_view resourceName) const {
    return GetCareerValue(resourceName, "Bought", GetStatisticGameMode(resourceName));
}

double ResourceManager::GetResourceCareerSpent(std::string_view resourceName) const {
    return GetCareerValue(resourceName, "Spent", GetStatisticGameMode(resourceName));
}

void ResourceManager::ApplyResourceEffects(const ResourceConfig* resource) {
    if (!resource || resource->effects.empty() || !resource->IsActive())
        return;
    // Removing the old set first keeps effects from stacking and from losing their applicators
    // when the map entry is overwritten.
    RemoveResourceEffects(resource->name);
    effectApplicatorsByResourceName[resource->name] =
        EffectManager::instance().ApplyEffects(resource->effects, "Resource-" + resource->name);
}

void ResourceManager::ApplyAllResourceEffects() {
    for (const ResourceConfig* resource : resourceConfigs)
        ApplyResourceEffects(resource);
}

void ResourceManager::RemoveResourceEffects(std::string_view resourceName) {
    const auto applied = effectApplicatorsByResourceName.find(resourceName);
    if (applied == effectApplicatorsByResourceName.end())
        return;
    // The applicators leave the map before they are undone, so a call that comes back here during
    // the removal finds no entry and doesn't undo them twice.
    const EffectApplicators applicators = std::move(applied->second);
    effectApplicatorsByResourceName.erase(applied);
    EffectManager::instance().RemoveEffects(applicators);
}

void ResourceManager::RemoveAllResourceEffects() {
    // Each call erases an entry, so the loop takes the front anew instead of iterating. The name
    // is copied because its key goes away with the entry.
    while (!effectApplicatorsByResourceName.empty())
        RemoveResourceEffects(std::string(effectApplicatorsByResourceName.front().first));
}

void ResourceManager::RefreshResourceEffects(std::string_view resourceName) {
    // Needed although applying also removes: for an inactive resource ApplyResourceEffects returns
    // before it gets that far, and old effects would stay. An unknown name yields null, which it
    // ignores.
    RemoveResourceEffects(resourceName);
    ApplyResourceEffects(GetResourceConfig(resourceName));
}

// A resource without a generator gets an empty text. The amount and duration shown come from the
// traits, like the getters' results.
std::string ResourceManager::LocalizeResourceGeneration(std::string_view resourceName) const {
    if (!GetResourceGeneratorConfig(resourceName))
        return {};
    const LocalizationManager& texts = LocalizationManager::instance();
    return texts.GetText(
        "resource_generation_info",
        {{"resource", texts.GetResourceName(resourceName)},
         {"amount", StringUtil::FormatInt(GetResourceGeneratorBonus(resourceName))},
         {"duration", texts.FormatTime(GetResourceGeneratorInterval(resourceName), 2, true, true, false)}});
}

// Describes the applicators in force now, not the configured effects, so an inactive resource
// gives an empty text.
std::string ResourceManager::LocalizeAppliedResourceEffects(std::string_view resourceName) const {
    std::string text;
    if (const EffectApplicators* applicators = effectApplicatorsByResourceName.Find(resourceName))
        for (const auto& applicator : *applicators)
            text = StringUtil::AppendWithNewLines(text, applicator->GetLocalizedDescription(), 2);
    return text;
}

}  // namespace wendlow
