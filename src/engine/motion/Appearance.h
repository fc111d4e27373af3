#pragma once

#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/Vector.h"

namespace wendlow {

class CanvasGroup;
class Graphic;
class Image;
class SceneObject;
struct Sprite;

// The look of an object, whatever it is that draws it: found once, then changed without searching. An object that draws
// nothing is opaque white; of its look only the opacity can change, which is that of all below it.
class Appearance {
public:
    Appearance() = default;
    explicit Appearance(SceneObject& object);

    Color GetColor() const;
    void SetColor(Color color) const;
    // Of the object's group when it has one, else of its own picture.
    float GetAlpha() const;
    void SetAlpha(float alpha) const;
    const Sprite* GetSprite() const;
    void SetSprite(const Sprite* sprite) const;

private:
    Ref<SceneObject> m_object;
    mutable Ref<CanvasGroup> m_group;
    Ref<Graphic> m_graphic;
    Ref<Image> m_image;
};

}  // namespace wendlow
