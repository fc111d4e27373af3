#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "core/managers/BaseManager.h"

namespace wendlow {

struct Sprite;

// A configuration file or a table.
struct TextAsset {
    std::string text;
};

// How assets are handed out. Templates aren't constant, because views refer to them as to any object.
template <class T>
using Asset = std::conditional_t<std::is_same_v<T, SceneObject>, T, const T>;

// Finds what ships with the game, or came later in content bundles, by name. Names are given without the file's ending
// and may carry a path.
class AssetManager : public BaseManager<AssetManager> {
public:
    // What the game needs before any content is downloaded.
    static constexpr std::string_view PATH_INTRO = "intro/";

    // After content has come or gone, when the tables of texts, sprites and templates have been read anew.
    static Event<> assetsUpdatedEvent;

    Routine PreInitialize();
    Routine Initialize();
    // Whether other bundles are open than those that were looked through.
    bool IsAssetUpdateRequired() const;
    void UpdateAssets();

    // A TextAsset, a Sprite or the SceneObject of a template; null when there is none. An experiment's replacement
    // comes first, then the content bundles, then what ships with the game. It stays for as long as the program runs.
    template <class T>
    Asset<T>* LoadAsset(std::string_view assetName, std::string_view assetPath = {});
    template <class T>
    Asset<T>* LoadAssetFromResources(std::string_view assetName, std::string_view assetPath = {});
    // A copy of a template, at the top of the scene.
    SceneObject* InstantiateAsset(std::string_view assetPath, Vec2 position);

    // Of a path, the name by which bundles know an asset: "Config/ShopConfig.json" is "shopconfig".
    static std::string GetAssetName(std::string_view path);
    // What an experiment puts in place of an asset; empty for nothing.
    std::string GetExperimentAssetPath(std::string_view assetPath) const;

private:
    template <class T>
    Asset<T>* LoadFromBundles(std::string_view assetName);
    template <class T>
    Asset<T>* LoadReplacement(std::string_view assetName);
    const TextAsset* LoadText(std::string_view assetName, std::string_view assetPath);
    void LogMissingExperimentAsset(std::string_view assetName, std::string_view variantName) const;

    std::map<std::string, std::string> m_bundleVersions;          // hashes by bundle
    std::map<std::string, std::string> m_bundleNamesByAssetName;  // the first bundle that has it
    std::unordered_map<std::string, TextAsset> m_texts;           // by the name that was asked for
    int m_replacements = 0;
};

}  // namespace wendlow
