#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Shelves.h"

struct SDL_Renderer;
struct SDL_Texture;

namespace wendlow {

// Sprites on the graphics card. They are copied there when they are first drawn, side by side, so that one screen's
// pictures share a texture and draw together.
class TextureAtlas {
public:
    struct Place {
        SDL_Texture* texture = nullptr;
        float left = 0, top = 0, right = 0, bottom = 0;  // shares of the texture
    };

    // `blendMode` is an SDL_BlendMode.
    TextureAtlas(SDL_Renderer* renderer, int blendMode) : m_renderer(renderer), m_blendMode(blendMode) {}
    TextureAtlas(const TextureAtlas&) = delete;
    TextureAtlas& operator=(const TextureAtlas&) = delete;
    ~TextureAtlas() { Clear(); }

    // A copy made for `scale`, the pixels on the screen for each pixel of the sprite.
    const Place& Get(const Sprite& sprite, bool grayscale, float scale);
    // A spot of plain white, on the page that was used last if possible.
    const Place& White(SDL_Texture* preferred);
    // Between two frames: releases everything when it has grown too large.
    void Trim();
    void Clear();

private:
    struct Page {
        SDL_Texture* texture;
        Shelves shelves;
        Place white;
    };
    Place Copy(const Bitmap& bitmap);
    Page& AddPage();

    SDL_Renderer* m_renderer;
    int m_blendMode;
    std::vector<Page> m_pages;
    std::unordered_map<uint64_t, Place> m_places;
    uint64_t m_frame = 0;
    uint64_t m_nextClear = 0;
    Bitmap m_original;
    std::vector<uint32_t> m_framed;
};

}  // namespace wendlow
