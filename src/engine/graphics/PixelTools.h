#pragma once

#include <cmath>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/Blend.h"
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
    static constexpr int LONGEST = 16384;  // what runs along a list is higher than any screen
    const Vec2 a = matrix.Apply({rect.x, rect.y}), b = matrix.Apply({rect.Right(), rect.Top()});
    const int left = Round(std::min(a.x, b.x)), top = Round(std::min(a.y, b.y));
    const auto size = [](float length) { return std::clamp(Round(std::abs(length)), 1, LONGEST); };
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
#ifdef __SSE2__
    // The same for two pairs of neighbours at once; first downwards, which rounds a little differently.
    static uint32_t MixFour(const uint32_t* upper, const uint32_t* lower, uint32_t right, uint32_t down) {
        const __m128i zero = _mm_setzero_si128();
        const auto load = [&](const uint32_t* two) {
            return _mm_unpacklo_epi8(_mm_loadl_epi64(reinterpret_cast<const __m128i*>(two)), zero);
        };
        const auto scale = [](__m128i pixels, uint32_t share) {
            return _mm_mullo_epi16(pixels, _mm_set1_epi16(static_cast<int16_t>(share)));
        };
        const __m128i pair = _mm_srli_epi16(_mm_add_epi16(scale(load(upper), 256 - down), scale(load(lower), down)), 8);
        const __m128i sum = _mm_add_epi16(scale(pair, 256 - right), scale(_mm_srli_si128(pair, 8), right));
        return static_cast<uint32_t>(_mm_cvtsi128_si32(_mm_packus_epi16(_mm_srli_epi16(sum, 8), zero)));
    }
#endif
    // In 1/65536 of a pixel, from the centre of the first one.
    uint32_t operator()(int64_t u, int64_t v) const {
        const int x = static_cast<int>(u >> 16), y = static_cast<int>(v >> 16);
        const uint32_t right = u >> 8 & 255, down = v >> 8 & 255;
        if (x >= 0 && y >= 0 && x + 1 < bitmap.width && y + 1 < bitmap.height) {
            const uint32_t* upper = bitmap.Row(y) + x;
            const uint32_t* lower = upper + bitmap.width;
#ifdef __SSE2__
            return MixFour(upper, lower, right, down);
#endif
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

struct Triangle {
    Vec2 corners[3];
    float area;

    Triangle(Vec2 a, Vec2 b, Vec2 c) : corners{a, b, c}, area(Cross(b - a, c - a)) {}
    static float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }

    // A pixel on an edge belongs to one of its two triangles alone.
    bool Contains(int x, int y) const {
        const Vec2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
        for (int i = 0; i < 3; ++i) {
            const Vec2 from = corners[i], edge = (corners[(i + 1) % 3] - from) * (area > 0 ? 1.f : -1.f);
            const float side = Cross(edge, place - from);
            const bool ownsEdge = edge.y < 0 || (edge.y == 0 && edge.x > 0);
            if (side < 0 || (side == 0 && !ownsEdge))
                return false;
        }
        return true;
    }

    // Leaves of a row's pixels those that belong to it.
    void LimitRow(int y, int& first, int& end) const {
        const float middle = static_cast<float>(y) + 0.5f;
        float left = 1e6f, right = -1e6f;
        for (int i = 0; i < 3; ++i) {
            const Vec2 from = corners[i], to = corners[(i + 1) % 3];
            if ((from.y <= middle) == (to.y <= middle))
                continue;
            const float x = from.x + (to.x - from.x) * (middle - from.y) / (to.y - from.y);
            left = std::min(left, x);
            right = std::max(right, x);
        }
        first = std::max(first, Whole(left) - 2);
        end = std::min(end, Whole(right) + 2);
        while (first < end && !Contains(first, y))
            ++first;
        while (first < end && !Contains(end - 1, y))
            --end;
    }
};

using blend::Float4;

// What changes evenly over a triangle, by its values at the corners: a colour, a place in a picture.
struct Slope {
    Vec2 corner;
    Float4 start, right, down;

    Slope(const Triangle& triangle, Float4 a, Float4 b, Float4 c) : corner(triangle.corners[0]), start(a) {
        const Vec2 ab = triangle.corners[1] - corner, ac = triangle.corners[2] - corner;
        right = ((b - a) * ac.y - (c - a) * ab.y) / triangle.area;
        down = ((c - a) * ab.x - (b - a) * ac.x) / triangle.area;
    }
    Float4 At(int x, int y) const {
        return start + right * (static_cast<float>(x) + 0.5f - corner.x) +
               down * (static_cast<float>(y) + 0.5f - corner.y);
    }
};

inline Float4 Clamp(Float4 value, float low, float high) {
    value = value < low ? Float4{low, low, low, low} : value;
    return value > high ? Float4{high, high, high, high} : value;
}

}  // namespace wendlow::pixels
