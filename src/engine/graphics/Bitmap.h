#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/graphics/Sprite.h"

namespace wendlow {

// Rows from the top, pixels premultiplied 0xAARRGGBB.
struct Bitmap {
    int width = 0;
    int height = 0;
    std::vector<uint32_t> pixels;

    Bitmap() = default;
    Bitmap(int w, int h) { Reshape(w, h); }
    // Keeps the memory where it suffices; the pixels are anything then.
    void Reshape(int w, int h) {
        width = w;
        height = h;
        const size_t size = static_cast<size_t>(w) * static_cast<size_t>(h);
        if (pixels.capacity() < size)
            pixels = {};
        pixels.resize(size);
    }
    uint32_t* Row(int y) { return pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width); }
    const uint32_t* Row(int y) const { return pixels.data() + static_cast<size_t>(y) * static_cast<size_t>(width); }
    bool IsEmpty() const { return pixels.empty(); }
};

constexpr uint32_t Premultiply(uint32_t straight) {
    const uint32_t alpha = straight >> 24;
    const auto channel = [&](int shift) { return ((straight >> shift & 255) * alpha + 127) / 255 << shift; };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

constexpr uint32_t Unpremultiply(uint32_t pixel) {
    const uint32_t alpha = pixel >> 24;
    const auto channel = [&](int shift) {
        const uint32_t straight = ((pixel >> shift & 255) * 255 + alpha / 2) / (alpha ? alpha : 1);
        return (straight < 255 ? straight : 255) << shift;
    };
    return alpha << 24 | channel(16) | channel(8) | channel(0);
}

// Stretches a picture to a new size; what lies inside the borders of `source` keeps the size given by `target` (both in
// pixels of their picture). No borders: everything stretches evenly.
struct ResizeOptions {
    Border source;
    Border target;
    bool flipX = false;
    bool flipY = false;
};
Bitmap Resize(const Bitmap& bitmap, int width, int height, const ResizeOptions& options = {});
void MakeGray(Bitmap& bitmap);

bool SavePng(const Bitmap& bitmap, const std::string& file);

}  // namespace wendlow
