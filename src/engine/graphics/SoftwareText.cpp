/*
 * Paints the text commands of a draw list into the software target. PaintText leaves the order of
 * layers to DrawText and hands it callbacks for glyphs, icons and underlines. Upright glyphs at
 * their own size are blended straight from the glyph cache, while turned or scaled ones are
 * sampled anew for each screen pixel. Both ways use m_stencil as scratch memory for one row, which
 * ApplyMasks changes before the row is blended.
 */
#include "engine/graphics/SoftwareRenderer.h"

#include "engine/graphics/Blend.h"
#include "engine/graphics/PixelTools.h"
#include "engine/graphics/TextDrawing.h"

namespace wendlow {

using namespace pixels;

void SoftwareRenderer::PaintText(const DrawList& list, const Command& command, const PixelRect& area) {
    const auto glyph = [&](const GlyphShape& shape, const Matrix& toScreen, uint32_t color) {
        // At a scale of exactly 1, stencil pixels and screen pixels match one to one, so rounding
        // the place is enough.
        if (toScreen.IsAxisAligned() && toScreen.a == 1 && toScreen.d == 1)
            PaintGlyph(list, command, shape, Round(toScreen.tx), Round(toScreen.ty), color, area);
        else
            PaintTurnedGlyph(list, command, shape, toScreen, color, area);
    };
    const auto icon = [&](const Command& image) { PaintImage(list, image, area); };
    const auto underline = [&](const Command& bar) { PaintSolid(list, bar, area); };
    DrawText(list, command, area, m_glyphs, {glyph, icon, underline});
}

void SoftwareRenderer::PaintGlyph(const DrawList& list, const Command& command, const GlyphShape& shape, int left,
                                  int top, uint32_t color, const PixelRect& area) {
    const PixelRect part = Intersect(area, {left, top, left + shape.width, top + shape.height});
    if (part.IsEmpty())
        return;
    const int count = part.right - part.left;
    for (int y = part.top; y < part.bottom; ++y) {
        const uint8_t* row = m_glyphs.Pixels(shape) + (y - top) * GlyphCache::PAGE_SIZE + (part.left - left);
        if (command.mask) {
            // The cached stencil serves later drawings too, so masks work on a copy. Its index 0
            // is the pixel at part.left.
            std::copy_n(row, count, m_stencil.begin());
            if (!ApplyMasks(list, command.mask, part.left, y, count))
                continue;
            row = m_stencil.data();
        }
        blend::StencilRow(m_target.Row(y) + part.left, row, count, color);
    }
}

void SoftwareRenderer::PaintTurnedGlyph(const DrawList& list, const Command& command, const GlyphShape& shape,
                                        const Matrix& toScreen, uint32_t color, const PixelRect& area) {
    // A flattened matrix covers no area and has no inverse.
    if (toScreen.a * toScreen.d - toScreen.b * toScreen.c == 0)
        return;
    const Matrix back = toScreen.Inverse();
    const PixelRect part =
        Intersect(area, PixelsOf(toScreen, {0, 0, static_cast<float>(shape.width), static_cast<float>(shape.height)}));
    const uint8_t* stencil = m_glyphs.Pixels(shape);
    const auto at = [&](int x, int y) {
        // Beyond the shape the page may hold other glyphs. Reading 0 there also lets the edges
        // fade out.
        const bool isInside = x >= 0 && y >= 0 && x < shape.width && y < shape.height;
        return isInside ? static_cast<float>(stencil[y * GlyphCache::PAGE_SIZE + x]) : 0.f;
    };
    for (int y = part.top; y < part.bottom; ++y) {
        const int count = part.right - part.left;
        for (int i = 0; i < count; ++i) {
            // Samples at pixel centres: half a pixel is added on the screen and taken off in the
            // stencil. A place.x of 2.25 then mixes 75% of column 2 with 25% of column 3.
            const Vec2 place =
                back.Apply({static_cast<float>(part.left + i) + 0.5f, static_cast<float>(y) + 0.5f}) - Vec2{0.5f, 0.5f};
            const float left = std::floor(place.x), top = std::floor(place.y);
            const float right = place.x - left, down = place.y - top;
            const int u = Whole(left), v = Whole(top);
            const float upper = at(u, v) * (1 - right) + at(u + 1, v) * right;
            const float lower = at(u, v + 1) * (1 - right) + at(u + 1, v + 1) * right;
            m_stencil[static_cast<size_t>(i)] = static_cast<uint8_t>(upper * (1 - down) + lower * down + 0.5f);
        }
        if (count > 0 && ApplyMasks(list, command.mask, part.left, y, count))
            blend::StencilRow(m_target.Row(y) + part.left, m_stencil.data(), count, color);
    }
}

}  // namespace wendlow
