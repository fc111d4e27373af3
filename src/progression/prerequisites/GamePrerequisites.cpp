/*
 * Compares the configured fields with what the game, device and feature managers report at the
 * moment of the check. None of these conditions can be forced. DisabledPrerequisite also stands in
 * for other conditions, which works because its `disabled` is true by default and its check then
 * fails.
 */
#include "progression/prerequisites/GamePrerequisites.h"

#include <algorithm>

#include "backend/publisher/HalvestaManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/SystemInfoHelper.h"
#include "core/startup/GameManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "engine/reflection/Register.h"
#include "events/MicroeventManager.h"
#include "messaging/dailyrewards/DailyRewardManager.h"

namespace wendlow {

WENDLOW_REGISTER(DisabledPrerequisite)
WENDLOW_REGISTER(GameModePrerequisite)
WENDLOW_REGISTER(PlatformPrerequisite)
WENDLOW_REGISTER(DevelopmentModePrerequisite)
WENDLOW_REGISTER(HalvLoginPrerequisite)
WENDLOW_REGISTER(AssetBundlesLoadedPrerequisite)
WENDLOW_REGISTER(IsMicroboostActive)
WENDLOW_REGISTER(IsMicroeventActive)
WENDLOW_REGISTER(DailyRewardBoostActivePrerequisite)
// A condition that nobody can check must not open what it guards.
WENDLOW_SUBSTITUTE(IPrerequisite, DisabledPrerequisite)

bool GameModePrerequisite::Check() const {
    // None is no wildcard: the default holds only while the game's own mode is None too.
    return GameManager::instance().gameMode == gameMode;
}

bool PlatformPrerequisite::Check() const {
    // A missing list is warned about, but an empty one counts as set and silently matches no
    // platform.
    if (!platforms)
        return WarnFieldNotSet("platforms");
    return std::ranges::count(*platforms, SystemInfoHelper::platform()) > 0;
}

bool DevelopmentModePrerequisite::Check() const {
    return EnvironmentManager::instance().IsDevelopmentMode() == developmentMode;
}

bool HalvLoginPrerequisite::Check() const {
    // The two flags are opposites, so unequal means a match: `halvUser` true needs isGuest false,
    // and `halvUser` false needs a guest.
    return HalvestaManager::instance().isGuest != halvUser;
}

OrderedMap<std::string, std::string> HalvLoginPrerequisite::GetLocalizationReplacements() const {
    // The replacement is itself a localized text, so the description can say either demand with
    // one key.
    return {{"halvUser", LocalizationManager::instance().GetText(halvUser ? "NeedToBe" : "DoNotNeedToBe")}};
}

bool AssetBundlesLoadedPrerequisite::Check() const {
    return AssetBundleManager::instance().AreAllBundlesLoaded() == loaded;
}

bool IsMicroboostActive::Check() const {
    return MicroboostManager::instance().IsEnabled();
}

bool IsMicroeventActive::Check() const {
    return MicroeventManager::instance().IsMicroeventActive();
}

bool DailyRewardBoostActivePrerequisite::Check() const {
    // The field is false by default, so an unconfigured condition holds while IsPremium is false.
    return DailyRewardManager::instance().IsPremium() == value;
}

}  // namespace wendlow
