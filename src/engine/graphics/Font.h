#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <unordered_map>

struct FT_FaceRec_;
struct hb_font_t;

namespace wendlow {

// A typeface. Lives as long as the program. All measures are shares of the font size.
class Font {
public:
    // Where the font files are; set once at start.
    static void SetFolder(const std::string& folder);
    // By file name without its ending. Null when it can't be loaded.
    static const Font* Load(std::string_view name);
    // The house font.
    static const Font* Default();

    // Fonts that are asked, in order, for characters that a text's own font lacks.
    static bool AddFallback(std::string_view name);
    static bool HasFallback(std::string_view name);
    static void ClearFallbacks();

    struct Match {
        const Font* font;
        uint32_t glyph;
    };
    // The glyph of a character in this font, else in a fallback, else in the font of symbols, else a dot.
    Match Find(char32_t character) const;
    float Advance(uint32_t glyph) const;
    // What the font adds between two characters.
    float Kerning(char32_t left, char32_t right) const;
    float Ascent() const { return m_ascent; }
    float Descent() const { return m_descent; }
    uint8_t Id() const { return m_id; }
    FT_FaceRec_* Face() const { return m_face; }

private:
    Font() = default;
    uint32_t GlyphOf(char32_t character) const;

    std::string m_name;
    std::string m_file;
    FT_FaceRec_* m_face = nullptr;
    hb_font_t* m_shaper = nullptr;
    float m_unitsPerEm = 1000;
    float m_ascent = 1;
    float m_descent = 0.25f;
    uint8_t m_id = 0;
    mutable std::unordered_map<uint32_t, float> m_advances;
    mutable std::unordered_map<uint64_t, float> m_kernings;
};

}  // namespace wendlow
