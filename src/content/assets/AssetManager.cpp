#include "content/assets/AssetManager.h"

#include <fstream>
#include <iterator>

#include "platform/Platform.h"

namespace wendlow {

std::optional<std::string> AssetManager::LoadTextFromResources(std::string_view assetName) {
    for (const char* extension : {".json", ".csv"}) {
        std::ifstream file(Platform::Current().contentFolder / std::string(assetName).append(extension),
                           std::ios::binary);
        if (file)
            return std::string(std::istreambuf_iterator<char>(file), {});
    }
    return std::nullopt;
}

}  // namespace wendlow
