#pragma once

#include <string>

#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

struct Sprite;

// What lies below its object shows, and can be touched, only inside its rectangle, or inside the shape of a sprite.
class Mask : public Component {
public:
    Mask() : Component(ComponentRole::Mask) {}
    const Sprite* GetShape() const;
    void SetShape(const Sprite* sprite);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(Mask, (Component), (shape))

    std::string shape;
    mutable const Sprite* m_shape = nullptr;
};

}  // namespace wendlow
