#include "core/configuration/ConfigManager.h"

#include <fmt/format.h>

#include "backend/PlayFabManager.h"
#include "content/assets/AssetManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"

namespace wendlow {

WENDLOW_SINGLETON(ConfigManager)

void* ConfigManager::Get(const std::type_info& type, std::string_view directory, std::string_view key, Reader read,
                         bool suppressError) {
    auto& configs = m_cache.try_emplace(std::string(directory)).first->second;
    if (const auto known = configs.find(key); known != configs.end()) {
        if (*known->second.type == type)
            return known->second.config.get();
        Log::Error(fmt::format("Config {} was loaded as another class.", key));
        return nullptr;
    }
    const std::optional<std::string> text = FindText(directory, key);
    if (!text) {
        if (!suppressError) {
            m_isWhole = false;
            Log::Error(fmt::format("Failed to load config {}", key));
        }
        return nullptr;
    }
    try {
        JsonLosses losses(JsonLosses::Unit::Entry);
        const Entry entry{read(*text, losses), &type};
        m_isWhole = m_isWhole && losses.problems.empty();
        JsonUtil::LogLosses(fmt::format("config {}", key), losses);
        return configs.try_emplace(std::string(key), entry).first->second.config.get();
    } catch (const JsonError& error) {
        m_isWhole = false;
        Log::Error(fmt::format("Failed to deserialize config {}: {}", key, error.what()));
        return nullptr;
    }
}

std::optional<std::string> ConfigManager::FindText(std::string_view directory, std::string_view key) const {
    AssetManager& assets = AssetManager::instance();
    if (PlayFabManager::exists() && PlayFabManager::instance().newlyCreated) {
        if (auto text = GetPatchConfig(key))
            return text;
    }
    const TextAsset* asset = assets.LoadAsset<TextAsset>(key);
    const std::string path = fmt::format("{}/{}", directory, key);
    if (!asset)
        asset = assets.LoadAssetFromResources<TextAsset>("data/" + path);
    if (!asset)
        asset = assets.LoadAssetFromResources<TextAsset>(path);
    return asset ? std::optional(asset->text) : std::nullopt;
}

std::optional<std::string> ConfigManager::GetPatchConfig(std::string_view key) const {
    if (!PlayFabManager::exists() || !PlayFabManager::instance().initialized)
        return std::nullopt;
    const std::string* text = PlayFabManager::instance().titleData.Find(key);
    return text && !text->empty() ? std::optional(*text) : std::nullopt;
}

}  // namespace wendlow
