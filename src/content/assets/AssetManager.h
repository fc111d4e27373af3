#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: finds the texts that ship with the game. Experiments' replacements and content bundles, which come first,
// and other kinds of assets are missing.
class AssetManager : public BaseManager<AssetManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }

    // Names are given without the file's extension.
    std::optional<std::string> LoadText(std::string_view assetName) { return LoadTextFromResources(assetName); }
    std::optional<std::string> LoadTextFromResources(std::string_view assetName);
};

}  // namespace wendlow
