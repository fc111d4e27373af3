#pragma once

#include <string_view>

namespace wendlow {

// How the player's language and region write numbers.
struct Culture {
    std::string_view groupSeparator = ",";
    char decimalSeparator = '.';

    static const Culture& Current();
    // The device's language, as "en" or "pt-BR"; English for one that isn't known.
    static void Select(std::string_view language);
};

}  // namespace wendlow
