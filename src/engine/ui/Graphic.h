#pragma once

#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/ui/Layout.h"

namespace wendlow {

class DrawList;

// Something visible on a canvas, drawn into the rectangle of its object.
class Graphic : public Component, public ILayoutContent {
public:
    Graphic() : Component(ComponentRole::Graphic) {}

    Color GetColor() const { return color; }
    virtual void SetColor(Color value) { color = value; }
    float GetAlpha() const { return static_cast<float>(GetColor().a) / 255; }
    void SetAlpha(float alpha) { SetColor(GetColor().WithAlpha(alpha)); }
    // Whether touches stop here. They go on to the handlers of the objects above, not to what lies behind.
    bool IsTouchable() const { return touchable; }
    void SetTouchable(bool value) { touchable = value; }

    virtual void Draw(DrawList& list, const Matrix& world, const Rect& rect) = 0;
    // The size that the content would like to have.
    LayoutSize MeasureContent(Axis) override { return {}; }

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    WENDLOW_DESCRIBE(Graphic, (Component), (color, touchable))

    Color color;
    bool touchable = true;
};

// Shows nothing, but stops touches: gives handlers an area of its own.
class TouchArea : public Graphic {
public:
    void Draw(DrawList&, const Matrix&, const Rect&) override {}

private:
    WENDLOW_DESCRIBE(TouchArea, (Graphic), ())
};

}  // namespace wendlow
