#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Vector.h"

namespace wendlow {

class Font;
struct Sprite;

enum class HorizontalAlign : uint8_t { Left, Center, Right };
enum class VerticalAlign : uint8_t { Top, Middle, Bottom };

// How a text looks. Lengths are reference units.
struct TextStyle {
    const Font* font = nullptr;  // null: the house font
    float size = 36;
    float minimumSize = 0;  // above 0 the text shrinks down to this size until it fits its box
    Color color;
    float outline = 0;
    Color outlineColor{43, 33, 58, 255};
    Color shadowColor{43, 33, 58, 0};  // no shadow while transparent
    Vec2 shadowOffset{0, -3};
    float shadowBlur = 2;
    HorizontalAlign horizontal = HorizontalAlign::Left;
    VerticalAlign vertical = VerticalAlign::Top;
    float lineSpacing = 1;  // of the font's own line height
    float characterSpacing = 0;
    float curve = 0;  // degrees that each character turns along an arc; above 0 the middle is highest
    bool wrap = true;
    bool richText = true;  // off for whatever players type: a line of it that can't shrink further ends in an ellipsis

    bool operator==(const TextStyle&) const = default;
};

struct PlacedGlyph {
    Vec2 position;       // on the baseline, from the lower left corner of the box
    float size = 0;      // font size, or the height of an inline picture
    float angle = 0;     // degrees, counter-clockwise
    uint32_t glyph = 0;  // index in the font
    const Font* font = nullptr;
    const Sprite* sprite = nullptr;
    Color color;
    bool bold = false;
    uint16_t link = 0;  // of the layout's links, from 1
    float advance = 0;
    uint32_t byte = 0;  // where it stands in the text
};

struct UnderlineBar {
    Rect rect;
    Color color;
};

// A text broken into lines and placed in a box. Keeps its memory, so a counter that changes each frame allocates
// nothing. Markup: <color=#RRGGBB[AA]> <size=NN%> or <size=NN>, <b> <u> <link="id"> with their closing tags, <br> and
// <sprite name="...">; anything else stays in the text as it is.
class TextLayout {
public:
    // Lays out again only when something changed; says whether it did.
    bool Update(std::string_view text, const TextStyle& style, Vec2 box);

    const std::string& Text() const { return m_text; }
    const TextStyle& Style() const { return m_style; }
    Vec2 Box() const { return m_box; }
    // Of the laid-out lines.
    Vec2 Size() const { return m_size; }
    // After shrinking to fit.
    float FontSize() const { return m_fontSize; }
    int LineCount() const { return static_cast<int>(m_lines.size()); }

    // The id of the link under a point of the box (from its lower left corner), or an empty text.
    std::string_view LinkAt(Vec2 point) const;
    // For input fields: where the caret stands before a byte of the text, and the byte nearest to a point.
    Rect CaretAt(size_t byte) const;
    size_t ByteAt(Vec2 point) const;

    // Of the text without wrapping, and when wrapped to a width.
    static Vec2 PreferredSize(std::string_view text, const TextStyle& style);
    static float PreferredHeight(std::string_view text, const TextStyle& style, float width);

    const std::vector<PlacedGlyph>& Glyphs() const { return m_glyphs; }
    const std::vector<UnderlineBar>& Underlines() const { return m_underlines; }
    // Everything that is drawn, shadow and outline included, from the lower left corner of the box.
    const Rect& InkBounds() const { return m_inkBounds; }
    // Equal for equal pictures.
    uint64_t Hash() const { return m_hash; }

private:
    friend class TextComposer;
    struct Line {
        uint32_t firstGlyph = 0;
        uint32_t endGlyph = 0;
        uint32_t firstByte = 0;
        float width = 0;
        float left = 0;
        float baseline = 0;
    };
    struct Link {
        uint32_t idStart = 0;  // in the text
        uint32_t idLength = 0;
    };

    const Line& LineAt(float height) const;

    std::string m_text;
    TextStyle m_style;
    Vec2 m_box;
    Vec2 m_size;
    float m_fontSize = 0;
    std::vector<PlacedGlyph> m_glyphs;
    std::vector<Line> m_lines;
    std::vector<Link> m_links;
    std::vector<UnderlineBar> m_underlines;
    Rect m_inkBounds;
    uint64_t m_hash = 0;
    uint32_t m_atlasGeneration = 0;
    bool m_valid = false;
};

}  // namespace wendlow
