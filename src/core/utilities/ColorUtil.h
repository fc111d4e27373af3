#pragma once

#include <string>
#include <string_view>

#include "engine/base/Vector.h"

namespace wendlow {

// Colours as six hexadecimal digits, without alpha.
class ColorUtil {
public:
    // Of numbers that the player doesn't reach, on buttons and bars.
    static constexpr Color LACKING{255, 179, 163, 255};

    static std::string ColorToHex(Color color);
    // White for a text that is no colour.
    static Color HexToColor(std::string_view hex);
};

}  // namespace wendlow
