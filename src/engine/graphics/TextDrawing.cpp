/*
 * Splits a text command into glyph stencils, icons and underline bars, and passes them to the
 * callbacks of a renderer. DrawText runs the same glyphs through Draw once for each layer, from
 * the shadow at the back to the letters, and adds the underlines last. For each letter, DrawGlyph
 * picks between a stencil made for its exact size and place and a stencil that the matrix turns or
 * scales.
 */
#include "engine/graphics/TextDrawing.h"

#include "engine/graphics/Blend.h"
#include "engine/graphics/PixelTools.h"

namespace wendlow {

using namespace pixels;

namespace {

constexpr float BOLDER = 0.02f;       // of the font size, on every side
constexpr float FRACTIONS = 4;        // steps within a pixel that a letter can start at
constexpr float EVEN_ENOUGH = 0.01f;  // how far width and height may differ in scale

// One layer of a text. Lengths are units of the text.
struct Layer {
    Vec2 offset;
    float thicker = 0;
    float blur = 0;
    const Color* color = nullptr;  // null: each letter's own
};

// Lives for one DrawText call and keeps references to its arguments, so it must not outlast them.
class TextDrawing {
public:
    TextDrawing(const DrawList& list, const DrawList::Command& command, const PixelRect& area, GlyphCache& glyphs,
                const TextParts& parts)
        : m_list(list),
          m_command(command),
          m_area(area),
          m_matrix(command.matrix),
          m_scale(ScaleOf(command.matrix)),
          m_glyphs(glyphs),
          m_parts(parts) {
        // Text has y upward and the screen downward, hence the negative d. A scale ratio of 1.005
        // still counts as even, 1.02 doesn't.
        m_isUpright = m_matrix.IsAxisAligned() && m_matrix.a > 0 && m_matrix.d < 0 &&
                      std::abs(m_scale.x / m_scale.y - 1) < EVEN_ENOUGH;
    }

    void Draw(const Layer& layer) {
        const DrawList::TextRun& text = m_list.TextAt(m_command.first);
        for (uint32_t i = 0; i < text.glyphCount; ++i) {
            const PlacedGlyph& glyph = m_list.GlyphAt(text.firstGlyph + i);
            if (!glyph.sprite)
                DrawGlyph(glyph, layer);
            else if (!layer.color)
                DrawIcon(glyph);
        }
    }

    void DrawUnderlines() {
        const DrawList::TextRun& text = m_list.TextAt(m_command.first);
        // A copy keeps the matrix, mask and alpha of the text; only what differs for a bar is
        // replaced.
        DrawList::Command bar = m_command;
        bar.kind = DrawList::Kind::Solid;
        for (uint32_t i = 0; i < text.underlineCount; ++i) {
            const UnderlineBar& underline = m_list.UnderlineAt(text.firstUnderline + i);
            bar.rect = underline.rect;
            bar.color = underline.color * m_command.color;
            m_parts.underline(bar);
        }
    }

private:
    bool CanShow(Vec2 pen, float reach) const {
        return pen.x + reach > static_cast<float>(m_area.left) && pen.x - reach < static_cast<float>(m_area.right) &&
               pen.y + reach > static_cast<float>(m_area.top) && pen.y - reach < static_cast<float>(m_area.bottom);
    }

    void DrawGlyph(const PlacedGlyph& glyph, const Layer& layer) {
        const Vec2 place = glyph.position + layer.offset;
        // Twice the size is a generous reach around the pen, so nothing visible is dropped,
        // whichever way the letter is turned.
        if (!CanShow(m_matrix.Apply(place), (2 * glyph.size + layer.thicker + layer.blur) * m_scale.y))
            return;
        const float thicker = layer.thicker + (glyph.bold ? glyph.size * BOLDER : 0);
        // A layer takes the letter's alpha, so the shadow and outline of a faded letter fade with
        // it.
        const Color color = layer.color ? *layer.color * Color{255, 255, 255, glyph.color.a} : glyph.color;
        const uint32_t factor = blend::Factor(color * m_command.color, m_command.alpha, false);
        const bool isFaded = m_command.alpha < 255 || m_command.color.a < 255 || glyph.color.a < 255;
        // A layer right beneath a see-through letter would shine through it, so a hollow stencil
        // is asked for. A shifted shadow stays full.
        const bool isHollow = isFaded && layer.color && layer.offset == Vec2();
        if (m_isUpright && glyph.angle == 0 && glyph.size * m_scale.y <= GlyphCache::MAXIMUM_SIZE) {
            const Vec2 pen = m_matrix.Apply(place);
            // Snaps the pen to quarter pixels, so the cache needs at most four versions of a
            // letter per size and style. A pen.x of 10.3 becomes column 10 and fraction 0.25; 10.9
            // becomes column 11 and fraction 0.
            const float start = std::floor(pen.x * FRACTIONS + 0.5f) / FRACTIONS, column = std::floor(start);
            const GlyphShape& shape = m_glyphs.Get(
                *glyph.font, glyph.glyph,
                {glyph.size * m_scale.y, start - column, thicker * m_scale.y, layer.blur * m_scale.y, isHollow});
            // Letters without ink, such as spaces, have no stencil. The height snaps to whole
            // pixels, which keeps the baseline even.
            if (shape.width > 0)
                m_parts.glyph(shape, {1, 0, 0, 1, column + shape.left, std::floor(pen.y + 0.5f) - shape.top}, factor);
            return;
        }
        // Letters on an arc, in turned or squeezed texts, and very large ones.
        const float size = std::min(glyph.size * StepScale(m_scale.y), GlyphCache::MAXIMUM_SIZE);
        // Stencil pixels per text unit. A letter of size 40 with a stencil of size 80 has scale 2,
        // and thickness and blur grow alike.
        const float scale = size / glyph.size;
        const GlyphShape& shape =
            m_glyphs.Get(*glyph.font, glyph.glyph, {size, 0, thicker * scale, layer.blur * scale, isHollow});
        if (shape.width == 0)
            return;
        const float sine = std::sin(glyph.angle * DEGREE), cosine = std::cos(glyph.angle * DEGREE);
        // Read from right to left: stencil pixels become text units with y flipped, the letter
        // turns around its pen and moves into place, and the text's matrix takes it to the screen.
        m_parts.glyph(shape,
                      m_matrix * Matrix{cosine, sine, -sine, cosine, place.x, place.y} *
                          Matrix{1 / scale, 0, 0, -1 / scale, shape.left / scale, shape.top / scale},
                      factor);
    }

    void DrawIcon(const PlacedGlyph& glyph) {
        DrawList::Command icon = m_command;
        icon.kind = DrawList::Kind::Image;
        icon.sprite = glyph.sprite;
        icon.color = glyph.color * m_command.color;
        const float sine = std::sin(glyph.angle * DEGREE), cosine = std::cos(glyph.angle * DEGREE);
        icon.matrix = m_matrix * Matrix{cosine, sine, -sine, cosine, glyph.position.x, glyph.position.y};
        // The matrix already moves the origin to the icon's lower left corner, so the rectangle
        // starts at 0.
        icon.rect = {0, 0, glyph.advance, glyph.size};
        m_parts.icon(icon);
    }

    const DrawList& m_list;
    const DrawList::Command& m_command;
    const PixelRect& m_area;
    const Matrix& m_matrix;
    Vec2 m_scale;
    bool m_isUpright;
    GlyphCache& m_glyphs;
    const TextParts& m_parts;
};

}  // namespace

void DrawText(const DrawList& list, const DrawList::Command& command, const PixelRect& area, GlyphCache& glyphs,
              const TextParts& parts) {
    TextDrawing drawing(list, command, area, glyphs, parts);
    const DrawList::TextRun& text = list.TextAt(command.first);
    // The shadow is thickened by the outline, since it is cast by the outlined letter.
    if (text.shadowColor.a)
        drawing.Draw({text.shadowOffset, text.outline, text.shadowBlur, &text.shadowColor});
    if (text.outline > 0)
        drawing.Draw({{}, text.outline, 0, &text.outlineColor});
    drawing.Draw({});
    drawing.DrawUnderlines();
}

}  // namespace wendlow
