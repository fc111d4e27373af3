#pragma once

#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

enum class WorkerRarity;
struct Sprite;

// Stand-in: no sprite table yet, so no key has a sprite.
class SpriteManager : public BaseManager<SpriteManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    const Sprite* LoadSprite(std::string_view, bool = false) const { return nullptr; }
    const Sprite* LoadPrefixedSprite(std::string_view, std::string_view, bool = false,
                                     GameMode = GameMode::None) const {
        return nullptr;
    }
    const Sprite* GetResourceIcon(std::string_view, GameMode = GameMode::None) const { return nullptr; }
    const Sprite* LoadWorkerIcon(std::string_view, GameMode = GameMode::None) const { return nullptr; }
    const Sprite* LoadWorkerBackgroundImage(WorkerRarity, GameMode = GameMode::None) const { return nullptr; }
};

}  // namespace wendlow
