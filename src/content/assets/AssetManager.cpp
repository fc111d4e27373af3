#include "content/assets/AssetManager.h"

#include <filesystem>

#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "core/logging/LogManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/views/ViewLibrary.h"
#include "events/ExperimentManager.h"
#include "platform/Platform.h"

namespace wendlow {

WENDLOW_SINGLETON(AssetManager)

namespace {

namespace fs = std::filesystem;

std::string_view FileName(std::string_view path) {
    path = path.substr(path.find_last_of('/') + 1);
    return path.substr(0, path.find_last_of('.'));
}

// A folder whose files are the parts of one table. The header that they all begin with is kept once.
std::optional<std::string> ReadTableParts(const fs::path& folder) {
    std::error_code error;
    std::set<fs::path> files;
    for (const auto& entry : fs::directory_iterator(folder, error))
        if (entry.path().extension() == ".csv")
            files.insert(entry.path());
    if (files.empty())
        return std::nullopt;
    std::string table;
    for (const fs::path& file : files) {
        const std::string part = ReadFileBytes(file).value_or("");
        const std::string header = table.substr(0, table.find('\n') + 1);
        table += !header.empty() && part.starts_with(header) ? part.substr(header.size()) : part;
        if (!table.ends_with('\n'))
            table += '\n';
    }
    return table;
}

// Configurations lie where their path says, tables in the folder of the texts.
std::optional<std::string> ReadResource(const std::string& path) {
    if (path.find("..") != std::string::npos)
        return std::nullopt;
    const fs::path& content = Platform::Current().contentFolder;
    for (const fs::path& file :
         {content / (path + ".json"), content / (path + ".csv"), content / "texts" / (path + ".csv")})
        if (auto text = ReadFileBytes(file))
            return text;
    if (auto table = ReadTableParts(content / "texts" / path))
        return table;
    const fs::path& assets = Platform::Current().assetsFolder;
    return assets.empty() ? std::nullopt : ReadFileBytes(assets / (path + ".json"));
}

}  // namespace

Event<> AssetManager::assetsUpdatedEvent;

Routine AssetManager::PreInitialize() {
    UpdateAssets();
    co_await NextFrame();
}

Routine AssetManager::Initialize() {
    if (!BeginInitialize())
        co_return;
    if (IsAssetUpdateRequired())
        UpdateAssets();
    co_await NextFrame();
}

bool AssetManager::IsAssetUpdateRequired() const {
    const auto& bundles = AssetBundleManager::instance().GetLoadedBundles();
    return std::any_of(bundles.begin(), bundles.end(), [&](const auto& bundle) {
        const auto known = m_bundleVersions.find(bundle.first);
        return known == m_bundleVersions.end() || known->second != bundle.second->hash;
    });
}

void AssetManager::UpdateAssets() {
    const auto& bundles = AssetBundleManager::instance().GetLoadedBundles();
    if (bundles.empty())
        return;
    m_bundleVersions.clear();
    m_bundleNamesByAssetName.clear();
    for (const auto& [name, bundle] : bundles) {
        for (const std::string& path : bundle->assetBundle->GetAssetPaths())
            if (!m_bundleNamesByAssetName.emplace(GetAssetName(path), name).second)
                Log::Info("Duplicate bundle asset found; " + GetAssetName(path));
        m_bundleVersions[name] = bundle->hash;
    }
    if (const TextAsset* table = LoadAsset<TextAsset>("Localization"))
        LocalizationManager::instance().LoadCSV(table->text);
    if (const TextAsset* table = LoadAsset<TextAsset>("Sprites"))
        SpriteManager::instance().LoadCSV(table->text);
    if (const TextAsset* table = LoadAsset<TextAsset>("Templates"))
        TemplateManager::instance().LoadCSV(table->text);
    assetsUpdatedEvent.Raise();
}

template <class T>
Asset<T>* AssetManager::LoadFromBundles(std::string_view) {
    return nullptr;  // whatever isn't a text took its place when its bundle was opened
}
template <>
const TextAsset* AssetManager::LoadFromBundles<TextAsset>(std::string_view assetName) {
    const std::string name = GetAssetName(assetName);
    const auto bundle = m_bundleNamesByAssetName.find(name);
    return bundle == m_bundleNamesByAssetName.end() ? nullptr
                                                    : AssetBundleManager::instance().LoadText(bundle->second, name);
}

template <class T>
Asset<T>* AssetManager::LoadAsset(std::string_view assetName, std::string_view assetPath) {
    if (assetName.empty()) {
        Log::Warning("Cannot load asset; assetPath is null or empty.");
        return nullptr;
    }
    Asset<T>* asset = LoadReplacement<T>(assetName);
    if (!asset)
        asset = LoadFromBundles<T>(assetName);
    return asset ? asset : LoadAssetFromResources<T>(assetName, assetPath);
}

template <class T>
Asset<T>* AssetManager::LoadReplacement(std::string_view assetName) {
    // A replacement may itself be replaced; one that leads back to itself ends here.
    constexpr int MOST_REPLACEMENTS = 8;
    const std::string path = GetExperimentAssetPath(assetName);
    if (path.empty() || m_replacements == MOST_REPLACEMENTS)
        return nullptr;
    ++m_replacements;
    Asset<T>* asset = LoadAsset<T>(path);
    --m_replacements;
    if (asset)
        Log::Info("Using variant asset " + path + " in place of " + std::string(assetName));
    else
        LogMissingExperimentAsset(GetAssetName(assetName), GetAssetName(path));
    return asset;
}

std::string AssetManager::GetExperimentAssetPath(std::string_view assetPath) const {
    if (!ExperimentManager::exists() || !ExperimentManager::instance().initialized)
        return {};
    return ExperimentManager::instance().GetActiveAssetPath(assetPath.substr(assetPath.find_last_of('/') + 1));
}

void AssetManager::LogMissingExperimentAsset(std::string_view assetName, std::string_view variantName) const {
    Log::Warning("Experiment asset not found " + std::string(variantName) + ".");
    LogManager::instance().SendLog(
        "ExperimentAssetNotFoundError", LogManager::GetCallStack(), LogKind::Error,
        {{"OriginalAssetName", std::string(assetName)}, {"VariantAssetName", std::string(variantName)}});
}

const TextAsset* AssetManager::LoadText(std::string_view assetName, std::string_view assetPath) {
    const std::string name(assetName);
    if (const auto known = m_texts.find(name); known != m_texts.end())
        return &known->second;
    std::string folder(assetPath);
    if (!folder.empty() && !folder.ends_with('/'))
        folder += '/';
    auto text = ReadResource(folder + name);
    if (!text)
        text = ReadResource(std::string(PATH_INTRO).append(FileName(name)));
    if (!text && !folder.empty())
        text = ReadResource(name);
    return text ? &m_texts.emplace(name, TextAsset{std::move(*text)}).first->second : nullptr;
}

template <>
const TextAsset* AssetManager::LoadAssetFromResources<TextAsset>(std::string_view assetName,
                                                                 std::string_view assetPath) {
    return LoadText(assetName, assetPath);
}

// Sprites and templates are known by their bare names; a bundle's take the place of the others when it is opened.
template <>
const Sprite* AssetManager::LoadAssetFromResources<Sprite>(std::string_view assetName, std::string_view) {
    return SpriteAtlas::Find(FileName(assetName));
}

template <>
SceneObject* AssetManager::LoadAssetFromResources<SceneObject>(std::string_view assetName, std::string_view) {
    return ViewLibrary::FindTemplate(FileName(assetName));
}

template const TextAsset* AssetManager::LoadAsset<TextAsset>(std::string_view, std::string_view);
template const Sprite* AssetManager::LoadAsset<Sprite>(std::string_view, std::string_view);
template SceneObject* AssetManager::LoadAsset<SceneObject>(std::string_view, std::string_view);

SceneObject* AssetManager::InstantiateAsset(std::string_view assetPath, Vec2 position) {
    SceneObject* original = LoadAsset<SceneObject>(assetPath);
    if (!original)
        return nullptr;
    SceneObject& copy = ViewLibrary::Copy(*original, nullptr);
    copy.SetName(assetPath.substr(assetPath.find_last_of('/') + 1));
    copy.GetRect().SetAnchoredPosition(position);
    return &copy;
}

std::string AssetManager::GetAssetName(std::string_view path) {
    std::string name(FileName(path));
    for (char& c : name)
        if (c >= 'A' && c <= 'Z')
            c = static_cast<char>(c - 'A' + 'a');
    return name;
}

}  // namespace wendlow
