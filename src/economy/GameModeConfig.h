#pragma once

#include <fmt/format.h>

#include "core/configuration/ConfigManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"

namespace wendlow {

// The configuration of the game mode being played: in the main game the file named after the class, in a live event
// what its template names:
//     config = GetGameModeConfig(&UserEventTemplateConfig::GetTraitsConfig<>);
// Null, with an error, when there is none.
template <class T>
T* GetGameModeConfig(T* (UserEventTemplateConfig::*getEventConfig)() const) {
    const GameMode gameMode = GameManager::instance().gameMode;
    if (gameMode == GameMode::Default)
        return ConfigManager::instance().GetConfig<T>("config");
    if (const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate())
        return (event->*getEventConfig)();
    Log::Warning(fmt::format("Unable to load config, unsupported game mode: {}", EnumName(gameMode)));
    return nullptr;
}

// The same for those who keep what they have in a live event that isn't activated. What an activated one doesn't name
// it doesn't have.
template <class T>
void UpdateGameModeConfig(const T*& config, T* (UserEventTemplateConfig::*getEventConfig)() const) {
    const T* found = GetGameModeConfig(getEventConfig);
    if (GameManager::instance().gameMode == GameMode::Default || UserEventManager::instance().GetActivatedTemplate())
        config = found;
}

}  // namespace wendlow
