/*
 * Looks up the components that decide an object's color, opacity and picture once, in the
 * constructor; later reads and writes go straight to them, and missing ones give a default or
 * ignore the change.
 */
#include "engine/motion/Appearance.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"

namespace wendlow {

Appearance::Appearance(SceneObject& object)
    : m_object(&object),
      m_group(object.GetComponent<CanvasGroup>()),
      m_graphic(object.GetComponent<Graphic>()),
      m_image(object.GetComponent<Image>()) {}

Color Appearance::GetColor() const {
    return m_graphic ? m_graphic->GetColor() : Color();
}

void Appearance::SetColor(Color color) const {
    if (m_graphic)
        m_graphic->SetColor(color);
}

float Appearance::GetAlpha() const {
    if (m_group)
        return m_group->GetAlpha();
    return m_graphic ? m_graphic->GetAlpha() : 1;
}

void Appearance::SetAlpha(float alpha) const {
    // The group is added at the first write, so that mere reading leaves the object as it was.
    // Without an object nothing happens.
    if (!m_group && !m_graphic && m_object)
        m_group = &m_object->AddComponent<CanvasGroup>();
    if (m_group)
        m_group->SetAlpha(alpha);
    else if (m_graphic)
        m_graphic->SetAlpha(alpha);
}

const Sprite* Appearance::GetSprite() const {
    return m_image ? m_image->GetSprite() : nullptr;
}

void Appearance::SetSprite(const Sprite* sprite) const {
    if (m_image)
        m_image->SetSprite(sprite);
}

}  // namespace wendlow
