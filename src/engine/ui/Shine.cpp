/*
 * Moves a soft slanted band across an image and draws it through a mask made from the image's
 * sprite. Ticks carry the offset from -1 to 1, then a pause holds it at -1, where Draw puts out
 * nothing.
 */
#include "engine/ui/Shine.h"

#include "engine/graphics/DrawList.h"
#include "engine/motion/Ornaments.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(Shine)

void Shine::OnTick(float deltaTime) {
    if (duration <= 0 || (m_wait -= deltaTime) > 0)
        return;
    // The way is gathered while steps are held back and spent in one go when one is allowed, so
    // the sweep keeps its duration.
    m_way += (MAX_OFFSET - MIN_OFFSET) * deltaTime / duration;
    if (!Ornaments::MoveNow())
        return;
    offset += std::exchange(m_way, 0.f);
    if (offset >= MAX_OFFSET) {
        offset = MIN_OFFSET;
        m_wait = pause;
    }
}

void Shine::Draw(DrawList& list, const Matrix& world, const Rect& rect) {
    const Image* image = GetComponent<Image>();
    const Sprite* picture = image ? image->GetSprite() : nullptr;
    if (!picture || intensity <= 0 || offset <= MIN_OFFSET || offset >= MAX_OFFSET)
        return;
    const Rect area = image->GetPictureRect(rect);
    const float half = area.width * breadth / 2;
    const float slant = area.height * 0.25f;
    // At offset -1 the band just touches the image from outside: with width 100, half 17.5 and
    // slant 10 its middle is 77.5 left of the center and its upper right corner 50.
    const float middle = area.Center().x + offset * (area.width / 2 + half + slant);
    const Color edge = color.WithAlpha(0), bright = color.WithAlpha(intensity);
    const auto at = [&](float x, bool top) { return Vec2{x + (top ? slant : -slant), top ? area.Top() : area.y}; };
    const StripVertex gleam[] = {{at(middle - half, false), {}, edge}, {at(middle - half, true), {}, edge},
                                 {at(middle, false), {}, bright},      {at(middle, true), {}, bright},
                                 {at(middle + half, false), {}, edge}, {at(middle + half, true), {}, edge}};
    list.PushMask(world, area, picture, !picture->border.IsEmpty());
    list.Strip(world, gleam, nullptr);
    list.PopClip();
}

}  // namespace wendlow
