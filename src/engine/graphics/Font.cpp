/*
 * Loads typefaces and finds, for one character or a pair, the glyph that shows it and the room it
 * takes. FreeType reads the file and HarfBuzz measures on the same face. Loaded fonts stay in one
 * list, and the fallbacks point into it. Measures are divided by the units per em, so a caller
 * multiplies them by the font size. SetFolder has to come before the first Load, because a failed
 * name is remembered and not tried again.
 */
#include "engine/graphics/Font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include <hb-ft.h>

#include "engine/base/Log.h"

namespace wendlow {

namespace {

constexpr const char* HOUSE_FONT = "Quicksand-Bold";
constexpr const char* SPARE_FONT = "FallbackFont";
constexpr const char* SYMBOL_FONT = "Symbols";  // loaded by the first character that all others lack
constexpr char32_t UNKNOWN = 0xB7;              // the dot

// Load joins it to the name with a slash, so it is given without one at the end.
std::string s_folder;
// Never destroyed, for the shaping library's own objects hang on them.
std::vector<std::unique_ptr<Font>>& s_fonts = *new std::vector<std::unique_ptr<Font>>();
std::vector<const Font*> s_fallbacks;

FT_Library Library() {
    static const FT_Library library = [] {
        FT_Library created = nullptr;
        FT_Init_FreeType(&created);
        return created;
    }();
    return library;
}

}  // namespace

void Font::SetFolder(const std::string& folder) {
    s_folder = folder;
}

const Font* Font::Load(std::string_view name) {
    for (const auto& font : s_fonts)
        if (font->m_name == name)
            return font->m_face ? font.get() : nullptr;
    std::unique_ptr<Font> font(new Font);
    font->m_name = name;
    font->m_file = s_folder + "/" + font->m_name + ".ttf";
    // The id goes into the top byte of the glyph cache's keys, so two fonts must not share one. It
    // is the font's place in the list, which holds as long as nothing is taken out.
    font->m_id = static_cast<uint8_t>(s_fonts.size());
    if (FT_New_Face(Library(), font->m_file.c_str(), 0, &font->m_face) != 0) {
        font->m_face = nullptr;
        Log::Error("Can't load the font " + font->m_file);
    } else {
        // A face that gives no units would make the divisions below fail.
        font->m_unitsPerEm = font->m_face->units_per_EM ? font->m_face->units_per_EM : 1000;
        font->m_ascent = static_cast<float>(font->m_face->ascender) / font->m_unitsPerEm;
        // FreeType counts the descender downwards as negative: -250 of 1000 units becomes 0.25.
        font->m_descent = static_cast<float>(-font->m_face->descender) / font->m_unitsPerEm;
        hb_face_t* shape = hb_ft_face_create_referenced(font->m_face);
        font->m_shaper = hb_font_create(shape);
        // The shaper holds its own reference to the face.
        hb_face_destroy(shape);
    }
    // A font that failed is remembered too, so that it is reported once.
    s_fonts.push_back(std::move(font));
    return s_fonts.back()->m_face ? s_fonts.back().get() : nullptr;
}

const Font* Font::Default() {
    static const Font* font = nullptr;
    if (!font)
        font = Load(HOUSE_FONT);
    if (!font)
        font = Load(SPARE_FONT);
    return font;
}

// True also for a font that was already in the list; it says whether the font could be loaded.
bool Font::AddFallback(std::string_view name) {
    const Font* font = Load(name);
    if (font && !HasFallback(name))
        s_fallbacks.push_back(font);
    return font != nullptr;
}

bool Font::HasFallback(std::string_view name) {
    return std::any_of(s_fallbacks.begin(), s_fallbacks.end(), [&](const Font* font) { return font->m_name == name; });
}

void Font::ClearFallbacks() {
    s_fallbacks.clear();
}

uint32_t Font::GlyphOf(char32_t character) const {
    return FT_Get_Char_Index(m_face, character);
}

// FreeType answers 0 for a character that a font lacks, which is why zero moves the search on. If
// this font has no dot either, the result is its glyph 0.
Font::Match Font::Find(char32_t character) const {
    if (const uint32_t glyph = GlyphOf(character))
        return {this, glyph};
    for (const Font* font : s_fallbacks)
        if (const uint32_t glyph = font->GlyphOf(character))
            return {font, glyph};
    if (const Font* symbols = Load(SYMBOL_FONT))
        if (const uint32_t glyph = symbols->GlyphOf(character))
            return {symbols, glyph};
    return {this, GlyphOf(UNKNOWN)};
}

float Font::Advance(uint32_t glyph) const {
    const auto [entry, isNew] = m_advances.try_emplace(glyph, 0.f);
    // A fresh HarfBuzz font measures in font units, so 600 of 1000 gives 0.6.
    if (isNew)
        entry->second = static_cast<float>(hb_font_get_glyph_h_advance(m_shaper, glyph)) / m_unitsPerEm;
    return entry->second;
}

// Shapes the two characters together and takes off what each advances alone. With 600 and 500
// units alone and 1060 together, of 1000, the result is -0.04.
float Font::Kerning(char32_t left, char32_t right) const {
    const auto [entry, isNew] = m_kernings.try_emplace(uint64_t{left} << 32 | right, 0.f);
    if (!isNew)
        return entry->second;
    const uint32_t pair[] = {left, right};
    // A ligature would turn a pair such as "fi" into a single glyph, and there would be no two
    // advances to compare.
    const hb_feature_t noLigatures{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END};
    hb_buffer_t* buffer = hb_buffer_create();
    hb_buffer_add_utf32(buffer, pair, 2, 0, 2);
    hb_buffer_guess_segment_properties(buffer);
    hb_shape(m_shaper, buffer, &noLigatures, 1);
    unsigned count = 0;
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
    // For any other number of glyphs the stored 0 stays, and the pair isn't shaped again.
    if (count == 2)
        entry->second = static_cast<float>(places[0].x_advance + places[1].x_advance) / m_unitsPerEm -
                        Advance(GlyphOf(left)) - Advance(GlyphOf(right));
    hb_buffer_destroy(buffer);
    return entry->second;
}

}  // namespace wendlow
