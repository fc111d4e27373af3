#pragma once

#include "engine/ui/Graphic.h"

namespace wendlow {

// A gleam that sweeps over the image of the same object, inside its shape.
class Shine : public Graphic {
public:
    Shine() { touchable = false; }

    float GetIntensity() const { return intensity; }
    void SetIntensity(float value) { intensity = value; }  // 0: none
    // Where the gleam stands: -1 before the image, 1 past it.
    float GetOffset() const { return offset; }
    void SetOffset(float value) { offset = value; }
    static constexpr float MIN_OFFSET = -1;
    static constexpr float MAX_OFFSET = 1;

    void OnTick(float deltaTime) override;
    void Draw(DrawList& list, const Matrix& world, const Rect& rect) override;

private:
    WENDLOW_DESCRIBE(Shine, (Graphic), (intensity, offset, breadth, duration, pause))

    float intensity = 0.6f;
    float offset = MIN_OFFSET;
    float breadth = 0.35f;  // of the image's width
    float duration = 0;     // seconds of a sweep; 0: code moves it
    float pause = 2;        // seconds between two sweeps
    float m_wait = 0;
    float m_way = 0;  // since the last step
};

}  // namespace wendlow
