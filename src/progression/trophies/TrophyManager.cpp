#include "progression/trophies/TrophyManager.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "economy/GameModeConfig.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyConfigs.h"

namespace wendlow {

WENDLOW_SINGLETON(TrophyManager)

namespace {

constexpr std::array TROPHY_TYPES{TrophyType::TROPHY, TrophyType::DAILY, TrophyType::USER_EVENT_ACHIEVEMENT,
                                  TrophyType::QUEST};
const Rewards NO_REWARDS;

}  // namespace

// --- Life cycle ---

void TrophyManager::OnCreated() {
    connections +=
        StatisticManager::dailyStatisticsResetEvent.Subscribe([this] { ResetAllTrophies(TrophyType::DAILY, false); });
    connections += StatisticManager::statisticModifiedEvent.Subscribe(
        [this](const std::string& statisticName) { OnStatisticModified(statisticName); });
    connections += SessionManager::pausedEvent.Subscribe([this] { CheckNow(); });
}

Routine TrophyManager::PreInitialize() {
    m_trophyConfigsByName.clear();
    m_trophyConfigsByType.clear();
    m_counts.clear();
    m_newTrophiesByName.clear();
    m_sortOrdersByName.clear();
    m_intervalTimer.Restart();
    m_eventTrophiesRoutine.Stop();
    EventTrophiesConfig = nullptr;
    config = GetGameModeConfig(&UserEventTemplateConfig::GetTrophiesConfig<>);
    if (!config) {
        Log::Error("Unable to load trophies config.");
        co_return;
    }
    if (GameManager::instance().gameMode == GameMode::Default)
        m_eventTrophiesRoutine = StartRoutine(SetEventTrophiesConfig());
    co_await NextFrame();
    AddTrophyConfigs(config->GetTrophyConfigs());
    co_await NextFrame();
}

// Waits until a live event is known that can be shown before it is entered.
Routine TrophyManager::SetEventTrophiesConfig() {
    while (true) {
        const UserEventManager& events = UserEventManager::instance();
        const UserEventTemplateConfig* event = events.GetEligibleTemplateConfig();
        if (!event)
            event = events.GetUpcomingEventTemplateConfig();
        if (event) {
            EventTrophiesConfig = event->GetTrophiesConfig();
            co_return;
        }
        co_await WaitSeconds(1);
    }
}

Routine TrophyManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    for (const auto& [type, configs] : m_trophyConfigsByType)
        InitializeType(type);
    CleanupInvalidTrophies();
    UpdateCurrentlyDisplayedQuests();
    m_intervalTimer.MakeDue();
    co_await NextFrame();
}

void TrophyManager::InitializeType(std::string_view type) {
    Counts counts;
    for (const auto& trophyConfig : GetTrophyConfigsByType(type)) {
        if (!CheckPrerequisitesForTrophy(trophyConfig.get()))
            continue;
        if (BaseTrophyModel* model = GetTrophy(trophyConfig->GetName(), type, type != TrophyType::QUEST)) {
            // Tiers are climbed one by one, so a damaged number must not begin far below.
            model->achievedTier = std::max(model->achievedTier, 0);
            model->claimedTier = std::max(model->claimedTier, 0);
        }
        AddToCounts(counts, *trophyConfig);
    }
    counts.claimed += static_cast<int>(std::ranges::count_if(GetTrophyNamesByType(type), IsArchivedTrophy));
    m_counts[type] = counts;
    if (type != TrophyType::QUEST)
        return;
    // A quest may ask for less than when the player left. What it asks for follows from the counts.
    for (const auto& quest : GetTrophyConfigsByType(type))
        if (TryUpdateAchievedTier(quest.get()))
            IncrementAchievedTrophyCount(type, 1);
}

void TrophyManager::AddToCounts(Counts& counts, const ITrophyConfig& trophyConfig) const {
    if (const BaseTrophyModel* model = GetTrophy(trophyConfig.GetName(), trophyConfig.GetTrophyType())) {
        counts.achieved += model->achievedTier;
        counts.claimed += model->claimedTier;
    }
    counts.max += trophyConfig.GetMaxTier();
}

void TrophyManager::OnTick(float deltaTime) {
    if (!initialized || !GameManager::IsReady())
        return;
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    for (const std::string_view type : TROPHY_TYPES)
        if (type != TrophyType::QUEST)
            UpdateAchievedTiers(type);
}

void TrophyManager::CheckNow() {
    m_intervalTimer.MakeDue();
    OnTick(0);
}

// --- Configurations ---

void TrophyManager::AddTrophyConfigs(const TrophyConfigList& configs) {
    for (const auto& trophyConfig : configs)
        AddTrophyConfig(trophyConfig);
}

void TrophyManager::AddTrophyConfig(const std::shared_ptr<ITrophyConfig>& trophyConfig) {
    if (!trophyConfig || !trophyConfig->CheckSanity())
        return;
    const std::string name = trophyConfig->GetName();
    if (!m_trophyConfigsByName.try_emplace(name, trophyConfig).second)
        Log::Warning(fmt::format("Duplicate trophy name {}", name));
    const std::string_view type = trophyConfig->GetTrophyType();
    if (type.empty()) {
        Log::Warning(fmt::format("Trophy config is missing type {}", name));
        return;
    }
    TrophyConfigList& ofType = m_trophyConfigsByType[type];
    if (std::ranges::find(ofType, trophyConfig) != ofType.end())
        return;
    trophyConfig->configsByTypeCollectionIndex = static_cast<int>(ofType.size());
    ofType.push_back(trophyConfig);
}

ITrophyConfig* TrophyManager::FindTrophyConfig(std::string_view name) const {
    const auto* found = m_trophyConfigsByName.Find(name);
    return found ? found->get() : nullptr;
}

std::shared_ptr<ITrophyConfig> TrophyManager::GetTrophyConfig(std::string_view name) const {
    const auto* found = m_trophyConfigsByName.Find(name);
    if (!found)
        Log::Warning(name.empty() ? "Trophy configs are null."
                                  : fmt::format("Cannot find trophy config for {}.", name));
    return found ? *found : nullptr;
}

const TrophyConfigList& TrophyManager::GetTrophyConfigsByType(std::string_view type) const {
    static const TrophyConfigList none;
    if (type.empty())
        Log::Warning("Trophy type is null.");
    const TrophyConfigList* found = m_trophyConfigsByType.Find(type);
    return found ? *found : none;
}

std::string_view TrophyManager::GetTrophyType(std::string_view name) const {
    const auto trophyConfig = GetTrophyConfig(name);
    return trophyConfig ? trophyConfig->GetTrophyType() : std::string_view();
}

int TrophyManager::GetMaxTier(std::string_view name) const {
    const ITrophyConfig* trophyConfig = FindTrophyConfig(name);
    if (!trophyConfig)
        Log::Warning("Trophy config is null");
    return trophyConfig ? trophyConfig->GetMaxTier() : 0;
}

// --- The player's models ---

OrderedMap<std::string, TrophyModels>* TrophyManager::GetTrophies(GameMode gameMode) const {
    UserModel* user = UserManager::instance().GetUser(gameMode);
    return user ? &user->trophies : nullptr;
}

TrophyModels* TrophyManager::GetTrophiesInType(std::string_view type, GameMode gameMode) const {
    auto* trophies = type.empty() ? nullptr : GetTrophies(gameMode);
    return trophies ? trophies->Find(type) : nullptr;
}

std::vector<std::string> TrophyManager::GetTrophyNamesByType(std::string_view type, GameMode gameMode) const {
    std::vector<std::string> names;
    if (const TrophyModels* models = GetTrophiesInType(type, gameMode))
        for (const auto& [name, model] : *models)
            names.push_back(name);
    return names;
}

BaseTrophyModel* TrophyManager::GetTrophy(std::string_view name, std::string_view type, bool createIfEmpty,
                                          GameMode gameMode) const {
    auto* trophies = GetTrophies(gameMode);
    if (!trophies || name.empty() || type.empty())
        return nullptr;
    TrophyModels& models = (*trophies)[type];
    if (const auto* known = models.Find(name); known && *known)
        return known->get();
    if (!createIfEmpty)
        return nullptr;
    const auto trophyConfig = GetTrophyConfig(name);
    if (!trophyConfig)
        return nullptr;
    auto model = trophyConfig->BuildTrophyModel();
    return models.insert_or_assign(name, std::move(model)).first->second.get();
}

int TrophyManager::GetAchievedTier(std::string_view name, std::string_view type, GameMode gameMode) const {
    const BaseTrophyModel* model = GetTrophy(name, type, false, gameMode);
    return model ? model->achievedTier : 0;
}

int TrophyManager::GetClaimedTier(std::string_view name, std::string_view type, GameMode gameMode) const {
    const BaseTrophyModel* model = GetTrophy(name, type, false, gameMode);
    return model ? model->claimedTier : 0;
}

void TrophyManager::RenameTrophy(std::string_view name, std::string_view type, std::string_view newName) {
    TrophyModels* models = GetTrophiesInType(type);
    const auto* found = models ? models->Find(name) : nullptr;
    if (!found || name == newName)
        return;
    const std::shared_ptr<BaseTrophyModel> model = *found;
    models->erase(name);
    models->insert_or_assign(newName, model);
}

void TrophyManager::ResetTrophy(std::string_view name, std::string_view type, bool removeModel, bool archive) {
    BaseTrophyModel* model = GetTrophy(name, type);
    if (!model)
        return;
    if (!removeModel) {
        model->achievedTier = model->claimedTier = 0;
        return;
    }
    if (ITrophyConfig* trophyConfig = FindTrophyConfig(name))
        trophyConfig->OnTrophyModelDelete(*model);
    TrophyModels& models = *GetTrophiesInType(type);
    if (!archive) {
        models.erase(name);
        return;
    }
    for (int i = 0; i < MAX_TROPHIES_TO_ARCHIVE; ++i) {
        const std::string archivedName = fmt::format("{}{}{}", name, ARCHIVED_TROPHY_SUFFFIX, i);
        if (!models.contains(archivedName)) {
            RenameTrophy(name, type, archivedName);
            return;
        }
    }
}

void TrophyManager::ResetAllTrophies(std::string_view type, bool removeModel) {
    Counts counts;
    for (const auto& trophyConfig : GetTrophyConfigsByType(type)) {
        ResetTrophy(trophyConfig->GetName(), type, removeModel, false);
        if (CheckPrerequisitesForTrophy(trophyConfig.get()))
            counts.max += trophyConfig->GetMaxTier();
    }
    m_counts[type] = counts;
    trophiesUpdatedEvent.Raise(std::string(type));
}

void TrophyManager::RemoveAllTrophyModels(std::string_view type) {
    if (TrophyModels* models = GetTrophiesInType(type))
        models->clear();
    trophiesUpdatedEvent.Raise(std::string(type));
}

// A trophy whose name changed behind its last underscore keeps its progress; one that is gone altogether is deleted.
void TrophyManager::CleanupInvalidTrophies() {
    if (m_trophyConfigsByName.empty() || !ConfigManager::instance().IsWhole())
        return;
    for (const std::string_view type : TROPHY_TYPES) {
        // Quests have a model only once they are drawn.
        const auto hasBegun = [&](std::string_view name) {
            const BaseTrophyModel* model = GetTrophy(name, type);
            return model && (type == TrophyType::QUEST || model->achievedTier > 0);
        };
        for (const std::string& name : GetTrophyNamesByType(type)) {
            if (IsArchivedTrophy(name) || FindTrophyConfig(name))
                continue;
            const std::string_view prefix = std::string_view(name).substr(0, name.rfind('_'));
            const auto successor = std::ranges::find_if(m_trophyConfigsByName, [&](const auto& entry) {
                return entry.first.starts_with(prefix) && !hasBegun(entry.first);
            });
            if (successor == m_trophyConfigsByName.end()) {
                ResetTrophy(name, type, true, false);
                Log::Info(fmt::format("Removing invalid trophy: {}", name));
                continue;
            }
            const auto& [newName, trophyConfig] = *successor;
            RenameTrophy(name, type, newName);
            if (const BaseTrophyModel* model = GetTrophy(newName, type))
                trophyConfig->OnTrophyModelRename(*model, name, newName);
            Log::Info(fmt::format("Renaming trophy: {} => {}", name, newName));
        }
    }
}

bool TrophyManager::IsArchivedTrophy(std::string_view name) {
    return name.find(ARCHIVED_TROPHY_SUFFFIX) != std::string_view::npos;
}

// --- One trophy ---

bool TrophyManager::IsCompleted(std::string_view name, std::string_view type) const {
    return GetAchievedTier(name, type) >= GetMaxTier(name);
}

bool TrophyManager::HasUnclaimedRewards(std::string_view name, std::string_view type) const {
    const BaseTrophyModel* model = GetTrophy(name, type);
    return model && model->claimedTier < model->achievedTier;
}

bool TrophyManager::AreAllRewardsClaimed(std::string_view name, std::string_view type) const {
    return GetClaimedTier(name, type) >= GetMaxTier(name);
}

bool TrophyManager::CheckPrerequisitesForTrophy(std::string_view name) const {
    return CheckPrerequisitesForTrophy(GetTrophyConfig(name).get());
}

bool TrophyManager::CheckPrerequisitesForTrophy(const ITrophyConfig* trophyConfig) const {
    return trophyConfig && PrerequisiteHelper::CheckPrerequisites(trophyConfig->GetPrerequisites());
}

bool TrophyManager::IsOpen(const ITrophyConfig& trophyConfig) const {
    return CheckPrerequisitesForTrophy(&trophyConfig) ||
           HasUnclaimedRewards(trophyConfig.GetName(), trophyConfig.GetTrophyType());
}

template <class Result, class Ask>
Result TrophyManager::AskAboutTrophy(std::string_view name, GameMode gameMode, const Ask& ask) const {
    const ITrophyConfig* trophyConfig = FindTrophyConfig(name);
    if (!trophyConfig) {
        Log::Warning("Trophy config is null");
        return {};
    }
    const BaseTrophyModel* model = GetTrophy(name, trophyConfig->GetTrophyType(), false, gameMode);
    return model ? ask(*trophyConfig, model) : Result();
}

std::shared_ptr<IObjective> TrophyManager::GetTrophyObjective(std::string_view name, int tier,
                                                              GameMode gameMode) const {
    return AskAboutTrophy<std::shared_ptr<IObjective>>(
        name, gameMode, [tier](const ITrophyConfig& trophyConfig, const BaseTrophyModel* model) {
            return trophyConfig.GetObjective(tier, model);
        });
}

std::string TrophyManager::LocalizeTrophyName(std::string_view name, int tier, GameMode gameMode) const {
    return AskAboutTrophy<std::string>(name, gameMode,
                                       [tier](const ITrophyConfig& trophyConfig, const BaseTrophyModel* model) {
                                           return trophyConfig.LocalizeName(tier, model);
                                       });
}

std::string TrophyManager::LocalizeTrophyDescription(std::string_view name, int tier, GameMode gameMode) const {
    return AskAboutTrophy<std::string>(name, gameMode,
                                       [tier](const ITrophyConfig& trophyConfig, const BaseTrophyModel* model) {
                                           return trophyConfig.LocalizeDescription(tier, model);
                                       });
}

const Sprite* TrophyManager::GetTrophyIconSprite(std::string_view name, int tier, GameMode gameMode) const {
    return AskAboutTrophy<const Sprite*>(name, gameMode,
                                         [tier](const ITrophyConfig& trophyConfig, const BaseTrophyModel* model) {
                                             return trophyConfig.GetIconSprite(tier, model);
                                         });
}

const Rewards& TrophyManager::GetTrophyTierRewards(const ITrophyConfig* trophyConfig, int tier, GameMode) const {
    return trophyConfig ? trophyConfig->GetRewards(tier) : NO_REWARDS;
}

const Rewards& TrophyManager::GetEventPassTrophyTierRewards(const ITrophyConfig* trophyConfig, int tier,
                                                            GameMode) const {
    const auto* milestone = dynamic_cast<const UserEventTrophyConfig*>(trophyConfig);
    return milestone ? milestone->GetEventPassRewards(tier) : NO_REWARDS;
}

int TrophyManager::GetTrophySortOrder(std::string_view name) const {
    const ITrophyConfig* trophyConfig = FindTrophyConfig(name);
    if (!trophyConfig)
        return 0;
    if (const int configured = trophyConfig->GetSortOrder())
        return configured;
    if (const int* known = m_sortOrdersByName.Find(name))
        return *known;
    int order = trophyConfig->configsByTypeCollectionIndex + 1;
    if (trophyConfig->GetTrophyType() == TrophyType::QUEST) {
        const std::vector<std::string> names = GetTrophyNamesByType(TrophyType::QUEST);
        const auto found = std::ranges::find(names, name);
        order = found == names.end() ? 0 : static_cast<int>(found - names.begin()) + 1;
    }
    return m_sortOrdersByName[name] = order;
}

bool TrophyManager::IsNewTrophy(std::string_view name) const {
    return m_newTrophiesByName.Get(name);
}

void TrophyManager::SetNewTrophy(std::string_view name, bool value) {
    if (name.empty())
        Log::Warning("Failed to add new treophy; trophyName is not set");
    else
        m_newTrophiesByName[name] = value;
}

// --- All of a type ---

bool TrophyManager::IsInProgress(std::string_view name, const BaseTrophyModel* trophyModel) const {
    const ITrophyConfig* trophyConfig = FindTrophyConfig(name);
    return trophyConfig && trophyModel && trophyModel->claimedTier < trophyConfig->GetMaxTier();
}

std::vector<std::string> TrophyManager::GetInProgressTrophies(std::string_view type) const {
    std::vector<std::string> names;
    if (const TrophyModels* models = GetTrophiesInType(type))
        for (const auto& [name, model] : *models)
            if (IsInProgress(name, model.get()))
                names.push_back(name);
    return names;
}

int TrophyManager::UnclaimedTrophiesCount(std::string_view type) const {
    return static_cast<int>(std::ranges::count_if(GetTrophyConfigsByType(type), [&](const auto& trophyConfig) {
        return HasUnclaimedRewards(trophyConfig->GetName(), type);
    }));
}

bool TrophyManager::HasNewTrophies(std::string_view type) const {
    return std::ranges::any_of(m_newTrophiesByName, [&](const auto& mark) {
        const ITrophyConfig* trophyConfig = mark.second ? FindTrophyConfig(mark.first) : nullptr;
        return trophyConfig && trophyConfig->GetTrophyType() == type;
    });
}

// --- Daily tasks ---

bool TrophyManager::IsDailyEnabled() const {
    return PrerequisiteHelper::CheckPrerequisites(GetDailyEnabledPrerequisites()) &&
           GetMaxTrophyCount(TrophyType::DAILY) > 0;
}

bool TrophyManager::IsDailyUnlocked() const {
    return PrerequisiteHelper::CheckPrerequisites(GetDailyUnlockPrerequisites());
}

const Prerequisites& TrophyManager::GetDailyEnabledPrerequisites() const {
    static const Prerequisites none;
    return config ? config->dailyEnabledPrereqs : none;
}

const Prerequisites& TrophyManager::GetDailyUnlockPrerequisites() const {
    static const Prerequisites none;
    return config ? config->dailyUnlockPrereqs : none;
}

}  // namespace wendlow
