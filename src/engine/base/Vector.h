#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace wendlow {

struct Vec2 {
    float x = 0;
    float y = 0;

    friend constexpr Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, Vec2 b) { return {a.x * b.x, a.y * b.y}; }
    friend constexpr Vec2 operator*(Vec2 a, float b) { return {a.x * b, a.y * b}; }
    friend constexpr Vec2 operator/(Vec2 a, float b) { return {a.x / b, a.y / b}; }
    constexpr Vec2& operator+=(Vec2 b) { return *this = *this + b; }
    constexpr Vec2& operator-=(Vec2 b) { return *this = *this - b; }
    constexpr Vec2 operator-() const { return {-x, -y}; }
    constexpr bool operator==(const Vec2&) const = default;
    float Length() const { return std::hypot(x, y); }
};

constexpr Vec2 Lerp(Vec2 a, Vec2 b, float t) {
    return a + (b - a) * t;
}

// Lower left corner and size; y grows upwards everywhere in the game.
struct Rect {
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;

    constexpr float Right() const { return x + width; }
    constexpr float Top() const { return y + height; }
    constexpr Vec2 Position() const { return {x, y}; }
    constexpr Vec2 Size() const { return {width, height}; }
    constexpr Vec2 Center() const { return {x + width / 2, y + height / 2}; }
    constexpr bool Contains(Vec2 p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Top(); }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }
    constexpr bool Overlaps(const Rect& o) const {
        return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top();
    }
    constexpr Rect Intersection(const Rect& o) const {
        const float left = std::max(x, o.x), bottom = std::max(y, o.y);
        return {left, bottom, std::max(0.f, std::min(Right(), o.Right()) - left),
                std::max(0.f, std::min(Top(), o.Top()) - bottom)};
    }
    constexpr bool operator==(const Rect&) const = default;
};

// Four 8-bit channels, not premultiplied.
struct Color {
    uint8_t r = 255;
    uint8_t g = 255;
    uint8_t b = 255;
    uint8_t a = 255;

    constexpr bool operator==(const Color&) const = default;
    constexpr Color WithAlpha(float alpha) const {
        return {r, g, b, static_cast<uint8_t>(std::clamp(alpha, 0.f, 1.f) * 255.f + 0.5f)};
    }
    static constexpr Color White() { return {}; }
    static constexpr Color Clear() { return {255, 255, 255, 0}; }
};

constexpr Color operator*(Color a, Color b) {
    const auto scale = [](int p, int q) { return static_cast<uint8_t>((p * q + 127) / 255); };
    return {scale(a.r, b.r), scale(a.g, b.g), scale(a.b, b.b), scale(a.a, b.a)};
}
constexpr Color Lerp(Color a, Color b, float t) {
    const auto mix = [t](int p, int q) {
        return static_cast<uint8_t>(static_cast<float>(p) + static_cast<float>(q - p) * t + 0.5f);
    };
    return {mix(a.r, b.r), mix(a.g, b.g), mix(a.b, b.b), mix(a.a, b.a)};
}

// Maps (x, y) to (a x + c y + tx, b x + d y + ty).
struct Matrix {
    float a = 1, b = 0, c = 0, d = 1, tx = 0, ty = 0;

    constexpr Vec2 Apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    constexpr bool IsAxisAligned() const { return b == 0 && c == 0; }
    constexpr bool operator==(const Matrix&) const = default;
    // First `inner`, then `outer`.
    friend constexpr Matrix operator*(const Matrix& outer, const Matrix& inner) {
        return {outer.a * inner.a + outer.c * inner.b,
                outer.b * inner.a + outer.d * inner.b,
                outer.a * inner.c + outer.c * inner.d,
                outer.b * inner.c + outer.d * inner.d,
                outer.a * inner.tx + outer.c * inner.ty + outer.tx,
                outer.b * inner.tx + outer.d * inner.ty + outer.ty};
    }
    // The identity when this can't be inverted (a scale of zero).
    Matrix Inverse() const {
        const float det = a * d - b * c;
        if (det == 0)
            return {};
        return {d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det};
    }
};

}  // namespace wendlow
