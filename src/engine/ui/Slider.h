#pragma once

#include "engine/ui/Control.h"
#include "engine/ui/Listeners.h"

namespace wendlow {

enum class SliderDirection : uint8_t { LeftToRight, RightToLeft, BottomToTop, TopToBottom };
WENDLOW_DESCRIBE_ENUM(SliderDirection, LeftToRight, RightToLeft, BottomToTop, TopToBottom)

// A value between two ends, shown by how far a rectangle is filled and where a handle stands. Both move inside their
// parents, which the view file stretches along the slider. Not interactable, it is a progress bar.
class Slider : public Control, public IDragHandler {
public:
    Listeners<float> onChanged;

    float GetValue() const { return value; }
    void SetValue(float newValue, bool notify = true);
    float GetNormalizedValue() const;
    void SetRange(float minimum, float maximum);
    float GetMinimum() const { return minValue; }
    float GetMaximum() const { return maxValue; }
    void SetWholeNumbers(bool whole);
    SceneObject* GetFill() const { return fill; }
    // Puts something to where the filling ends, as a handle. It keeps its place across the slider.
    void PlaceAtValue(SceneObject& marker) const;

    void OnCreated() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;

protected:
    WENDLOW_DESCRIBE(Slider, (Control),
                     (value, minValue, maxValue, wholeNumbers, direction, fill, handle, changeMethod))
    void Show();
    float GetFillEnd() const;  // 0 to 1, from the left or from below
    void FollowPointer(const PointerEvent& event);

    float value = 0;
    float minValue = 0;
    float maxValue = 1;
    bool wholeNumbers = false;
    SliderDirection direction = SliderDirection::LeftToRight;
    OptionalRef<SceneObject> fill;
    OptionalRef<SceneObject> handle;
    std::string changeMethod;
};

}  // namespace wendlow
