#pragma once

#include "engine/base/FunctionRef.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/GlyphCache.h"

namespace wendlow {

// What a text is made of, for renderers.
struct TextParts {
    // A stencil from the glyph cache, where its pixels land, and its premultiplied colour. An upright glyph lands on
    // whole pixels at its own size.
    FunctionRef<void(const GlyphShape&, const Matrix& toScreen, uint32_t color)> glyph;
    FunctionRef<void(const DrawList::Command&)> icon;
    FunctionRef<void(const DrawList::Command&)> underline;
};

// Hands over the parts in drawing order: shadow, outline, letters with icons, underlines. Letters that lie outside of
// `area` are left out.
void DrawText(const DrawList& list, const DrawList::Command& command, const DrawList::PixelRect& area,
              GlyphCache& glyphs, const TextParts& parts);

}  // namespace wendlow
