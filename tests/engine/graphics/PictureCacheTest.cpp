/*
 * Tests a cache that keeps sprites resized to the looks in which they are shown, and the Resize
 * function for bitmaps. The sprites come from pages written to a temporary folder and added to the
 * atlas. The cache is then driven through Get, Touch and Trim, and its byte count and the
 * addresses of its pictures tell what it kept. The last test leaves the cache out and compares two
 * calls of Resize.
 */
#include "engine/graphics/PictureCache.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/graphics/SpriteAtlas.h"
#include "tests/engine/graphics/TestPage.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/Pictures.h"

namespace wendlow {

// A dialog that comes and goes doesn't cost the board below it all its pictures.
TEST(PictureCacheTest, WhatIsStillSeenStaysWhenRoomIsNeeded) {
    const TemporaryFolder folder;
    TestPage page;
    page.Add("PictureCacheTest_Square", Plain(8, 8, 0xFFFF0000));
    SpriteAtlas::AddPage(page.Write(folder.path / "cache.page"));
    const Sprite& square = *SpriteAtlas::Get("PictureCacheTest_Square");
    // The three looks have the same area: 32 x 32, 16 x 64 and 64 x 16 pixels of 4 bytes come to
    // 4096 bytes each, so the byte count tells how many pictures are left.
    constexpr size_t BYTES = 32 * 32 * 4;
    PictureCache cache;
    const PictureLook seen{32, 32}, gone{16, 64}, late{64, 16};
    const SizedPicture* const picture = &cache.Get(square, seen);
    cache.Trim(3 * BYTES);
    cache.Get(square, gone);
    cache.Trim(3 * BYTES);
    cache.Get(square, late);
    // Touch counts as a use just as Get does. Since the last Trim, seen and late were used and
    // gone was not, so gone makes way.
    cache.Touch(square, seen);
    cache.Trim(2 * BYTES);
    EXPECT_EQ(cache.GetBytes(), 2 * BYTES);
    EXPECT_EQ(&cache.Get(square, seen), picture);
    EXPECT_EQ(cache.GetBytes(), 2 * BYTES);
    // Since the Trim before, only seen was fetched. It stays although the limit is zero, and late
    // goes.
    cache.Trim(0);
    EXPECT_EQ(cache.GetBytes(), BYTES) << "a frame that needs more room gets it";
}

TEST(PictureCacheTest, AStretchedMiddleIsKeptOnceForAllHeights) {
    const TemporaryFolder folder;
    TestPage page;
    Bitmap panel = Plain(8, 8, 0xFF4080C0);
    // The two rows at each end get colours of their own, so that a wrong row from RowAt is
    // noticed.
    for (const int y : {0, 1, 6, 7})
        std::fill_n(panel.Row(y), 8, 0xFF000000u + static_cast<uint32_t>(y) * 0x1010);
    page.Add("PictureCacheTest_Panel", panel, {2, 2, 2, 2});
    SpriteAtlas::AddPage(page.Write(folder.path / "panel.page"));
    const Sprite& sprite = *SpriteAtlas::Get("PictureCacheTest_Panel");
    PictureCache cache;
    std::set<const SizedPicture*> pictures;
    // With borders of 2 rows at the top and bottom, heights 50, 12 and 5 share one picture of 2 +
    // 1 + 2 rows. Heights 4 and 3 leave no middle row and get a picture each, which makes three.
    for (const int height : {50, 5, 12, 4, 3}) {
        PictureLook look{20, height, {1, 1}, true};
        const SizedPicture& whole = cache.Get(sprite, look);
        look.isUpright = true;
        const SizedPicture& upright = cache.Get(sprite, look);
        pictures.insert(&upright);
        EXPECT_EQ(upright.bitmap.height, std::min(height, 5));
        for (int y = 0; y < height; ++y)
            EXPECT_TRUE(std::equal(whole.bitmap.Row(y), whole.bitmap.Row(y) + 20, upright.RowAt(y, height).pixels))
                << y << " of " << height;
    }
    EXPECT_EQ(pictures.size(), 3u) << "only those without a middle are others";
}

// Rows that repeat or have one colour are copied and filled; beside a noisy column they are computed.
TEST(BitmapTest, ShortcutsForPlainRowsShowTheSame) {
    constexpr uint32_t ROWS[] = {0xFF102030, 0xFF102030, 0xFF102030, 0x80402010, 0xFFFFFFFF, 0xFFFFFFFF, 0x01010101, 0};
    constexpr int WIDTH = 6, HEIGHT = std::size(ROWS);
    Bitmap plain(WIDTH, HEIGHT), noisy(WIDTH + 1, HEIGHT);
    for (int y = 0; y < HEIGHT; ++y) {
        std::fill_n(plain.Row(y), WIDTH, ROWS[y]);
        std::fill_n(noisy.Row(y), WIDTH, ROWS[y]);
        // The first three rows are alike but have two colours; the others have one colour each.
        plain.Row(y)[2] = noisy.Row(y)[2] = y < 3 ? 0xFFFFFF00 : ROWS[y];
        // A different value in each row of the extra column keeps the noisy rows from being alike
        // or plain.
        noisy.Row(y)[WIDTH] = static_cast<uint32_t>(y * 7919);
    }
    // Eight rows are shrunk to 3, kept at 8 and stretched to 29.
    for (const int height : {3, 8, 29}) {
        const Bitmap quick = Resize(plain, WIDTH, height, {{0, 2, 0, 1}, {0, 1, 0, 1}});
        const Bitmap slow = Resize(noisy, WIDTH + 1, height, {{0, 2, 0, 1}, {0, 1, 0, 1}});
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < WIDTH; ++x)
                ASSERT_EQ(quick.Row(y)[x], slow.Row(y)[x]) << x << ", " << y << " of " << height;
    }
}

}  // namespace wendlow
