#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/base/Vector.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/TextLayout.h"

namespace wendlow {

enum class ImageFill : uint8_t { Whole, Horizontal, Vertical, Radial };

struct ImageStyle {
    Color tint;
    bool sliced = false;  // keeps the sprite's border unstretched
    bool grayscale = false;
    bool additive = false;  // adds light, for glows
    ImageFill fill = ImageFill::Whole;
    float amount = 1;       // share that shows, 0 to 1
    bool reversed = false;  // fills from the right, from the top, or counter-clockwise
    float startAngle = 0;   // radial: degrees clockwise from the top
};

struct StripVertex {
    Vec2 position;
    Vec2 texture;  // share of the sprite's size, from its lower left corner
    Color color;
};

// What one frame shows, in drawing order. A walk over the scene fills it each frame; it keeps its memory.
//
// The `world` matrix maps an object's own coordinates to reference units, the view maps those to pixels; y grows
// upwards in both and (0, 0) is the lower left corner of the picture. Whatever lies outside the picture or the clip is
// dropped.
class DrawList {
public:
    void Begin(Vec2 pixels, Color background);
    // Any number of times in a frame: the board has its own camera.
    void SetView(const Matrix& referenceToPixels) { m_view = referenceToPixels; }
    const Matrix& View() const { return m_view; }

    void Image(const Matrix& world, const Rect& rect, const Sprite* sprite, const ImageStyle& style = {});
    void Solid(const Matrix& world, const Rect& rect, Color color);
    // `corner` is the lower left corner of the text's box.
    void Text(const Matrix& world, Vec2 corner, const TextLayout& text, Color tint = {});
    // A triangle strip: lines, splines, ribbons. Without a sprite it shows the plain colours.
    void Strip(const Matrix& world, std::span<const StripVertex> vertices, const Sprite* sprite, Color tint = {});

    // What follows shows only inside the rectangle, or inside the shape of a sprite, until the matching pop.
    void PushClip(const Matrix& world, const Rect& rect);
    void PushMask(const Matrix& world, const Rect& rect, const Sprite* shape, bool sliced = true);
    void PopClip();
    // Multiplies the opacity of what follows, until the matching pop.
    void PushAlpha(float alpha);
    void PopAlpha();

    // --- For the renderers. Here everything is in pixels, y growing downwards. ---

    struct PixelRect {
        int left = 0, top = 0, right = 0, bottom = 0;
        bool IsEmpty() const { return left >= right || top >= bottom; }
        bool operator==(const PixelRect&) const = default;
    };
    enum class Kind : uint8_t { Image, Solid, Text, Strip };
    struct Command {
        Kind kind;
        uint8_t alpha;  // of the groups around it
        bool sliced, grayscale, additive, reversed;
        ImageFill fill;
        Color color;
        uint16_t mask;     // 0: none
        PixelRect bounds;  // clipped
        Matrix matrix;     // from the object's coordinates to pixels
        Rect rect;
        const Sprite* sprite;
        float amount, startAngle;
        uint32_t first, count;  // of m_texts or m_vertices
        uint64_t hash;
    };
    struct Mask {
        uint16_t parent;
        bool sliced;
        Matrix matrix;
        Rect rect;
        const Sprite* sprite;
        PixelRect bounds;
        uint64_t hash;
    };
    struct TextRun {
        uint32_t firstGlyph, glyphCount, firstUnderline, underlineCount;
        float outline, shadowBlur;
        Vec2 shadowOffset;
        Color outlineColor, shadowColor;
    };

    PixelRect Bounds() const { return m_bounds; }
    Color Background() const { return m_background; }
    const std::vector<Command>& Commands() const { return m_commands; }
    const Mask& MaskAt(uint16_t index) const { return m_masks[index]; }
    const TextRun& TextAt(uint32_t index) const { return m_texts[index]; }
    const PlacedGlyph& GlyphAt(uint32_t index) const { return m_glyphs[index]; }
    const UnderlineBar& UnderlineAt(uint32_t index) const { return m_underlines[index]; }
    std::span<const StripVertex> VerticesOf(const Command& command) const {
        return {m_vertices.data() + command.first, command.count};
    }

private:
    struct Clip {
        PixelRect bounds;
        uint16_t mask;
    };
    Matrix ToPixels(const Matrix& world) const;
    Command* Add(Kind kind, const Matrix& world, const Rect& area, Color color);

    Matrix m_view;
    PixelRect m_bounds;
    Color m_background;
    std::vector<Command> m_commands;
    std::vector<Mask> m_masks;
    std::vector<TextRun> m_texts;
    std::vector<PlacedGlyph> m_glyphs;
    std::vector<UnderlineBar> m_underlines;
    std::vector<StripVertex> m_vertices;
    std::vector<Clip> m_clips;
    std::vector<uint8_t> m_alphas;
};

}  // namespace wendlow
