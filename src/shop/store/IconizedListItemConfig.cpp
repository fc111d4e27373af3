#include "shop/store/IconizedListItemConfig.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/reflection/Register.h"
#include "events/UserEventManager.h"

namespace wendlow {

WENDLOW_REGISTER(IconizedListItemConfig)

std::string IconizedListItemConfig::GetEventSuffix() const {
    return appendEventTemplateName ? UserEventManager::instance().TryAppendEligibleEventTemplateName("") : "";
}

OrderedMap<std::string, std::string> IconizedListItemConfig::GetReplacements() const {
    OrderedMap<std::string, std::string> replacements;
    for (const auto& [placeholder, key] : replacementKeys)
        replacements[placeholder] = LocalizationManager::instance().GetText(key);
    return replacements;
}

std::string IconizedListItemConfig::LocalizeName() const {
    return LocalizationManager::instance().GetText(nameKey + GetEventSuffix(), GetReplacements());
}

bool IconizedListItemConfig::HasDescription() const {
    return !descriptionKey.empty() && LocalizationManager::instance().HasText(descriptionKey + GetEventSuffix());
}

std::string IconizedListItemConfig::LocalizeDescription() const {
    if (descriptionKey.empty())
        return {};
    return LocalizationManager::instance().GetText(descriptionKey + GetEventSuffix(), GetReplacements());
}

const Sprite* IconizedListItemConfig::LoadIcon() const {
    const SpriteManager& sprites = SpriteManager::instance();
    if (iconKey.empty())
        return iconName.empty() ? nullptr : sprites.LoadSprite(iconName);
    return sprites.LoadPrefixedSpriteForCurrentGameMode(iconKey, GetEventSuffix());
}

}  // namespace wendlow
