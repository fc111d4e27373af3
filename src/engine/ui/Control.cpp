/*
 * Tracks whether a finger is down and still on the control, and shows the result as a sprite, a
 * tint and a springing scale. The pointer handlers feed SetPressed, which calls ShowState at once
 * for the looks and leaves the scale to OnTick. ShowState remembers what it last put on the
 * target, to tell its own changes from those of others. Disabling the control ends the press and
 * the spring and gives up the selection.
 */
#include "engine/ui/Control.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"

namespace wendlow {

WENDLOW_REGISTER(Control)

static const Sprite* Find(const std::string& name) {
    return name.empty() ? nullptr : SpriteAtlas::Get(name);
}

void Control::OnCreated() {
    // The sprites are looked up first, because SetTarget already shows the state with them.
    m_pressedSprite = Find(pressedSprite);
    m_disabledSprite = Find(disabledSprite);
    SetTarget(target ? target.Get() : GetComponent<Graphic>());
}

void Control::SetTarget(Graphic* graphic) {
    target = graphic;
    // Normal and shown start out equal, so that ShowState doesn't take the new target's look for a
    // change made by others.
    if (const Image* image = dynamic_cast<Image*>(graphic))
        m_normalSprite = m_shownSprite = image->GetSprite();
    if (graphic)
        m_normalColor = m_shownColor = graphic->GetColor();
    ShowState();
}

void Control::SetPressedSprite(const Sprite* sprite) {
    m_pressedSprite = sprite;
    ShowState();
}

void Control::SetInteractable(bool value) {
    if (value == interactable)
        return;
    interactable = value;
    // This also forgets the finger: sliding off and back on doesn't press the control again after
    // it is turned back on. ShowState still follows, because SetPressed returns early when nothing
    // was pressed.
    if (!value)
        SetPressed(false, false);
    ShowState();
}

bool Control::CanAnswer() const {
    if (!interactable || !IsActive())
        return false;
    // A single active group that refuses, on the object or anywhere above it, is enough; a group
    // further in can't allow it again.
    for (const SceneObject* object = &GetObject(); object; object = object->GetParent())
        for (const auto& component : object->GetComponents())
            if (component->GetRole() == ComponentRole::CanvasGroup && component->IsActive() &&
                !static_cast<const CanvasGroup*>(component.get())->IsInteractable())
                return false;
    return true;
}

// Others may change the picture and its colour meanwhile: what differs from the last shown look is the new normal one.
void Control::ShowState() {
    if (!target)
        return;
    if (Image* image = dynamic_cast<Image*>(target.Get())) {
        if (image->GetSprite() != m_shownSprite)
            m_normalSprite = image->GetSprite();
        const Sprite* sprite = m_normalSprite;
        if (!interactable && m_disabledSprite)
            sprite = m_disabledSprite;
        else if (interactable && m_pressed && m_pressedSprite)
            sprite = m_pressedSprite;
        if (sprite != image->GetSprite())
            image->SetSprite(sprite);
        m_shownSprite = sprite;
        if (grayDisabled)
            image->SetMaterial(interactable ? ImageMaterial::Normal : ImageMaterial::Grayscale);
    }
    if (target->GetColor() != m_shownColor)
        m_normalColor = target->GetColor();
    const Color tint = !interactable ? disabledTint : m_pressed ? pressedTint : Color();
    // The tint is applied to the normal colour and not to the shown one, so repeated calls don't
    // add up.
    m_shownColor = m_normalColor * tint;
    if (target->GetColor() != m_shownColor)
        target->SetColor(m_shownColor);
}

void Control::SetPressed(bool down, bool inside) {
    // Kept apart from m_pressed so that a finger that slides off and returns presses again: down
    // gives true, exit false, enter true. Entering without a finger down changes nothing.
    m_down = down;
    if (m_pressed == (down && inside))
        return;
    m_pressed = down && inside;
    m_springing = pressedScale != 1 || m_scale != 1;
    ShowState();
}

// A spring that overshoots a little when it is let go.
void Control::OnTick(float deltaTime) {
    constexpr float STIFFNESS = 900, DAMPING = 26, STEP = 1.f / 120;
    if (!m_springing)
        return;
    const float goal = m_pressed ? pressedScale : 1;
    // Short steps keep the stiff spring stable in long frames: 0.02 s is split into two steps of
    // 1/120 s and a rest of about 0.0033 s. The damping of 26 lies below the critical 60, twice
    // the root of 900, hence the overshoot.
    for (float time = deltaTime; time > 0; time -= STEP) {
        const float step = std::min(time, STEP);
        m_scaleSpeed += ((goal - m_scale) * STIFFNESS - m_scaleSpeed * DAMPING) * step;
        m_scale += m_scaleSpeed * step;
    }
    // Both must be small, because a spring that swings through its goal is close to it but still
    // fast.
    if (std::abs(m_scale - goal) < 0.001f && std::abs(m_scaleSpeed) < 0.01f) {
        m_scale = goal;
        m_scaleSpeed = 0;
        m_springing = false;
    }
    GetRect().SetEffectScale(m_scale);
}

void Control::OnDisabled() {
    // Must come before the lines below, because ending a press can start the spring again.
    SetPressed(false, false);
    m_springing = false;
    m_scaleSpeed = 0;
    if (m_scale != 1)
        GetRect().SetEffectScale(m_scale = 1);
    if (Input::Exists() && Input::Current().GetSelected() == &GetObject())
        Input::Current().Select(nullptr);
}

void Control::OnPointerDown(PointerEvent& event) {
    if (!CanAnswer()) {
        if (interactable)
            event.Use();  // the group may answer again when the finger is lifted
        return;
    }
    if (takesSelection)
        Input::Current().Select(&GetObject(), &event);
    SetPressed(true, true);
}

void Control::OnPointerUp(PointerEvent&) {
    SetPressed(false, false);
}

void Control::OnPointerEnter(PointerEvent&) {
    SetPressed(m_down, true);
}

void Control::OnPointerExit(PointerEvent&) {
    SetPressed(m_down, false);
}

}  // namespace wendlow
