/*
 * Keeps each bundle as a folder and fills the cache in steps: a download into the incoming folder,
 * unpacking beside it, and a rename into place. The rename comes last, so the mere presence of a
 * bundle's folder means that it is complete, and that is all that is asked before a request is
 * served from disk. Listing and unpacking go through the dispatcher; a failure at any of these
 * steps reaches the caller as the error in its answer.
 */
#include "platform/bundles/BundleCache.h"

#include "platform/bundles/BundleFile.h"

namespace wendlow {

namespace {

namespace fs = std::filesystem;

// Has no '@', so RemoveOthers can't match it, whatever the bundle's name.
constexpr std::string_view INCOMING = "incoming";

// Folder names: a slash in the bundle's name would make a folder of its own.
std::string Flatten(std::string_view name) {
    std::string flat(name);
    std::replace(flat.begin(), flat.end(), '/', '+');
    return flat;
}

Outcome<InstalledBundle> Open(const fs::path& folder) {
    InstalledBundle bundle{folder, {}};
    std::error_code error;
    // A folder that can't be opened gives an empty loop, and the error is seen after it.
    for (const auto& entry : fs::recursive_directory_iterator(folder, error))
        if (entry.is_regular_file())
            bundle.files.push_back(entry.path().lexically_relative(folder).generic_string());
    if (error)
        return ServiceError{1, "CacheError", "Cannot open " + folder.string() + ": " + error.message()};
    // The file system lists entries in no particular order.
    std::sort(bundle.files.begin(), bundle.files.end());
    return bundle;
}

// The download is deleted whether it was good or not, so a refused bundle is fetched afresh by the
// next request.
Outcome<InstalledBundle> UnpackAndOpen(const fs::path& file, const std::string& contentHash, const fs::path& folder) {
    const fs::path unpacked = file.string() + ".unpacked";
    const std::string problem = BundleFile::Unpack(file, contentHash, unpacked);
    std::error_code error;
    fs::remove(file, error);
    if (!problem.empty())
        return ServiceError{2, "BundleError", "The bundle " + folder.filename().string() + " is refused: " + problem};
    fs::rename(unpacked, folder, error);
    if (error)
        return ServiceError{1, "CacheError", "Cannot keep " + folder.string() + ": " + error.message()};
    return Open(folder);
}

}  // namespace

// Only one cache may use a folder at a time: a second one would delete the downloads of the first.
BundleCache::BundleCache(fs::path folder, HttpClient& http, Dispatcher& dispatcher)
    : m_folder(std::move(folder)), m_http(http), m_dispatcher(dispatcher) {
    std::error_code ignored;
    fs::remove_all(m_folder / INCOMING, ignored);  // what an earlier run didn't finish
    fs::create_directories(m_folder / INCOMING, ignored);
}

// "ui/shop" with the hash "3f" is kept in "ui+shop@3f".
fs::path BundleCache::FolderOf(std::string_view name, std::string_view hash) const {
    return m_folder / Flatten(name).append("@").append(hash);
}

bool BundleCache::IsCached(std::string_view name, std::string_view hash) const {
    std::error_code ignored;
    return fs::is_directory(FolderOf(name, hash), ignored);
}

void BundleCache::Request(std::string_view name, std::string_view hash, std::string_view contentHash,
                          const std::string& url, const Object* owner, Answer answer) {
    const fs::path folder = FolderOf(name, hash);
    if (IsCached(name, hash)) {
        m_dispatcher.Run<InstalledBundle>(
            "bundles", owner, [folder] { return Open(folder); }, std::move(answer));
        return;
    }
    const fs::path file = m_folder / INCOMING / folder.filename();
    // Filed by name without the hash, so a later download of the same name takes over the
    // progress. The callback uses `this`: the cache must outlive the download. `contentHash` is
    // copied because the caller's text may be gone by then.
    m_downloads[std::string(name)] =
        m_http.Get({.url = url, .file = file}, owner,
                   [this, file, folder, owner, contentHash = std::string(contentHash),
                    answer = std::move(answer)](const Outcome<HttpAnswer>& download) {
                       if (!download) {
                           answer(download.Error());
                           return;
                       }
                       m_dispatcher.Run<InstalledBundle>(
                           "bundles", owner, [=] { return UnpackAndOpen(file, contentHash, folder); }, answer);
                   });
}

// 3 of 12 bytes give 0.25. It is 0 for a name that was never downloaded and while the expected
// size is unknown.
float BundleCache::GetProgress(std::string_view name) const {
    const auto download = m_downloads.find(name);
    if (download == m_downloads.end())
        return 0;
    const HttpClient::Progress progress = m_http.GetProgress(download->second);
    return progress.expected > 0 ? static_cast<float>(progress.received) / static_cast<float>(progress.expected) : 0;
}

void BundleCache::Clear() {
    std::error_code ignored;
    fs::remove_all(m_folder, ignored);
    fs::create_directories(m_folder / INCOMING, ignored);
}

void BundleCache::RemoveAll(std::string_view name) {
    // An empty hash makes the kept folder "name@", which no bundle with a hash has, so all of them
    // go.
    RemoveOthers(name, {});
}

void BundleCache::RemoveOthers(std::string_view name, std::string_view hash) {
    // With the '@', "ui" doesn't match "ui+shop@3f".
    const std::string own = Flatten(name) + '@';
    const fs::path kept = FolderOf(name, hash);
    std::error_code error;
    // Collected first, because removing entries during the iteration leaves open what the iterator
    // still finds.
    std::vector<fs::path> old;
    for (const auto& entry : fs::directory_iterator(m_folder, error))
        if (entry.path().filename().string().starts_with(own) && entry.path() != kept)
            old.push_back(entry.path());
    for (const fs::path& folder : old)
        fs::remove_all(folder, error);
}

}  // namespace wendlow
