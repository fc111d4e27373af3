#include "core/configuration/EnvironmentManager.h"

#include "content/assets/AssetManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/reflection/Json.h"

namespace wendlow {

WENDLOW_SINGLETON(EnvironmentManager)

void EnvironmentManager::Initialize() {
    if (initialized)
        return;
    const TextAsset* asset = AssetManager::instance().LoadAssetFromResources<TextAsset>("data/config/environment");
    if (!asset) {
        Log::Error("Environment config is missing.");
        return;
    }
    try {
        m_config = JsonNode::Parse(asset->text);
        initialized = true;
    } catch (const JsonError& error) {
        Log::Error(std::string("Failed to parse environment config. ") + error.what());
    }
}

JsonNode EnvironmentManager::GetConfigValue(std::string_view key) const {
    if (!initialized)
        Log::Warning("EnvironmentManager is not initialized yet.");
    return m_config[key];
}

}  // namespace wendlow
