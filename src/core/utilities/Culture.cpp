#include "core/utilities/Culture.h"

namespace wendlow {

namespace {

constexpr std::string_view NO_BREAK_SPACE = "\u00a0";
constexpr std::string_view DOTS = "%d.%m.%Y";
constexpr std::string_view SLASHES = "%d/%m/%Y";
constexpr std::string_view CLOCK = "%H:%M";

struct Entry {
    std::string_view language;
    Culture culture;
};
// Regions that differ stand before their language.
constexpr Entry CULTURES[] = {
    {"de-CH", {"\u2019", '.', DOTS, CLOCK}},
    {"es-MX", {",", '.', SLASHES, CLOCK}},
    {"pt-PT", {NO_BREAK_SPACE, ',', SLASHES, CLOCK}},
    {"cs", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"da", {".", ',', DOTS, CLOCK}},
    {"de", {".", ',', DOTS, CLOCK}},
    {"es", {".", ',', SLASHES, CLOCK}},
    {"fi", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"fr", {NO_BREAK_SPACE, ',', SLASHES, CLOCK}},
    {"id", {".", ',', SLASHES, CLOCK}},
    {"it", {".", ',', SLASHES, CLOCK}},
    {"nb", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"nl", {".", ',', "%d-%m-%Y", CLOCK}},
    {"pl", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"pt", {".", ',', SLASHES, CLOCK}},
    {"ru", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"sv", {NO_BREAK_SPACE, ',', "%Y-%m-%d", CLOCK}},
    {"tr", {".", ',', DOTS, CLOCK}},
    {"uk", {NO_BREAK_SPACE, ',', DOTS, CLOCK}},
    {"vi", {".", ',', SLASHES, CLOCK}},
};

Culture s_current;

}  // namespace

const Culture& Culture::Current() {
    return s_current;
}

void Culture::Select(std::string_view language) {
    s_current = {};
    for (const auto& [known, culture] : CULTURES) {
        if (!language.starts_with(known))
            continue;
        s_current = culture;
        return;
    }
}

}  // namespace wendlow
