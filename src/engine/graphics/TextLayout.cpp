/*
 * Turns a styled string into placed glyphs, lines, links and underlines, and answers which line,
 * link or byte lies at a point. Update returns early when nothing changed; otherwise it stores its
 * input and has one shared TextComposer read the text into pieces, choose a size, break lines and
 * place them. Pieces measure in shares of the font size, so trying another size needs new line
 * breaks but no new reading. Heights grow upward, and the lines are stacked downward from the top
 * of the box. The queries work on the result of the last Update.
 */
#include "engine/graphics/TextLayout.h"

#include <charconv>

#include "engine/graphics/Font.h"
#include "engine/graphics/Hash.h"
#include "engine/graphics/SpriteAtlas.h"

namespace wendlow {

namespace {

constexpr float ICON_HEIGHT = 1.2f;    // of the font size
constexpr float ICON_DESCENT = 0.25f;  // how far an icon reaches below the baseline
// Both are shares of the letter's size: at size 50 the bar lies 7 units below the baseline and is
// 3.5 thick.
constexpr float UNDERLINE_PLACE = -0.14f;
constexpr float UNDERLINE_HEIGHT = 0.07f;
// Takes up rounding errors in summed widths, so that a text still fits a box of just its measured
// size.
constexpr float TOLERANCE = 0.01f;
constexpr float UNLIMITED = 1e9f;
// How many bytes from the '<' are searched for a '>', which keeps the cost of a stray '<' small.
constexpr size_t MAXIMUM_TAG = 256;
constexpr char32_t BREAK_HERE = 0x200B;
constexpr char32_t ELLIPSIS = 0x2026;

// Never reads past the end; a byte that isn't UTF-8 becomes U+FFFD.
char32_t DecodeCharacter(std::string_view text, size_t& position) {
    constexpr char32_t BROKEN = 0xFFFD;
    // Needs `position` inside the text. A broken sequence uses up this byte alone, so reading
    // always moves on and the next byte gets its own chance.
    const auto lead = static_cast<unsigned char>(text[position++]);
    if (lead < 0x80)
        return lead;
    const int more = lead >= 0xF0 && lead < 0xF5 ? 3 : lead >= 0xE0 ? 2 : lead >= 0xC2 ? 1 : 0;
    if (more == 0 || lead >= 0xF5 || position + static_cast<size_t>(more) > text.size())
        return BROKEN;
    // Keeps the payload bits of the first byte. For C3 A9 that is 3, and 3 << 6 | 0x29 gives
    // U+00E9.
    char32_t character = lead & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        const auto next = static_cast<unsigned char>(text[position + static_cast<size_t>(i)]);
        if ((next & 0xC0) != 0x80)
            return BROKEN;
        character = character << 6 | (next & 0x3F);
    }
    // The smallest value that needs so many bytes. Longer spellings of small values are refused,
    // as are surrogates and values beyond Unicode.
    constexpr char32_t LEAST[] = {0, 0x80, 0x800, 0x10000};
    if (character < LEAST[more] || character > 0x10FFFF || (character >= 0xD800 && character < 0xE000))
        return BROKEN;
    position += static_cast<size_t>(more);
    return character;
}

// Scripts without spaces between words break anywhere.
bool BreaksAnywhere(char32_t c) {
    return (c >= 0x2E80 && c < 0xA000) || (c >= 0xAC00 && c < 0xD7B0) || (c >= 0xF900 && c < 0xFB00) ||
           (c >= 0xFF00 && c < 0xFFF0) || (c >= 0x20000 && c < 0x40000);
}

// What only changes the characters around it, such as the colour of an emoji.
bool IsModifier(char32_t c) {
    // AddCharacter drops these without a piece. U+200B is not among them, as it marks a place to
    // break.
    return (c >= 0x200C && c < 0x2010) || (c >= 0x202A && c < 0x202F) || (c >= 0x2060 && c < 0x2070) ||
           (c >= 0xFE00 && c < 0xFE10) || c == 0xFEFF || (c >= 0x1F3FB && c < 0x1F400) || (c >= 0xE0000 && c < 0xE1000);
}

bool IsDigit(char32_t c) {
    return c >= '0' && c <= '9';
}

bool IsSpace(char32_t c) {
    // Tabs have become spaces before this is asked. A no-break space doesn't count, so lines don't
    // break there.
    return c == ' ' || c == BREAK_HERE;
}

// "#RRGGBB" or "#RRGGBBAA".
bool ParseColor(std::string_view text, Color& color) {
    uint32_t value = 0;
    // Comparing the end pointer makes sure that all digits were read: "#12G456" stops at the G and
    // is refused.
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#' ||
        std::from_chars(text.data() + 1, text.data() + text.size(), value, 16).ptr != text.data() + text.size())
        return false;
    // Without alpha the colour is opaque: "#FF8000" becomes 0xFF8000FF.
    if (text.size() == 7)
        value = value << 8 | 255;
    color = {static_cast<uint8_t>(value >> 24), static_cast<uint8_t>(value >> 16), static_cast<uint8_t>(value >> 8),
             static_cast<uint8_t>(value)};
    return true;
}

std::string_view Unquote(std::string_view text) {
    if (text.size() >= 2 && (text.front() == '"' || text.front() == '\'') && text.back() == text.front())
        return text.substr(1, text.size() - 2);
    return text;
}

// The last of some nested tags; what is nested deeper than anyone writes keeps the outer value.
template <class T>
class Nested {
public:
    explicit Nested(T base) : m_values{base} {}
    T Top() const { return m_values[std::min(m_depth, m_values.size() - 1)]; }
    void Push(T value) {
        // The depth grows even when there is no room for the value, so that each closing tag still
        // matches its opening one. With 8 places, the base and 7 nested values are kept.
        if (++m_depth < m_values.size())
            m_values[m_depth] = value;
    }
    // A closing tag without an opening one changes nothing.
    void Pop() { m_depth -= m_depth > 0; }

private:
    std::array<T, 8> m_values;
    size_t m_depth = 0;
};

}  // namespace

// Turns the text into pieces once, then breaks them into lines for as many sizes as it takes.
class TextComposer {
public:
    void Compose(TextLayout& layout);

private:
    // One character or icon, with measures that don't depend on the chosen font size. `byte` tells
    // where it came from in the text, and `link` is an index into the links plus one, with 0 for
    // none.
    struct Piece {
        char32_t character;
        uint32_t byte;
        uint32_t glyph;
        const Font* font;
        const Sprite* sprite;
        Color color;
        float scale;    // of the font size
        float advance;  // share of the font size, as the next
        float kerning;  // added before it, unless it begins a line
        bool bold, underlined;
        uint16_t link;
    };
    // A range of pieces with `end` excluded; the newline that ends a line lies outside of it. The
    // width leaves out spaces at the end.
    struct Line {
        size_t first, end;
        float width, height, ascent;
    };

    void Read(TextLayout& layout);
    bool ReadTag(TextLayout& layout, size_t& position);
    void AddCharacter(char32_t character, size_t byte);
    void AddIcon(std::string_view name, size_t byte);
    void Break(float size, float width);
    void EndLine(size_t first, size_t end, float size);
    void Shorten(float size, float width);
    bool CanBreakBefore(size_t piece, size_t lineStart) const;
    bool IsLastNumber(size_t piece) const;
    bool Fits(float size, Vec2 box);
    float ChooseSize(Vec2 box);
    void Place(TextLayout& layout);
    static void Underline(TextLayout& layout, const Rect& letter, Color color, bool continues);
    void Bend(TextLayout& layout, const TextLayout::Line& line);
    void Measure(TextLayout& layout);
    // Character spacing is in text units and doesn't shrink with the font size. A break mark takes
    // no room at all.
    float AdvanceOf(const Piece& piece, float size) const {
        return piece.advance * size + (piece.character == BREAK_HERE ? 0 : m_style.characterSpacing);
    }
    // Kerning and advance of a piece in a line that begins with `first`.
    float StepOf(size_t piece, size_t first, float size) const {
        return AdvanceOf(m_pieces[piece], size) + (piece > first ? m_pieces[piece].kerning * size : 0);
    }

    TextStyle m_style;
    std::vector<Piece> m_pieces;
    std::vector<Line> m_lines;
    // Tells whether the latest Break had to cut a word, and so changes with each size that is
    // tried.
    bool m_wordBroken = false;
    Nested<Color> m_colors{Color()};
    Nested<float> m_scales{1.f};
    int m_bold = 0;
    int m_underline = 0;
    uint16_t m_link = 0;
};

// The composer is reused, so all state of the previous text is cleared first. Without any font, no
// pieces or lines are made.
void TextComposer::Compose(TextLayout& layout) {
    m_style = layout.m_style;
    if (!m_style.font)
        m_style.font = Font::Default();
    layout.m_glyphs.clear();
    layout.m_lines.clear();
    layout.m_links.clear();
    layout.m_underlines.clear();
    m_pieces.clear();
    m_lines.clear();
    if (m_style.font) {
        Read(layout);
        layout.m_fontSize = ChooseSize(layout.m_box);
        // ChooseSize leaves the lines of the last size it tried, which need not be the one it
        // answers.
        Break(layout.m_fontSize, m_style.wrap ? layout.m_box.x : UNLIMITED);
        if (!m_style.richText && !m_style.wrap && m_style.minimumSize > 0)
            Shorten(layout.m_fontSize, layout.m_box.x);
        Place(layout);
    }
    Measure(layout);
}

void TextComposer::Read(TextLayout& layout) {
    m_colors = Nested<Color>(m_style.color);
    m_scales = Nested<float>(1.f);
    m_bold = m_underline = m_link = 0;
    const std::string_view text = layout.m_text;
    for (size_t position = 0; position < text.size();) {
        // ReadTag moves the position only when it understood the tag. Otherwise the '<' is shown
        // like any other character.
        if (m_style.richText && text[position] == '<' && ReadTag(layout, position))
            continue;
        const size_t start = position;
        AddCharacter(DecodeCharacter(text, position), start);
    }
}

bool TextComposer::ReadTag(TextLayout& layout, size_t& position) {
    const std::string_view text = layout.m_text;
    const size_t end = text.substr(0, position + MAXIMUM_TAG).find('>', position);
    if (end == std::string_view::npos)
        return false;
    const std::string_view tag = text.substr(position + 1, end - position - 1);
    const size_t nameEnd = tag.find_first_of("= ");
    const std::string_view name = tag.substr(0, nameEnd);
    // The value may be a literal outside of the text here, when the tag has no '=' or space.
    const std::string_view value = Unquote(nameEnd == std::string_view::npos ? "" : tag.substr(nameEnd + 1));
    if (name == "color") {
        Color color;
        if (!ParseColor(value, color))
            return false;
        // Takes the style's alpha, so that coloured parts fade along with the rest of the text.
        m_colors.Push(color * Color{255, 255, 255, m_style.color.a});
    } else if (name == "/color") {
        m_colors.Pop();
    } else if (name == "size") {
        float number = 0;
        const auto [rest, problem] = std::from_chars(value.data(), value.data() + value.size(), number);
        // Written as a negation so that NaN is refused too.
        if (problem != std::errc() || !(number > 0 && number < 1000))
            return false;
        const bool isPercent = rest != value.data() + value.size() && *rest == '%';
        // Scales are relative to the style's size: "120%" gives 1.2, and "30" in a style of size
        // 20 gives 1.5. Sizes given in units therefore shrink as well when the text is fitted.
        m_scales.Push(isPercent ? number / 100 : number / m_style.size);
    } else if (name == "/size") {
        m_scales.Pop();
    } else if (name == "b") {
        ++m_bold;
    } else if (name == "/b") {
        m_bold -= m_bold > 0;
    } else if (name == "u") {
        ++m_underline;
    } else if (name == "/u") {
        m_underline -= m_underline > 0;
    } else if (name == "br" || name == "br/") {
        AddCharacter('\n', position);
    } else if (name == "link") {
        // An empty value may not point into the text, so its distance from the start can't be
        // taken.
        const auto start = value.empty() ? 0 : value.data() - text.data();
        layout.m_links.push_back({static_cast<uint32_t>(start), static_cast<uint32_t>(value.size())});
        m_link = static_cast<uint16_t>(layout.m_links.size());
    } else if (name == "/link") {
        m_link = 0;
    } else if (name == "sprite") {
        // Accepts both <sprite="gem"> and <sprite name="gem">; in the second, the value still
        // holds name="gem" and is split once more.
        const size_t equals = value.find('=');
        AddIcon(equals == std::string_view::npos ? value : Unquote(value.substr(equals + 1)), position);
    } else {
        return false;
    }
    position = end + 1;
    return true;
}

void TextComposer::AddCharacter(char32_t character, size_t byte) {
    if (character == '\r' || IsModifier(character))
        return;
    if (character == '\t')
        character = ' ';
    // Newlines, other control characters and break marks get a piece for breaking lines, but no
    // glyph and no advance.
    const bool isVisible = character >= ' ' && character != BREAK_HERE;
    const Font::Match match = isVisible ? m_style.font->Find(character) : Font::Match{m_style.font, 0};
    Piece piece{character,
                static_cast<uint32_t>(byte),
                match.glyph,
                match.font,
                nullptr,
                m_colors.Top(),
                m_scales.Top(),
                0,
                0,
                m_bold > 0,
                m_underline > 0,
                m_link};
    if (isVisible) {
        piece.advance = match.font->Advance(match.glyph) * piece.scale;
        if (!m_pieces.empty()) {
            const Piece& before = m_pieces.back();
            // Kerning holds between two letters of the same font and size. Icons, spaces and
            // newlines in front break the pair.
            if (before.font == piece.font && !before.sprite && before.scale == piece.scale && before.character > ' ')
                piece.kerning = piece.font->Kerning(before.character, character) * piece.scale;
        }
    }
    m_pieces.push_back(piece);
}

// Adds a picture as a single piece with the object replacement character, which by itself allows
// no break on either side. White with the style's alpha keeps the picture's own colours. At scale
// 1, a sprite of 64 by 32 is 2.4 font sizes wide.
void TextComposer::AddIcon(std::string_view name, size_t byte) {
    const Sprite* sprite = SpriteAtlas::Get(name);
    const float scale = m_scales.Top();
    const float aspect = sprite->size.y > 0 ? sprite->size.x / sprite->size.y : 1;
    m_pieces.push_back({0xFFFC, static_cast<uint32_t>(byte), 0, m_style.font, sprite,
                        Color{255, 255, 255, m_style.color.a}, scale, ICON_HEIGHT * aspect * scale, 0, false,
                        m_underline > 0, m_link});
}

bool TextComposer::CanBreakBefore(size_t piece, size_t lineStart) const {
    if (piece <= lineStart)
        return false;
    const Piece &before = m_pieces[piece - 1], &here = m_pieces[piece];
    // Spaces stay at the end of the line before, where they don't count for its width.
    if (IsSpace(here.character))
        return false;
    // A picture stands before what it belongs to: "[gem] 30".
    if (IsSpace(before.character) && piece > lineStart + 1 && m_pieces[piece - 2].sprite && !here.sprite)
        return false;
    return IsSpace(before.character) || before.character == '-' || BreaksAnywhere(before.character) ||
           BreaksAnywhere(here.character);
}

// The number in "(level 1)." or "reaches level 10.": a line shouldn't begin with it.
bool TextComposer::IsLastNumber(size_t piece) const {
    // The mark has to follow the digits directly; a number that ends the text without one doesn't
    // count.
    size_t end = piece;
    while (end < m_pieces.size() && IsDigit(m_pieces[end].character))
        ++end;
    return end > piece && end < m_pieces.size() &&
           std::u32string_view(U").!?").find(m_pieces[end].character) != std::u32string_view::npos;
}

// Fills each line as far as it goes and then returns to the last place to break. With letters of
// width 1 and a limit of 4, "aaa bb" overflows at the first b, so the first line ends before it
// and reading starts again there. A width of 0 or less means no limit.
void TextComposer::Break(float size, float width) {
    m_lines.clear();
    m_wordBroken = false;
    const float limit = width > 0 ? width + TOLERANCE : UNLIMITED;
    size_t start = 0, lastBreak = 0;
    float x = 0;
    for (size_t i = 0; i < m_pieces.size(); ++i) {
        const Piece& piece = m_pieces[i];
        if (piece.character == '\n') {
            EndLine(start, i, size);
            start = lastBreak = i + 1;
            x = 0;
            continue;
        }
        // A break before a closing number is taken only when the line offers no other so far, as
        // that still beats cutting a word.
        if (CanBreakBefore(i, start) && (lastBreak == start || !IsLastNumber(i)))
            lastBreak = i;
        x += StepOf(i, start, size);
        // Spaces may hang over the edge. The first piece of a line stays even if it is too wide,
        // or the loop would never get past it.
        if (x <= limit || IsSpace(piece.character) || i == start)
            continue;
        if (lastBreak == start) {
            lastBreak = i;
            m_wordBroken = true;
        }
        EndLine(start, lastBreak, size);
        start = lastBreak;
        // The loop's increment brings i back to `start`, so the pieces after the break are
        // measured again, now without kerning at the line's start.
        i = start - 1;
        x = 0;
    }
    // Runs for an empty text too, and after a final newline, so there is always at least one line.
    EndLine(start, m_pieces.size(), size);
}

// A name that is too long at its smallest size ends in an ellipsis.
void TextComposer::Shorten(float size, float width) {
    if (m_pieces.empty() || m_lines.size() != 1 || m_lines[0].width <= width + TOLERANCE)
        return;
    // Added like any character to get its font and advance, then copied, because the cut below
    // removes it from the end.
    AddCharacter(ELLIPSIS, m_pieces.back().byte);
    Piece ellipsis = m_pieces.back();
    ellipsis.kerning = 0;
    float x = AdvanceOf(ellipsis, size);
    size_t end = 0;
    // Starts from the ellipsis and adds letters while they fit: with width 10, an ellipsis of 2
    // and letters of 3, two letters stay. As the line alone is wider than `width`, the loop stops
    // before the pieces run out.
    while (x + StepOf(end, 0, size) <= width)
        x += StepOf(end++, 0, size);
    while (end > 0 && IsSpace(m_pieces[end - 1].character))
        --end;
    m_pieces.resize(end);
    m_pieces.push_back(ellipsis);
    // The old line still refers to pieces that are gone.
    Break(size, UNLIMITED);
}

void TextComposer::EndLine(size_t first, size_t end, float size) {
    // An empty line gets the height of normal text. Otherwise the largest scale in the line
    // decides, so a line of small letters only is lower.
    float width = 0, inked = 0, scale = first == end ? 1.f : 0.f;
    for (size_t i = first; i < end; ++i) {
        width += StepOf(i, first, size);
        scale = std::max(scale, m_pieces[i].scale);
        // The width up to the last piece that isn't a space; a line of spaces alone has width 0.
        if (!IsSpace(m_pieces[i].character))
            inked = width;
    }
    const float ascent = m_style.font->Ascent() * size * scale;
    m_lines.push_back({first, end, inked, ascent + m_style.font->Descent() * size * scale, ascent});
}

bool TextComposer::Fits(float size, Vec2 box) {
    Break(size, m_style.wrap ? box.x : UNLIMITED);
    float width = 0, height = 0;
    for (const Line& line : m_lines) {
        width = std::max(width, line.width);
        // Spacing applies to each line after the first: three lines of height 20 with spacing 1.5
        // need 20 + 30 + 30 = 80. Place has to add up the same way.
        height += line.height * (&line == m_lines.data() ? 1 : m_style.lineSpacing);
    }
    return !m_wordBroken && width <= box.x + TOLERANCE && height <= box.y + TOLERANCE;
}

float TextComposer::ChooseSize(Vec2 box) {
    // Without a useful minimum the size is fixed, whether the text fits or not.
    if (m_style.minimumSize <= 0 || m_style.minimumSize >= m_style.size || Fits(m_style.size, box))
        return m_style.size;
    float fitting = m_style.minimumSize, tooLarge = m_style.size;
    // Halves the range until it is at most a quarter unit wide: from 20 to 40 that takes seven
    // tries. The minimum itself isn't tested here.
    while (tooLarge - fitting > 0.25f) {
        const float middle = (fitting + tooLarge) / 2;
        (Fits(middle, box) ? fitting : tooLarge) = middle;
    }
    // Rather a little smaller than asked than a word cut in two.
    for (const float size : {fitting, fitting * 0.93f, fitting * 0.86f, fitting * 0.8f})
        if (Fits(size, box) || !m_wordBroken)
            return size;
    return fitting;
}

void TextComposer::Place(TextLayout& layout) {
    const float size = layout.m_fontSize;
    layout.m_size = {};
    for (const Line& line : m_lines) {
        layout.m_size.x = std::max(layout.m_size.x, line.width);
        layout.m_size.y += line.height * (&line == m_lines.data() ? 1 : m_style.lineSpacing);
    }
    const float spare = layout.m_box.y - layout.m_size.y;
    // The alignment's value is a factor: with a box of 100 and a text of 60, the values 0, 1 and 2
    // put the top at 100, 80 and 60. The enumerators must keep this order, as those for the
    // horizontal place below. A text that is too tall has negative spare and sticks out
    // accordingly.
    float top = layout.m_box.y - spare * static_cast<float>(m_style.vertical) / 2;
    for (const Line& line : m_lines) {
        if (&line != m_lines.data())
            top -= line.height * (m_style.lineSpacing - 1);
        const float baseline = top - line.ascent;
        const float left = (layout.m_box.x - line.width) * static_cast<float>(m_style.horizontal) / 2;
        float x = left;
        for (size_t i = line.first; i < line.end; ++i) {
            const Piece& piece = m_pieces[i];
            const float advance = AdvanceOf(piece, size);
            x += i > line.first ? piece.kerning * size : 0;
            const float drop = piece.sprite ? ICON_DESCENT * size * piece.scale : 0;
            // Each piece of the line makes exactly one glyph, spaces included. The range of the
            // line is computed from that below.
            layout.m_glyphs.push_back({{x, baseline - drop},
                                       size * piece.scale * (piece.sprite ? ICON_HEIGHT : 1),
                                       0,
                                       piece.glyph,
                                       piece.font,
                                       piece.sprite,
                                       piece.color,
                                       piece.bold,
                                       piece.link,
                                       advance,
                                       piece.byte});
            if (piece.underlined)
                Underline(layout, {x, baseline, advance, size * piece.scale}, piece.color,
                          i > line.first && m_pieces[i - 1].underlined);
            x += advance;
        }
        const auto end = static_cast<uint32_t>(layout.m_glyphs.size());
        const auto first = end - static_cast<uint32_t>(line.end - line.first);
        // An empty last line has no piece to ask and starts at the end of the text.
        const size_t firstByte = line.first < m_pieces.size() ? m_pieces[line.first].byte : layout.m_text.size();
        layout.m_lines.push_back({first, end, static_cast<uint32_t>(firstByte), line.width, left, baseline});
        if (m_style.curve != 0)
            Bend(layout, layout.m_lines.back());
        top -= line.height;
    }
}

// `letter` is its place on the baseline, its advance and its font size.
void TextComposer::Underline(TextLayout& layout, const Rect& letter, Color color, bool continues) {
    const float place = letter.y + UNDERLINE_PLACE * letter.height;
    auto& bars = layout.m_underlines;
    // A bar grows while colour and height stay the same; a letter of another size has another
    // height and starts a new one. `continues` promises that the letter before has left a bar.
    if (continues && bars.back().color == color && bars.back().rect.y == place)
        bars.back().rect.width = letter.Right() - bars.back().rect.x;
    else
        bars.push_back({{letter.x, place, letter.width, UNDERLINE_HEIGHT * letter.height}, color});
}

// Sets the characters of a line on a circle, so that the whole arc stands where the straight line would.
void TextComposer::Bend(TextLayout& layout, const TextLayout::Line& line) {
    // The curve is in degrees per character: 30 characters at 3 degrees make a quarter circle.
    const float turn = m_style.curve * static_cast<float>(line.endGlyph - line.firstGlyph);
    if (turn == 0 || line.width <= 0)
        return;
    constexpr float DEGREE = 3.14159265f / 180;
    // Chosen so that the arc is as long as the line was: a width of 314 over 90 degrees gives a
    // radius of about 200. A negative curve gives a negative radius and bends the line the other
    // way.
    const float radius = line.width / (turn * DEGREE);
    const float middle = line.left + line.width / 2;
    const float sag = radius * (1 - std::cos(line.width / 2 / radius));
    // The sag is the height between the middle of the arc and its ends. Top keeps the arc from
    // rising above the straight line, Middle shares the sag between both sides, and the remaining
    // case keeps it from sinking below.
    const float raise = m_style.vertical == VerticalAlign::Middle ? sag / 2
                        : m_style.vertical == VerticalAlign::Top  ? std::min(sag, 0.f)
                                                                  : std::max(sag, 0.f);
    for (uint32_t i = line.firstGlyph; i < line.endGlyph; ++i) {
        PlacedGlyph& glyph = layout.m_glyphs[i];
        // Measured at the middle of the glyph, so that each letter touches the circle at its
        // centre and not at its left edge.
        const float angle = (glyph.position.x + glyph.advance / 2 - middle) / radius;
        const float height = glyph.position.y - line.baseline;
        const Vec2 up{std::sin(angle), std::cos(angle)}, along{up.y, -up.x};
        const Vec2 center{middle, line.baseline + raise - radius};
        // `height` keeps the drop of icons. Half an advance back along the tangent leads from the
        // middle to the pen.
        glyph.position = center + up * (radius + height) - along * (glyph.advance / 2);
        // The angle here grows clockwise, that of the glyph counter-clockwise.
        glyph.angle = -angle / DEGREE;
    }
}

// Computes a hash over what decides the look, and the bounds of the ink. The hash takes the placed
// result instead of the text, so two texts that come out alike share it.
void TextComposer::Measure(TextLayout& layout) {
    const TextStyle& style = layout.m_style;
    Hasher hash;
    hash.Add(style.outline, style.shadowBlur).Add(style.outlineColor).Add(style.shadowColor).Add(style.shadowOffset);
    Vec2 low{UNLIMITED, UNLIMITED}, high{-UNLIMITED, -UNLIMITED};
    for (const PlacedGlyph& glyph : layout.m_glyphs) {
        hash.Add(glyph.position).Add(glyph.size, glyph.angle).Add(glyph.color);
        hash.Add(uint64_t{glyph.glyph} << 32 | uint64_t{glyph.bold} << 8 | (glyph.font ? glyph.font->Id() : 0));
        hash.Add(uint64_t{glyph.sprite ? glyph.sprite->id : 0});
        // A turned letter can point in any direction and gets its full reach on all sides: 48
        // units at size 40, where an upright one needs 14 to the left, right and below.
        const float reach = glyph.angle != 0 ? glyph.size * 1.2f : glyph.size * 0.35f;
        low = {std::min(low.x, glyph.position.x - reach), std::min(low.y, glyph.position.y - reach)};
        high = {std::max(high.x, glyph.position.x + glyph.advance + reach),
                std::max(high.y, glyph.position.y + glyph.size * 1.2f)};
    }
    for (const UnderlineBar& bar : layout.m_underlines)
        hash.Add(bar.rect).Add(bar.color);
    layout.m_hash = hash.Value();
    layout.m_inkBounds = {};
    // Without glyphs the limits still hold their huge start values, so the bounds stay empty.
    if (layout.m_glyphs.empty())
        return;
    // The shadow's offset counts on every side, whatever its direction. Outline 2, blur 3 and
    // offset (3, 4) give 2 + 6 + 5 = 13.
    const float margin = style.outline + (style.shadowColor.a ? style.shadowBlur * 2 + style.shadowOffset.Length() : 0);
    layout.m_inkBounds = {low.x - margin, low.y - margin, high.x - low.x + 2 * margin, high.y - low.y + 2 * margin};
}

// Answers whether the layout was made anew. The atlas generation belongs to the comparison because
// a page that comes or goes can change the proportions of icons in the same text.
bool TextLayout::Update(std::string_view text, const TextStyle& style, Vec2 box) {
    if (m_valid && m_atlasGeneration == SpriteAtlas::Generation() && box == m_box && text == m_text && style == m_style)
        return false;
    // Shared by all layouts to reuse its memory, so updates must not run at the same time.
    static TextComposer composer;
    m_text.assign(text);
    m_style = style;
    m_box = box;
    m_atlasGeneration = SpriteAtlas::Generation();
    m_valid = true;
    composer.Compose(*this);
    return true;
}

const TextLayout::Line& TextLayout::LineAt(float height) const {
    // Lines run from top to bottom, so the first one that reaches down to the height wins.
    // Stopping before the last makes that the answer for points below the text; there has to be at
    // least one line.
    const auto below = std::find_if(m_lines.begin(), m_lines.end() - 1, [&](const Line& line) {
        return height >= line.baseline - m_fontSize * m_style.lineSpacing * 0.25f;
    });
    return *below;
}

std::string_view TextLayout::LinkAt(Vec2 point) const {
    if (m_links.empty() || m_lines.empty())
        return {};
    const Line& line = LineAt(point.y);
    // LineAt always answers a line, so points far above or below the text are sorted out here.
    if (point.y > line.baseline + m_fontSize || point.y < line.baseline - m_fontSize / 2)
        return {};
    for (uint32_t i = line.firstGlyph; i < line.endGlyph; ++i) {
        const PlacedGlyph& glyph = m_glyphs[i];
        if (glyph.link && point.x >= glyph.position.x && point.x < glyph.position.x + glyph.advance) {
            // Glyphs number their links from 1. The answer is a view into m_text and holds until
            // the text changes.
            const Link& link = m_links[glyph.link - 1u];
            return std::string_view(m_text).substr(link.idStart, link.idLength);
        }
    }
    return {};
}

Rect TextLayout::CaretAt(size_t byte) const {
    if (m_lines.empty())
        return {};
    // The last line that begins at or before the byte; the first line is taken even if it begins
    // later, as after a tag.
    const auto after =
        std::find_if(m_lines.begin() + 1, m_lines.end(), [&](const Line& line) { return line.firstByte > byte; });
    const Line& line = *(after - 1);
    float x = line.left;
    // Stands behind the last glyph that begins before the byte. Bytes without a glyph, such as
    // those of tags, thus share the place after the glyph before them.
    for (uint32_t i = line.firstGlyph; i < line.endGlyph && m_glyphs[i].byte < byte; ++i)
        x = m_glyphs[i].position.x + m_glyphs[i].advance;
    return {x, line.baseline - m_fontSize * 0.25f, m_fontSize * 0.06f, m_fontSize * 1.2f};
}

size_t TextLayout::ByteAt(Vec2 point) const {
    if (m_lines.empty())
        return 0;
    const Line& line = LineAt(point.y);
    for (uint32_t i = line.firstGlyph; i < line.endGlyph; ++i)
        if (point.x < m_glyphs[i].position.x + m_glyphs[i].advance / 2)
            return m_glyphs[i].byte;
    if (&line == &m_lines.back())
        return m_text.size();
    // Behind the end of a line, the byte before the next line keeps the caret here. In "ab\ncd"
    // the second line starts at byte 3, so the answer is 2, and CaretAt(2) stands behind the b.
    const size_t next = (&line + 1)->firstByte;
    return next > line.firstByte ? next - 1 : next;
}

Vec2 TextLayout::PreferredSize(std::string_view text, const TextStyle& style) {
    // Remembers the last question, so asking the same again costs only a comparison.
    static TextLayout layout;
    TextStyle plain = style;
    plain.wrap = false;
    // Without a minimum the text keeps its size instead of shrinking into the empty box.
    plain.minimumSize = 0;
    layout.Update(text, plain, {});
    return layout.m_size;
}

float TextLayout::PreferredHeight(std::string_view text, const TextStyle& style, float width) {
    static TextLayout layout;
    TextStyle plain = style;
    plain.minimumSize = 0;
    // The height of 0 affects only where lines are placed, not their total. If the style doesn't
    // wrap, the width has no influence on the answer.
    layout.Update(text, plain, {width, 0});
    return layout.m_size.y;
}

}  // namespace wendlow
