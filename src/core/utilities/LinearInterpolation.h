#pragma once

#include <limits>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// A curve that configuration may give in place of a built-in one.
class IInterpolation {
public:
    virtual ~IInterpolation() = default;
    virtual float Interpolate(float x) const = 0;
    WENDLOW_DESCRIBE(IInterpolation, (), ())
};

class BaseInterpolation : public Object, public IInterpolation {
public:
    float Interpolate(float) const override { return std::numeric_limits<float>::infinity(); }
    WENDLOW_DESCRIBE(BaseInterpolation, (IInterpolation), ())
};

struct LinearInterpolationSegment {
    Vec2 start;
    Vec2 end;

    bool Contains(float x) const { return start.x <= x && x <= end.x; }
    // Goes on straight beyond both ends.
    float Interpolate(float x) const { return start.y + (x - start.x) / (end.x - start.x) * (end.y - start.y); }
};

// Straight lines between points whose x does not decrease. They must not change once the curve has been used.
class LinearInterpolation : public BaseInterpolation {
public:
    std::vector<Vec2> points;

    const std::vector<LinearInterpolationSegment>& GetSegments() const;
    const LinearInterpolationSegment* GetSegment(float x) const;
    float Interpolate(float x) const override;
    // Flat to the right of the last point.
    float InterpolateAndClampMaxX(float x) const;

    WENDLOW_DESCRIBE(LinearInterpolation, (BaseInterpolation), (points))

private:
    mutable std::vector<LinearInterpolationSegment> m_segments;
    mutable bool m_built = false;
};

}  // namespace wendlow
