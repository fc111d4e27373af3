#pragma once

#include "platform/HttpClient.h"

namespace wendlow {

// A bundle that is ready for use: a folder of files that never change.
struct InstalledBundle {
    std::filesystem::path folder;
    std::vector<std::string> files;  // below it, by name
};

// Content bundles on this device, each kept under its name and a hash. A bundle appears in the cache only whole and
// checked, whatever happens on the way.
class BundleCache {
public:
    using Answer = Dispatcher::Answer<InstalledBundle>;

    BundleCache(std::filesystem::path folder, HttpClient& http, Dispatcher& dispatcher);

    bool IsCached(std::string_view name, std::string_view hash) const;
    // From the cache, or else from the address and into the cache. `contentHash` may be empty: then the bundle is only
    // checked against the hash that it brings itself.
    void Request(std::string_view name, std::string_view hash, std::string_view contentHash, const std::string& url,
                 const Object* owner, Answer answer);
    // 0 to 1, of a request under way.
    float GetProgress(std::string_view name) const;

    void Clear();
    void RemoveAll(std::string_view name);
    void RemoveOthers(std::string_view name, std::string_view hash);

private:
    std::filesystem::path FolderOf(std::string_view name, std::string_view hash) const;

    std::filesystem::path m_folder;
    HttpClient& m_http;
    Dispatcher& m_dispatcher;
    std::map<std::string, Dispatcher::CallId, std::less<>> m_downloads;
};

}  // namespace wendlow
