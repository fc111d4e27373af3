#pragma once

#include <cmath>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/PictureCache.h"

// Small geometry of the software renderer.
namespace wendlow::pixels {

inline constexpr float DEGREE = 3.14159265f / 180;

using PixelRect = DrawList::PixelRect;

inline PixelRect Intersect(const PixelRect& a, const PixelRect& b) {
    return {std::max(a.left, b.left), std::max(a.top, b.top), std::min(a.right, b.right), std::min(a.bottom, b.bottom)};
}

// Keeps the conversion to whole numbers defined for any matrix, a broken one included.
inline int Whole(float place) {
    return place == place ? static_cast<int>(std::clamp(place, -1e6f, 1e6f)) : 0;
}

inline int Round(float place) {
    return Whole(std::floor(place + 0.5f));
}

// Every pixel that a rectangle touches, with one more all round for smoothed edges.
inline PixelRect PixelsOf(const Matrix& matrix, const Rect& rect) {
    const Vec2 a = matrix.Apply({rect.x, rect.y}), b = matrix.Apply({rect.Right(), rect.y});
    const Vec2 c = matrix.Apply({rect.x, rect.Top()}), d = matrix.Apply({rect.Right(), rect.Top()});
    return {Whole(std::floor(std::min({a.x, b.x, c.x, d.x}))) - 1,
            Whole(std::floor(std::min({a.y, b.y, c.y, d.y}))) - 1, Whole(std::ceil(std::max({a.x, b.x, c.x, d.x}))) + 1,
            Whole(std::ceil(std::max({a.y, b.y, c.y, d.y}))) + 1};
}

inline Vec2 ScaleOf(const Matrix& m) {
    return {std::hypot(m.a, m.b), std::hypot(m.c, m.d)};
}

// Where an upright image lands. Its size is rounded by itself, so that it stays the same while the image moves.
inline PixelRect PlaceOf(const Matrix& matrix, const Rect& rect) {
    const Vec2 a = matrix.Apply({rect.x, rect.y}), b = matrix.Apply({rect.Right(), rect.Top()});
    const int left = Round(std::min(a.x, b.x)), top = Round(std::min(a.y, b.y));
    const auto size = [](float length) { return std::clamp(Round(std::abs(length)), 1, PictureCache::MAXIMUM_SIDE); };
    return {left, top, left + size(b.x - a.x), top + size(b.y - a.y)};
}

inline uint8_t ToShare(float coverage) {
    return static_cast<uint8_t>(std::clamp(coverage, 0.f, 1.f) * 255.f + 0.5f);
}

// The distance of a pixel's centre from a line through `origin`, growing to the left of `direction`.
struct HalfPlane {
    float x = 0, y = 0, offset = 0;

    HalfPlane(Vec2 origin, Vec2 direction) {
        const float length = direction.Length();
        if (length <= 0)
            return;
        x = -direction.y / length;
        y = direction.x / length;
        offset = -(origin.x * x + origin.y * y);
    }
    float Coverage(float px, float py) const { return std::clamp(px * x + py * y + offset + 0.5f, 0.f, 1.f); }
};

// Interpolates between the four pixels around a place; outside the picture everything is clear.
struct Sampler {
    const Bitmap& bitmap;

    uint32_t At(int x, int y) const {
        return static_cast<unsigned>(x) < static_cast<unsigned>(bitmap.width) &&
                       static_cast<unsigned>(y) < static_cast<unsigned>(bitmap.height)
                   ? bitmap.Row(y)[x]
                   : 0;
    }
    static uint32_t Mix(uint32_t a, uint32_t b, uint32_t share) {
        const uint32_t rest = 256 - share;
        const uint32_t even = ((a & 0x00FF00FF) * rest + (b & 0x00FF00FF) * share) >> 8 & 0x00FF00FF;
        const uint32_t odd = ((a >> 8 & 0x00FF00FF) * rest + (b >> 8 & 0x00FF00FF) * share) & 0xFF00FF00;
        return even | odd;
    }
    // In 1/65536 of a pixel, from the centre of the first one.
    uint32_t operator()(int64_t u, int64_t v) const {
        const int x = static_cast<int>(u >> 16), y = static_cast<int>(v >> 16);
        const uint32_t right = u >> 8 & 255, down = v >> 8 & 255;
        if (x >= 0 && y >= 0 && x + 1 < bitmap.width && y + 1 < bitmap.height) {
            const uint32_t* upper = bitmap.Row(y) + x;
            const uint32_t* lower = upper + bitmap.width;
            return Mix(Mix(upper[0], upper[1], right), Mix(lower[0], lower[1], right), down);
        }
        return Mix(Mix(At(x, y), At(x + 1, y), right), Mix(At(x, y + 1), At(x + 1, y + 1), right), down);
    }
};

inline int64_t ToFixed(float value) {
    return value == value ? static_cast<int64_t>(std::clamp(value, -1e9f, 1e9f) * 65536.f) : 0;
}

// The part of a row where from + i * step stays within (-1, limit).
inline void LimitRow(float from, float step, float limit, int& first, int& end) {
    if (std::abs(step) < 1e-6f) {
        if (from <= -1 || from >= limit)
            end = first;
        return;
    }
    const float a = (-1 - from) / step, b = (limit - from) / step;
    first = std::max(first, static_cast<int>(std::clamp(std::min(a, b), -1e6f, 1e6f)));
    end = std::min(end, static_cast<int>(std::clamp(std::max(a, b), -1e6f, 1e6f)) + 1);
}

// Sizes of turning pictures go in steps, so that one copy serves while they pulse.
inline float StepScale(float scale) {
    return std::exp2(std::round(std::log2(std::max(scale, 1e-3f)) * 2) / 2);
}

// Where a pixel lies in a triangle: its shares of the three corners.
struct Triangle {
    Vec2 corners[3];
    float area;

    Triangle(Vec2 a, Vec2 b, Vec2 c) : corners{a, b, c}, area(Cross(b - a, c - a)) {}
    static float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

    // A pixel on an edge belongs to one of its two triangles alone.
    bool Shares(Vec2 place, float (&shares)[3]) const {
        for (int i = 0; i < 3; ++i) {
            const Vec2 from = corners[(i + 1) % 3], edge = corners[(i + 2) % 3] - from;
            shares[i] = Cross(edge, place - from) / area;
            const Vec2 along = area > 0 ? edge : -edge;
            const bool ownsEdge = along.y < 0 || (along.y == 0 && along.x > 0);
            if (shares[i] < 0 || (shares[i] == 0 && !ownsEdge))
                return false;
        }
        return true;
    }
};

}  // namespace wendlow::pixels
