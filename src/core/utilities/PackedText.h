#pragma once

#include <cstddef>
#include <stdexcept>
#include <string>
#include <string_view>

namespace wendlow {

struct PackedTextError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Large texts made small enough to store: raw Deflate, and behind it a checksum of the text, in Base64. Texts from
// before there was a checksum can still be read.
class PackedText {
public:
    // A text that would unpack to more is refused: it can only be meant to fill the memory.
    static constexpr size_t MAX_UNPACKED_BYTES = 8 << 20;

    static std::string Pack(std::string_view text);
    // Throws PackedTextError for anything that Pack can't have made.
    static std::string Unpack(std::string_view packed);
};

}  // namespace wendlow
