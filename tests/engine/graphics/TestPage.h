/*
 * Builds a page file in memory and writes it where a test wants it. Add filters and compresses a
 * picture, appends it to one string of pixels and notes its place in an entry. Bytes puts the
 * index made of these entries in front of the pixels, and Write saves the result and returns its
 * path for SpriteAtlas::AddPage.
 */
#pragma once

#include <zstd.h>

#include <fstream>
#include <string>
#include <vector>

#include "engine/graphics/Bitmap.h"
#include "engine/graphics/PageFormat.h"

namespace wendlow {

// Writes page files with pictures made up by a test.
class TestPage {
public:
    void Add(const std::string& name, const Bitmap& picture, Border border = {}) {
        // A copy, because FilterPixels works in place and the picture belongs to the caller.
        std::vector<uint32_t> pixels = picture.pixels;
        const auto width = static_cast<uint32_t>(picture.width), height = static_cast<uint32_t>(picture.height);
        FilterPixels(pixels.data(), width, height);
        // Room for the worst case, cut down afterwards to what was really used.
        std::string packed(ZSTD_compressBound(pixels.size() * 4), '\0');
        packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size() * 4, 1));
        PageEntry entry;
        entry.name = name;
        entry.width = static_cast<float>(width);
        entry.height = static_cast<float>(height);
        entry.pixelWidth = width;
        entry.pixelHeight = height;
        const float sides[] = {border.left, border.top, border.right, border.bottom};
        std::copy_n(sides, 4, entry.border);
        // Counted from the start of the pixels, not of the file, and taken before the new ones are
        // appended.
        entry.offset = m_pixels.size();
        entry.packedSize = static_cast<uint32_t>(packed.size());
        m_entries.push_back(entry);
        m_pixels += packed;
    }
    std::string Bytes() const { return WritePageIndex(m_entries) + m_pixels; }
    std::string Write(const std::string& file) const {
        // The temporary stream closes at the end of this statement, so the file is complete when
        // its path is returned.
        std::ofstream(file, std::ios::binary) << Bytes();
        return file;
    }

private:
    std::vector<PageEntry> m_entries;
    std::string m_pixels;
};

inline Bitmap Plain(int width, int height, uint32_t color) {
    Bitmap bitmap(width, height);
    std::fill(bitmap.pixels.begin(), bitmap.pixels.end(), color);
    return bitmap;
}

}  // namespace wendlow
