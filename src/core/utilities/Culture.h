#pragma once

#include <string_view>

namespace wendlow {

// How the player's language and region write numbers, dates and times.
struct Culture {
    std::string_view groupSeparator = ",";
    char decimalSeparator = '.';
    std::string_view shortDate = "%m/%d/%Y";
    std::string_view shortTime = "%I:%M %p";

    static const Culture& Current();
    // The device's language, as "en" or "pt-BR"; English for one that isn't known.
    static void Select(std::string_view language);
};

}  // namespace wendlow
