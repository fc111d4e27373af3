#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/input/PointerHandlers.h"
#include "engine/motion/Tween.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class CanvasGroup;
class Image;

// The bubble that TooltipPanel shows.
class TooltipWindow : public BaseBehaviour {
public:
    void Show();
    void Hide(std::function<void()> onHidden);
    void Reset();
    void SetTooltipText(std::string_view text);
    void PointAt(float x, bool above);  // from its middle

    void OnCreated() override { Reset(); }

private:
    WENDLOW_DESCRIBE(TooltipWindow, (BaseBehaviour), (canvasGroup, tooltipText, tip, tweenInTime, tweenOutTime))

    Ref<CanvasGroup> canvasGroup;
    OptionalRef<Label> tooltipText;
    Ref<Image> tip;
    float tweenInTime = 0.2f;
    float tweenOutTime = 0.3f;
    Tween m_tween;
};

// A bubble that belongs to a control's own view. The control switches it on and off; a tap on it, its time, or the next
// screen ends it.
class TooltipController : public BaseBehaviour, public IPointerDownHandler {
public:
    void Show();
    void Hide(std::function<void()> onHidden = {});
    void SwitchOnOff();

    void OnCreated() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(TooltipController, (BaseBehaviour), (canvasGroup, tweenInTime, tweenOutTime, autoHideTime))

    Ref<CanvasGroup> canvasGroup;
    float tweenInTime = 0.2f;
    float tweenOutTime = 0.3f;
    float autoHideTime = 0;      // 0: never by itself
    double m_startShowTime = 0;  // game time when it was fully seen; below 0 while it goes
    Tween m_tween;
};

}  // namespace wendlow
