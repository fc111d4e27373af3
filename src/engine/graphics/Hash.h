#pragma once

#include <bit>
#include <concepts>
#include <cstdint>
#include <type_traits>

#include "engine/base/Vector.h"

namespace wendlow {

// Tells pictures of two frames apart. Not for anything that is stored.
class Hasher {
public:
    Hasher() = default;
    explicit Hasher(uint64_t seed) : m_value(seed) {}

    Hasher& Add(uint64_t value) {
        m_value = (m_value ^ value) * 0x9E3779B97F4A7C15ull;
        m_value ^= m_value >> 32;
        return *this;
    }
    Hasher& Add(float a, float b) {
        return Add(uint64_t{std::bit_cast<uint32_t>(a)} << 32 | std::bit_cast<uint32_t>(b));
    }
    Hasher& Add(Vec2 v) { return Add(v.x, v.y); }
    Hasher& Add(const Rect& r) { return Add(r.x, r.y).Add(r.width, r.height); }
    Hasher& Add(Color c) { return Add(std::bit_cast<uint32_t>(c)); }
    Hasher& Add(const Matrix& m) { return Add(m.a, m.b).Add(m.c, m.d).Add(m.tx, m.ty); }
    uint64_t Value() const { return m_value; }

private:
    uint64_t m_value = 0x243F6A8885A308D3ull;
};

}  // namespace wendlow
