#include "engine/graphics/PageFormat.h"

#include <bit>
#include <cstring>

namespace wendlow {

namespace {

constexpr char MAGIC[4] = {'W', 'S', 'P', 'G'};
constexpr uint32_t MAXIMUM_PIXELS = 8192;

template <class T>
void Append(std::string& bytes, const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
}

// Reads past the end as failure, never as memory.
class Reader {
public:
    explicit Reader(std::string_view bytes) : m_bytes(bytes) {}
    template <class T>
    T Read() {
        T value{};
        if (const auto part = ReadText(sizeof value); part.size() == sizeof value)
            std::memcpy(&value, part.data(), sizeof value);
        return value;
    }
    std::string_view ReadText(size_t length) {
        if (m_bytes.size() - m_position < length) {
            m_failed = true;
            return {};
        }
        m_position += length;
        return m_bytes.substr(m_position - length, length);
    }
    size_t Position() const { return m_position; }
    bool Failed() const { return m_failed; }

private:
    std::string_view m_bytes;
    size_t m_position = 0;
    bool m_failed = false;
};

// A pixel's channels, which add up without carries between them.
using Channels = uint8_t __attribute__((vector_size(4)));

}  // namespace

std::string WritePageIndex(const std::vector<PageEntry>& entries) {
    std::string index;
    Append(index, static_cast<uint32_t>(entries.size()));
    for (const PageEntry& entry : entries) {
        Append(index, static_cast<uint16_t>(entry.name.size()));
        index += entry.name;
        Append(index, entry.width);
        Append(index, entry.height);
        Append(index, entry.border);
        Append(index, entry.pivot);
        Append(index, entry.pixelWidth);
        Append(index, entry.pixelHeight);
        Append(index, entry.offset);
        Append(index, entry.packedSize);
    }
    std::string head(MAGIC, sizeof MAGIC);
    Append(head, PAGE_VERSION);
    Append(head, static_cast<uint32_t>(PAGE_HEAD + index.size()));
    return head + index;
}

size_t ReadPageHead(std::string_view head, std::string& error) {
    Reader reader(head);
    if (reader.ReadText(sizeof MAGIC) != std::string_view(MAGIC, sizeof MAGIC)) {
        error = "not a sprite page";
        return 0;
    }
    if (reader.Read<uint32_t>() != PAGE_VERSION) {
        error = "a sprite page of another version";
        return 0;
    }
    const auto length = reader.Read<uint32_t>();
    if (length < PAGE_HEAD) {
        error = "the index is cut off";
        return 0;
    }
    return length;
}

bool ReadPageIndex(std::string_view index, size_t fileSize, std::vector<PageEntry>& entries, std::string& error) {
    Reader reader(index);
    reader.ReadText(PAGE_HEAD);
    const auto count = reader.Read<uint32_t>();
    for (uint32_t i = 0; i < count && !reader.Failed(); ++i) {
        PageEntry entry;
        entry.name = reader.ReadText(reader.Read<uint16_t>());
        entry.width = reader.Read<float>();
        entry.height = reader.Read<float>();
        for (float& side : entry.border)
            side = reader.Read<float>();
        for (float& place : entry.pivot)
            place = reader.Read<float>();
        entry.pixelWidth = reader.Read<uint32_t>();
        entry.pixelHeight = reader.Read<uint32_t>();
        entry.offset = reader.Read<uint64_t>();
        entry.packedSize = reader.Read<uint32_t>();
        const auto isFine = [](uint32_t pixels) { return pixels > 0 && pixels <= MAXIMUM_PIXELS; };
        if (!reader.Failed() &&
            (!isFine(entry.pixelWidth) || !isFine(entry.pixelHeight) || !(entry.width > 0) || !(entry.height > 0))) {
            error = "a sprite of impossible size: " + entry.name;
            return false;
        }
        entries.push_back(std::move(entry));
    }
    if (reader.Failed() || index.size() > fileSize) {
        error = "the index is cut off";
        return false;
    }
    const size_t pixels = fileSize - index.size();
    for (const PageEntry& entry : entries)
        if (entry.offset > pixels || entry.packedSize > pixels - entry.offset) {
            error = "cut off in the picture " + entry.name;
            return false;
        }
    return true;
}

void FilterPixels(uint32_t* pixels, uint32_t width, uint32_t height) {
    for (uint32_t y = 0; y < height; ++y, pixels += width)
        for (uint32_t x = width; x-- > 1;)
            pixels[x] =
                std::bit_cast<uint32_t>(std::bit_cast<Channels>(pixels[x]) - std::bit_cast<Channels>(pixels[x - 1]));
}

void UnfilterPixels(uint32_t* pixels, uint32_t width, uint32_t height) {
    for (uint32_t y = 0; y < height; ++y, pixels += width) {
        Channels sum{};
        for (uint32_t x = 0; x < width; ++x)
            pixels[x] = std::bit_cast<uint32_t>(sum += std::bit_cast<Channels>(pixels[x]));
    }
}

}  // namespace wendlow
