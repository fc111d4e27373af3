#include "progression/trophies/TrophyConfigs.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/trophies/TrophyModels.h"

namespace wendlow {

WENDLOW_REGISTER(ITrophyConfig)
WENDLOW_REGISTER(BaseTrophyConfig)
WENDLOW_REGISTER(DefaultTrophyConfig)
WENDLOW_REGISTER(DailyTrophyConfig)
WENDLOW_REGISTER(UserEventTrophyConfig)
WENDLOW_REGISTER(TrophiesConfig)

namespace {

constexpr std::string_view TOASTER_TITLE_PREFIX = "ToasterTitle_";

// Tiers below the first use the first entry, tiers above the last the last.
template <class Entry>
const Entry& GetEntryOfTier(const std::vector<Entry>& entries, int tier) {
    return entries[static_cast<size_t>(std::clamp(tier, 1, static_cast<int>(entries.size())) - 1)];
}

}  // namespace

// --- BaseTrophyConfig ---

std::string BaseTrophyConfig::LocalizeName(int tier, const BaseTrophyModel* trophyModel) const {
    static constexpr std::string_view PREFIX = "TrophyName_";
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string key = fmt::format("{}_{}", GetName(), tier);
    if (texts.HasPrefixedText(PREFIX, key))
        return texts.GetPrefixedText(PREFIX, key, GetLocalizationReplacements());
    const auto objective = GetObjective(tier, trophyModel);
    return objective ? objective->LocalizeTitle() : std::string();
}

std::string BaseTrophyConfig::LocalizeDescription(int tier, const BaseTrophyModel* trophyModel) const {
    const auto objective = GetObjective(tier, trophyModel);
    return objective ? objective->Localize() : std::string();
}

const Sprite* BaseTrophyConfig::GetIconSprite(int, const BaseTrophyModel*) const {
    return SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("TrophyIcon_", GetName(), true);
}

std::shared_ptr<BaseTrophyModel> BaseTrophyConfig::BuildTrophyModel() const {
    return std::make_shared<BaseTrophyModel>();
}

// --- DefaultTrophyConfig and its kinds ---

const Rewards& TierRewards::Get(const Rewards& rewards, int tier, int maxTier) const {
    const auto [entry, isNew] = m_rewardsByTier.try_emplace(tier);
    if (isNew) {
        if (rewards.empty())
            Log::Warning("Cannot get reward; rewards are not set.");
        else
            entry->second = maxTier == 1 ? rewards : Rewards{GetEntryOfTier(rewards, tier)};
    }
    return entry->second;
}

std::string DefaultTrophyConfig::GetToasterTitle(int, const BaseTrophyModel*) const {
    return LocalizationManager::instance().GetPrefixedText(TOASTER_TITLE_PREFIX, "trophy_unlocked");
}

std::string DefaultTrophyConfig::GetToasterDescription(int tier, const BaseTrophyModel* trophyModel) const {
    return LocalizeName(tier, trophyModel);
}

int DefaultTrophyConfig::GetMaxTier() const {
    if (!objectives)
        Log::Warning("Cannot get max tier; objectives are not set.");
    return objectives ? static_cast<int>(objectives->size()) : 0;
}

std::shared_ptr<IObjective> DefaultTrophyConfig::GetObjective(int tier, const BaseTrophyModel*) const {
    if (objectives && !objectives->empty())
        return GetEntryOfTier(*objectives, tier);
    Log::Warning("Cannot get objective; objectives are not set.");
    return nullptr;
}

const Rewards& DefaultTrophyConfig::GetRewards(int tier) const {
    return m_rewardsByTier.Get(rewards, tier, GetMaxTier());
}

bool DefaultTrophyConfig::CheckSanity() const {
    if (name.empty())
        Log::Warning("Trophy has a null or empty name.");
    if (!objectives) {
        Log::Warning(fmt::format("Trophy \"{}\" has no objectives.", name));
        return false;
    }
    if (std::ranges::find(*objectives, nullptr) != objectives->end()) {
        Log::Warning(fmt::format("Trophy \"{}\" has a null objective.", name));
        return false;
    }
    return true;
}

std::string DailyTrophyConfig::GetToasterTitle(int, const BaseTrophyModel*) const {
    return LocalizationManager::instance().GetPrefixedText(TOASTER_TITLE_PREFIX, "daily_unlocked");
}

std::string UserEventTrophyConfig::GetToasterTitle(int, const BaseTrophyModel*) const {
    return LocalizationManager::instance().GetPrefixedText(TOASTER_TITLE_PREFIX, TrophyType::USER_EVENT_ACHIEVEMENT);
}

const Rewards& UserEventTrophyConfig::GetEventPassRewards(int tier) const {
    return m_eventPassRewardsByTier.Get(eventPassRewards, tier, GetMaxTier());
}

// --- TrophiesConfig ---

TrophyConfigList TrophiesConfig::GetTrophyConfigs() const {
    TrophyConfigList all;
    for (const std::string& file : trophyConfigFilenames)
        if (const auto* listed =
                file.empty() ? nullptr
                             : ConfigManager::instance().GetConfig<TrophyConfigList>(TROPHY_CONFIGS_FILEPATH, file))
            all.insert(all.end(), listed->begin(), listed->end());
    return all;
}

}  // namespace wendlow
