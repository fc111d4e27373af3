#include "progression/trophies/QuestTrophyConfigs.h"

#include <fmt/format.h>

#include <charconv>
#include <ranges>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/ProgressPrerequisites.h"
#include "progression/statistics/Objectives.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/QuestHelper.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/trophies/TrophyModels.h"

namespace wendlow {

WENDLOW_REGISTER(BaseQuestTrophyConfig)
WENDLOW_REGISTER(InvestmentQuestTrophyConfig)
WENDLOW_REGISTER(ResourceQuestTrophyConfig)
WENDLOW_REGISTER(WorkerQuestTrophyConfig)

namespace {

constexpr std::string_view INVESTMENT_ICON_PREFIX = "InvestmentIcon_";

bool IsWholeNumber(std::string_view text) {
    int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

}  // namespace

// --- Names and texts ---

std::string BaseQuestTrophyConfig::GetName() const {
    return name.empty() ? fmt::format("{}_{}_{}_{}_{}_{}", GetKind(), GetActionName(), GetConfiguredSubject(),
                                      prestigeLevel, difficulty, sortOrder)
                        : name;
}

std::string BaseQuestTrophyConfig::GetCategory() const {
    return fmt::format("{}_{}", GetKind(), GetActionName());
}

std::string BaseQuestTrophyConfig::GetInstructionsLocalizationLKey() const {
    const std::string key = action ? action->GetLocalizationKey() : fmt::format("QuestAction_{}", ClassName(*this));
    return GetConfiguredSubject() == ANY ? fmt::format("{}_{}", key, ANY) : key;
}

std::string BaseQuestTrophyConfig::LocalizeInstructions() const {
    return LocalizationManager::instance().GetText(GetInstructionsLocalizationLKey(), GetLocalizationReplacements());
}

OrderedMap<std::string, std::string> BaseQuestTrophyConfig::GetLocalizationReplacements() const {
    std::string placeholder(GetKind());
    placeholder.front() = static_cast<char>(std::tolower(placeholder.front()));
    return {
        {placeholder, LocalizeSubject(GetSubject(TrophyManager::instance().GetTrophy(GetName(), GetTrophyType())))}};
}

void BaseQuestTrophyConfig::GetIdAndDescription(std::string& context, std::string& summary) const {
    context.clear();
    summary.clear();
    for (const auto range : std::views::split(GetName(), '_')) {
        const std::string_view part(range.begin(), range.end());
        if (part.empty())
            continue;
        std::string& text = IsWholeNumber(part) ? context : summary;
        text.append(text.empty() ? "" : "_").append(part);
    }
}

const Sprite* BaseQuestTrophyConfig::GetIconSprite(int tier, const BaseTrophyModel* trophyModel) const {
    if (const Sprite* own = BaseTrophyConfig::GetIconSprite(tier, trophyModel))
        return own;
    const Sprite* ofSubject = FindSubjectIcon(GetSubject(trophyModel));
    return ofSubject ? ofSubject : SpriteManager::instance().LoadSprite("SecretIcon");
}

// --- Conditions ---

const Prerequisites& BaseQuestTrophyConfig::GetPrerequisites() const {
    if (m_prereqs.empty()) {
        auto level = std::make_shared<PrestigeLevelPrerequisite>();
        level->prestigeLevel = prestigeLevel;
        level->comparisonType = useForHigherLevels ? "ge" : "eq";
        m_prereqs.push_back(std::move(level));
    }
    return m_prereqs;
}

const Rewards& BaseQuestTrophyConfig::GetRewards(int) const {
    static const Rewards none;
    return none;
}

bool BaseQuestTrophyConfig::CheckSanity() const {
    const bool hasSubject = !GetConfiguredSubject().empty();
    if (!hasSubject)
        ReportMissingSubject();
    if (!action)
        Log::Warning(fmt::format("{} Quest Trophy has a null or empty action.", GetKind()));
    return hasSubject && action;
}

void BaseQuestTrophyConfig::ReportMissingSubject() const {
    std::string field(GetKind());
    field.front() = static_cast<char>(std::tolower(field.front()));
    Log::Warning(fmt::format("{} Quest Trophy has a null or empty {}.", GetKind(), field));
}

// --- Objective ---

const std::string& BaseQuestTrophyConfig::GetSubject(const BaseTrophyModel* trophyModel) const {
    const std::string* drawn = trophyModel ? FindSubject(*trophyModel) : nullptr;
    return drawn && !drawn->empty() ? *drawn : GetConfiguredSubject();
}

std::shared_ptr<IObjective> BaseQuestTrophyConfig::GetObjective(int, const BaseTrophyModel* trophyModel) const {
    const std::string& subject = GetSubject(trophyModel);
    const auto [entry, isNew] = m_objectivesBySubject.try_emplace(subject);
    if (isNew)
        entry->second = BuildObjective(subject);
    return entry->second;
}

std::shared_ptr<StatisticObjective> BaseQuestTrophyConfig::BuildObjective(const std::string& subject) const {
    auto objective = std::make_shared<StatisticObjective>();
    if (action)
        objective->name = action->GetStatisticName(subject == ANY ? StatisticName::ALL_SUBJECT : subject);
    objective->type = recurring || !action ? StatisticType::CONTEXT : action->GetStatisticType();
    if (objective->type == StatisticType::CONTEXT)
        objective->context = GetName();
    objective->value = value + growthRate * PrestigeManager::instance().GetQuestsCompleted();
    return objective;
}

std::shared_ptr<StatisticObjective> BaseQuestTrophyConfig::FindContextObjective(
    const BaseTrophyModel& trophyModel) const {
    const auto objective = std::static_pointer_cast<StatisticObjective>(GetObjective(1, &trophyModel));
    return objective->type == StatisticType::CONTEXT ? objective : nullptr;
}

std::shared_ptr<BaseTrophyModel> BaseQuestTrophyConfig::BuildTrophyModel() const {
    auto model = BuildModel();
    // What an earlier drawing of the quest may have left behind doesn't count.
    if (const auto objective = FindContextObjective(*model))
        StatisticManager::instance().SetStatisticValue(StatisticType::CONTEXT, objective->name, objective->context, 0);
    return model;
}

void BaseQuestTrophyConfig::OnTrophyModelDelete(const BaseTrophyModel& trophyModel) {
    if (const auto objective = FindContextObjective(trophyModel))
        StatisticManager::instance().RemoveContextFromStatistic(objective->name, objective->context);
    m_objectivesBySubject.clear();
}

void BaseQuestTrophyConfig::OnTrophyModelRename(const BaseTrophyModel& trophyModel, std::string_view oldName,
                                                std::string_view) {
    if (const auto objective = FindContextObjective(trophyModel))
        StatisticManager::instance().RenameContextFromStatistic(objective->name, oldName, objective->context);
}

// --- Investments ---

const std::string* InvestmentQuestTrophyConfig::FindSubject(const BaseTrophyModel& trophyModel) const {
    const auto* model = dynamic_cast<const InvestmentQuestTrophyModel*>(&trophyModel);
    return model ? &model->investmentName : nullptr;
}

std::shared_ptr<BaseTrophyModel> InvestmentQuestTrophyConfig::BuildModel() const {
    auto model = std::make_shared<InvestmentQuestTrophyModel>();
    model->investmentName =
        investment == RANDOM_INVESTMENT ? QuestHelper::GetRandomInvestmentNameForQuest(difficulty) : investment;
    return model;
}

std::string InvestmentQuestTrophyConfig::LocalizeSubject(std::string_view subject) const {
    return LocalizationManager::instance().GetPrefixedText("InvestmentName_", subject);
}

const Sprite* InvestmentQuestTrophyConfig::FindSubjectIcon(std::string_view subject) const {
    const SpriteManager& sprites = SpriteManager::instance();
    const Sprite* ofAction = subject == ANY && action ? sprites.LoadPrefixedSpriteForCurrentGameMode(
                                                            INVESTMENT_ICON_PREFIX, GetActionName(), true)
                                                      : nullptr;
    return ofAction ? ofAction : sprites.LoadPrefixedSpriteForCurrentGameMode(INVESTMENT_ICON_PREFIX, subject, true);
}

// --- Resources ---

std::string ResourceQuestTrophyConfig::GetCategory() const {
    return fmt::format("{}_{}", BaseQuestTrophyConfig::GetCategory(), resource);
}

std::string ResourceQuestTrophyConfig::GetInstructionsLocalizationLKey() const {
    return fmt::format("{}_{}", BaseQuestTrophyConfig::GetInstructionsLocalizationLKey(), resource);
}

void ResourceQuestTrophyConfig::ReportMissingSubject() const {
    Log::Error(fmt::format("Resource Quest Trophy {} has a null or empty resource.", GetName()));
}

const std::string* ResourceQuestTrophyConfig::FindSubject(const BaseTrophyModel& trophyModel) const {
    const auto* model = dynamic_cast<const ResourceQuestTrophyModel*>(&trophyModel);
    return model ? &model->resourceName : nullptr;
}

std::shared_ptr<BaseTrophyModel> ResourceQuestTrophyConfig::BuildModel() const {
    auto model = std::make_shared<ResourceQuestTrophyModel>();
    model->resourceName = resource;
    return model;
}

std::string ResourceQuestTrophyConfig::LocalizeSubject(std::string_view subject) const {
    return LocalizationManager::instance().GetResourceName(subject);
}

const Sprite* ResourceQuestTrophyConfig::FindSubjectIcon(std::string_view subject) const {
    return SpriteManager::instance().GetResourceIcon(subject);
}

// --- Workers ---

const std::string* WorkerQuestTrophyConfig::FindSubject(const BaseTrophyModel& trophyModel) const {
    const auto* model = dynamic_cast<const WorkerQuestTrophyModel*>(&trophyModel);
    return model ? &model->workerName : nullptr;
}

std::shared_ptr<BaseTrophyModel> WorkerQuestTrophyConfig::BuildModel() const {
    auto model = std::make_shared<WorkerQuestTrophyModel>();
    model->workerName = worker == RANDOM_WORKER ? QuestHelper::GetRandomWorkerNameForQuest(difficulty) : worker;
    return model;
}

std::string WorkerQuestTrophyConfig::LocalizeSubject(std::string_view subject) const {
    return LocalizationManager::instance().GetPrefixedText("WorkerName_", subject);
}

const Sprite* WorkerQuestTrophyConfig::FindSubjectIcon(std::string_view subject) const {
    return SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("WorkerIcon_", subject, true);
}

}  // namespace wendlow
