#pragma once

#include <string>

#include "engine/input/PointerHandlers.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/ui/OptionalRef.h"

namespace wendlow {

class Graphic;
struct Sprite;

// What players press: answers to touches while it is interactable, and shows its state. Looks that aren't set stay out:
// pictures for pressed and disabled, tints, and a size to which it sinks under the finger before it springs back.
class Control : public Component,
                public IPointerDownHandler,
                public IPointerUpHandler,
                public IPointerEnterHandler,
                public IPointerExitHandler,
                public ISelectHandler {
public:
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value);
    // Interactable, active, and not shut off by a group around it.
    bool CanAnswer() const;

    // What shows the state; the object's own picture unless set.
    Graphic* GetTarget() const { return target; }
    void SetTarget(Graphic* graphic);
    void SetPressedSprite(const Sprite* sprite);

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    bool TakesSelection() const override { return takesSelection; }

protected:
    WENDLOW_DESCRIBE(Control, (Component),
                     (interactable, target, pressedSprite, disabledSprite, pressedTint, disabledTint, grayDisabled,
                      pressedScale, takesSelection))

    virtual void ShowState();

    bool interactable = true;
    OptionalRef<Graphic> target;
    std::string pressedSprite;
    std::string disabledSprite;
    Color pressedTint;
    Color disabledTint;
    bool grayDisabled = false;
    float pressedScale = 1;
    bool takesSelection = true;  // off: a field that is being filled stays so

private:
    void SetPressed(bool down, bool inside);

    const Sprite* m_normalSprite = nullptr;
    const Sprite* m_pressedSprite = nullptr;
    const Sprite* m_disabledSprite = nullptr;
    const Sprite* m_shownSprite = nullptr;
    Color m_normalColor;
    Color m_shownColor;
    bool m_down = false;
    bool m_pressed = false;  // down, with the finger still on it
    bool m_springing = false;
    float m_scale = 1;
    float m_scaleSpeed = 0;
};

}  // namespace wendlow
