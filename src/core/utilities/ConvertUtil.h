#pragma once

#include <cstdint>
#include <string_view>

namespace wendlow {

class ConvertUtil {
public:
    // 0 for a text that is no whole number of 32 bits.
    static int32_t ToInt32(std::string_view text);
    // Rounds halves to the even neighbour. Beyond the range the nearest end of it, with a warning.
    static int32_t ToInt32(double value, bool suppressDebugLog = false);
    // Infinite beyond the range.
    static float ToSingle(double value) { return static_cast<float>(value); }
};

}  // namespace wendlow
