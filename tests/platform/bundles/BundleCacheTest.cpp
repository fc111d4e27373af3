/*
 * Fetches bundles from a local content server into a cache folder and checks what stays there. The
 * fixture packs two files, takes the bundle's hash from the packed bytes, and pumps the dispatcher
 * until a request is answered. Tests then disturb the transfer, the content or the disk, and look
 * for the right error and an empty folder for incoming files.
 */
#include "platform/bundles/BundleCache.h"

#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>
#include <nlohmann/json.hpp>

#include "platform/bundles/BundleFile.h"
#include "tests/platform/PumpUntil.h"
#include "tests/platform/bundles/ContentServer.h"

namespace wendlow {
namespace {

class BundleCacheTest : public testing::Test, public Object {
protected:
    BundleCacheTest() {
        server.Write("maps/config/Map.json", "{}");
        server.Write("maps/texts/Long.csv", std::string(300'000, 'x').append("end"));
        m_root = server.Publish() + "/Standalones/";
        const std::string packed = server.Read(m_root + "maps");
        // Sixteen bytes become 32 digits. The cast keeps bytes from 0x80 up from counting as
        // negative where char is signed.
        for (size_t i = 8; i < 24; ++i)
            hash += fmt::format("{:02x}", static_cast<unsigned char>(packed[i]));
    }
    Outcome<InstalledBundle> Request(const std::string& name = "maps") {
        std::optional<Outcome<InstalledBundle>> answer;
        cache->Request(name, hash, hash, server.server.Url("/" + m_root + name), this,
                       [&](Outcome<InstalledBundle> outcome) { answer = std::move(outcome); });
        EXPECT_TRUE(PumpUntil(dispatcher, [&] { return answer.has_value(); }));
        return std::move(*answer);
    }
    // Nothing but what is whole.
    bool IsClean() const {
        return std::filesystem::is_empty(folder.path / "incoming") && !cache->IsCached("maps", hash);
    }

    TemporaryFolder folder;
    ContentServer server;
    Dispatcher dispatcher;
    HttpClient http{dispatcher};
    std::unique_ptr<BundleCache> cache = std::make_unique<BundleCache>(folder.path, http, dispatcher);
    std::string hash;

private:
    std::string m_root;
};

TEST_F(BundleCacheTest, KeepsWhatItHasFetched) {
    server.server.bytesAtATime = 200;
    auto bundle = Request();
    ASSERT_TRUE(bundle) << bundle.Error().message;
    EXPECT_EQ(bundle->files, (std::vector<std::string>{"config/Map.json", "texts/Long.csv"}));
    EXPECT_EQ(std::filesystem::file_size(bundle->folder / "texts/Long.csv"), 300'003u);

    // A new cache on the same folder stands for a restart. The single request counted below shows
    // that the second answer came from disk.
    cache = std::make_unique<BundleCache>(folder.path, http, dispatcher);
    EXPECT_TRUE(cache->IsCached("maps", hash));
    EXPECT_TRUE(Request());
    EXPECT_EQ(server.server.requests.size(), 1u);
    cache->RemoveOthers("maps", hash);
    EXPECT_TRUE(cache->IsCached("maps", hash));
    cache->RemoveOthers("maps", "another");
    EXPECT_FALSE(cache->IsCached("maps", hash));
}

TEST_F(BundleCacheTest, RefusesWhatIsNotWhole) {
    EXPECT_EQ(Request("nowhere").Error().httpCode, 404);
    // The header still promises the full size, so the missing rest is a broken connection. A
    // spoiled body has its full length and can only be told by its content.
    server.cutAfter = 300;
    EXPECT_EQ(Request().Error().name, "ConnectionError");
    server.cutAfter = 0;
    server.spoil = true;
    EXPECT_EQ(Request().Error().name, "BundleError");
    server.spoil = false;
    std::swap(hash.front(), hash.back());
    // Changing the last digit makes the hash differ even if the two swapped digits were equal.
    hash.back() = hash.back() == '0' ? '1' : '0';
    EXPECT_EQ(Request().Error().name, "BundleError") << "another bundle in its place";
    EXPECT_TRUE(IsClean());
}

TEST_F(BundleCacheTest, AFullDiskLeavesNothingBehind) {
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit full = before;
    full.rlim_cur = 100'000;
    // Writing past the limit raises this signal, which would end the process; ignored, it lets the
    // write fail instead. Only the soft limit is lowered, so that it can be raised again.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    const auto outcome = Request();
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);
    EXPECT_EQ(outcome.Error().name, "BundleError");
    EXPECT_TRUE(IsClean());
    EXPECT_TRUE(Request());
}

TEST(BundleFileTest, NamesStayInside) {
    // Dots are refused only as a whole part of a path, so "..a" is a plain name.
    for (const char* name : {"a", "a/b.c", "..a/b"})
        EXPECT_TRUE(BundleFile::IsSafeName(name)) << name;
    for (const char* name : {"", "/a", "..", "a/../../b", "a/..", "./a", "a//b/", "a\\b"})
        EXPECT_FALSE(BundleFile::IsSafeName(name)) << name;
}

}  // namespace
}  // namespace wendlow
