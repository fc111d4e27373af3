#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// A page file holds the pictures of one folder: an index, then the packed pixels of each picture (zstd over
// premultiplied 0xAARRGGBB rows, each pixel less its left neighbour). Written by the build, read by SpriteAtlas.
inline constexpr uint32_t PAGE_VERSION = 2;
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
// How long the index is, told by the first PAGE_HEAD bytes of a file; 0 with the reason when it isn't a page.
inline constexpr size_t PAGE_HEAD = 12;
size_t ReadPageHead(std::string_view head, std::string& error);
// False with the reason when the index is broken or points past the end of the file.
bool ReadPageIndex(std::string_view index, size_t fileSize, std::vector<PageEntry>& entries, std::string& error);

// Makes flat colours pack better; Unfilter takes it back.
void FilterPixels(uint32_t* pixels, uint32_t width, uint32_t height);
void UnfilterPixels(uint32_t* pixels, uint32_t width, uint32_t height);

}  // namespace wendlow
