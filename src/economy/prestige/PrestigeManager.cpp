#include "economy/prestige/PrestigeManager.h"

#include <fmt/format.h>

#include <limits>

#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/GameModeConfig.h"
#include "economy/effects/EffectManager.h"
#include "economy/effects/Effects.h"
#include "economy/traits/TraitUtil.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/trophies/TrophyManager.h"

namespace wendlow {

namespace {

constexpr std::string_view QUEST = "Quest";

}  // namespace

Routine PrestigeManager::PreInitialize() {
    activeLevelConfig = nullptr;
    activeInvestments.clear();
    config = GetGameModeConfig<PrestigeConfig>();
    if (!config)
        co_return;
    const PrestigeModel* model = GetPrestigeModel();
    activeLevelConfig = model ? GetLevelConfig(model->prestigeLevel) : nullptr;
    if (activeLevelConfig)
        activeInvestments = activeLevelConfig->GetInvestmentConfigsByCycle(model->cycle);
    co_await NextFrame();
}

// Stand-in: soft walls, the pruning of old quests and the public profile's level are missing.
Routine PrestigeManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    if (activeLevelConfig)
        ApplyActiveEffects();
    else if (IsEnabled())
        Log::Warning(
            fmt::format("Cannot apply active prestige effects; activeLevelConfig is not set for prestige level {}.",
                        GetTotalPrestigeLevel()));
    co_await NextFrame();
}

Routine PrestigeManager::Reset(bool initialize) {
    RemoveActiveEffects();
    co_await ContinueReset(initialize);
}

bool PrestigeManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

PrestigeModel* PrestigeManager::GetPrestigeModel(GameMode gameMode) const {
    if (!IsEnabled())
        return nullptr;
    UserModel* user = UserManager::instance().GetUser(gameMode);
    if (!user) {
        Log::Warning("Failed to get PrestigeModel; user is not set");
        return nullptr;
    }
    return &user->prestigeModel;
}

int PrestigeManager::GetTotalPrestigeLevel(GameMode gameMode) const {
    const PrestigeModel* model = GetPrestigeModel(gameMode);
    return model ? model->prestigeLevel : 0;
}

int PrestigeManager::GetPrestigeCycle() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model ? model->cycle : 1;
}

const std::vector<PrestigeLevelConfig>& PrestigeManager::GetPrestigeLevelConfigs() const {
    static const std::vector<PrestigeLevelConfig> NONE;
    return config ? config->GetPrestigeLevelConfigs() : NONE;
}

const PrestigeLevelConfig* PrestigeManager::GetLevelConfig(int prestigeLevel) const {
    const auto& levels = GetPrestigeLevelConfigs();
    return prestigeLevel >= 1 && prestigeLevel <= static_cast<int>(levels.size()) ? &levels[prestigeLevel - 1]
                                                                                  : nullptr;
}

bool PrestigeManager::IsLastLevel() const {
    return GetTotalPrestigeLevel() >= GetMaxLevels();
}

bool PrestigeManager::IsEndOfContentPrerequisite() const {
    return GetMaxLevels() > 0 && IsLastLevel();
}

std::string PrestigeManager::GetTrackedResourceName() const {
    return config ? config->resourceTarget : std::string();
}

std::string PrestigeManager::GetTrackedResourceShopCategoryName() const {
    return config ? config->resourceTargetShopCategory : std::string();
}

bool PrestigeManager::CurrentLevelRequireDLC() const {
    constexpr int LAST_PACKAGED_LEVEL = 5;
    return GetTotalPrestigeLevel() > LAST_PACKAGED_LEVEL;
}

bool PrestigeManager::IsInvestmentActive(std::string_view investmentName) const {
    if (activeLevelConfig)
        return activeLevelConfig->IsInvestmentActive(investmentName, GetPrestigeCycle());
    Log::Warning("Failed to check if investment is active; activeLevelConfig is not set");
    return false;
}

const PrestigeInvestmentConfigs& PrestigeManager::GetActiveInvestmentConfigs() const {
    static const PrestigeInvestmentConfigs NONE;
    return activeLevelConfig ? activeLevelConfig->GetInvestmentConfigsByCycle(GetPrestigeCycle()) : NONE;
}

const PrestigeInvestmentConfig* PrestigeManager::GetActiveInvestmentConfig(std::string_view investmentName) const {
    return activeLevelConfig ? activeLevelConfig->GetInvestmentConfigByName(investmentName) : nullptr;
}

const PrestigeInvestmentAutomationConfig* PrestigeManager::GetActiveInvestmentAutomationConfig(
    std::string_view investmentName) const {
    const PrestigeInvestmentConfig* investment = GetActiveInvestmentConfig(investmentName);
    return investment ? investment->automation.get() : nullptr;
}

int PrestigeManager::GetActiveLevelWorkerCap() const {
    return activeLevelConfig ? activeLevelConfig->maxWorkerLevel : std::numeric_limits<int>::max();
}

bool PrestigeManager::IsMaxWorkerLevel(int level) const {
    return activeLevelConfig && level >= activeLevelConfig->maxWorkerLevel;
}

const PrestigeInvestmentConfigs& PrestigeManager::GetPrestigeInvestmentConfigs(int prestigeLevel) const {
    static const PrestigeInvestmentConfigs NONE;
    const PrestigeLevelConfig* level = GetLevelConfig(prestigeLevel);
    return level ? level->investments : NONE;
}

const PrestigeInvestmentAutomationConfig* PrestigeManager::GetAutomationConfig(int prestigeLevel,
                                                                               std::string_view investmentName) const {
    const PrestigeLevelConfig* level = GetLevelConfig(prestigeLevel);
    const PrestigeInvestmentConfig* investment = level ? level->GetInvestmentConfigByName(investmentName) : nullptr;
    return investment ? investment->automation.get() : nullptr;
}

const OrderedMap<std::string, int>& PrestigeManager::GetWorkerAutomationRequirements(
    int prestigeLevel, std::string_view investmentName) const {
    static const OrderedMap<std::string, int> NONE;
    const auto* automation = GetAutomationConfig(prestigeLevel, investmentName);
    return automation ? automation->workerLevels : NONE;
}

int PrestigeManager::GetWorkerAutomationLevelRequirement(int prestigeLevel, std::string_view investmentName,
                                                         std::string_view workerName) const {
    return GetWorkerAutomationRequirements(prestigeLevel, investmentName).Get(workerName);
}

std::vector<std::string> PrestigeManager::GetAutomationWorkers(int prestigeLevel,
                                                               std::string_view investmentName) const {
    const auto* automation = GetAutomationConfig(prestigeLevel, investmentName);
    return automation ? automation->GetAllAutomationWorkers() : std::vector<std::string>();
}

std::vector<std::string> PrestigeManager::GetAutomationWorkersInPrestigeLevel(int prestigeLevel) const {
    const PrestigeLevelConfig* level = GetLevelConfig(prestigeLevel);
    return level ? level->GetAllAutomationWorkers() : std::vector<std::string>();
}

float PrestigeManager::GetProductionBonus() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model ? model->productionBonus : 0;
}

float PrestigeManager::GetNextProductionBonus() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model ? model->productionBonus + model->productionBonusPending : 0;
}

void PrestigeManager::UpdateProductionBonus(float delta) {
    if (PrestigeModel* model = GetPrestigeModel())
        model->UpdateProductionBonus(delta);
}

float PrestigeManager::GetTotalProductionMultiplier() const {
    if (!activeLevelConfig || activeLevelConfig->productionBonus <= 0 ||
        activeLevelConfig->districtProductionMultiplier <= 0)
        return 1;
    return (activeLevelConfig->productionBonus + GetProductionBonus()) *
           activeLevelConfig->districtProductionMultiplier;
}

void PrestigeManager::ApplyActiveEffects() {
    if (!activeLevelConfig || activeLevelConfig->productionBonus <= 0)
        return;
    RemoveActiveEffects();
    const auto apply = [this](const std::string& traitName) {
        auto effect = std::make_shared<MultiplyTraitEffect>();
        effect->trait = traitName;
        effect->multiple = GetTotalProductionMultiplier();
        if (auto applicator = EffectManager::instance().ApplyEffect(effect, "Prestige_" + traitName))
            activeEffectApplicators.push_back(std::move(applicator));
    };
    for (const auto& [name, investment] : activeLevelConfig->GetInvestmentConfigsByName()) {
        if (name.empty())
            continue;
        apply(TraitUtil::GetInvestmentSpeedTraitName(name));
        apply(TraitUtil::GetInvestmentCapacityTraitName(name));
    }
}

void PrestigeManager::RemoveActiveEffects() {
    if (!activeEffectApplicators.empty())
        EffectManager::instance().RemoveEffects(std::exchange(activeEffectApplicators, {}));
}

int PrestigeManager::GetQuestsCompleted() const {
    return TrophyManager::instance().GetClaimedTrophyCount(QUEST);
}

int PrestigeManager::GetQuestsAchieved() const {
    return TrophyManager::instance().GetAchievedTrophyCount(QUEST);
}

int PrestigeManager::GetActivePrestigeLevelQuestCompletionTarget() const {
    if (!activeLevelConfig)
        return 0;
    if (activeLevelConfig->targetQuestCompletions <= 0)
        Log::Warning("No quest completion target set in activeLevelConfig");
    return std::max(activeLevelConfig->targetQuestCompletions, 0);
}

int PrestigeManager::GetPrestigeMilestoneProgress() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model ? model->questsCompleted : -1;
}

void PrestigeManager::UpdatePrestigeMilestoneProgress(int delta) {
    if (PrestigeModel* model = GetPrestigeModel())
        model->UpdateQuestsCompleted(delta);
}

bool PrestigeManager::GetReadyForPrestige() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model && model->readyToLevelUp;
}

bool PrestigeManager::CanPrestige() const {
    if (!activeLevelConfig) {
        Log::Warning("Cannot check if player can prestige; activeLevelConfig is not set");
        return false;
    }
    return !activeLevelConfig->HasCycles() && GetQuestsCompleted() >= GetActivePrestigeLevelQuestCompletionTarget();
}

int PrestigeManager::GetLevelSeason(int prestigeLevel) const {
    const int seasons =
        config && config->maxSeasons > 0 ? config->maxSeasons : static_cast<int>(std::size(SEASON_NAMES));
    return (prestigeLevel - 1) % seasons + 1;
}

int PrestigeManager::GetCurrentSeason() const {
    return GetLevelSeason(GetTotalPrestigeLevel());
}

std::string_view PrestigeManager::GetCurrentSeasonName() const {
    const int season = GetCurrentSeason();
    if (season >= 1 && season <= static_cast<int>(std::size(SEASON_NAMES)))
        return SEASON_NAMES[season - 1];
    Log::Warning(fmt::format("Season index invalid for retrieving season name, index:{}", season));
    return {};
}

bool PrestigeManager::IsSoftWallActive() const {
    const PrestigeModel* model = GetPrestigeModel();
    return model && model->softWallActive;
}

// Stand-in: the soft wall's leaderboard is not told to the public profile yet.
void PrestigeManager::SetSoftWallActive(bool active) {
    if (PrestigeModel* model = GetPrestigeModel())
        model->softWallActive = active;
}

}  // namespace wendlow
