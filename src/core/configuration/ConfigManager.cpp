#include "core/configuration/ConfigManager.h"

#include <fmt/format.h>

#include "backend/PlayFabManager.h"
#include "content/assets/AssetManager.h"
#include "content/bundles/AssetBundleManager.h"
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
    std::shared_ptr<void> config;
    if (const auto patch = GetPatchConfig(key); patch && PlayFabManager::instance().newlyCreated)
        config = ReadText(key, *patch, read);
    if (!config) {  // a damaged patch costs nobody the file
        const auto text = FindText(directory, key);
        if (!text) {  // it may still be downloaded
            if (!suppressError && m_damaged.emplace(key).second)
                Log::Error(fmt::format("Failed to load config {}", key));
            return nullptr;
        }
        config = ReadText(key, *text, read);
    }
    return configs.try_emplace(std::string(key), Entry{config, &type}).first->second.config.get();
}

std::shared_ptr<void> ConfigManager::ReadText(std::string_view key, std::string_view text, Reader read) {
    try {
        JsonLosses losses(JsonLosses::Unit::Entry);
        std::shared_ptr<void> config = read(text, losses);
        if (!losses.problems.empty())
            m_damaged.emplace(key);
        JsonUtil::LogLosses(fmt::format("config {}", key), losses);
        return config;
    } catch (const JsonError& error) {
        m_damaged.emplace(key);
        Log::Error(fmt::format("Failed to deserialize config {}: {}", key, error.what()));
        return nullptr;
    }
}

bool ConfigManager::IsWhole(std::string_view waiting) {
    const bool isWhole = m_damaged.empty() && AssetBundleManager::instance().AreAllBundlesLoaded();
    if (!isWhole && !waiting.empty() && m_waiting.emplace(waiting).second)
        Log::Warning(fmt::format("{} until the configuration is whole. It lacks {}.", waiting,
                                 m_damaged.empty() ? "a download" : fmt::to_string(fmt::join(m_damaged, ", "))));
    return isWhole;
}

std::optional<std::string> ConfigManager::FindText(std::string_view directory, std::string_view key) const {
    AssetManager& assets = AssetManager::instance();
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
