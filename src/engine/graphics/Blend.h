#pragma once

#include <cstdint>

#include "engine/base/Vector.h"

#ifdef __SSE2__
#include <emmintrin.h>
#endif

// Arithmetic on rows of premultiplied 0xAARRGGBB pixels. Both ways of computing round alike.
namespace wendlow::blend {

// A pixel's channels side by side, for what needs more than whole numbers.
using Float4 = float __attribute__((vector_size(16)));
using Int4 = int32_t __attribute__((vector_size(16)));
using Byte4 = uint8_t __attribute__((vector_size(4)));

#ifdef __SSE2__  // the compiler would convert channel by channel
inline Float4 Unpack(uint32_t pixel) {
    const __m128i zero = _mm_setzero_si128();
    const __m128i channels = _mm_unpacklo_epi8(_mm_cvtsi32_si128(static_cast<int32_t>(pixel)), zero);
    return _mm_cvtepi32_ps(_mm_unpacklo_epi16(channels, zero));
}
inline uint32_t Pack(Float4 color) {
    const __m128i channels = _mm_cvttps_epi32(color + 0.5f);
    const __m128i narrow = _mm_packs_epi32(channels, channels);
    return static_cast<uint32_t>(_mm_cvtsi128_si32(_mm_packus_epi16(narrow, narrow)));
}
#else
inline Float4 Unpack(uint32_t pixel) {
    return __builtin_convertvector(__builtin_bit_cast(Byte4, pixel), Float4);
}
inline uint32_t Pack(Float4 color) {
    return __builtin_bit_cast(uint32_t, __builtin_convertvector(__builtin_convertvector(color + 0.5f, Int4), Byte4));
}
#endif

// A pixel with every channel multiplied by scale / 255.
constexpr uint32_t Scale(uint32_t pixel, uint32_t scale) {
    uint32_t even = (pixel & 0x00FF00FF) * scale + 0x00800080;
    uint32_t odd = (pixel >> 8 & 0x00FF00FF) * scale + 0x00800080;
    even = (even + (even >> 8 & 0x00FF00FF)) >> 8 & 0x00FF00FF;
    odd = (odd + (odd >> 8 & 0x00FF00FF)) & 0xFF00FF00;
    return even | odd;
}

// Channel by channel, each pair as shares of 255.
constexpr uint32_t Multiply(uint32_t a, uint32_t b) {
    const auto channel = [&](int shift) {
        const uint32_t t = (a >> shift & 255) * (b >> shift & 255) + 128;
        return (t + (t >> 8)) >> 8 << shift;
    };
    return channel(24) | channel(16) | channel(8) | channel(0);
}

// Light added to light can exceed what a channel holds.
constexpr uint32_t Add(uint32_t a, uint32_t b) {
    const uint32_t even = (a & 0x00FF00FF) + (b & 0x00FF00FF), odd = (a >> 8 & 0x00FF00FF) + (b >> 8 & 0x00FF00FF);
    const auto limit = [](uint32_t sum) { return (sum | ((sum >> 8 & 0x00010001) * 255)) & 0x00FF00FF; };
    return limit(even) | limit(odd) << 8;
}

constexpr uint32_t Over(uint32_t below, uint32_t above) {
    return Add(above, Scale(below, 255 - (above >> 24)));
}

// What a sprite's pixels are multiplied by to show a colour: premultiplied too. Adds light without any alpha.
constexpr uint32_t Factor(Color color, uint32_t alpha, bool additive) {
    const uint32_t opacity = (color.a * alpha + 127) / 255;
    const uint32_t factor = Scale(
        0xFF000000u | static_cast<uint32_t>(color.r) << 16 | static_cast<uint32_t>(color.g) << 8 | color.b, opacity);
    return additive ? factor & 0x00FFFFFF : factor;
}

#ifdef __SSE2__
inline __m128i Product(__m128i a, __m128i b) {
    const __m128i t = _mm_add_epi16(_mm_mullo_epi16(a, b), _mm_set1_epi16(128));
    return _mm_srli_epi16(_mm_add_epi16(t, _mm_srli_epi16(t, 8)), 8);
}
inline __m128i AlphaOfEach(__m128i twoPixels) {
    return _mm_shufflehi_epi16(_mm_shufflelo_epi16(twoPixels, 0xFF), 0xFF);
}
inline __m128i Over(__m128i below, __m128i above) {
    const __m128i zero = _mm_setzero_si128(), full = _mm_set1_epi16(255);
    const __m128i lowScale = _mm_sub_epi16(full, AlphaOfEach(_mm_unpacklo_epi8(above, zero)));
    const __m128i highScale = _mm_sub_epi16(full, AlphaOfEach(_mm_unpackhi_epi8(above, zero)));
    const __m128i low = Product(_mm_unpacklo_epi8(below, zero), lowScale);
    const __m128i high = Product(_mm_unpackhi_epi8(below, zero), highScale);
    return _mm_adds_epu8(above, _mm_packus_epi16(low, high));
}
inline __m128i Load(const uint32_t* pixels) {
    return _mm_loadu_si128(reinterpret_cast<const __m128i*>(pixels));
}
inline void Store(uint32_t* pixels, __m128i value) {
    _mm_storeu_si128(reinterpret_cast<__m128i*>(pixels), value);
}
#endif

inline void OverRow(uint32_t* below, const uint32_t* above, int count) {
    int i = 0;
#ifdef __SSE2__
    for (; i + 4 <= count; i += 4)
        Store(below + i, Over(Load(below + i), Load(above + i)));
#endif
    for (; i < count; ++i)
        below[i] = Over(below[i], above[i]);
}

inline void MultiplyRow(uint32_t* target, const uint32_t* source, int count, uint32_t factor) {
    int i = 0;
#ifdef __SSE2__
    const __m128i zero = _mm_setzero_si128();
    const __m128i factors = _mm_unpacklo_epi8(_mm_set1_epi32(static_cast<int>(factor)), zero);
    for (; i + 4 <= count; i += 4) {
        const __m128i pixels = Load(source + i);
        Store(target + i, _mm_packus_epi16(Product(_mm_unpacklo_epi8(pixels, zero), factors),
                                           Product(_mm_unpackhi_epi8(pixels, zero), factors)));
    }
#endif
    for (; i < count; ++i)
        target[i] = Multiply(source[i], factor);
}

#ifdef __SSE2__
// Four shares of 255, each for all channels of its pixel.
inline __m128i SpreadShares(int four) {
    __m128i shares = _mm_cvtsi32_si128(four);
    shares = _mm_unpacklo_epi8(shares, shares);
    return _mm_unpacklo_epi16(shares, shares);
}
#endif

// Pixels through a stencil of shares of 255.
inline void OverStencilRow(uint32_t* below, const uint32_t* above, const uint8_t* stencil, int count) {
    int i = 0;
#ifdef __SSE2__
    const __m128i zero = _mm_setzero_si128();
    for (; i + 4 <= count; i += 4) {
        int four;
        __builtin_memcpy(&four, stencil + i, 4);
        if (four == 0)
            continue;
        const __m128i shares = SpreadShares(four), pixels = Load(above + i);
        const __m128i low = Product(_mm_unpacklo_epi8(shares, zero), _mm_unpacklo_epi8(pixels, zero));
        const __m128i high = Product(_mm_unpackhi_epi8(shares, zero), _mm_unpackhi_epi8(pixels, zero));
        Store(below + i, Over(Load(below + i), _mm_packus_epi16(low, high)));
    }
#endif
    for (; i < count; ++i)
        if (stencil[i])
            below[i] = Over(below[i], Scale(above[i], stencil[i]));
}

// Leaves of a stencil what the opacity of `shape` lets through.
inline void CutStencil(uint8_t* stencil, const uint32_t* shape, int count) {
    int i = 0;
#ifdef __SSE2__
    for (; i + 4 <= count; i += 4) {
        int four;
        __builtin_memcpy(&four, stencil + i, 4);
        const __m128i shares = _mm_srli_epi32(SpreadShares(four), 24);
        const __m128i product = Product(shares, _mm_srli_epi32(Load(shape + i), 24));
        const __m128i bytes = _mm_packus_epi16(_mm_packs_epi32(product, product), product);
        four = _mm_cvtsi128_si32(bytes);
        __builtin_memcpy(stencil + i, &four, 4);
    }
#endif
    for (; i < count; ++i)
        stencil[i] = static_cast<uint8_t>(Scale(shape[i] & 0xFF000000, stencil[i]) >> 24);
}

// One colour through a stencil of shares of 255.
inline void StencilRow(uint32_t* below, const uint8_t* stencil, int count, uint32_t color) {
    int i = 0;
#ifdef __SSE2__
    const __m128i zero = _mm_setzero_si128();
    const __m128i colors = _mm_unpacklo_epi8(_mm_set1_epi32(static_cast<int>(color)), zero);
    for (; i + 4 <= count; i += 4) {
        int four;
        __builtin_memcpy(&four, stencil + i, 4);
        if (four == 0)
            continue;
        const __m128i shares = SpreadShares(four);
        const __m128i low = Product(_mm_unpacklo_epi8(shares, zero), colors);
        const __m128i high = Product(_mm_unpackhi_epi8(shares, zero), colors);
        Store(below + i, Over(Load(below + i), _mm_packus_epi16(low, high)));
    }
#endif
    for (; i < count; ++i)
        if (stencil[i])
            below[i] = Over(below[i], Scale(color, stencil[i]));
}

}  // namespace wendlow::blend
