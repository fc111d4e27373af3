#include "engine/graphics/TextureAtlas.h"

#include <SDL.h>

#include "engine/graphics/SpriteAtlas.h"

namespace wendlow {

namespace {

constexpr int PAGE_SIZE = 2048;
constexpr size_t MOST_TEXTURES = 6;
constexpr uint64_t FRAMES_BETWEEN_CLEARS = 600;  // a crowded screen isn't copied over and over
constexpr int FRAME = 1;                         // edge pixels repeated around each picture, for smoothed samples
constexpr int WHITE_SIZE = 4;
constexpr int MAXIMUM_HALVINGS = 3;

}  // namespace

const TextureAtlas::Place& TextureAtlas::Get(const Sprite& sprite, bool grayscale, float scale) {
    // Smoothing looks at four pixels, so what shows at less than half its size needs a smaller copy.
    int halvings = 0;
    for (; scale < 0.45f && halvings < MAXIMUM_HALVINGS; ++halvings)
        scale *= 2;
    const uint64_t key =
        uint64_t{sprite.revision} << 32 | sprite.id << 3 | static_cast<uint64_t>(halvings) << 1 | grayscale;
    const auto [entry, isNew] = m_places.try_emplace(key);
    if (!isNew)
        return entry->second;
    SpriteAtlas::Load(sprite, m_original);
    const int limit = PAGE_SIZE - 2 * FRAME - WHITE_SIZE;
    const int width = std::clamp(m_original.width >> halvings, 1, limit);
    const int height = std::clamp(m_original.height >> halvings, 1, limit);
    Bitmap resized;
    const bool isChanged = width != m_original.width || height != m_original.height;
    if (isChanged)
        resized = Resize(m_original, width, height);
    Bitmap& bitmap = isChanged ? resized : m_original;
    if (grayscale)
        MakeGray(bitmap);
    entry->second = Copy(bitmap);
    return entry->second;
}

const TextureAtlas::Place& TextureAtlas::White(SDL_Texture* preferred) {
    for (const Page& page : m_pages)
        if (page.texture == preferred)
            return page.white;
    return m_pages.empty() ? AddPage().white : m_pages.back().white;
}

TextureAtlas::Page& TextureAtlas::AddPage() {
    SDL_Texture* texture =
        SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, PAGE_SIZE, PAGE_SIZE);
    SDL_SetTextureBlendMode(texture, static_cast<SDL_BlendMode>(m_blendMode));
    SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
    m_pages.push_back({texture, Shelves(PAGE_SIZE, PAGE_SIZE), {}});
    Page& page = m_pages.back();
    page.shelves.Add(WHITE_SIZE, WHITE_SIZE);
    const std::vector<uint32_t> white(WHITE_SIZE * WHITE_SIZE, 0xFFFFFFFF);
    const SDL_Rect corner{0, 0, WHITE_SIZE, WHITE_SIZE};
    SDL_UpdateTexture(texture, &corner, white.data(), WHITE_SIZE * 4);
    constexpr float MIDDLE = WHITE_SIZE / 2.f / PAGE_SIZE;
    page.white = {texture, MIDDLE, MIDDLE, MIDDLE, MIDDLE};
    return page;
}

TextureAtlas::Place TextureAtlas::Copy(const Bitmap& bitmap) {
    const int width = bitmap.width + 2 * FRAME, height = bitmap.height + 2 * FRAME;
    std::optional<Shelves::Place> spot;
    Page* page = nullptr;
    for (Page& candidate : m_pages)
        if (!spot && (spot = candidate.shelves.Add(width, height)))
            page = &candidate;
    if (!spot) {
        page = &AddPage();
        spot = page->shelves.Add(width, height);
    }
    m_framed.resize(static_cast<size_t>(width) * static_cast<size_t>(height));
    for (int y = 0; y < height; ++y) {
        const uint32_t* row = bitmap.Row(std::clamp(y - FRAME, 0, bitmap.height - 1));
        uint32_t* target = m_framed.data() + static_cast<ptrdiff_t>(y) * width;
        std::copy_n(row, bitmap.width, target + FRAME);
        target[0] = row[0];
        target[width - 1] = row[bitmap.width - 1];
    }
    const SDL_Rect area{spot->x, spot->y, width, height};
    SDL_UpdateTexture(page->texture, &area, m_framed.data(), width * 4);
    const auto share = [](int place) { return static_cast<float>(place) / PAGE_SIZE; };
    return {page->texture, share(spot->x + FRAME), share(spot->y + FRAME), share(spot->x + FRAME + bitmap.width),
            share(spot->y + FRAME + bitmap.height)};
}

void TextureAtlas::Trim() {
    ++m_frame;
    if (m_pages.size() <= MOST_TEXTURES || m_frame < m_nextClear)
        return;
    Clear();
    m_nextClear = m_frame + FRAMES_BETWEEN_CLEARS;
}

void TextureAtlas::Clear() {
    for (const Page& page : m_pages)
        SDL_DestroyTexture(page.texture);
    m_pages.clear();
    m_places.clear();
}

}  // namespace wendlow
