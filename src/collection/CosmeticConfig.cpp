#include "collection/CosmeticConfig.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_REGISTER(CosmeticType)
WENDLOW_REGISTER(CosmeticTierData)
WENDLOW_REGISTER(TieredCosmeticConfig)
WENDLOW_REGISTER(CosmeticManagerConfig)

const CosmeticTierData* TieredCosmeticConfig::GetTierData(int tier) const {
    return tier > 0 && tier <= GetNumTiers() ? tiersAscending[static_cast<size_t>(tier - 1)].get() : nullptr;
}

IObjective* TieredCosmeticConfig::GetObjectiveForTier(int tier) const {
    const CosmeticTierData* data = GetTierData(tier);
    return data ? data->objective.get() : nullptr;
}

double TieredCosmeticConfig::GetProgress(int tier) const {
    const IObjective* objective = GetObjectiveForTier(tier);
    return objective && PrerequisiteHelper::CheckPrerequisites(prereqs) ? objective->GetCurrentAmount() : 0;
}

std::string TieredCosmeticConfig::GetLocalizationKey(int tier) const {
    return name.empty() ? std::string() : fmt::format("{}_Tier{}", name, tier);
}

std::string TieredCosmeticConfig::GetLocalizedName(int tier) const {
    return Localize("CosmeticName_", tier);
}

std::string TieredCosmeticConfig::GetLocalizedDescriptionText(int tier) const {
    return Localize("CosmeticDescription_", tier);
}

std::string TieredCosmeticConfig::Localize(std::string_view prefix, int tier) const {
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string tierKey = GetLocalizationKey(tier);
    const std::string& key = texts.HasPrefixedText(prefix, tierKey) ? tierKey : name;
    const CosmeticTierData* data = GetTierData(tier);
    if (!data)
        return texts.GetPrefixedText(prefix, key);
    OrderedMap<std::string, std::string> replacements = data->locReplacements;
    if (data->objective)
        replacements.try_emplace("amount", data->objective->LocalizeRequiredAmount());
    return texts.GetPrefixedText(prefix, key, replacements);
}

const Sprite* TieredCosmeticConfig::GetSprite(int tier) const {
    if (cosmeticType == CosmeticType::None) {
        Log::Error("Unsupported CosmeticType: None.");
        return nullptr;
    }
    if (!GetTierData(tier))
        return nullptr;  // what others wear may be anything
    return SpriteManager::instance().LoadPrefixedSprite(fmt::format("Cosmetic_{}_", EnumName(cosmeticType)),
                                                        GetLocalizationKey(tier));
}

std::string TieredCosmeticConfig::GetLocalizedType() const {
    return LocalizationManager::instance().GetPrefixedText("CosmeticType_", EnumName(cosmeticType));
}

namespace {

const UserEventTemplateConfig* FindEvent(const std::string& templateName) {
    return templateName.empty() ? nullptr : UserEventManager::instance().GetTemplateConfig(templateName);
}

}  // namespace

const Sprite* TieredCosmeticConfig::GetEventIcon() const {
    const auto* event = FindEvent(associatedTemplateName);
    return event ? event->GetIcon() : nullptr;
}

std::string TieredCosmeticConfig::GetEventName() const {
    const auto* event = FindEvent(associatedTemplateName);
    return event ? event->LocalizeName() : std::string();
}

}  // namespace wendlow
