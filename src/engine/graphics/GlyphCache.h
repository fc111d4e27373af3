#pragma once

#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/graphics/Font.h"
#include "engine/graphics/Shelves.h"

namespace wendlow {

// The picture of a character at one size, as shares of 255 in a page of the cache.
struct GlyphShape {
    int16_t left = 0;  // from the pen to the picture's first column
    int16_t top = 0;   // from the baseline up to its first row
    int16_t width = 0, height = 0;
    uint16_t page = 0, x = 0, y = 0;
};

// Characters drawn once for each size in use. Sizes and places within a pixel are rounded to small steps, so that a
// pulsing text doesn't fill it.
class GlyphCache {
public:
    static constexpr int PAGE_SIZE = 1024;
    static constexpr float MAXIMUM_SIZE = 256;

    struct Look {
        float size = 0;      // pixels
        float fraction = 0;  // of a pixel to the right, 0 to 1
        float thicker = 0;   // grown on every side, for outlines
        float blur = 0;
        bool hollow = false;  // without the letter itself, so that it can be see-through
    };

    // The shape stays until the next Trim.
    const GlyphShape& Get(const Font& font, uint32_t glyph, const Look& look);
    const uint8_t* Pixels(const GlyphShape& shape) const {
        return m_pages[shape.page]->pixels.data() + size_t{shape.y} * PAGE_SIZE + shape.x;
    }
    // Between two frames: starts afresh when it has grown too large, and says so.
    bool Trim();

    struct Page {
        std::vector<uint8_t> pixels = std::vector<uint8_t>(size_t{PAGE_SIZE} * PAGE_SIZE);
        Shelves shelves{PAGE_SIZE, PAGE_SIZE};
        int changedTop = PAGE_SIZE, changedBottom = 0;  // rows drawn since a renderer last copied them
    };
    std::vector<std::unique_ptr<Page>>& Pages() { return m_pages; }

private:
    GlyphShape Draw(const Font& font, uint32_t glyph, const Look& look);

    std::unordered_map<uint64_t, GlyphShape> m_shapes;
    std::vector<std::unique_ptr<Page>> m_pages;
};

}  // namespace wendlow
