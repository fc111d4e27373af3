#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// A set of files in a single one, as tools/bundles makes it:
//     "WBUNDLE1", the hash of all that follows (16 bytes), the size of the index (4 bytes, lowest first), the index as
//     JSON [{"name", "size", "packed"}, ...], and the files one after the other, each deflated for itself.
// Hashes are written as 32 hexadecimal digits.
class BundleFile {
public:
    // Checks the whole file, then unpacks it into a new folder. With an expected hash, only the file that has it will
    // do. Empty, or what is wrong; then the folder is gone again. Takes as long as it takes: not for the main loop.
    static std::string Unpack(const std::filesystem::path& file, std::string_view expectedHash,
                              const std::filesystem::path& folder);

    static std::string HashOf(std::string_view text);
    // Of files below a folder: nothing absolute, nothing that leads out of it.
    static bool IsSafeName(std::string_view name);
};

}  // namespace wendlow
