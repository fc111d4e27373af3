#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/motion/Tween.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Canvas;

// The hand that points at what the player should touch. Taps go through it unless it has something to do itself.
class TutorialUIPointer : public BaseBehaviour {
public:
    using TutorialUIPointerDelegate = std::function<void(TutorialUIPointer&)>;

    static constexpr float TWEEN_ROTATE_TIME = 0.13f;

    // From below instead of from above; it swings round.
    void SetPointingUp(bool up);
    void SetPointingUpInstant(bool up);
    void SetCanvasSorting(std::string_view sortingLayerName);
    const std::string& GetCanvasSortingString() const;
    void SetVisible(bool visible);
    void SetOnClick(TutorialUIPointerDelegate onClick);
    void OnClick();
    // What lies below a dialog or the loading picture can't be touched, so nothing points at it.
    static bool IsCovered(const SceneObject& target);

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TutorialUIPointer, (BaseBehaviour),
                     (canvas, image, imagePivot, button, hoverHeight, hoverSpeedMultiplier))

    Ref<Canvas> canvas;
    OptionalRef<SceneObject> image;
    OptionalRef<SceneObject> imagePivot;
    OptionalRef<SceneObject> button;  // takes the taps on a hand that does something
    float hoverHeight = 0;
    float hoverSpeedMultiplier = 1;
    bool m_isVisible = true;
    bool m_pointingUp = false;
    Tween m_rotation;

    TutorialUIPointerDelegate m_onPointerClick;
};

}  // namespace wendlow
