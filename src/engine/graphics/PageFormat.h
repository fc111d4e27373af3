#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// A page file holds the pictures of one folder: an index, then the packed pixels of each picture (zstd over
// premultiplied 0xAARRGGBB rows, each pixel less its left neighbour). Written by the build, read by SpriteAtlas.
inline constexpr uint32_t PAGE_VERSION = 1;
inline constexpr const char* PAGE_ENDING = ".page";

struct PageEntry {
    std::string name;
    float width = 0, height = 0;    // reference units
    float border[4] = {};           // left, top, right, bottom
    float pivot[2] = {0.5f, 0.5f};  // share of the size, y up
    uint32_t pixelWidth = 0, pixelHeight = 0;
    uint64_t offset = 0;  // from the end of the index
    uint32_t packedSize = 0;
};

std::string WritePageIndex(const std::vector<PageEntry>& entries);
// The length of the index, or 0 with the reason when the bytes aren't a page.
size_t ReadPageIndex(std::string_view bytes, std::vector<PageEntry>& entries, std::string& error);

// Makes flat colours pack better; Unfilter takes it back.
void FilterPixels(uint32_t* pixels, uint32_t width, uint32_t height);
void UnfilterPixels(uint32_t* pixels, uint32_t width, uint32_t height);

}  // namespace wendlow
