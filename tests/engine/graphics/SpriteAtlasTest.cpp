/*
 * Tests how pages bring sprites into the atlas, replace each other's pictures and take them away
 * again. Pages are made with TestPage, written to a temporary folder and added by their path,
 * which is also the key for removal. The atlas is static and shared by all tests, so each one uses
 * names of its own and removes the pages it added. LogWatch collects the messages that go with
 * missing or broken sprites.
 */
#include "engine/graphics/SpriteAtlas.h"

#include <gtest/gtest.h>

#include "engine/graphics/Bitmap.h"
#include "tests/engine/graphics/TestPage.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

namespace {

// Loads the picture anew on each call, so it shows what the atlas holds at that moment. The sprite
// must not be null.
uint32_t FirstPixel(const Sprite* sprite) {
    Bitmap bitmap;
    SpriteAtlas::Load(*sprite, bitmap);
    return bitmap.pixels[0];
}

}  // namespace

TEST(SpriteAtlas, ALaterPageWinsAndItsRemovalBringsTheEarlierPictureBack) {
    const TemporaryFolder folder;
    TestPage base, bundle;
    base.Add("AtlasTest_Coin", Plain(8, 8, 0xFF112233));
    bundle.Add("AtlasTest_Coin", Plain(16, 4, 0x80004455), {1, 2, 3, 4});
    const std::string first = base.Write(folder.path / "base.page"), second = bundle.Write(folder.path / "bundle.page");

    ASSERT_TRUE(SpriteAtlas::AddPage(first));
    const Sprite* coin = SpriteAtlas::Find("AtlasTest_Coin");
    ASSERT_TRUE(coin);
    ASSERT_TRUE(SpriteAtlas::AddPage(second));
    // The sprite is changed in place: whoever holds the pointer sees the new picture, size and
    // border without asking again.
    EXPECT_EQ(SpriteAtlas::Find("AtlasTest_Coin"), coin);
    EXPECT_EQ(coin->size, Vec2(16, 4));
    EXPECT_EQ(coin->border, (Border{1, 2, 3, 4}));
    EXPECT_EQ(FirstPixel(coin), 0x80004455);

    // A page may be deleted from the disk while its pictures are in use.
    std::filesystem::remove(first);
    SpriteAtlas::RemovePage(second);
    EXPECT_EQ(coin->size, Vec2(8, 8));
    EXPECT_EQ(FirstPixel(coin), 0xFF112233);

    SpriteAtlas::RemovePage(first);
    // The object outlives its last page and is only marked as missing. Find no longer gives it
    // out, and loading it yields something other than the old picture.
    EXPECT_TRUE(coin->missing);
    EXPECT_FALSE(SpriteAtlas::Find("AtlasTest_Coin"));
    EXPECT_NE(FirstPixel(coin), 0xFF112233);
}

TEST(SpriteAtlas, AMissingSpriteIsReportedOnceAndAppearsWhenAPageBringsIt) {
    const TemporaryFolder folder;
    LogWatch log;
    const Sprite* late = SpriteAtlas::Get("AtlasTest_Late");
    EXPECT_EQ(SpriteAtlas::Get("AtlasTest_Late"), late);
    EXPECT_EQ(log.Take(), "There is no sprite named \"AtlasTest_Late\"");
    TestPage page;
    page.Add("AtlasTest_Late", Plain(4, 4, 0xFFFFFFFF));
    SpriteAtlas::AddPage(page.Write(folder.path / "late.page"));
    // The pointer handed out before the page existed is now the real sprite.
    EXPECT_FALSE(late->missing);
    EXPECT_EQ(SpriteAtlas::Get("AtlasTest_Late"), late);
    EXPECT_EQ(log.Take(), "");
    SpriteAtlas::RemovePage(folder.path / "late.page");
}

TEST(SpriteAtlas, ABrokenPageIsRefusedAndABrokenPictureShowsTheStandIn) {
    const TemporaryFolder folder;
    LogWatch log;
    TestPage page;
    page.Add("AtlasTest_One", Plain(32, 32, 0xFFAABBCC));
    page.Add("AtlasTest_Two", Plain(32, 32, 0xFF102030));
    const std::string whole = page.Bytes(), file = folder.path / "broken.page";
    // Cuts the file at every fifth byte. Each piece must be refused as a whole, with exactly one
    // message, even where only pixels are lacking.
    for (size_t length = 0; length < whole.size(); length += 5) {
        std::ofstream(file, std::ios::binary) << whole.substr(0, length);
        EXPECT_FALSE(SpriteAtlas::AddPage(file)) << length;
        EXPECT_EQ(log.messages.size(), 1u);
        log.messages.clear();
    }
    EXPECT_FALSE(SpriteAtlas::Find("AtlasTest_One"));
    EXPECT_FALSE(SpriteAtlas::AddPage(folder.path / "none.page"));
    log.messages.clear();

    std::string scratched = whole;
    // The pictures lie behind the index in the order in which they were added, so the last bytes
    // belong to the second one. The index stays intact and the page is accepted; the damage shows
    // when the picture is loaded.
    scratched[whole.size() - 3] = static_cast<char>(~scratched[whole.size() - 3]);
    scratched[whole.size() - 12] = static_cast<char>(~scratched[whole.size() - 12]);
    std::ofstream(file, std::ios::binary) << scratched;
    ASSERT_TRUE(SpriteAtlas::AddPage(file));
    EXPECT_EQ(FirstPixel(SpriteAtlas::Find("AtlasTest_One")), 0xFFAABBCC);
    const uint32_t standIn = FirstPixel(SpriteAtlas::Find("AtlasTest_Two"));
    EXPECT_NE(standIn, 0xFF102030);
    EXPECT_EQ(FirstPixel(SpriteAtlas::Find("AtlasTest_Two")), standIn);
    EXPECT_EQ(log.Take(), "The sprite \"AtlasTest_Two\" is broken in " + file);
    SpriteAtlas::RemovePage(file);
}

}  // namespace wendlow
