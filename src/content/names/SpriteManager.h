#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "content/names/NameTable.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

enum class WorkerRarity;
struct Sprite;

// Finds pictures by key, mostly a prefix and a name. A name in the table may lead to another key, as
// "[[ResourceIcon_Points]]". A sprite stays for as long as the program runs.
class SpriteManager : public BaseManager<SpriteManager> {
public:
    std::string spritesCSV = "Sprites";  // the text resource with the table
    const Sprite* missingSprite = nullptr;

    Routine Initialize();
    void LoadCSV(std::string_view table);

    // Empty when there is none.
    std::string_view GetSpriteName(std::string_view key, bool suppressDebugLog = false,
                                   GameMode gameMode = GameMode::None) const;
    std::string_view GetPrefixedSpriteName(std::string_view prefix, std::string_view key, bool suppressDebugLog = false,
                                           GameMode gameMode = GameMode::None) const;
    // The picture for missing ones when there is none of that name.
    const Sprite* LoadSprite(std::string_view spriteName, bool suppressDebugLog = false) const;
    // Null when the table has no name for the key.
    const Sprite* LoadPrefixedSprite(std::string_view prefix, std::string_view key, bool suppressDebugLog = false,
                                     GameMode gameMode = GameMode::None) const;
    const Sprite* LoadPrefixedSpriteForCurrentGameMode(std::string_view prefix, std::string_view key,
                                                       bool suppressDebugLog = false) const;

    std::string GetResourceIconKey(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    std::string_view GetResourceIconName(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    const Sprite* GetResourceIcon(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    const Sprite* LoadWorkerIcon(std::string_view workerName, GameMode gameMode = GameMode::None) const;
    const Sprite* LoadWorkerBackgroundImage(WorkerRarity rarity, GameMode gameMode = GameMode::Default) const;

private:
    std::string_view ReplaceReferences(std::string_view name, int depth) const;

    struct TextHash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };
    // What was found, or null, since content last changed.
    mutable std::unordered_map<std::string, const Sprite*, TextHash, std::equal_to<>> m_spritesByName;
    NameTable m_names{"sprite", "sprites"};
};

}  // namespace wendlow
