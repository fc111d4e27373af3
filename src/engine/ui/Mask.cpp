/*
 * Looks its sprite up by name when first asked for it, and invalidates the stage when the mask is
 * turned on or off.
 */
#include "engine/ui/Mask.h"

#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Stage.h"

namespace wendlow {

WENDLOW_REGISTER(Mask)

const Sprite* Mask::GetShape() const {
    if (!m_shape && !shape.empty())
        m_shape = SpriteAtlas::Get(shape);
    return m_shape;
}

// Null clears the name too, or GetShape would look the old sprite up again.
void Mask::SetShape(const Sprite* sprite) {
    m_shape = sprite;
    shape = sprite ? sprite->name : std::string();
}

void Mask::OnEnabled() {
    Stage::Invalidate();
}

void Mask::OnDisabled() {
    Stage::Invalidate();
}

}  // namespace wendlow
