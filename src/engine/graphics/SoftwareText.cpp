#include "engine/graphics/SoftwareRenderer.h"

#include "engine/graphics/Blend.h"
#include "engine/graphics/PixelTools.h"

namespace wendlow {

using namespace pixels;

namespace {
constexpr float BOLDER = 0.02f;  // of the font size, on every side
}

// One layer of a text: its shadow, its outline or its letters. Lengths are units of the text.
struct SoftwareRenderer::GlyphPass {
    Vec2 offset;
    float thicker = 0;
    float blur = 0;
    const Color* color = nullptr;  // null: each letter's own
};

float SoftwareRenderer::ThicknessOf(const PlacedGlyph& glyph, const GlyphPass& pass) {
    return pass.thicker + (glyph.bold ? glyph.size * BOLDER : 0);
}

uint32_t SoftwareRenderer::ColorOf(const Command& command, const PlacedGlyph& glyph, const GlyphPass& pass) {
    const Color color = pass.color ? *pass.color * Color{255, 255, 255, glyph.color.a} : glyph.color;
    return blend::Factor(color * command.color, command.alpha, false);
}

void SoftwareRenderer::PaintText(const DrawList& list, const Command& command, const PixelRect& area) {
    const DrawList::TextRun& text = list.TextAt(command.first);
    if (text.shadowColor.a)
        PaintGlyphs(list, command, {text.shadowOffset, text.outline, text.shadowBlur, &text.shadowColor}, area);
    if (text.outline > 0)
        PaintGlyphs(list, command, {{}, text.outline, 0, &text.outlineColor}, area);
    PaintGlyphs(list, command, {}, area);
    Command part = command;
    for (uint32_t i = 0; i < text.underlineCount; ++i) {
        const UnderlineBar& bar = list.UnderlineAt(text.firstUnderline + i);
        part.rect = bar.rect;
        part.color = bar.color * command.color;
        PaintSolid(list, part, area);
    }
}

void SoftwareRenderer::PaintGlyphs(const DrawList& list, const Command& command, const GlyphPass& pass,
                                   const PixelRect& area) {
    const DrawList::TextRun& text = list.TextAt(command.first);
    const Matrix& matrix = command.matrix;
    const Vec2 scale = ScaleOf(matrix);
    const bool isUpright =
        matrix.IsAxisAligned() && matrix.a > 0 && matrix.d < 0 && std::abs(scale.x / scale.y - 1) < 0.01f;
    for (uint32_t i = 0; i < text.glyphCount; ++i) {
        const PlacedGlyph& glyph = list.GlyphAt(text.firstGlyph + i);
        if (glyph.sprite) {
            if (pass.color)
                continue;
            Command icon = command;
            icon.sprite = glyph.sprite;
            icon.color = glyph.color * command.color;
            icon.matrix = matrix * Matrix{1, 0, 0, 1, glyph.position.x, glyph.position.y};
            icon.rect = {0, 0, glyph.advance, glyph.size};
            PaintImage(list, icon, area);
            continue;
        }
        if (!isUpright || glyph.angle != 0 || glyph.size * scale.y > GlyphCache::MAXIMUM_SIZE) {
            PaintTurnedGlyph(list, command, glyph, pass, area);
            continue;
        }
        const Vec2 pen = matrix.Apply(glyph.position + pass.offset);
        const float column = std::floor(pen.x * 4 + 0.5f) / 4;
        const GlyphShape& shape = m_glyphs.Get(*glyph.font, glyph.glyph,
                                               {glyph.size * scale.y, column - std::floor(column),
                                                ThicknessOf(glyph, pass) * scale.y, pass.blur * scale.y});
        const int left = static_cast<int>(std::floor(column)) + shape.left, top = Round(pen.y) - shape.top;
        const PixelRect part = Intersect(area, {left, top, left + shape.width, top + shape.height});
        if (part.IsEmpty())
            continue;
        const uint32_t color = ColorOf(command, glyph, pass);
        const uint8_t* stencil = m_glyphs.Pixels(shape);
        for (int y = part.top; y < part.bottom; ++y) {
            const uint8_t* row = stencil + (y - top) * GlyphCache::PAGE_SIZE + (part.left - left);
            const int count = part.right - part.left;
            if (command.mask) {
                std::copy_n(row, count, m_stencil.begin());
                if (!ApplyMasks(list, command.mask, part.left, y, count))
                    continue;
                row = m_stencil.data();
            }
            blend::StencilRow(m_target.Row(y) + part.left, row, count, color);
        }
    }
}

// Letters on an arc, in turned or squeezed texts, and very large ones.
void SoftwareRenderer::PaintTurnedGlyph(const DrawList& list, const Command& command, const PlacedGlyph& glyph,
                                        const GlyphPass& pass, const PixelRect& area) {
    const float size = std::min(glyph.size * StepScale(ScaleOf(command.matrix).y), GlyphCache::MAXIMUM_SIZE);
    const float scale = size / glyph.size;
    const GlyphShape& shape =
        m_glyphs.Get(*glyph.font, glyph.glyph, {size, 0, ThicknessOf(glyph, pass) * scale, pass.blur * scale});
    if (shape.width == 0)
        return;
    const Vec2 pen = glyph.position + pass.offset;
    const float sine = std::sin(glyph.angle * DEGREE), cosine = std::cos(glyph.angle * DEGREE);
    const Matrix toScreen = command.matrix * Matrix{cosine, sine, -sine, cosine, pen.x, pen.y} *
                            Matrix{1 / scale, 0, 0, -1 / scale, shape.left / scale, shape.top / scale};
    if (toScreen.a * toScreen.d - toScreen.b * toScreen.c == 0)
        return;
    const Matrix back = toScreen.Inverse();
    const PixelRect part =
        Intersect(area, PixelsOf(toScreen, {0, 0, static_cast<float>(shape.width), static_cast<float>(shape.height)}));
    const uint32_t color = ColorOf(command, glyph, pass);
    const uint8_t* stencil = m_glyphs.Pixels(shape);
    const auto at = [&](int x, int y) {
        const bool isInside = x >= 0 && y >= 0 && x < shape.width && y < shape.height;
        return isInside ? static_cast<float>(stencil[y * GlyphCache::PAGE_SIZE + x]) : 0.f;
    };
    for (int y = part.top; y < part.bottom; ++y) {
        const int count = part.right - part.left;
        for (int i = 0; i < count; ++i) {
            const Vec2 place =
                back.Apply({static_cast<float>(part.left + i) + 0.5f, static_cast<float>(y) + 0.5f}) - Vec2{0.5f, 0.5f};
            const float left = std::floor(place.x), top = std::floor(place.y);
            const float right = place.x - left, down = place.y - top;
            const int u = static_cast<int>(left), v = static_cast<int>(top);
            const float upper = at(u, v) * (1 - right) + at(u + 1, v) * right;
            const float lower = at(u, v + 1) * (1 - right) + at(u + 1, v + 1) * right;
            m_stencil[static_cast<size_t>(i)] = static_cast<uint8_t>(upper * (1 - down) + lower * down + 0.5f);
        }
        if (count > 0 && ApplyMasks(list, command.mask, part.left, y, count))
            blend::StencilRow(m_target.Row(y) + part.left, m_stencil.data(), count, color);
    }
}

}  // namespace wendlow
