#pragma once

#include <string>
#include <string_view>

namespace wendlow {

// A typeface. Lives as long as the program.
class Font {
public:
    // Where the font files are; set once at start.
    static void SetFolder(const std::string& folder);
    // By file name without its ending. Null when it can't be loaded.
    static const Font* Load(std::string_view name);
    // The house font.
    static const Font* Default();

    // Fonts that are asked, in order, for characters that a text's own font lacks.
    static bool AddFallback(std::string_view name);
    static bool HasFallback(std::string_view name);
    static void ClearFallbacks();
};

}  // namespace wendlow
