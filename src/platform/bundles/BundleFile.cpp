/*
 * Unpacks a bundle: a mark, a hash, the length of an index, the index as JSON, and then one zlib
 * stream for each file in the order of the index. The hash over all that follows the head is
 * checked first, then every name and the room on the disk, and only then are files written.
 * Whatever goes wrong inside is thrown, and Unpack turns it into a text; an empty text means
 * success.
 */
#include "platform/bundles/BundleFile.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <zlib.h>

#include <fstream>
#include <nlohmann/json.hpp>

namespace wendlow {

namespace {

namespace fs = std::filesystem;

constexpr std::string_view MAGIC = "WBUNDLE1";
constexpr size_t HASH_SIZE = 16;
constexpr size_t HEAD_SIZE = MAGIC.size() + HASH_SIZE;
// 16 MiB. The length is read from the file, and this bounds what is allocated for it.
constexpr uint32_t LARGEST_INDEX = 16 << 20;
constexpr size_t BLOCK = 64 << 10;

struct Problem : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// The first half of a SHA-256.
class Digest {
public:
    Digest() { EVP_DigestInit_ex(m_context.get(), EVP_sha256(), nullptr); }
    void Add(std::string_view bytes) { EVP_DigestUpdate(m_context.get(), bytes.data(), bytes.size()); }
    std::string Finish() {
        unsigned char bytes[EVP_MAX_MD_SIZE];
        EVP_DigestFinal_ex(m_context.get(), bytes, nullptr);
        // SHA-256 makes 32 bytes; the first 16 are kept, as 32 lowercase hex digits. An expected
        // hash must have the same form.
        return ToHex({reinterpret_cast<const char*>(bytes), HASH_SIZE});
    }
    static std::string ToHex(std::string_view bytes) {
        std::string text;
        for (const char byte : bytes)
            text += fmt::format("{:02x}", static_cast<unsigned char>(byte));
        return text;
    }

private:
    std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> m_context{EVP_MD_CTX_new(), &EVP_MD_CTX_free};
};

// Gives exactly `size` bytes or throws.
std::string Read(std::ifstream& stream, size_t size) {
    std::string bytes(size, '\0');
    if (!stream.read(bytes.data(), static_cast<std::streamsize>(size)))
        throw Problem("it is cut off");
    return bytes;
}

// Everything is read once before anything is believed.
void CheckHash(std::ifstream& stream, std::string_view expectedHash) {
    const std::string head = Read(stream, HEAD_SIZE);
    if (!head.starts_with(MAGIC))
        throw Problem("it is no bundle");
    const std::string hash = Digest::ToHex(std::string_view(head).substr(MAGIC.size()));
    Digest digest;
    std::string block(BLOCK, '\0');
    // The last block is usually short: the read fails, but what it got still counts. 100000 bytes
    // come as 65536 and 34464.
    while (stream.read(block.data(), BLOCK) || stream.gcount() > 0)
        digest.Add({block.data(), static_cast<size_t>(stream.gcount())});
    if (digest.Finish() != hash || (!expectedHash.empty() && hash != expectedHash))
        throw Problem("its hash is wrong");
    // Reading to the end left the stream failed, and it wouldn't seek without this. The index
    // length comes right after the head.
    stream.clear();
    stream.seekg(HEAD_SIZE);
}

// The length is stored lowest byte first: 2c 01 00 00 is 300.
nlohmann::json ReadIndex(std::ifstream& stream) {
    const std::string bytes = Read(stream, 4);
    uint32_t size = 0;
    for (size_t i = 0; i < 4; ++i)
        size |= static_cast<uint32_t>(static_cast<unsigned char>(bytes[i])) << (8 * i);
    if (size > LARGEST_INDEX)
        throw Problem("its index is too large");
    return nlohmann::json::parse(Read(stream, size));
}

// Expects the stream to stand at the start of this file's data. Even an empty file needs a
// complete zlib stream: with `packed` at 0 the loop is skipped and the file counts as damaged.
void Inflate(std::ifstream& from, size_t packed, size_t size, const fs::path& to) {
    fs::create_directories(to.parent_path());
    std::ofstream file(to, std::ios::binary);
    z_stream state{};
    inflateInit(&state);
    const std::unique_ptr<z_stream, decltype(&inflateEnd)> end(&state, &inflateEnd);
    std::string out(BLOCK, '\0');
    int result = Z_OK;
    while (result == Z_OK && packed > 0) {
        std::string in = Read(from, std::min(packed, BLOCK));
        packed -= in.size();
        state.next_in = reinterpret_cast<Bytef*>(in.data());
        state.avail_in = static_cast<uInt>(in.size());
        // A full output block may mean that more is waiting, so the same input is asked again
        // until a block isn't filled.
        do {
            state.next_out = reinterpret_cast<Bytef*>(out.data());
            state.avail_out = BLOCK;
            result = inflate(&state, Z_NO_FLUSH);
            const size_t made = BLOCK - state.avail_out;
            // Checked before the write, so no file grows beyond the size in the index, on which
            // the check for room relies.
            if (state.total_out > size || (result != Z_OK && result != Z_STREAM_END && result != Z_BUF_ERROR))
                throw Problem(to.filename().string() + " is damaged");
            file.write(out.data(), static_cast<std::streamsize>(made));
        } while (state.avail_out == 0);
        // Only says that zlib could do nothing more without further input, as when the output
        // ended exactly with a block.
        if (result == Z_BUF_ERROR)
            result = Z_OK;
    }
    if (result != Z_STREAM_END || state.total_out != size)
        throw Problem(to.filename().string() + " is damaged");
    // Also catches a file that couldn't be opened and any earlier write that failed, as the stream
    // stays failed.
    if (!file.flush())
        throw Problem("there is no room for it");
}

void UnpackInto(const fs::path& file, std::string_view expectedHash, const fs::path& folder) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream)
        throw Problem("it can't be read");
    CheckHash(stream, expectedHash);
    const nlohmann::json index = ReadIndex(stream);
    // Wider than the sizes it adds up: two files of 3000000000 bytes would overflow 32 bits.
    uint64_t needed = 0;
    for (const auto& entry : index) {
        if (!BundleFile::IsSafeName(entry.at("name").get<std::string>()))
            throw Problem("it holds the name \"" + entry.at("name").get<std::string>() + '"');
        needed += entry.at("size").get<uint32_t>();
    }
    // Created first because the free space is asked of an existing folder.
    fs::create_directories(folder);
    if (fs::space(folder).available < needed)
        throw Problem("there is no room for it");
    for (const auto& entry : index)
        Inflate(stream, entry.at("packed").get<uint32_t>(), entry.at("size").get<uint32_t>(),
                folder / entry.at("name").get<std::string>());
}

}  // namespace

// On failure `folder` is removed with all that it holds, even what was there before, so it must be
// one that is used for nothing else.
std::string BundleFile::Unpack(const fs::path& file, std::string_view expectedHash, const fs::path& folder) {
    try {
        UnpackInto(file, expectedHash, folder);
        return {};
    } catch (const std::exception& problem) {
        std::error_code ignored;
        fs::remove_all(folder, ignored);
        return problem.what();
    }
}

std::string BundleFile::HashOf(std::string_view text) {
    Digest digest;
    digest.Add(text);
    return digest.Finish();
}

// "ui/shop.png" passes; "../shop.png" and "ui/" don't, the latter for its empty last part. A
// backslash separates folders only on some platforms, so elsewhere the check by parts would miss
// it.
bool BundleFile::IsSafeName(std::string_view name) {
    const fs::path path(name);
    if (name.empty() || path.is_absolute() || name.find('\\') != std::string_view::npos ||
        name.find('\0') != std::string_view::npos)
        return false;
    return std::none_of(path.begin(), path.end(),
                        [](const fs::path& part) { return part == ".." || part == "." || part.empty(); });
}

}  // namespace wendlow
