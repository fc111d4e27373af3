#include "workers/WorkersConfig.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/utilities/ColorUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/reflection/ValueTypes.h"
#include "events/UserEventManager.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerConfig)
WENDLOW_REGISTER(WorkerSkinConfig)
WENDLOW_REGISTER(WorkerLevelsConfig)
WENDLOW_REGISTER(WorkersConfig)

namespace {

// Level L is entry L - 1.
template <class T>
T GetEntry(const std::vector<T>* list, int level, T otherwise) {
    return list && level >= 1 && level <= static_cast<int>(list->size()) ? (*list)[level - 1] : otherwise;
}

template <class T, class Sum>
Sum SumEntries(const std::vector<T>* list, int level, Sum start) {
    const int count = list ? std::clamp(level, 0, static_cast<int>(list->size())) : 0;
    return count == 0 ? start : std::accumulate(list->begin(), list->begin() + count, start);
}

void CheckLengths(const OrderedMap<WorkerRarity, std::vector<double>>& lists, int maxLevel, std::string_view what) {
    for (const auto& [rarity, list] : lists)
        if (static_cast<int>(list.size()) != maxLevel)
            Log::Warning(fmt::format("Worker {} for {} ({}) not equal to max level ({}).", what, EnumName(rarity),
                                     list.size(), maxLevel));
}

template <class T>
std::vector<WorkerConfig*> ReadFiles(const OrderedMap<std::string, bool>& fileNames, std::string_view kind) {
    std::vector<WorkerConfig*> workers;
    for (const auto& [fileName, needsAllBundles] : fileNames) {
        if (needsAllBundles && !AssetBundleManager::instance().AreAllBundlesLoaded()) {
            Log::Info(fmt::format("Skipping workers file \"{}\" because asset bundles are not loaded.", fileName));
            continue;
        }
        const auto* file =
            ConfigManager::instance().GetConfig<std::vector<std::shared_ptr<T>>>("config/workers", fileName);
        if (!file) {
            Log::Error(fmt::format("Unable to load {} config file {}.", kind, fileName));
            continue;
        }
        for (const auto& worker : *file)
            if (worker && !worker->name.empty())
                workers.push_back(worker.get());
            else
                Log::Warning(fmt::format("Worker without a name in {}.", fileName));
    }
    return workers;
}

}  // namespace

// --- WorkerConfig ---

std::string WorkerConfig::GetTemplateName(bool forActiveEvent) const {
    const std::string templateName = "Worker_" + name;
    return forActiveEvent ? UserEventManager::instance().TryAppendActiveEventTemplateName(templateName) : templateName;
}

Color WorkerConfig::GetRarityColor() const {
    return WorkerManager::instance().GetRarityColor(rarity);
}

std::string WorkerConfig::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("WorkerName_", name);
}

std::string WorkerConfig::LocalizeRarity(bool includeColor) const {
    const std::string text = LocalizationManager::instance().GetPrefixedText("WorkerRarity_", EnumName(rarity));
    return includeColor ? fmt::format("<color=#{}>{}</color>", ColorUtil::ColorToHex(GetRarityColor()), text) : text;
}

std::string WorkerConfig::LocalizeDescription() const {
    return LocalizationManager::instance().GetPrefixedText("WorkerDescription_", name);
}

const Sprite* WorkerConfig::LoadIcon(GameMode mode) const {
    return SpriteManager::instance().LoadWorkerIcon(name, mode);
}

const Sprite* WorkerConfig::LoadBackgroundImage(GameMode mode) const {
    return SpriteManager::instance().LoadWorkerBackgroundImage(rarity, mode);
}

std::string WorkerSkinConfig::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("WorkerName_", baseWorkerName);
}

std::string WorkerSkinConfig::LocalizeSkinName() const {
    return LocalizationManager::instance().GetPrefixedText("WorkerName_", name);
}

// --- WorkerLevelsConfig ---

void WorkerLevelsConfig::PreInitialize() {
    maxCumulativeCards = GetCumulativeCardsForLevel(GetMaxLevel());
    if (GetMaxLevel() < 1) {
        Log::Warning("Worker max level is <= 0.");
        return;
    }
    CheckLengths(resourceCosts, GetMaxLevel(), "resource cost");
    CheckLengths(investmentProductionMultipliers, GetMaxLevel(), "investment multiplier");
}

int WorkerLevelsConfig::GetCardCost(int level) const {
    return GetEntry(&cardCosts, level, 0);
}

int WorkerLevelsConfig::GetCumulativeCardsForLevel(int level) const {
    return SumEntries(&cardCosts, level, 0);
}

double WorkerLevelsConfig::GetResourceCost(WorkerRarity rarity, int level) const {
    return GetEntry(GetResourceCosts(rarity), level, 0.0);
}

double WorkerLevelsConfig::GetCumulativeResourceCost(WorkerRarity rarity, int level) const {
    return SumEntries(GetResourceCosts(rarity), level, 0.0);
}

double WorkerLevelsConfig::GetInvestmentProductionMultiplier(WorkerRarity rarity, int level) const {
    return GetEntry(GetInvestmentProductionMultipliers(rarity), level, 1.0);
}

// --- WorkersConfig ---

std::vector<WorkerConfig*> WorkersConfig::ReadWorkers(WorkerType type) const {
    return type == WorkerType::Skin ? ReadFiles<WorkerSkinConfig>(workerSkinFileNames, "worker skin")
                                    : ReadFiles<WorkerConfig>(workerFileNames, "worker");
}

}  // namespace wendlow
