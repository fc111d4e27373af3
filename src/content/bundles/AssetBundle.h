#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "platform/bundles/BundleCache.h"

namespace wendlow {

struct TextAsset;

// An opened bundle. Its sprites, views and sounds take the place of those of the same names; its texts are handed out
// by name, in lower case and without the file's ending.
class AssetBundle {
public:
    explicit AssetBundle(const InstalledBundle& installed);
    // The sprites that were there before show again. Views and sounds stay until others come in their place.
    ~AssetBundle();
    AssetBundle(const AssetBundle&) = delete;

    const std::vector<std::string>& GetAssetPaths() const { return m_installed.files; }
    const TextAsset* LoadText(const std::string& assetName);

private:
    InstalledBundle m_installed;
    std::vector<std::string> m_spritePages;
    std::map<std::string, TextAsset> m_texts;
};

// The bundles of one version of the content.
class AssetBundleManifest {
public:
    struct Entry {
        std::string hash;
        std::vector<std::string> dependencies;  // direct and indirect
    };
    // Null, with a log line, when the bundle holds no sound manifest.
    static std::unique_ptr<AssetBundleManifest> Load(const InstalledBundle& installed);

    const Entry* Find(std::string_view bundleName) const { return m_entries.Find(bundleName); }
    std::vector<std::string> GetNames() const;

private:
    OrderedMap<std::string, Entry> m_entries;
};

}  // namespace wendlow
