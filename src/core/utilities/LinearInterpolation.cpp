/*
 * Evaluates a curve made of straight pieces. The first query builds the segments from the points
 * and keeps them; later ones search that list. Outside the points the first or last segment is
 * carried on, and without a segment the result is infinity.
 */
#include "core/utilities/LinearInterpolation.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(IInterpolation)
WENDLOW_REGISTER(BaseInterpolation)
WENDLOW_REGISTER(LinearInterpolation)

const std::vector<LinearInterpolationSegment>& LinearInterpolation::GetSegments() const {
    // The flag is set before the building starts, so a failed attempt isn't repeated either.
    if (std::exchange(m_built, true))
        return m_segments;
    if (points.size() < 2)
        Log::Warning("Cannot get segments; points must contain at least 2 values.");
    for (size_t i = 1; i < points.size(); ++i) {
        // What was built before the fall stays in use: x values of 0, 5 and 3 leave one segment,
        // from 0 to 5.
        if (points[i - 1].x > points[i].x) {
            Log::Warning("Invalid points defined; consecutive x values of points must increase or be equal.");
            break;
        }
        m_segments.push_back({points[i - 1], points[i]});
    }
    return m_segments;
}

const LinearInterpolationSegment* LinearInterpolation::GetSegment(float x) const {
    const auto& segments = GetSegments();
    if (segments.empty()) {
        Log::Warning(fmt::format("Cannot get segment; segment not found for {}", x));
        return nullptr;
    }
    if (x <= segments.front().start.x)
        return &segments.front();
    if (x >= segments.back().end.x)
        return &segments.back();
    // Neighbours share their border and the first match wins: with x at 0, 5, 5 and 10, a query
    // for 5 uses the segment from 0 to 5.
    const auto found = std::ranges::find_if(segments, [&](const auto& segment) { return segment.Contains(x); });
    return found == segments.end() ? nullptr : &*found;
}

float LinearInterpolation::Interpolate(float x) const {
    const LinearInterpolationSegment* segment = GetSegment(x);
    return segment ? segment->Interpolate(x) : std::numeric_limits<float>::infinity();
}

float LinearInterpolation::InterpolateAndClampMaxX(float x) const {
    return Interpolate(points.empty() ? x : std::min(x, points.back().x));
}

}  // namespace wendlow
