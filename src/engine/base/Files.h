#pragma once

#include <filesystem>
#include <optional>
#include <string>

namespace wendlow {

// All that a file holds; nothing where it can't be read.
std::optional<std::string> ReadFileBytes(const std::filesystem::path& file);

}  // namespace wendlow
