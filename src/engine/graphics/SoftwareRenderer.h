#pragma once

#include <limits>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/GlyphCache.h"
#include "engine/graphics/PictureCache.h"
#include "engine/graphics/Renderer.h"

namespace wendlow {

namespace pixels {
struct Triangle;
}

// Draws with the processor, and only what changed: the picture is divided into tiles, and a tile is painted again when
// the commands that touch it aren't those of the last frame.
class SoftwareRenderer : public Renderer {
public:
    // `patience`: real seconds for copies of pictures that a frame needs for the first time. When they are over, the
    // rest of the picture is left to the next frame or two.
    SoftwareRenderer(int width, int height, double patience = std::numeric_limits<double>::infinity())
        : m_patience(patience) {
        Resize(width, height);
    }

    Vec2 Size() const override;
    void Resize(int width, int height) override;
    void Draw(const DrawList& list) override;
    void FreeCopies() override {
        m_pictures = {};
        m_glyphs = {};
    }
    const Bitmap& Picture() override { return m_target; }
    bool IsWhole() const override { return m_postponements == 0; }

    // What the last Draw painted.
    const std::vector<DrawList::PixelRect>& Painted() const { return m_damage; }

private:
    using PixelRect = DrawList::PixelRect;
    using Command = DrawList::Command;

    void TrimPictures(const DrawList& list);
    void FindDamage(const DrawList& list);
    void Postpone(size_t firstDamage);
    void Paint(const DrawList& list, const PixelRect& area);
    bool Covers(const Command& command, const PixelRect& area);
    void PaintImage(const DrawList& list, const Command& command, const PixelRect& area);
    void PaintPlacedImage(const DrawList& list, const Command& command, const PixelRect& area);
    void PaintTurnedImage(const DrawList& list, const Command& command, const PixelRect& area);
    void PaintSolid(const DrawList& list, const Command& command, const PixelRect& area);
    void PaintText(const DrawList& list, const Command& command, const PixelRect& area);
    void PaintStrip(const DrawList& list, const Command& command, const PixelRect& area);

    void PaintTriangle(const DrawList& list, const Command& command, const StripVertex* corners,
                       const pixels::Triangle& triangle, const SizedPicture* picture, const PixelRect& area);

    void PaintGlyph(const DrawList& list, const Command& command, const GlyphShape& shape, int left, int top,
                    uint32_t color, const PixelRect& area);
    void PaintTurnedGlyph(const DrawList& list, const Command& command, const GlyphShape& shape, const Matrix& toScreen,
                          uint32_t color, const PixelRect& area);

    // Multiplies m_stencil, the shares of a row's pixels, by the masks around a command.
    bool ApplyMasks(const DrawList& list, uint16_t mask, int x, int y, int count);
    static PictureLook LookOf(const Command& command);
    const SizedPicture& PictureOf(const Command& command) { return m_pictures.Get(*command.sprite, LookOf(command)); }

    double m_patience;
    int m_postponements = 0;
    int m_nextRow = 0;  // where the next frame begins to paint, so that each part gets its turn
    Bitmap m_target;
    PictureCache m_pictures;
    GlyphCache m_glyphs;
    std::vector<uint64_t> m_tiles, m_lastTiles;
    std::vector<PixelRect> m_damage;
    std::vector<uint32_t> m_row;
    std::vector<uint8_t> m_stencil;
};

}  // namespace wendlow
