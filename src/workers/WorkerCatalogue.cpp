// WorkerManager's knowledge of which workers there are.

#include <fmt/format.h>

#include "economy/GameModeConfig.h"
#include "engine/base/Log.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

const WorkerConfigs NO_WORKERS;

template <class Key>
const WorkerConfigs& FindWorkers(const OrderedMap<Key, WorkerConfigs>& workers, const Key& key) {
    const WorkerConfigs* found = workers.Find(key);
    return found ? *found : NO_WORKERS;
}

}  // namespace

// --- Loading ---

Routine WorkerManager::PreInitialize() {
    m_allConfigs.clear();
    m_configsByName.clear();
    m_configsByType.clear();
    m_configsByRarity.clear();
    m_configsByTag.clear();
    m_configsByTypeAndRarity.clear();
    m_investmentNames.clear();

    WorkersConfig* const config = GetGameModeConfig(&UserEventTemplateConfig::GetWorkersConfig<>);
    if (config || UserEventManager::instance().HasActivatedEvent())
        m_config = config;
    if (!m_config)
        co_return;
    constexpr WorkerType TYPES[] = {WorkerType::Base, WorkerType::Skin};
    for (const WorkerType type : TYPES) {
        for (WorkerConfig* worker : m_config->ReadWorkers(type))
            IndexWorker(*worker);
        co_await NextFrame();
    }
    m_config->levels.PreInitialize();
}

void WorkerManager::IndexWorker(WorkerConfig& worker) {
    if (!m_configsByName.try_emplace(worker.name, &worker).second)
        Log::Warning(fmt::format("Duplicate worker {}", worker.name));
    const WorkerType type = WorkerConfigIsSkin(&worker) ? WorkerType::Skin : WorkerType::Base;
    m_allConfigs.push_back(&worker);
    m_configsByType[type].push_back(&worker);
    m_configsByRarity[worker.rarity].push_back(&worker);
    m_configsByTypeAndRarity[type][worker.rarity].push_back(&worker);
    for (const std::string& tag : worker.tags)
        if (!tag.empty())
            m_configsByTag[tag].push_back(&worker);
}

// --- Queries ---

WorkerConfig* WorkerManager::GetWorkerConfig(std::string_view workerName, bool suppressDebugLog) const {
    WorkerConfig* worker = m_configsByName.Get(workerName);
    if (workerName.empty())
        Log::Warning("Invalid worker name");
    else if (!worker && !suppressDebugLog)
        Log::Warning(fmt::format("Cannot find worker config for {}.", workerName));
    return worker;
}

WorkerSkinConfig* WorkerManager::GetWorkerSkinConfig(std::string_view skinName, bool suppressDebugLog) const {
    auto* skin = dynamic_cast<WorkerSkinConfig*>(m_configsByName.Get(skinName));
    if (skinName.empty())
        Log::Error("Invalid worker name");
    else if (!skin && !suppressDebugLog)
        Log::Warning(fmt::format("Cannot find worker skin config for {}.", skinName));
    return skin;
}

const WorkerConfigs& WorkerManager::GetWorkerConfigsByType(WorkerType type) const {
    return type == WorkerType::All ? m_allConfigs : FindWorkers(m_configsByType, type);
}

const WorkerConfigs& WorkerManager::GetWorkerConfigsByRarity(WorkerRarity rarity) const {
    return FindWorkers(m_configsByRarity, rarity);
}

const WorkerConfigs& WorkerManager::GetWorkerConfigsByTag(std::string_view tag) const {
    return FindWorkers(m_configsByTag, std::string(tag));
}

const WorkerConfigs& WorkerManager::GetWorkerConfigsByRarityAndType(WorkerRarity rarity, WorkerType type) const {
    if (type == WorkerType::All)
        return GetWorkerConfigsByRarity(rarity);
    const auto* byRarity = m_configsByTypeAndRarity.Find(type);
    return byRarity ? FindWorkers(*byRarity, rarity) : NO_WORKERS;
}

WorkerRarity WorkerManager::GetWorkerRarity(std::string_view workerName, bool suppressLog) const {
    const WorkerConfig* worker = GetWorkerConfig(workerName, suppressLog);
    return worker ? worker->rarity : WorkerRarity::None;
}

WorkerType WorkerManager::GetWorkerType(std::string_view workerName, bool suppressLog) const {
    const WorkerConfig* worker = GetWorkerConfig(workerName, true);
    if (worker)
        return WorkerConfigIsSkin(worker) ? WorkerType::Skin : WorkerType::Base;
    if (!suppressLog)
        Log::Error(fmt::format("Unable to get worker type, unable to load worker config {}.", workerName));
    return WorkerType::None;
}

std::string WorkerManager::GetWorkerId(std::string_view workerName) const {
    const WorkerConfig* worker = GetWorkerConfig(workerName);
    return worker ? worker->id : std::string();
}

bool WorkerManager::WorkerConfigIsSkin(const WorkerConfig* workerConfig) {
    return dynamic_cast<const WorkerSkinConfig*>(workerConfig) != nullptr;
}

bool WorkerManager::WorkerIsSkin(std::string_view workerName) const {
    return WorkerConfigIsSkin(GetWorkerConfig(workerName));
}

// Null for a worker who is no skin.
WorkerConfig* WorkerManager::GetBaseWorkerConfigForSkin(std::string_view skinName) const {
    const WorkerSkinConfig* skin = GetWorkerSkinConfig(skinName, true);
    return skin ? GetWorkerConfig(skin->baseWorkerName) : nullptr;
}

std::string_view WorkerManager::GetWearerName(std::string_view workerName) const {
    const WorkerSkinConfig* skin = GetWorkerSkinConfig(workerName, true);
    return skin ? skin->baseWorkerName : workerName;
}

std::vector<WorkerSkinConfig*> WorkerManager::GetSkinConfigsForWorker(std::string_view workerName) const {
    std::vector<WorkerSkinConfig*> skins;
    for (WorkerConfig* worker : GetWorkerConfigsByType(WorkerType::Skin))
        if (auto* skin = static_cast<WorkerSkinConfig*>(worker); skin->baseWorkerName == workerName)
            skins.push_back(skin);
    return skins;
}

std::vector<std::string> WorkerManager::GetAllSkinsForWorker(std::string_view workerName) const {
    std::vector<std::string> names;
    for (const WorkerSkinConfig* skin : GetSkinConfigsForWorker(workerName))
        names.push_back(skin->name);
    return names;
}

Color WorkerManager::GetRarityColor(WorkerRarity rarity) const {
    const Color none{0, 0, 0, 0};
    return m_config ? m_config->rarityColors.Get(rarity, none) : none;
}

float WorkerManager::GetLockedWorkerTintAlpha() const {
    return m_config ? m_config->lockedWorkerTintAlpha : 0;
}

}  // namespace wendlow
