/*
 * Plays a DrawList through SDL's renderer. Commands become triangles that wait in m_vertices and
 * m_indices while texture, clip and mask stay the same. Flush sends them, so it has to run before
 * any of these changes. Colours are premultiplied, and the pictures come from the sprite atlas and
 * from copies of the glyph pages. Masked commands go through m_layer, which SetMask cuts to shape
 * and lays on the screen. Draw keeps the list of the last frame, and Picture plays it again to
 * read the pixels.
 */
#include "engine/graphics/GpuRenderer.h"

#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/graphics/Blend.h"
#include "engine/graphics/PixelTools.h"
#include "engine/graphics/TextDrawing.h"

namespace wendlow {

using namespace pixels;

namespace {

SDL_BlendMode PremultipliedBlend() {
    // Adds the source to what its alpha leaves of the target. A source pixel with colour but alpha
    // 0 simply adds light.
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

// Keeps of the target what the source covers.
SDL_BlendMode MaskBlend() {
    // The source gives no colour of its own; the target's colour and alpha are both multiplied by
    // its alpha. Pixels that no triangle touches stay as they were.
    return SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                                      SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
}

SDL_Color ToVertexColor(uint32_t factor) {
    // The factor has alpha in its top byte, then red, green and blue: 0x80402010 becomes red 0x40,
    // green 0x20, blue 0x10, alpha 0x80.
    return {static_cast<uint8_t>(factor >> 16), static_cast<uint8_t>(factor >> 8), static_cast<uint8_t>(factor),
            static_cast<uint8_t>(factor >> 24)};
}

SDL_Rect ToSdl(const PixelRect& r) {
    return {r.left, r.top, r.right - r.left, r.bottom - r.top};
}

// One of the up to three parts into which a nine-slice falls along an axis: where it stands in the object, as lengths
// from the low end, and in the picture, as shares.
struct SlicePart {
    float start, end, shareStart, shareEnd;

    // Leaves only what lies between two lengths.
    void Crop(float from, float to) {
        // The shares are worked out from the old ends, which are overwritten below. A part from 0
        // to 10 with shares 0 to 0.5, cropped to 4 and 20, becomes 4 to 10 with shares 0.2 to 0.5.
        const SlicePart whole = *this;
        const auto shareAt = [&](float place) {
            return whole.shareStart +
                   (whole.shareEnd - whole.shareStart) * (place - whole.start) / (whole.end - whole.start);
        };
        // shareAt divides by the length, so an empty part must leave first.
        if (IsEmpty())
            return;
        // If the part lies wholly outside, both ends land on the same place and it becomes empty.
        start = std::clamp(from, whole.start, whole.end);
        end = std::clamp(to, whole.start, whole.end);
        shareStart = shareAt(start);
        shareEnd = shareAt(end);
    }
    bool IsEmpty() const { return !(end > start); }
};

// `low` and `high` are the borders.
std::array<SlicePart, 3> CutAxis(float length, float pictureLength, float low, float high) {
    // Without borders the middle part is the whole picture, with no inset.
    if (low + high <= 0)
        return {SlicePart{}, SlicePart{0, length, 0, 1}, SlicePart{}};
    // Borders that don't fit are squeezed in proportion: 20 and 30 in a length of 25 become 10 and
    // 15, and the middle is empty. The shares still cover the full borders.
    const float shrink = low + high > length ? length / (low + high) : 1;
    const float from = low * shrink, to = length - high * shrink;
    const float shareFrom = low / pictureLength, shareTo = 1 - high / pictureLength;
    // A growing middle starts at the centres of its outer pixels, so that nothing of the border is smeared into it.
    const float inset = to - from > pictureLength - low - high
                            ? std::min(0.5f / pictureLength, std::max(0.f, shareTo - shareFrom) / 2)
                            : 0;
    return {SlicePart{0, from, 0, shareFrom}, SlicePart{from, to, shareFrom + inset, shareTo - inset},
            SlicePart{to, length, shareTo, 1}};
}

}  // namespace

// Null when the card can't do what drawing needs, which includes rendering to a texture and both
// custom blend modes. Not every SDL backend accepts those, so a small texture tries them first.
std::unique_ptr<GpuRenderer> GpuRenderer::Create(SDL_Window* window) {
    SDL_Renderer* renderer = SDL_CreateRenderer(
        window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_PRESENTVSYNC | SDL_RENDERER_TARGETTEXTURE);
    if (!renderer)
        return nullptr;
    SDL_Texture* probe = SDL_CreateTexture(renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, 4, 4);
    const bool canBlend = probe && SDL_SetTextureBlendMode(probe, PremultipliedBlend()) == 0 &&
                          SDL_SetTextureBlendMode(probe, MaskBlend()) == 0;
    if (probe)
        SDL_DestroyTexture(probe);
    if (!canBlend) {
        SDL_DestroyRenderer(renderer);
        return nullptr;
    }
    // From here the new object owns the SDL renderer and destroys it.
    return std::unique_ptr<GpuRenderer>(new GpuRenderer(renderer));
}

GpuRenderer::GpuRenderer(SDL_Renderer* renderer)
    : m_renderer(renderer), m_sprites(renderer, static_cast<int>(PremultipliedBlend())) {
    const Vec2 size = Size();
    Resize(static_cast<int>(size.x), static_cast<int>(size.y));
}

GpuRenderer::~GpuRenderer() {
    // As a member, the atlas lives on past this body, so it is emptied while the SDL renderer
    // still exists. The textures go before the renderer for the same reason.
    m_sprites.Clear();
    FreeGlyphTextures();
    SDL_DestroyTexture(m_layer);
    SDL_DestroyRenderer(m_renderer);
}

bool GpuRenderer::IsEmulated() const {
    constexpr unsigned RENDERER_NAME = 0x1F01;
    using GetString = const char* (*)(unsigned name);
    SDL_RendererInfo info;
    const auto getString = reinterpret_cast<GetString>(SDL_GL_GetProcAddress("glGetString"));
    // The driver's name can be asked for only under OpenGL. The prefix also takes in SDL's
    // "opengles2"; other backends answer false.
    if (SDL_GetRendererInfo(m_renderer, &info) != 0 || !std::string_view(info.name).starts_with("opengl") || !getString)
        return false;
    const char* answer = getString(RENDERER_NAME);
    const std::string_view name = answer ? answer : "";
    constexpr std::string_view EMULATORS[] = {"llvmpipe", "softpipe", "swrast", "Software Rasterizer", "SwiftShader"};
    return std::ranges::any_of(EMULATORS, [&](std::string_view known) { return name.find(known) != name.npos; });
}

Vec2 GpuRenderer::Size() const {
    int width = 0, height = 0;
    // The size in real pixels, which can differ from the window's own units on dense displays.
    SDL_GetRendererOutputSize(m_renderer, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void GpuRenderer::Resize(int width, int height) {
    if (m_layer)
        SDL_DestroyTexture(m_layer);
    // The layer is as large as the picture because SetMask copies it to the same coordinates. SDL
    // makes no texture of size 0, hence the 1.
    m_layer = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_TARGET, std::max(1, width),
                                std::max(1, height));
    SDL_SetTextureBlendMode(m_layer, PremultipliedBlend());
}

void GpuRenderer::FreeGlyphTextures() {
    for (SDL_Texture* texture : m_glyphTextures)
        SDL_DestroyTexture(texture);
    m_glyphTextures.clear();
}

void GpuRenderer::FreeCopies() {
    m_sprites.Clear();
    // A page that has been copied counts as unchanged, so new textures would not get its old
    // glyphs. A fresh cache draws and sends them again.
    m_glyphs = {};
    FreeGlyphTextures();
}

void GpuRenderer::Draw(const DrawList& list) {
    m_sprites.Trim();
    // The emptied cache numbers its pages from 0 again, and the old textures would show the wrong
    // glyphs.
    if (m_glyphs.Trim())
        FreeGlyphTextures();
    DrawAll(list);
    SDL_RenderPresent(m_renderer);
    // The copy still points to the same sprites, so they must exist when Picture is called.
    m_last = list;
}

// What was presented can't be read back, so it is drawn once more.
const Bitmap& GpuRenderer::Picture() {
    DrawAll(m_last);
    const Vec2 size = Size();
    m_picture.Reshape(static_cast<int>(size.x), static_cast<int>(size.y));
    // Has to come before any present, after which the contents of the back buffer are undefined.
    SDL_RenderReadPixels(m_renderer, nullptr, SDL_PIXELFORMAT_ARGB8888, m_picture.pixels.data(), m_picture.width * 4);
    for (uint32_t& pixel : m_picture.pixels)
        pixel |= 0xFF000000;
    return m_picture;
}

void GpuRenderer::DrawAll(const DrawList& list) {
    const Color background = list.Background();
    // Sets SDL's state and its mirrors m_clip and m_mask to a known start, since SetClip and
    // DrawCommand skip a change that the mirrors already show.
    SDL_SetRenderTarget(m_renderer, nullptr);
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_SetRenderDrawColor(m_renderer, background.r, background.g, background.b, 255);
    SDL_RenderClear(m_renderer);
    m_clip = list.Bounds();
    m_mask = 0;
    for (const Command& command : list.Commands())
        DrawCommand(list, command);
    // Lays down the layer of the last masked commands, which would otherwise not reach the screen.
    SetMask(list, 0);
    Flush();
}

void GpuRenderer::DrawCommand(const DrawList& list, const Command& command) {
    // The mask goes first, because SetMask resets the clip.
    if (command.mask != m_mask)
        SetMask(list, command.mask);
    SetClip(list, command);
    switch (command.kind) {
        case DrawList::Kind::Image:
            DrawImage(command);
            break;
        case DrawList::Kind::Solid:
            DrawSolid(command);
            break;
        case DrawList::Kind::Text:
            DrawText(list, command);
            break;
        case DrawList::Kind::Strip:
            DrawStrip(list, command);
            break;
    }
}

void GpuRenderer::SetClip(const DrawList& list, const Command& command) {
    // If the command's bounds are all that the picture shows of it anyway, no clip is needed, and
    // it can join the batch of its neighbours. In a picture 800 wide, an image from 10 to 50 needs
    // none, but one that a panel cuts off at 30 does.
    const PixelRect whole = Intersect(PixelsOf(command.matrix, command.rect), list.Bounds());
    const PixelRect clip = whole == command.bounds ? list.Bounds() : command.bounds;
    if (clip == m_clip)
        return;
    Flush();
    m_clip = clip;
    const SDL_Rect area = ToSdl(clip);
    SDL_RenderSetClipRect(m_renderer, clip == list.Bounds() ? nullptr : &area);
}

// Masked commands go to a layer of their own, which is cut to shape and laid on the picture when the next one has
// another mask.
void GpuRenderer::SetMask(const DrawList& list, uint16_t mask) {
    Flush();
    // The clip of the last command must cut neither the mask shapes nor the copy of the layer.
    SDL_RenderSetClipRect(m_renderer, nullptr);
    m_clip = list.Bounds();
    if (m_mask) {
        // Each parent multiplies the layer once more, so only what lies inside all the nested
        // shapes remains.
        for (uint16_t index = m_mask; index; index = list.MaskAt(index).parent) {
            const DrawList::Mask& shape = list.MaskAt(index);
            Command command{};
            command.sprite = shape.sprite;
            command.matrix = shape.matrix;
            command.rect = shape.rect;
            command.sliced = shape.sliced;
            command.alpha = 255;
            DrawImage(command);
            // The blend mode belongs to the texture and takes effect at the Flush below. It is set
            // back afterwards because ordinary images use the same texture.
            if (m_texture)
                SDL_SetTextureBlendMode(m_texture, MaskBlend());
            SDL_Texture* used = m_texture;
            Flush();
            if (used)
                SDL_SetTextureBlendMode(used, PremultipliedBlend());
        }
        // Outside the shape's rectangle nothing was multiplied and the layer is still uncut, so
        // just the mask's bounds are copied.
        const SDL_Rect area = ToSdl(list.MaskAt(m_mask).bounds);
        SDL_SetRenderTarget(m_renderer, nullptr);
        if (area.w > 0 && area.h > 0)
            SDL_RenderCopy(m_renderer, m_layer, &area, &area);
    }
    m_mask = mask;
    if (mask) {
        // The layer starts out transparent, so that where nothing is drawn the picture below stays
        // visible.
        SDL_SetRenderTarget(m_renderer, m_layer);
        SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 0);
        SDL_RenderClear(m_renderer);
    }
}

// Call it before adding vertices: the waiting ones are sent with the old texture, and what follows
// belongs to the new one.
void GpuRenderer::Use(SDL_Texture* texture) {
    if (texture == m_texture)
        return;
    Flush();
    m_texture = texture;
}

void GpuRenderer::AddVertex(const Matrix& matrix, const Corner& corner, const TextureAtlas::Place& place,
                            SDL_Color color) {
    const Vec2 position = matrix.Apply(corner.position);
    // The corner's shares count within the picture and are mapped to its place in the texture: 0.5
    // between 0.25 and 0.5 gives 0.375.
    m_vertices.push_back({{position.x, position.y},
                          color,
                          {place.left + (place.right - place.left) * corner.texture.x,
                           place.top + (place.bottom - place.top) * corner.texture.y}});
}

// `a` and `b` are opposite corners in the object's coordinates. All four go through the matrix, so
// turned and slanted objects come out right.
void GpuRenderer::AddQuad(const Matrix& matrix, const Corner& a, const Corner& b, const TextureAtlas::Place& place,
                          SDL_Color color) {
    const int first = static_cast<int>(m_vertices.size());
    AddVertex(matrix, a, place, color);
    AddVertex(matrix, {{b.position.x, a.position.y}, {b.texture.x, a.texture.y}}, place, color);
    AddVertex(matrix, b, place, color);
    AddVertex(matrix, {{a.position.x, b.position.y}, {a.texture.x, b.texture.y}}, place, color);
    for (const int corner : {0, 1, 2, 0, 2, 3})
        m_indices.push_back(first + corner);
}

void GpuRenderer::Flush() {
    if (!m_indices.empty())
        SDL_RenderGeometry(m_renderer, m_texture, m_vertices.data(), static_cast<int>(m_vertices.size()),
                           m_indices.data(), static_cast<int>(m_indices.size()));
    // Indices count from the start of the batch, so both lists are emptied together. That is also
    // why callers read `first` after Use, which may flush.
    m_vertices.clear();
    m_indices.clear();
}

void GpuRenderer::DrawImage(const Command& command) {
    const Sprite& sprite = *command.sprite;
    const Rect& rect = command.rect;
    const Vec2 scale = ScaleOf(command.matrix);
    // How large the picture appears: a sprite of height 100 in a rectangle of height 50 at scale 1
    // gives 0.5. Sliced borders aren't stretched with the rectangle, so there the scale counts
    // alone.
    const float shrink = command.sliced ? scale.y : rect.height * scale.y / sprite.size.y;
    const TextureAtlas::Place& place = m_sprites.Get(sprite, command.grayscale, shrink);
    const SDL_Color color = ToVertexColor(blend::Factor(command.color, command.alpha, command.additive));
    Use(place.texture);
    // A radial fill spreads the whole picture over the rectangle, without slices.
    if (command.fill == ImageFill::Radial) {
        DrawRadial(command, place, color);
        return;
    }
    const Border border = command.sliced ? sprite.border : Border{};
    auto columns = CutAxis(rect.width, sprite.size.x, border.left, border.right);
    auto rows = CutAxis(rect.height, sprite.size.y, border.top, border.bottom);
    const float width = rect.width * command.amount, height = rect.height * command.amount;
    // The parts are cropped after they were laid out, so borders keep their size while a bar
    // fills. Width 200 at 0.25 keeps 0 to 50, or 150 to 200 when reversed.
    for (SlicePart& column : columns)
        if (command.fill == ImageFill::Horizontal)
            column.Crop(command.reversed ? rect.width - width : 0, command.reversed ? rect.width : width);
    // Rows count from the top down, so filling from the bottom keeps the far end: height 100 at
    // 0.25 keeps 75 to 100.
    for (SlicePart& row : rows)
        if (command.fill == ImageFill::Vertical)
            row.Crop(command.reversed ? 0 : rect.height - height, command.reversed ? height : rect.height);
    for (const SlicePart& row : rows)
        for (const SlicePart& column : columns)
            if (!row.IsEmpty() && !column.IsEmpty())
                AddQuad(command.matrix,
                        {{rect.x + column.start, rect.Top() - row.start}, {column.shareStart, row.shareStart}},
                        {{rect.x + column.end, rect.Top() - row.end}, {column.shareEnd, row.shareEnd}}, place, color);
}

// A fan from the centre to the edge of the rectangle.
void GpuRenderer::DrawRadial(const Command& command, const TextureAtlas::Place& place, SDL_Color color) {
    const Rect& rect = command.rect;
    const float turn = std::clamp(command.amount, 0.f, 1.f) * 360;
    // The fan is built clockwise in both cases. Reversed, it starts where the fill ends: a quarter
    // from angle 0 runs from -90 to 0, the upper left.
    const float start = command.reversed ? -command.startAngle - turn : command.startAngle;
    const auto add = [&](Vec2 offset) {
        AddVertex(command.matrix,
                  {rect.Center() + offset, {0.5f + offset.x / rect.width, 0.5f - offset.y / rect.height}}, place,
                  color);
    };
    const auto addRay = [&](float degrees) {
        const Vec2 tip{std::sin(degrees * DEGREE), std::cos(degrees * DEGREE)};
        // Stretches the ray to the nearer side of the rectangle. The large number stands for a
        // side that the ray runs along and doesn't meet.
        const float across = std::abs(tip.x) > 1e-6f ? rect.width / 2 / std::abs(tip.x) : 1e9f;
        const float along = std::abs(tip.y) > 1e-6f ? rect.height / 2 / std::abs(tip.y) : 1e9f;
        add(tip * std::min(across, along));
    };
    const int first = static_cast<int>(m_vertices.size());
    add({});
    addRay(start);
    // The corners on the way, clockwise from the upper right one.
    const float corner = std::atan2(rect.width, rect.height) / DEGREE;
    const float corners[] = {corner, 180 - corner, 180 + corner, 360 - corner};
    // The start may be negative or beyond 360, so whole turns are tried from the one it lies in.
    // In a square, from -90 to 0, the corner 315 of the turn at -360 is met at -45.
    for (float round = std::floor(start / 360) * 360; round < start + turn; round += 360)
        for (const float angle : corners)
            if (round + angle > start && round + angle < start + turn)
                addRay(round + angle);
    addRay(start + turn);
    // Each triangle joins the centre to two neighbouring points. It runs to the end of m_vertices,
    // so nothing else may be added in between.
    for (int i = first + 1; i + 1 < static_cast<int>(m_vertices.size()); ++i)
        m_indices.insert(m_indices.end(), {first, i, i + 1});
}

void GpuRenderer::DrawSolid(const Command& command) {
    // Use flushes only if the white place lies in another texture than the one in use.
    const TextureAtlas::Place& white = m_sprites.White(m_texture);
    Use(white.texture);
    const Rect& rect = command.rect;
    AddQuad(command.matrix, {{rect.x, rect.Top()}, {}}, {{rect.Right(), rect.y}, {1, 1}}, white,
            ToVertexColor(blend::Factor(command.color, command.alpha, false)));
}

void GpuRenderer::DrawText(const DrawList& list, const Command& command) {
    const auto glyph = [&](const GlyphShape& shape, const Matrix& toScreen, uint32_t color) {
        // Comes first, because `place` below takes m_texture.
        Use(GlyphTexture(shape.page));
        constexpr float SHARE = 1.f / GlyphCache::PAGE_SIZE;
        const TextureAtlas::Place place{m_texture, shape.x * SHARE, shape.y * SHARE, (shape.x + shape.width) * SHARE,
                                        (shape.y + shape.height) * SHARE};
        AddQuad(toScreen, {}, {{static_cast<float>(shape.width), static_cast<float>(shape.height)}, {1, 1}}, place,
                ToVertexColor(color));
    };
    const auto icon = [&](const Command& image) { DrawImage(image); };
    const auto underline = [&](const Command& bar) { DrawSolid(bar); };
    // The shared code walks the text and calls back for each glyph, icon and underline. Icons and
    // underlines arrive as commands and take the same way as ordinary ones.
    wendlow::DrawText(list, command, command.bounds, m_glyphs, {glyph, icon, underline});
}

// Brings the card's copy of a glyph page up to date.
SDL_Texture* GpuRenderer::GlyphTexture(uint16_t index) {
    constexpr int SIZE = GlyphCache::PAGE_SIZE;
    // Textures have the same numbers as the pages, so the ones before this index are made too.
    while (m_glyphTextures.size() <= index) {
        SDL_Texture* texture =
            SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, SIZE, SIZE);
        SDL_SetTextureBlendMode(texture, PremultipliedBlend());
        SDL_SetTextureScaleMode(texture, SDL_ScaleModeLinear);
        m_glyphTextures.push_back(texture);
    }
    GlyphCache::Page& page = *m_glyphs.Pages()[index];
    // An untouched page has its top at 1024 and its bottom at 0, so nothing is sent. With rows 40
    // to 72 changed, 32 full rows go to the card.
    if (page.changedTop < page.changedBottom) {
        const int rows = page.changedBottom - page.changedTop;
        m_glyphPixels.resize(static_cast<size_t>(rows) * SIZE);
        const uint8_t* stencil = page.pixels.data() + static_cast<ptrdiff_t>(page.changedTop) * SIZE;
        for (size_t i = 0; i < m_glyphPixels.size(); ++i)
            m_glyphPixels[i] = stencil[i] * 0x01010101u;
        const SDL_Rect area{0, page.changedTop, SIZE, rows};
        SDL_UpdateTexture(m_glyphTextures[index], &area, m_glyphPixels.data(), SIZE * 4);
        page.changedTop = SIZE;
        page.changedBottom = 0;
    }
    return m_glyphTextures[index];
}

void GpuRenderer::DrawStrip(const DrawList& list, const Command& command) {
    const TextureAtlas::Place& place =
        command.sprite ? m_sprites.Get(*command.sprite, false, ScaleOf(command.matrix).x) : m_sprites.White(m_texture);
    Use(place.texture);
    const int first = static_cast<int>(m_vertices.size());
    const auto vertices = list.VerticesOf(command);
    for (const StripVertex& vertex : vertices)
        AddVertex(command.matrix, {vertex.position, {vertex.texture.x, 1 - vertex.texture.y}}, place,
                  ToVertexColor(blend::Factor(vertex.color * command.color, command.alpha, false)));
    // Each vertex after the second makes a triangle with the two before it: five vertices give 0 1
    // 2, 1 2 3 and 2 3 4. Fewer than three give none.
    for (int i = 0; i + 2 < static_cast<int>(vertices.size()); ++i)
        m_indices.insert(m_indices.end(), {first + i, first + i + 1, first + i + 2});
}

}  // namespace wendlow
