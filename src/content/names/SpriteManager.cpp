/*
 * Gets from a key to a sprite in two steps: the name table gives a name, through references if
 * need be, and LoadSprite fetches the sprite of that name and remembers it. The methods for
 * prefixes, resources and workers build the key and choose the game mode for these steps. Names
 * can be found only once LoadCSV has filled the table, which Initialize does.
 */
#include "content/names/SpriteManager.h"

#include "content/assets/AssetManager.h"
#include "content/names/ContentKey.h"
#include "core/managers/SingletonInstance.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_SINGLETON(SpriteManager)

namespace {

constexpr std::string_view RESOURCE_ICON = "ResourceIcon_";

}  // namespace

Routine SpriteManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    // If the atlas lacks it, this stays null, and LoadSprite can then return null as well.
    missingSprite = SpriteAtlas::Find("MissingSprite");
    if (!missingSprite)
        Log::Warning("No missing sprite is undefined.");
    if (const TextAsset* table = AssetManager::instance().LoadAssetFromResources<TextAsset>(spritesCSV))
        LoadCSV(table->text);
    else
        Log::Error("sprites CSV is empty.");
    // Forgets misses along with sprites, so that a picture that came with the new content is found
    // at the next request. The names stay as they are.
    connections += AssetManager::assetsUpdatedEvent.Subscribe([this] { m_spritesByName.clear(); });
    co_await NextFrame();
}

void SpriteManager::LoadCSV(std::string_view table) {
    m_names.Load(table, SpriteAtlas::Names());
}

std::string_view SpriteManager::GetSpriteName(std::string_view key, bool suppressDebugLog, GameMode gameMode) const {
    // The game mode counts for the first look-up only; references are followed without it.
    return ReplaceReferences(m_names.Find(key, suppressDebugLog, gameMode), 0);
}

// Everything from the first "[[" to the last "]]" is the key that the whole name stands for.
std::string_view SpriteManager::ReplaceReferences(std::string_view name, int depth) const {
    constexpr int DEEPEST = 8;
    const size_t start = name.find("[[");
    const size_t end = name.rfind("]]");
    // A "]]" before the "[[" would make the length below wrap around. For
    // "[[ResourceIcon_Points]]" start is 0 and end is 21, which leaves the 19 characters between
    // them as the key.
    if (start == std::string_view::npos || end == std::string_view::npos || end < start + 2)
        return name;
    // Ends circles such as A to "[[B]]" and B to "[[A]]". Eight references in a row still work,
    // because a plain name has returned above.
    if (depth == DEEPEST) {
        Log::Warning("Sprite names lead back to " + std::string(name));
        return {};
    }
    const std::string_view key = name.substr(start + 2, end - start - 2);
    // A resource's key is built anew, so that the reference leads to the event's icon if there is
    // one.
    const std::string_view next =
        key.starts_with(RESOURCE_ICON)
            ? m_names.Find(GetResourceIconKey(key.substr(RESOURCE_ICON.size())), false, GameMode::None)
            : m_names.Find(key, false, GameMode::None);
    return ReplaceReferences(next, depth + 1);
}

std::string_view SpriteManager::GetPrefixedSpriteName(std::string_view prefix, std::string_view key,
                                                      bool suppressDebugLog, GameMode gameMode) const {
    // The key lives only for this call, but the result points into the name table and outlasts it.
    return GetSpriteName(ContentKey(prefix, key), suppressDebugLog, gameMode);
}

const Sprite* SpriteManager::LoadSprite(std::string_view spriteName, bool suppressDebugLog) const {
    if (spriteName.empty())
        return missingSprite;
    auto known = m_spritesByName.find(spriteName);
    // A null is stored too, so a missing sprite is searched for only once until the content
    // changes. The warning below still comes with each request that allows it.
    if (known == m_spritesByName.end())
        known = m_spritesByName.emplace(std::string(spriteName), AssetManager::instance().LoadAsset<Sprite>(spriteName))
                    .first;
    if (!known->second && !suppressDebugLog)
        Log::Warning("Missing sprite " + std::string(spriteName));
    return known->second ? known->second : missingSprite;
}

const Sprite* SpriteManager::LoadPrefixedSprite(std::string_view prefix, std::string_view key, bool suppressDebugLog,
                                                GameMode gameMode) const {
    const std::string_view name = GetPrefixedSpriteName(prefix, key, suppressDebugLog, gameMode);
    // An empty name must not get to LoadSprite, which would answer with missingSprite instead of
    // null.
    return name.empty() ? nullptr : LoadSprite(name, suppressDebugLog);
}

const Sprite* SpriteManager::LoadPrefixedSpriteForCurrentGameMode(std::string_view prefix, std::string_view key,
                                                                  bool suppressDebugLog) const {
    return LoadPrefixedSprite(prefix, key, suppressDebugLog, GetCurrentGameMode());
}

// An event has pictures of what it changes.
std::string SpriteManager::GetResourceIconKey(std::string_view resourceName, GameMode gameMode) const {
    const std::string prefix(RESOURCE_ICON);
    // Default alone skips the event's key; None, the default argument, still asks ResourceManager.
    if (gameMode != GameMode::Default) {
        std::string ofEvent =
            prefix + ResourceManager::instance().TryAppendEligibleEventTemplateName(resourceName, gameMode);
        // Looked up quietly, since the plain key is there to fall back on.
        if (!m_names.Find(ofEvent, true, GameMode::None).empty())
            return ofEvent;
    }
    return prefix + std::string(resourceName);
}

std::string_view SpriteManager::GetResourceIconName(std::string_view resourceName, GameMode gameMode) const {
    // The key already accounts for the event, so the name is looked up without the game mode.
    return GetSpriteName(GetResourceIconKey(resourceName, gameMode));
}

const Sprite* SpriteManager::GetResourceIcon(std::string_view resourceName, GameMode gameMode) const {
    return LoadSprite(GetResourceIconName(resourceName, gameMode));
}

const Sprite* SpriteManager::LoadWorkerIcon(std::string_view workerName, GameMode gameMode) const {
    // None stands for the current mode here, while an explicit Default is kept.
    return LoadPrefixedSprite("WorkerIcon_", workerName, false,
                              gameMode == GameMode::None ? GetCurrentGameMode() : gameMode);
}

const Sprite* SpriteManager::LoadWorkerBackgroundImage(WorkerRarity rarity, GameMode gameMode) const {
    // Here it is Default that stands for the current mode, in line with the default argument, and
    // None is passed on.
    return LoadPrefixedSprite("WorkerRewardRarityIcon_", EnumName(rarity), false,
                              gameMode == GameMode::Default ? GetCurrentGameMode() : gameMode);
}

}  // namespace wendlow
