#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace wendlow {

// Colours as six hexadecimal digits, without alpha.
class ColorUtil {
public:
    static constexpr Color LACKING{255, 0, 0, 255};  // of numbers that the player doesn't reach
    static constexpr Color GAINED{0, 255, 0, 255};   // of what is added or multiplied

    static std::string ColorToHex(Color color);
    // White for a text that is no colour.
    static Color HexToColor(std::string_view hex);
};

}  // namespace wendlow
