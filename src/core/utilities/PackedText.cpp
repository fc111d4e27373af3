/*
 * Packs a text in three steps, Deflate, checksum and Base64, and unpacks it by undoing them in
 * reverse. Inflate takes whatever input is left behind the end of the Deflate stream for the
 * checksum, so nothing else may follow there. Bad characters, a wrong length, a broken stream and
 * a wrong checksum end in PackedTextError. An empty text packs to one that isn't empty, while
 * unpacking an empty text throws.
 */
#include "core/utilities/PackedText.h"

#include <zlib.h>

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>

namespace wendlow {

namespace {

constexpr std::string_view DIGITS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
constexpr uint8_t NO_DIGIT = 64;

// The reverse of DIGITS, filled at compile time. Real digits have values up to 63, so 64 can mark
// the other bytes.
constexpr std::array<uint8_t, 256> DIGIT_VALUES = [] {
    std::array<uint8_t, 256> values{};
    values.fill(NO_DIGIT);
    for (size_t i = 0; i < DIGITS.size(); ++i)
        values[static_cast<uint8_t>(DIGITS[i])] = static_cast<uint8_t>(i);
    return values;
}();

std::string EncodeBase64(std::string_view bytes) {
    std::string text;
    text.reserve((bytes.size() + 2) / 3 * 4);
    for (size_t i = 0; i < bytes.size(); i += 3) {
        const size_t count = std::min<size_t>(3, bytes.size() - i);
        uint32_t bits = 0;
        // Missing bytes count as zero bits. The single byte 0x4D becomes 0x4D0000, which gives the
        // digits T and Q, and two '=' fill up the group.
        for (size_t k = 0; k < 3; ++k)
            bits = bits << 8 | (k < count ? static_cast<uint8_t>(bytes[i + k]) : 0);
        for (size_t k = 0; k < 4; ++k)
            text += k <= count ? DIGITS[bits >> (18 - 6 * k) & 63] : '=';
    }
    return text;
}

std::string DecodeBase64(std::string_view text) {
    if (text.size() % 4 != 0)
        throw PackedTextError("the packed text is cut off");
    // Up to two '=' at the very end are padding; anywhere else the character has no digit value
    // and is refused below.
    const size_t padding = text.ends_with("==") ? 2 : text.ends_with('=') ? 1 : 0;
    text.remove_suffix(padding);
    std::string bytes;
    bytes.reserve(text.size() * 3 / 4);
    uint32_t bits = 0;
    int count = 0;
    for (const char c : text) {
        const uint8_t value = DIGIT_VALUES[static_cast<uint8_t>(c)];
        if (value == NO_DIGIT)
            throw PackedTextError("the packed text holds a character that doesn't belong there");
        // Bits already written move up and are cut off by the cast to char. TQ brings 12 bits: the
        // upper 8 give 0x4D, and the last 4 are dropped.
        bits = bits << 6 | value;
        count += 6;
        if (count >= 8) {
            count -= 8;
            bytes += static_cast<char>(bits >> count);
        }
    }
    return bytes;
}

Bytef* Bytes(std::string_view text) {
    return reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
}

constexpr int RAW_DEFLATE = -MAX_WBITS;

std::string Deflate(std::string_view text) {
    z_stream stream{};
    deflateInit2(&stream, Z_BEST_SPEED, Z_DEFLATED, RAW_DEFLATE, 9, Z_DEFAULT_STRATEGY);
    // deflateBound needs the initialized stream, and room for its bound lets a single call with
    // Z_FINISH complete the work.
    std::string bytes(deflateBound(&stream, text.size()), '\0');
    stream.next_in = Bytes(text);
    stream.avail_in = static_cast<uInt>(text.size());
    stream.next_out = Bytes(bytes);
    stream.avail_out = static_cast<uInt>(bytes.size());
    deflate(&stream, Z_FINISH);
    bytes.resize(stream.total_out);
    deflateEnd(&stream);
    return bytes;
}

// Four bytes, the lowest first.
std::string GetChecksum(std::string_view text) {
    const uLong sum = crc32(0, Bytes(text), static_cast<uInt>(text.size()));
    std::string bytes;
    for (int shift = 0; shift < 32; shift += 8)
        bytes += static_cast<char>(sum >> shift);
    return bytes;
}

std::string Inflate(std::string_view bytes) {
    z_stream stream{};
    inflateInit2(&stream, RAW_DEFLATE);
    // Ends the stream on every way out, the throws included.
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&stream, &inflateEnd);
    stream.next_in = Bytes(bytes);
    stream.avail_in = static_cast<uInt>(bytes.size());

    std::string text;
    int result = Z_OK;
    // Input that stops too early lets inflate make no more progress; it then no longer returns
    // Z_OK, and the loop ends.
    while (result == Z_OK) {
        if (text.size() >= PackedText::MAX_UNPACKED_BYTES)
            throw PackedTextError("the packed text is too large");
        const size_t done = text.size();
        text.resize(std::clamp(2 * done, 4 * bytes.size() + 64, PackedText::MAX_UNPACKED_BYTES));
        // Resizing may move the text, so the output pointer is set anew in each round.
        stream.next_out = Bytes(text) + done;
        stream.avail_out = static_cast<uInt>(text.size() - done);
        result = inflate(&stream, Z_NO_FLUSH);
        text.resize(stream.total_out);
    }
    const std::string_view checksum = bytes.substr(bytes.size() - stream.avail_in);
    if (result != Z_STREAM_END || (!checksum.empty() && checksum != GetChecksum(text)))
        throw PackedTextError("the packed text is damaged");
    return text;
}

}  // namespace

std::string PackedText::Pack(std::string_view text) {
    return EncodeBase64(Deflate(text) + GetChecksum(text));
}

std::string PackedText::Unpack(std::string_view packed) {
    return Inflate(DecodeBase64(packed));
}

}  // namespace wendlow
