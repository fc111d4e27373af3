#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/graphics/Sprite.h"

namespace wendlow {

struct Bitmap;

// All pictures by name. They come from page files, each holding a set of pictures; a later page wins over an earlier
// one. Adding a page reads its index alone: a picture is unpacked when it is first drawn.
class SpriteAtlas {
public:
    // Adds every page file of a folder, in the order of their names.
    static void AddFolder(const std::string& folder);
    // False, with a log line, when the file is missing or broken.
    static bool AddPage(const std::string& file);
    // Sprites of this page show the picture of an earlier page again, or the stand-in. No handle becomes invalid.
    static void RemovePage(const std::string& file);

    // Null when no page has it.
    static const Sprite* Find(std::string_view name);
    // Never null: logs a missing name once, and answers a sprite that shows the stand-in until a page brings it.
    static const Sprite* Get(std::string_view name);
    static std::vector<std::string> Names();
    // Grows whenever a page comes or goes.
    static uint32_t Generation();

    // Unpacks the picture at the scale in which it was packed, into the memory of `bitmap`. For the renderers.
    static void Load(const Sprite& sprite, Bitmap& bitmap);
    static size_t PixelCount(const Sprite& sprite);
};

}  // namespace wendlow
