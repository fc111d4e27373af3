#include "engine/base/Files.h"

#include <fstream>

namespace wendlow {

std::optional<std::string> ReadFileBytes(const std::filesystem::path& file) {
    std::error_code error;
    const auto size = std::filesystem::file_size(file, error);  // fails for a folder
    std::ifstream stream(file, std::ios::binary);
    if (error || !stream)
        return std::nullopt;
    std::string bytes(size, '\0');
    stream.read(bytes.data(), static_cast<std::streamsize>(size));
    bytes.resize(static_cast<size_t>(stream.gcount()));
    return bytes;
}

}  // namespace wendlow
