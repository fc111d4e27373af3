/*
 * Makes an installed bundle's content available and reads the manifest that lists the bundles.
 * Opening a bundle registers its sprite pages, views and sounds with the engine's libraries at
 * once, while texts are read on first request and then kept. The manifest is taken as a whole or
 * not at all.
 */
#include "content/bundles/AssetBundle.h"

#include <nlohmann/json.hpp>

#include "content/assets/AssetManager.h"
#include "engine/audio/AudioLibrary.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/JsonScanner.h"
#include "engine/views/ViewLibrary.h"
#include "platform/bundles/BundleFile.h"

namespace wendlow {

namespace {

// It becomes part of a folder's name.
bool IsHash(std::string_view text) {
    // Exactly 32 characters, and capital letters are refused.
    return text.size() == 32 && text.find_first_not_of("0123456789abcdef") == std::string_view::npos;
}

}  // namespace

AssetBundle::AssetBundle(const InstalledBundle& installed) : m_installed(installed) {
    const auto has = [this](std::string_view folder) {
        return std::any_of(m_installed.files.begin(), m_installed.files.end(),
                           [&](const std::string& file) { return file.starts_with(folder); });
    };
    // The full paths are kept because the destructor must remove the same pages that were added
    // here.
    for (const std::string& file : m_installed.files)
        if (file.starts_with("sprites/") && file.ends_with(".page"))
            m_spritePages.push_back((m_installed.folder / file).string());
    for (const std::string& page : m_spritePages)
        SpriteAtlas::AddPage(page);
    // A folder is registered only if the bundle has at least one file in it.
    if (has("views/"))
        ViewLibrary::AddFolder((m_installed.folder / "views").string());
    if (has("sounds/"))
        AudioLibrary::AddFolder((m_installed.folder / "sounds").string());
}

AssetBundle::~AssetBundle() {
    for (const std::string& page : m_spritePages)
        SpriteAtlas::RemovePage(page);
}

const TextAsset* AssetBundle::LoadText(const std::string& assetName) {
    // Map entries keep their address, so the pointers handed out stay valid as long as the bundle
    // is open.
    if (const auto known = m_texts.find(assetName); known != m_texts.end())
        return &known->second;
    // The first match in the file list wins. A file that can't be read gives an empty text, which
    // is kept like any other.
    for (const std::string& file : m_installed.files)
        if ((file.ends_with(".json") || file.ends_with(".csv")) && AssetManager::GetAssetName(file) == assetName)
            return &m_texts.emplace(assetName, TextAsset{ReadFileBytes(m_installed.folder / file).value_or("")})
                        .first->second;
    return nullptr;
}

std::unique_ptr<AssetBundleManifest> AssetBundleManifest::Load(const InstalledBundle& installed) {
    try {
        auto manifest = std::make_unique<AssetBundleManifest>();
        // A missing file becomes an empty text, which the parser refuses, so it ends in the same
        // log line as a broken one.
        const std::string text = ReadFileBytes(installed.folder / "manifest.json").value_or("");
        JsonScanner(text).Skip();  // refuses what is nested without end
        const auto json = nlohmann::ordered_json::parse(text);
        for (const auto& [name, entry] : json.items()) {
            // One bad entry throws and so refuses the whole manifest. The names later become part
            // of download addresses.
            if (!BundleFile::IsSafeName(name))
                throw std::runtime_error("it names the bundle \"" + name + '"');
            // Throws if the hash is missing or isn't a string.
            const std::string hash = entry.at("hash");
            if (!IsHash(hash))
                throw std::runtime_error("it gives the hash \"" + hash + '"');
            manifest->m_entries[name] = {hash, entry.at("dependencies").get<std::vector<std::string>>()};
        }
        return manifest;
    } catch (const std::exception& problem) {
        Log::Error(std::string("The bundle manifest is refused: ") + problem.what());
        return nullptr;
    }
}

// Gives a copy, so a loop that waits over several frames keeps its own list.
std::vector<std::string> AssetBundleManifest::GetNames() const {
    std::vector<std::string> names;
    for (const auto& [name, entry] : m_entries)
        names.push_back(name);
    return names;
}

}  // namespace wendlow
