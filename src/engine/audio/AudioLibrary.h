#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

class AudioClip;

// All sound files by name. Clips stay for as long as the program runs.
class AudioLibrary {
public:
    // Adds every OGG file of a folder and of those below it, known by its name without the ending. Files are read when
    // they are first needed. A later folder wins over an earlier one.
    static void AddFolder(const std::string& folder);

    static AudioClip* Find(std::string_view name);  // or null
};

}  // namespace wendlow
