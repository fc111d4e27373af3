#pragma once

#include <SDL_render.h>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/GlyphCache.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureAtlas.h"

namespace wendlow {

// Draws with the graphics card, in few large batches.
class GpuRenderer : public Renderer {
public:
    // Null where the card or its driver lacks something that the game needs.
    static std::unique_ptr<GpuRenderer> Create(SDL_Window* window);
    ~GpuRenderer() override;

    // Whether there is no card after all, and the driver draws with the processor, slower than we do.
    bool IsEmulated() const;

    Vec2 Size() const override;
    void Resize(int width, int height) override;
    void Draw(const DrawList& list) override;
    void FreeCopies() override;
    const Bitmap& Picture() override;

private:
    using Command = DrawList::Command;
    struct Corner {
        Vec2 position;  // in the object's own coordinates
        Vec2 texture;   // share of the picture, from its upper left corner
    };

    explicit GpuRenderer(SDL_Renderer* renderer);
    void FreeGlyphTextures();
    void DrawAll(const DrawList& list);
    void DrawCommand(const DrawList& list, const Command& command);
    void DrawImage(const Command& command);
    void DrawRadial(const Command& command, const TextureAtlas::Place& place, SDL_Color color);
    void DrawSolid(const Command& command);
    void DrawText(const DrawList& list, const Command& command);
    void DrawStrip(const DrawList& list, const Command& command);

    void Use(SDL_Texture* texture);
    void AddVertex(const Matrix& matrix, const Corner& corner, const TextureAtlas::Place& place, SDL_Color color);
    void AddQuad(const Matrix& matrix, const Corner& upperLeft, const Corner& lowerRight,
                 const TextureAtlas::Place& place, SDL_Color color);
    void Flush();

    // Only what crosses the border of its clip needs the card's own clipping.
    void SetClip(const DrawList& list, const Command& command);
    void SetMask(const DrawList& list, uint16_t mask);
    SDL_Texture* GlyphTexture(uint16_t page);

    SDL_Renderer* m_renderer;
    TextureAtlas m_sprites;
    GlyphCache m_glyphs;
    std::vector<SDL_Texture*> m_glyphTextures;
    std::vector<uint32_t> m_glyphPixels;
    SDL_Texture* m_layer = nullptr;  // what a mask is about to cut
    SDL_Texture* m_texture = nullptr;
    DrawList::PixelRect m_clip;
    uint16_t m_mask = 0;
    std::vector<SDL_Vertex> m_vertices;
    std::vector<int> m_indices;
    DrawList m_last;
    Bitmap m_picture;
};

}  // namespace wendlow
