/*
 * Draws a sprite, or a plain colour without one, into the object's rectangle. The sprite is known
 * by name and by pointer; GetSprite looks the name up on first use, and SetSprite keeps the two
 * together.
 */
#include "engine/ui/Image.h"

#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"

namespace wendlow {

WENDLOW_REGISTER(ImageMaterial)
WENDLOW_REGISTER(ImageFill)
WENDLOW_REGISTER(Image)

const Sprite* Image::GetSprite() const {
    if (!m_sprite && !sprite.empty())
        m_sprite = SpriteAtlas::Get(sprite);
    return m_sprite;
}

void Image::SetSprite(const Sprite* value) {
    // A null pointer may only mean that the name hasn't been looked up yet. Clearing must then go
    // on and empty the name, or GetSprite would bring the sprite back.
    if (value == m_sprite && (value || sprite.empty()))
        return;
    m_sprite = value;
    sprite = value ? value->name : std::string();
    Layout::MarkChanged(GetObject());
}

void Image::SetSprite(std::string_view name) {
    SetSprite(name.empty() ? nullptr : SpriteAtlas::Get(name));
}

static Rect FitInto(const Rect& rect, Vec2 size) {
    if (size.x <= 0 || size.y <= 0)
        return rect;
    // The smaller ratio keeps the whole picture inside: 50 by 50 in a rectangle of 200 by 100
    // becomes 100 by 100, moved 50 to the right.
    const Vec2 fitted = size * std::min(rect.width / size.x, rect.height / size.y);
    return {rect.x + (rect.width - fitted.x) / 2, rect.y + (rect.height - fitted.y) / 2, fitted.x, fitted.y};
}

Rect Image::GetPictureRect(const Rect& rect) const {
    const Sprite* picture = GetSprite();
    // A picture with a border is drawn sliced, so it takes the full rectangle even with
    // keepAspect.
    return keepAspect && picture && picture->border.IsEmpty() ? FitInto(rect, picture->size) : rect;
}

void Image::Draw(DrawList& list, const Matrix& world, const Rect& rect) {
    const Sprite* picture = GetSprite();
    if (!picture && fill == ImageFill::Whole) {
        list.Solid(world, rect, color);
        return;
    }
    ImageStyle style;
    style.tint = color;
    style.grayscale = material == ImageMaterial::Grayscale;
    style.additive = material == ImageMaterial::Additive;
    style.fill = fill;
    style.amount = std::clamp(fillAmount, 0.f, 1.f);
    style.reversed = fillReversed;
    style.startAngle = fillStartAngle;
    style.sliced = picture && !picture->border.IsEmpty();
    list.Image(world, GetPictureRect(rect), picture, style);
}

LayoutSize Image::MeasureContent(Axis axis) {
    const Sprite* picture = GetSprite();
    if (!picture)
        return {};
    return {0, axis == Axis::Horizontal ? picture->size.x : picture->size.y, 0};
}

}  // namespace wendlow
