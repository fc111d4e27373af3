#include "events/ExperimentManager.h"

#include <algorithm>

#include "backend/publisher/HalvestaManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "events/ExperimentsConfig.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(ExperimentManager)

namespace {

constexpr const char* HALVESTA_ATTRIBUTE_ID = "variant";
constexpr std::string_view ACTIVE_EXPERIMENTS_TAG_KEY = "ActiveExperiments";
constexpr std::string_view LEFT_OUT_OF_TAG = "{}\"_";

bool IsNamed(std::string_view experimentName, std::string_view purpose) {
    if (experimentName.empty())
        Log::Warning("Cannot " + std::string(purpose) + " experiment; experimentName is null or empty.");
    return !experimentName.empty();
}

}  // namespace

// --- Life cycle ---

Routine ExperimentManager::PreInitialize() {
    m_experimentConfigsByName = {};
    m_halvestaResources = {};
    config = ConfigManager::instance().GetConfig<ExperimentsConfig>("config");
    if (!config)
        Log::Error("Unable to load experiments config.");
    else
        for (const auto& experiment : config->experiments)
            if (experiment && !experiment->name.empty())
                m_experimentConfigsByName[experiment->name] = experiment.get();
    co_await NextFrame();
}

// Runs once in a run of the game, before anything else is loaded: a player's variant must not change during play.
Routine ExperimentManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    if (!SessionManager::instance().IsRemoteABTestingEnabled())
        TryBucketUser();
    if (ConfigManager::instance().IsWhole())
        TryPrune();
    RefreshHalvestaResources();
    co_await NextFrame();
}

// --- Experiments and the player's variants ---

const ExperimentConfig* ExperimentManager::GetExperimentConfig(std::string_view experimentName) const {
    return m_experimentConfigsByName.Get(experimentName);
}

std::string ExperimentManager::GetDefaultVariantName(std::string_view experimentName) const {
    const ExperimentConfig* experiment = GetExperimentConfig(experimentName);
    return experiment ? experiment->GetDefaultVariantName() : std::string();
}

std::vector<std::string> ExperimentManager::GetVariantNames(std::string_view experimentName) const {
    const ExperimentConfig* experiment = GetExperimentConfig(experimentName);
    return experiment ? experiment->GetVariantNames() : std::vector<std::string>();
}

ExperimentManager::Variants* ExperimentManager::GetUserExperiments() {
    const UserManager& users = UserManager::instance();
    return users.HasUser() ? &users.GetDefaultGameModeUser()->experiments : nullptr;
}

bool ExperimentManager::IsExperimentActiveForUser(std::string_view experimentName) const {
    const Variants* variants = GetUserExperiments();
    return IsNamed(experimentName, "get") && variants && variants->contains(experimentName);
}

void ExperimentManager::SetExperiment(std::string_view experimentName, std::string_view value, bool saveUser) {
    Variants* variants = GetUserExperiments();
    if (!IsNamed(experimentName, "set"))
        return;
    if (!variants)
        return Log::Warning("Cannot set experiment; experiments is null.");
    const std::string name(experimentName), variant(value);
    if (variant.empty())
        variants->erase(name);
    else
        (*variants)[name] = variant;
    RefreshActiveExperiments();
    if (saveUser)
        SessionManager::instance().SaveUserImmediately({}, false);
    experimentModifiedEvent.Raise(name, variant);
}

// --- What is in force ---

std::string ExperimentManager::GetActiveVariantName(std::string_view experimentName) const {
    const Variants* variants = GetUserExperiments();
    for (const Variants* chosen : {variants, &m_halvestaResources})
        if (std::string variant = chosen ? chosen->Get(experimentName) : std::string(); !variant.empty())
            return variant;
    return GetDefaultVariantName(experimentName);
}

ExperimentManager::Variants ExperimentManager::GetActiveExperiments() const {
    Variants active;
    for (const auto& [name, experiment] : m_experimentConfigsByName)
        if (PrerequisiteHelper::CheckPrerequisites(experiment->prereqs))
            active[name] = GetActiveVariantName(name);
    return active;
}

std::string ExperimentManager::GetActiveExperimentsTag() const {
    return UserManager::instance().GetTag(ACTIVE_EXPERIMENTS_TAG_KEY, GameMode::Default);
}

void ExperimentManager::RefreshActiveExperiments() {
    const Variants active = GetActiveExperiments();
    std::string tag = active.empty() ? std::string() : JsonUtil::SerializeObject(active);
    std::erase_if(tag, [](char c) { return LEFT_OUT_OF_TAG.find(c) != std::string_view::npos; });
    UserManager::instance().SetTag(ACTIVE_EXPERIMENTS_TAG_KEY, tag, GameMode::Default);
}

std::string ExperimentManager::GetActiveAssetPath(std::string_view assetFileName) const {
    for (const auto& [name, experiment] : m_experimentConfigsByName) {
        const ExperimentVariantConfig* variant = experiment->GetVariantConfig(GetActiveVariantName(name));
        if (variant && !variant->replacementAssetPaths.empty())
            if (std::string path = variant->GetReplacementAssetPath(assetFileName); !path.empty())
                return path;
    }
    return {};
}

// --- Who gets what ---

void ExperimentManager::TryBucketUser() {
    const Variants* variants = GetUserExperiments();
    if (!variants || variants->size() >= m_experimentConfigsByName.size())
        return;
    bool isNew = false;
    for (const auto& [name, experiment] : m_experimentConfigsByName) {
        if (variants->contains(name) || experiment->variants.empty() ||
            !PrerequisiteHelper::CheckPrerequisites(experiment->prereqs))
            continue;
        if (const ExperimentVariantConfig* variant = RollForVariantBucketing(*experiment)) {
            SetExperiment(name, variant->name, false);
            isNew = true;
        }
    }
    if (isNew)
        SessionManager::instance().SaveUserImmediately({}, true);  // also while the game starts
}

const ExperimentVariantConfig* ExperimentManager::RollForVariantBucketing(const ExperimentConfig& experiment) {
    const auto getShare = [](const auto& variant) { return variant ? std::max(variant->percent, 0.f) : 0; };
    float total = 0;
    for (const auto& variant : experiment.variants)
        total += getShare(variant);
    if (total <= 0)
        Log::Error("Active Experiment: " + experiment.name + " has missing variant distribution values (percent)");
    const float target = total * Random::Range(0.f, 1.f);
    float sum = 0;
    for (const auto& variant : experiment.variants) {
        sum += getShare(variant);
        if (getShare(variant) > 0 && sum > target)
            return variant.get();
    }
    return nullptr;
}

// Forgets variants whose experiment is gone, or isn't meant for this player any more.
void ExperimentManager::TryPrune() {
    const Variants* variants = GetUserExperiments();
    if (!variants)
        return;
    std::vector<std::string> obsolete;
    for (const auto& [name, variant] : *variants) {
        const ExperimentConfig* experiment = GetExperimentConfig(name);
        if (!experiment || !experiment->GetVariantConfig(variant) ||
            !PrerequisiteHelper::CheckPrerequisites(experiment->prereqs))
            obsolete.push_back(name);
    }
    for (const std::string& name : obsolete)
        SetExperiment(name, {}, false);
}

void ExperimentManager::RefreshHalvestaResources() {
    m_halvestaResources = {};
    for (const auto& [name, experiment] : m_experimentConfigsByName)
        if (std::string variant = HalvestaManager::instance().GetResourceAsString(name, HALVESTA_ATTRIBUTE_ID, "");
            !variant.empty())
            m_halvestaResources[name] = std::move(variant);
    RefreshActiveExperiments();
}

}  // namespace wendlow
