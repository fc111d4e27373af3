#include "engine/graphics/DrawList.h"

#include "engine/graphics/Hash.h"
#include "engine/graphics/PixelTools.h"

namespace wendlow {

using namespace pixels;

namespace {

uint64_t Key(const PixelRect& r) {
    return uint64_t{static_cast<uint16_t>(r.left)} << 48 | uint64_t{static_cast<uint16_t>(r.top)} << 32 |
           uint64_t{static_cast<uint16_t>(r.right)} << 16 | static_cast<uint16_t>(r.bottom);
}

// In steps of a pixel, so that a bar that fills up slowly isn't painted again for less.
float StepAmount(const Matrix& matrix, const Rect& rect, const ImageStyle& style) {
    const Vec2 scale = ScaleOf(matrix);
    const float width = rect.width * scale.x, height = rect.height * scale.y;
    const float way = style.fill == ImageFill::Horizontal ? width
                      : style.fill == ImageFill::Vertical ? height
                                                          : (width + height) * 1.5f;
    const float steps = std::max(std::round(way), 1.f);
    return std::max(std::round(style.amount * steps), 1.f) / steps;
}

}  // namespace

void DrawList::Begin(Vec2 pixels, Color background) {
    m_bounds = {0, 0, static_cast<int>(pixels.x), static_cast<int>(pixels.y)};
    m_background = background;
    m_view = {};
    m_commands.clear();
    m_texts.clear();
    m_glyphs.clear();
    m_underlines.clear();
    m_vertices.clear();
    m_masks.assign(1, {});
    m_clips.assign(1, {m_bounds, 0});
    m_alphas.assign(1, 255);
}

Matrix DrawList::ToPixels(const Matrix& world) const {
    return Matrix{1, 0, 0, -1, 0, static_cast<float>(m_bounds.bottom)} * (m_view * world);
}

// Null when nothing of it shows.
DrawList::Command* DrawList::Add(Kind kind, const Matrix& world, const Rect& area, Color color) {
    const uint8_t alpha = m_alphas.back();
    if (alpha == 0 || color.a == 0 || area.IsEmpty())
        return nullptr;
    const Matrix matrix = ToPixels(world);
    const PixelRect bounds = Intersect(PixelsOf(matrix, area), m_clips.back().bounds);
    if (bounds.IsEmpty())
        return nullptr;
    Command& command = m_commands.emplace_back();
    command.kind = kind;
    command.alpha = alpha;
    command.color = color;
    command.mask = m_clips.back().mask;
    command.bounds = bounds;
    command.matrix = matrix;
    command.rect = area;
    command.hash = Hasher(m_masks[command.mask].hash)
                       .Add(uint64_t{alpha} << 8 | static_cast<uint64_t>(kind))
                       .Add(color)
                       .Add(Key(m_clips.back().bounds))
                       .Add(matrix)
                       .Add(area)
                       .Value();
    return &command;
}

void DrawList::Image(const Matrix& world, const Rect& rect, const Sprite* sprite, const ImageStyle& style) {
    if (!sprite) {
        Solid(world, rect, style.tint);
        return;
    }
    if (style.fill != ImageFill::Whole && !(style.amount > 0))
        return;
    Command* command = Add(Kind::Image, world, rect, style.tint);
    if (!command)
        return;
    command->sprite = sprite;
    command->sliced = style.sliced && !sprite->border.IsEmpty();
    command->grayscale = style.grayscale;
    command->additive = style.additive;
    command->amount = style.fill == ImageFill::Whole ? 1 : StepAmount(command->matrix, rect, style);
    command->fill = command->amount >= 1 ? ImageFill::Whole : style.fill;
    command->reversed = style.reversed;
    command->startAngle = style.startAngle;
    const uint64_t flags = static_cast<uint64_t>(command->fill) << 4 | command->sliced | command->grayscale << 1 |
                           command->additive << 2 | command->reversed << 3;
    command->hash = Hasher(command->hash)
                        .Add(uint64_t{sprite->id} << 32 | flags)
                        .Add(command->fill == ImageFill::Whole ? 1 : command->amount, style.startAngle)
                        .Value();
}

void DrawList::Solid(const Matrix& world, const Rect& rect, Color color) {
    Add(Kind::Solid, world, rect, color);
}

void DrawList::Text(const Matrix& world, Vec2 corner, const TextLayout& text, Color tint) {
    if (text.Glyphs().empty())
        return;
    Command* command = Add(Kind::Text, world * Matrix{1, 0, 0, 1, corner.x, corner.y}, text.InkBounds(), tint);
    if (!command)
        return;
    command->first = static_cast<uint32_t>(m_texts.size());
    command->hash = Hasher(command->hash).Add(text.Hash()).Value();
    const TextStyle& style = text.Style();
    m_texts.push_back({static_cast<uint32_t>(m_glyphs.size()), static_cast<uint32_t>(text.Glyphs().size()),
                       static_cast<uint32_t>(m_underlines.size()), static_cast<uint32_t>(text.Underlines().size()),
                       style.outline, style.shadowBlur, style.shadowOffset, style.outlineColor, style.shadowColor});
    m_glyphs.insert(m_glyphs.end(), text.Glyphs().begin(), text.Glyphs().end());
    m_underlines.insert(m_underlines.end(), text.Underlines().begin(), text.Underlines().end());
}

void DrawList::Strip(const Matrix& world, std::span<const StripVertex> vertices, const Sprite* sprite, Color tint) {
    if (vertices.size() < 3)
        return;
    Vec2 low = vertices[0].position, high = low;
    Hasher hash;
    for (const StripVertex& vertex : vertices) {
        low = {std::min(low.x, vertex.position.x), std::min(low.y, vertex.position.y)};
        high = {std::max(high.x, vertex.position.x), std::max(high.y, vertex.position.y)};
        hash.Add(vertex.position).Add(vertex.texture).Add(vertex.color);
    }
    Command* command = Add(Kind::Strip, world, {low.x, low.y, high.x - low.x, high.y - low.y}, tint);
    if (!command)
        return;
    command->sprite = sprite;
    command->first = static_cast<uint32_t>(m_vertices.size());
    command->count = static_cast<uint32_t>(vertices.size());
    command->hash = Hasher(command->hash).Add(hash.Value()).Add(uint64_t{sprite ? sprite->id : 0}).Value();
    m_vertices.insert(m_vertices.end(), vertices.begin(), vertices.end());
}

void DrawList::PushClip(const Matrix& world, const Rect& rect) {
    const Matrix matrix = ToPixels(world);
    const Vec2 a = matrix.Apply({rect.x, rect.y}), b = matrix.Apply({rect.Right(), rect.Top()});
    PixelRect bounds = PixelsOf(matrix, rect);
    if (matrix.IsAxisAligned()) {
        bounds = {Round(std::min(a.x, b.x)), Round(std::min(a.y, b.y)), Round(std::max(a.x, b.x)),
                  Round(std::max(a.y, b.y))};
    }
    m_clips.push_back({Intersect(bounds, m_clips.back().bounds), m_clips.back().mask});
}

void DrawList::PushMask(const Matrix& world, const Rect& rect, const Sprite* shape, bool sliced) {
    PushClip(world, rect);
    if (!shape || m_masks.size() > UINT16_MAX)
        return;
    Clip& clip = m_clips.back();
    const Matrix matrix = ToPixels(world);
    const bool keepsBorder = sliced && !shape->border.IsEmpty();
    const uint64_t hash =
        Hasher(m_masks[clip.mask].hash).Add(matrix).Add(rect).Add(uint64_t{shape->id} << 1 | keepsBorder).Value();
    m_masks.push_back({clip.mask, keepsBorder, matrix, rect, shape, clip.bounds, hash});
    clip.mask = static_cast<uint16_t>(m_masks.size() - 1);
}

void DrawList::PopClip() {
    if (m_clips.size() > 1)
        m_clips.pop_back();
}

void DrawList::PushAlpha(float alpha) {
    const float all = static_cast<float>(m_alphas.back()) * std::clamp(alpha, 0.f, 1.f);
    m_alphas.push_back(static_cast<uint8_t>(all + 0.5f));
}

void DrawList::PopAlpha() {
    if (m_alphas.size() > 1)
        m_alphas.pop_back();
}

}  // namespace wendlow
