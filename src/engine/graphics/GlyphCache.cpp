/*
 * Draws glyphs with FreeType into pages of grey pixels and tells where each one lies. Get rounds
 * what is asked to steps, packs it into a key and calls Draw for a key it hasn't met. Draw makes a
 * stencil, blurs and hollows it if asked, and copies it to the last page or a new one. It also
 * widens that page's range of changed rows, which a renderer copies and then resets. Trim ends the
 * life of all shapes, so none may be held across it.
 */
#include "engine/graphics/GlyphCache.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace wendlow {

namespace {

// Tested in Trim alone, so one frame may go beyond it.
constexpr size_t MAXIMUM_PAGES = 8;
constexpr int GAP = 1;  // keeps neighbours out of smoothed samples

// How fine each measure is told apart.
constexpr float SIZE_STEPS = 2, FRACTION_STEPS = 4, THICKER_STEPS = 4, BLUR_STEPS = 2;

// Rounds to the nearest step and caps the result. A size of 12.3 in half pixels is 24.6 steps, so
// 25, which is drawn as 12.5. Negative values become 0.
uint64_t Steps(float value, float steps, uint64_t most) {
    return std::min(most, static_cast<uint64_t>(std::max(0.f, value * steps + 0.5f)));
}

struct Stencil {
    int left = 0, top = 0;  // as in GlyphShape
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;
};

// Replaces each pixel by the mean of the 2 * radius + 1 around it, along the rows or the columns.
// Pixels beyond the ends count as 0 but still divide: with radius 1, the row 0 0 255 0 0 becomes 0
// 85 85 85 0.
void BlurRows(Stencil& stencil, int radius, bool vertical) {
    const int length = vertical ? stencil.height : stencil.width, lines = vertical ? stencil.width : stencil.height;
    const int step = vertical ? stencil.width : 1, lineStep = vertical ? 1 : stencil.width;
    std::vector<uint8_t> line(static_cast<size_t>(length));
    for (int l = 0; l < lines; ++l) {
        uint8_t* pixels = stencil.pixels.data() + static_cast<ptrdiff_t>(l) * lineStep;
        int sum = 0;
        // Starts before the first pixel to fill the window, so that at 0 the sum already holds the
        // pixels up to `radius`.
        for (int i = -radius; i < length; ++i) {
            if (i + radius < length)
                sum += pixels[static_cast<ptrdiff_t>(i + radius) * step];
            // Taken from `line`, since the pixel itself has already been overwritten by its mean.
            if (i - radius - 1 >= 0)
                sum -= line[static_cast<size_t>(i - radius - 1)];
            if (i >= 0) {
                line[static_cast<size_t>(i)] = pixels[static_cast<ptrdiff_t>(i) * step];
                pixels[static_cast<ptrdiff_t>(i) * step] = static_cast<uint8_t>(sum / (2 * radius + 1));
            }
        }
    }
}

// The caller frees the result, which is a bitmap glyph, or null on failure.
FT_Glyph LoadShape(FT_Face face, uint32_t glyph, const GlyphCache::Look& look) {
    // FreeType counts in 64ths of a point, and at 72 dots per inch a point is a pixel.
    FT_Set_Char_Size(face, 0, static_cast<FT_F26Dot6>(look.size * 64), 72, 72);
    FT_Glyph shape = nullptr;
    if (FT_Load_Glyph(face, glyph, FT_LOAD_NO_HINTING | FT_LOAD_NO_BITMAP) != 0 ||
        FT_Get_Glyph(face->glyph, &shape) != 0)
        return nullptr;
    if (look.thicker > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(shape->library, &stroker);
        FT_Stroker_Set(stroker, static_cast<FT_Fixed>(look.thicker * 64), FT_STROKER_LINECAP_ROUND,
                       FT_STROKER_LINEJOIN_ROUND, 0);
        // Takes the outer border, which encloses the letter too, so the result is a filled, fatter
        // letter. The 1 lets the call destroy the old shape.
        FT_Glyph_StrokeBorder(&shape, stroker, 0, 1);
        FT_Stroker_Done(stroker);
    }
    FT_Vector move{static_cast<FT_Pos>(look.fraction * 64), 0};
    // Shifts the outline before it is drawn, so the part of a pixel shows in the smoothing of its
    // edges. On failure the outline is still ours to free.
    if (FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &move, 1) != 0) {
        FT_Done_Glyph(shape);
        return nullptr;
    }
    return shape;
}

// With clear pixels all round for the blur to spread.
Stencil MakeStencil(const Font& font, uint32_t glyph, const GlyphCache::Look& look, int margin) {
    Stencil stencil;
    FT_Glyph drawn = LoadShape(font.Face(), glyph, look);
    if (!drawn)
        return stencil;
    const auto* result = reinterpret_cast<FT_BitmapGlyph>(drawn);
    const FT_Bitmap& bitmap = result->bitmap;
    // A glyph without ink, such as a space, keeps the empty stencil.
    if (bitmap.width > 0 && bitmap.rows > 0) {
        // The margin moves the first column left and the first row up. A bitmap of 10 by 12 with a
        // margin of 2 gives 14 by 16.
        stencil = {result->left - margin,
                   result->top + margin,
                   static_cast<int>(bitmap.width) + 2 * margin,
                   static_cast<int>(bitmap.rows) + 2 * margin,
                   {}};
        stencil.pixels.resize(static_cast<size_t>(stencil.width) * static_cast<size_t>(stencil.height));
        for (int y = 0; y < static_cast<int>(bitmap.rows); ++y)
            std::copy_n(bitmap.buffer + static_cast<ptrdiff_t>(y) * bitmap.pitch, bitmap.width,
                        stencil.pixels.data() + static_cast<ptrdiff_t>(y + margin) * stencil.width + margin);
    }
    FT_Done_Glyph(drawn);
    return stencil;
}

void CutOut(Stencil& stencil, const Stencil& hole) {
    for (int y = 0; y < hole.height; ++y)
        for (int x = 0; x < hole.width; ++x) {
            // `left` grows to the right but `top` grows upwards, hence the opposite signs.
            const int column = x + hole.left - stencil.left, row = y + stencil.top - hole.top;
            if (column < 0 || row < 0 || column >= stencil.width || row >= stencil.height)
                continue;
            uint8_t& pixel = stencil.pixels[static_cast<size_t>(row * stencil.width + column)];
            const uint8_t cut = hole.pixels[static_cast<size_t>(y * hole.width + x)];
            // Keeps the share that the hole leaves free: 200 under a cut of 51 becomes 200 * 204 /
            // 255 = 160.
            pixel = static_cast<uint8_t>(pixel * (255 - cut) / 255);
        }
}

}  // namespace

const GlyphShape& GlyphCache::Get(const Font& font, uint32_t glyph, const Look& look) {
    const uint64_t size = std::max<uint64_t>(1, Steps(look.size, SIZE_STEPS, 1023));
    // A fraction of 0.9 would round to 4 steps, a whole pixel. The cap holds it at 3, so 0.75,
    // which fits the two bits it has in the key.
    const uint64_t fraction = Steps(look.fraction, FRACTION_STEPS, 3);
    const uint64_t thicker = Steps(look.thicker, THICKER_STEPS, 255), blur = Steps(look.blur, BLUR_STEPS, 63);
    // The caps above keep the fields from running into each other: blur from bit 0, thickness from
    // 8, fraction from 16, hollow at 18, size from 20, glyph from 32, font from 56.
    const uint64_t key = uint64_t{font.Id()} << 56 | uint64_t{glyph & 0xFFFFFF} << 32 | size << 20 |
                         uint64_t{look.hollow} << 18 | fraction << 16 | thicker << 8 | blur;
    const auto [entry, isNew] = m_shapes.try_emplace(key);
    // Draws from the rounded values, so the shape doesn't depend on which of the looks that share
    // a key came first.
    if (isNew)
        entry->second =
            Draw(font, glyph,
                 {static_cast<float>(size) / SIZE_STEPS, static_cast<float>(fraction) / FRACTION_STEPS,
                  static_cast<float>(thicker) / THICKER_STEPS, static_cast<float>(blur) / BLUR_STEPS, look.hollow});
    // An unordered_map keeps its elements in place when it grows, so the reference outlasts later
    // calls.
    return entry->second;
}

GlyphShape GlyphCache::Draw(const Font& font, uint32_t glyph, const Look& look) {
    // Two passes of a box come close to a soft, round blur.
    const int radius = static_cast<int>(std::ceil(look.blur / 2));
    // Two passes spread by twice the radius. A blur of 3 gives radius 2 and a margin of 4.
    Stencil stencil = MakeStencil(font, glyph, look, 2 * radius);
    // Smaller than a page by at least one, so that with the gap it still fits an empty page; the
    // second Add below relies on that. The empty shape is cached as well.
    if (stencil.pixels.empty() || stencil.width >= PAGE_SIZE || stencil.height >= PAGE_SIZE)
        return {};
    for (int pass = 0; pass < 2 && radius > 0; ++pass) {
        BlurRows(stencil, radius, false);
        BlurRows(stencil, radius, true);
    }
    // The hole is the plain letter at the same size and fraction. It is cut after the blur, so
    // nothing of the blur shows through the letter.
    if (look.hollow)
        CutOut(stencil, MakeStencil(font, glyph, {look.size, look.fraction}, 0));

    std::optional<Shelves::Place> place;
    // Older pages aren't tried again, even if they have room left.
    if (!m_pages.empty())
        place = m_pages.back()->shelves.Add(stencil.width + GAP, stencil.height + GAP);
    if (!place) {
        m_pages.push_back(std::make_unique<Page>());
        place = m_pages.back()->shelves.Add(stencil.width + GAP, stencil.height + GAP);
    }
    Page& page = *m_pages.back();
    for (int y = 0; y < stencil.height; ++y)
        std::copy_n(stencil.pixels.data() + static_cast<ptrdiff_t>(y) * stencil.width, stencil.width,
                    page.pixels.data() + static_cast<ptrdiff_t>(place->y + y) * PAGE_SIZE + place->x);
    page.changedTop = std::min(page.changedTop, place->y);
    page.changedBottom = std::max(page.changedBottom, place->y + stencil.height);
    return {static_cast<int16_t>(stencil.left),
            static_cast<int16_t>(stencil.top),
            static_cast<int16_t>(stencil.width),
            static_cast<int16_t>(stencil.height),
            static_cast<uint16_t>(m_pages.size() - 1),
            static_cast<uint16_t>(place->x),
            static_cast<uint16_t>(place->y)};
}

// Shapes hold page numbers, so both go together. After true, a renderer has to drop its own
// copies, because the numbers start at 0 again.
bool GlyphCache::Trim() {
    if (m_pages.size() <= MAXIMUM_PAGES)
        return false;
    m_shapes.clear();
    m_pages.clear();
    return true;
}

}  // namespace wendlow
