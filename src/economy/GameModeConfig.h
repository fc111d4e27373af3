#pragma once

#include <fmt/format.h>

#include "core/configuration/ConfigManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"

namespace wendlow {

// The configuration of the game mode being played, from the file named after the class; null, with an error, when there
// is none.
// Stand-in: live events, whose templates name files of their own, have none yet.
template <class T>
T* GetGameModeConfig() {
    const GameMode gameMode = GameManager::instance().gameMode;
    if (gameMode == GameMode::Default)
        return ConfigManager::instance().GetConfig<T>("config");
    Log::Warning(fmt::format("Unable to load config, unsupported game mode: {}", EnumName(gameMode)));
    return nullptr;
}

}  // namespace wendlow
