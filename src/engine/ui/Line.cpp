/*
 * Turns the points into a strip of vertices with a picture along it. Setters only store their
 * value and clear m_built; the next Draw or GetPointAt calls Build, which refills the path, the
 * distances and the vertices together. m_path and m_distances share their indices, so a place on
 * the line can be found by its length.
 */
#include "engine/ui/Line.h"

#include <algorithm>

#include "engine/graphics/SpriteAtlas.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(Line)

void Line::SetPoints(std::vector<Vec2> value) {
    points = std::move(value);
    m_built = false;
}

void Line::SetThickness(float value) {
    thickness = value;
    m_built = false;
}

void Line::SetSmooth(bool value) {
    smooth = value;
    m_built = false;
}

// A Catmull-Rom curve between b and c: t = 0 gives b and t = 1 gives c, while a and d only shape
// the bend. So the line passes through its points.
static Vec2 Spline(Vec2 a, Vec2 b, Vec2 c, Vec2 d, float t) {
    return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t)) * 0.5f;
}

void Line::Build() {
    constexpr int STEPS = 12;
    if (m_built)
        return;
    // Set before the early return, so that a line with fewer than two points isn't tried again
    // until a setter runs.
    m_built = true;
    m_path.clear();
    m_distances.clear();
    m_vertices.clear();
    if (points.size() < 2)
        return;
    // The first and last point stand in for the neighbours that the ends of the line lack.
    const auto at = [&](size_t i) { return points[std::min(i, points.size() - 1)]; };
    // One step evaluates the curve at t = 0 alone, which leaves straight pieces. Four smooth
    // points give 3 * 12 + 1 = 37 path points.
    const int steps = smooth && points.size() > 2 ? STEPS : 1;
    for (size_t i = 0; i + 1 < points.size(); ++i)
        for (int step = 0; step < steps; ++step)
            m_path.push_back(Spline(at(i == 0 ? 0 : i - 1), at(i), at(i + 1), at(i + 2),
                                    static_cast<float>(step) / static_cast<float>(steps)));
    m_path.push_back(points.back());
    m_distances.push_back(0);
    for (size_t i = 1; i < m_path.size(); ++i)
        m_distances.push_back(m_distances.back() + (m_path[i] - m_path[i - 1]).Length());

    // The caps keep their shape; only the middle of the picture is stretched.
    const float length = m_distances.back();
    // Half the length at most, so that the caps of a short line meet instead of overlapping. For
    // length 100 and thickness 10, the texture runs from 0 to 0.25 over the first 10 units, to
    // 0.75 over the next 80, and to 1 over the rest.
    const float cap = std::min(thickness, length / 2);
    const float capTexture = 0.25f;
    if (!m_sprite && !sprite.empty())
        m_sprite = SpriteAtlas::Get(sprite);
    const auto textureAt = [&](float distance) {
        if (distance < cap)
            return distance / cap * capTexture;
        if (distance > length - cap)
            return 1 - (length - distance) / cap * capTexture;
        return capTexture + (distance - cap) / std::max(1e-3f, length - 2 * cap) * (1 - 2 * capTexture);
    };
    const auto add = [&](Vec2 point, Vec2 direction, float distance) {
        // Without a direction both vertices fall on the point, which avoids a division by zero.
        const float scale = direction.Length() > 0 ? thickness / 2 / direction.Length() : 0;
        const Vec2 side{-direction.y * scale, direction.x * scale};
        const float texture = textureAt(distance);
        m_vertices.push_back({point + side, {texture, 1}, {}});
        m_vertices.push_back({point - side, {texture, 0}, {}});
    };
    for (size_t i = 0; i < m_path.size(); ++i) {
        const Vec2 before = m_path[i == 0 ? 0 : i - 1], after = m_path[std::min(i + 1, m_path.size() - 1)];
        add(m_path[i], after - before, m_distances[i]);
        if (i + 1 == m_path.size())
            break;
        // Extra vertices where the caps end, since the texture runs evenly between two pairs. A
        // straight line of length 100 and thickness 10 gets pairs at 0, 10, 90 and 100.
        for (const float edge : {cap, length - cap})
            if (edge > m_distances[i] && edge < m_distances[i + 1]) {
                const float part = (edge - m_distances[i]) / (m_distances[i + 1] - m_distances[i]);
                add(Lerp(m_path[i], after, part), after - m_path[i], edge);
            }
    }
}

Vec2 Line::GetPointAt(float fraction) {
    Build();
    if (m_path.empty())
        return points.empty() ? Vec2{} : points.front();
    const float distance = std::clamp(fraction, 0.f, 1.f) * m_distances.back();
    // The last distance is left out of the search, so that a fraction of 1 still finds a valid
    // segment. With distances 0, 30, 100 and a fraction of 0.5, i is 2 and the share is 20 / 70.
    const auto next = std::upper_bound(m_distances.begin(), m_distances.end() - 1, distance);
    const size_t i = std::max<size_t>(1, static_cast<size_t>(next - m_distances.begin()));
    const float span = m_distances[i] - m_distances[i - 1];
    return Lerp(m_path[i - 1], m_path[i], span > 0 ? (distance - m_distances[i - 1]) / span : 0);
}

void Line::Draw(DrawList& list, const Matrix& world, const Rect&) {
    Build();
    if (!m_vertices.empty())
        list.Strip(world, m_vertices, m_sprite, color);
}

}  // namespace wendlow
