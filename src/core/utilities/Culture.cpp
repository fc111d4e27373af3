#include "core/utilities/Culture.h"

namespace wendlow {

namespace {

constexpr std::string_view NO_BREAK_SPACE = "\u00a0";

struct Entry {
    std::string_view language;
    Culture culture;
};
// Regions that differ stand before their language.
constexpr Entry CULTURES[] = {
    {"de-CH", {"\u2019", '.'}},
    {"es-MX", {",", '.'}},
    {"pt-PT", {NO_BREAK_SPACE, ','}},
    {"cs", {NO_BREAK_SPACE, ','}},
    {"da", {".", ','}},
    {"de", {".", ','}},
    {"es", {".", ','}},
    {"fi", {NO_BREAK_SPACE, ','}},
    {"fr", {NO_BREAK_SPACE, ','}},
    {"id", {".", ','}},
    {"it", {".", ','}},
    {"nb", {NO_BREAK_SPACE, ','}},
    {"nl", {".", ','}},
    {"pl", {NO_BREAK_SPACE, ','}},
    {"pt", {".", ','}},
    {"ru", {NO_BREAK_SPACE, ','}},
    {"sv", {NO_BREAK_SPACE, ','}},
    {"tr", {".", ','}},
    {"uk", {NO_BREAK_SPACE, ','}},
    {"vi", {".", ','}},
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
