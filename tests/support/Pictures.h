#pragma once

#include <cstdlib>

#include "engine/graphics/Bitmap.h"

namespace wendlow {

// The share of pixels that look different: a pixel counts when no pixel next to its place in the other picture comes
// close, so that edges may fall half a pixel apart.
inline double Difference(const Bitmap& a, const Bitmap& b, int tolerance = 40) {
    if (a.width != b.width || a.height != b.height)
        return 1;
    const auto isClose = [&](uint32_t p, uint32_t q) {
        for (const int shift : {0, 8, 16})
            if (std::abs(static_cast<int>(p >> shift & 255) - static_cast<int>(q >> shift & 255)) > tolerance)
                return false;
        return true;
    };
    size_t different = 0;
    for (int y = 0; y < a.height; ++y)
        for (int x = 0; x < a.width; ++x) {
            bool found = false;
            for (int v = std::max(0, y - 1); v <= std::min(a.height - 1, y + 1) && !found; ++v)
                for (int u = std::max(0, x - 1); u <= std::min(a.width - 1, x + 1) && !found; ++u)
                    found = isClose(a.Row(y)[x], b.Row(v)[u]);
            different += !found;
        }
    return static_cast<double>(different) / static_cast<double>(a.pixels.size());
}

}  // namespace wendlow
