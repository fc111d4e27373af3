#pragma once

#include <cstdint>
#include <string>

#include "engine/base/Vector.h"

namespace wendlow {

// Widths that a nine-slice keeps unstretched, in reference units.
struct Border {
    float left = 0;
    float top = 0;
    float right = 0;
    float bottom = 0;

    constexpr bool operator==(const Border&) const = default;
    constexpr bool IsEmpty() const { return left == 0 && top == 0 && right == 0 && bottom == 0; }
};

// One picture. Lives as long as the program, so that views keep the pointer: when a content bundle brings a newer
// picture of this name, or leaves again, the fields change in place.
struct Sprite {
    std::string name;
    Vec2 size;               // reference units
    Vec2 pivot{0.5f, 0.5f};  // share of the size, from the lower left corner
    Border border;
    bool missing = true;    // drawn as the stand-in
    uint32_t revision = 0;  // grows whenever the picture changes
    uint32_t id = 0;        // small and unique, for tables of the renderers
};

}  // namespace wendlow
