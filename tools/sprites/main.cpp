// Draws the pictures of content/sprites and packs them into page files, one for each folder.
//
//   pack-sprites SOURCE CACHE TARGET [SCALE]
//
// Only pictures that changed since the last call are drawn; the others come from CACHE.
#include <librsvg/rsvg.h>
#include <zstd.h>

#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <string>
#include <thread>
#include <vector>

#include "engine/graphics/PageFormat.h"

namespace fs = std::filesystem;
using namespace wendlow;

namespace {

constexpr int COMPRESSION_LEVEL = 9;

struct Picture {
    fs::path source;
    std::string page;
    std::string text;
    fs::path cached;  // the packed pixels
    PageEntry entry;
    std::string error;
};

std::string ReadFile(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

bool WriteFile(const fs::path& path, const std::string& bytes) {
    const fs::path part = path.string() + ".part";
    {
        std::ofstream file(part, std::ios::binary);
        if (!file.write(bytes.data(), static_cast<std::streamsize>(bytes.size())))
            return false;
    }
    std::error_code error;
    fs::rename(part, path, error);
    return !error;
}

uint64_t Hash(std::string_view bytes, uint64_t hash = 14695981039346656037ull) {
    for (const unsigned char byte : bytes)
        hash = (hash ^ byte) * 1099511628211ull;
    return hash;
}

std::vector<float> Numbers(const char* text) {
    std::istringstream stream(text);
    std::vector<float> numbers;
    for (float number; stream >> number;)
        numbers.push_back(number);
    return numbers;
}

void ReadAttributes(Picture& picture, float scale) {
    pugi::xml_document document;
    const auto result = document.load_buffer(picture.text.data(), picture.text.size());
    if (!result) {
        picture.error = std::string(result.description()) + " at byte " + std::to_string(result.offset);
        return;
    }
    const auto root = document.child("svg");
    PageEntry& entry = picture.entry;
    entry.width = root.attribute("width").as_float();
    entry.height = root.attribute("height").as_float();
    if (!(entry.width > 0 && entry.height > 0 && entry.width <= 8192 && entry.height <= 8192)) {
        picture.error = "its <svg> needs a width and a height of 1 to 8192";
        return;
    }
    entry.pixelWidth = static_cast<uint32_t>(std::max(1.f, std::round(entry.width * scale)));
    entry.pixelHeight = static_cast<uint32_t>(std::max(1.f, std::round(entry.height * scale)));
    if (const auto border = root.attribute("data-border")) {
        const auto sides = Numbers(border.value());
        if (sides.size() == 4)
            std::copy(sides.begin(), sides.end(), entry.border);
        else
            picture.error = "data-border needs four numbers: left top right bottom";
    }
    if (const auto pivot = root.attribute("data-pivot")) {
        const auto place = Numbers(pivot.value());
        if (place.size() == 2)
            std::copy(place.begin(), place.end(), entry.pivot);
        else
            picture.error = "data-pivot needs two numbers: x y";
    }
}

// The renderer's pixels are premultiplied as ours are. Empty when it can't draw the picture.
std::vector<uint32_t> DrawPixels(const Picture& picture) {
    const auto width = static_cast<int>(picture.entry.pixelWidth), height = static_cast<int>(picture.entry.pixelHeight);
    std::vector<uint32_t> pixels(static_cast<size_t>(width) * static_cast<size_t>(height));
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> drawing(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(picture.text.data()), picture.text.size(), nullptr),
        &g_object_unref);
    if (!drawing)
        return {};
    cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                                   CAIRO_FORMAT_ARGB32, width, height, width * 4);
    cairo_t* canvas = cairo_create(surface);
    cairo_scale(canvas, width / picture.entry.width, height / picture.entry.height);
    const RsvgRectangle place{0, 0, picture.entry.width, picture.entry.height};
    const bool isDrawn = rsvg_handle_render_document(drawing.get(), canvas, &place, nullptr) &&
                         cairo_status(canvas) == CAIRO_STATUS_SUCCESS;
    cairo_destroy(canvas);
    cairo_surface_destroy(surface);
    return isDrawn ? pixels : std::vector<uint32_t>();
}

void Draw(Picture& picture) {
    std::vector<uint32_t> pixels = DrawPixels(picture);
    if (pixels.empty()) {
        picture.error = "it can't be drawn";
        return;
    }
    FilterPixels(pixels.data(), picture.entry.pixelWidth, picture.entry.pixelHeight);
    std::string packed(ZSTD_compressBound(pixels.size() * 4), '\0');
    packed.resize(ZSTD_compress(packed.data(), packed.size(), pixels.data(), pixels.size() * 4, COMPRESSION_LEVEL));
    if (!WriteFile(picture.cached, packed))
        picture.error = "can't write " + picture.cached.string();
}

std::vector<Picture> FindPictures(const fs::path& source, const fs::path& cache, float scale) {
    std::vector<Picture> pictures;
    for (const auto& item : fs::recursive_directory_iterator(source)) {
        if (!item.is_regular_file() || item.path().extension() != ".svg")
            continue;
        Picture picture;
        picture.source = item.path();
        const fs::path inside = fs::relative(item.path(), source);
        picture.page = inside.has_parent_path() ? inside.begin()->string() : "sprites";
        picture.text = ReadFile(item.path());
        picture.entry.name = item.path().stem().string();
        char name[32];
        const uint64_t hash = Hash(picture.text, Hash(std::to_string(scale) + "/" + std::to_string(PAGE_VERSION)));
        std::snprintf(name, sizeof name, "%016llx", static_cast<unsigned long long>(hash));
        picture.cached = cache / name;
        ReadAttributes(picture, scale);
        pictures.push_back(std::move(picture));
    }
    std::sort(pictures.begin(), pictures.end(), [](const auto& a, const auto& b) { return a.source < b.source; });
    return pictures;
}

void DrawMissing(std::vector<Picture>& pictures) {
    std::vector<Picture*> missing;
    std::set<fs::path> seen;
    for (Picture& picture : pictures)
        if (picture.error.empty() && !fs::exists(picture.cached) && seen.insert(picture.cached).second)
            missing.push_back(&picture);
    std::atomic<size_t> next = 0;
    std::vector<std::jthread> threads;
    for (size_t i = 0; i < std::min<size_t>(missing.size(), std::max(1u, std::thread::hardware_concurrency())); ++i)
        threads.emplace_back([&] {
            for (size_t index; (index = next++) < missing.size();)
                Draw(*missing[index]);
        });
    threads.clear();
    if (!missing.empty())
        std::printf("Drew %zu of %zu sprites\n", missing.size(), pictures.size());
}

bool WritePages(const std::vector<Picture>& pictures, const fs::path& target) {
    std::map<std::string, std::vector<const Picture*>> pages;
    std::map<std::string, fs::path> names;
    for (const Picture& picture : pictures) {
        if (!picture.error.empty()) {
            std::fprintf(stderr, "%s: warning: %s\n", picture.source.c_str(), picture.error.c_str());
            continue;
        }
        const auto [other, isNew] = names.emplace(picture.entry.name, picture.source);
        if (isNew)
            pages[picture.page].push_back(&picture);
        else
            std::fprintf(stderr, "%s: warning: %s has the same name and is used\n", picture.source.c_str(),
                         other->second.c_str());
    }
    for (const auto& file : fs::directory_iterator(target))
        if (!pages.count(file.path().stem().string()))
            fs::remove(file.path());
    for (const auto& [name, members] : pages) {
        std::vector<PageEntry> entries;
        std::string pixels;
        for (const Picture* picture : members) {
            const std::string packed = ReadFile(picture->cached);
            entries.push_back(picture->entry);
            entries.back().offset = pixels.size();
            entries.back().packedSize = static_cast<uint32_t>(packed.size());
            pixels += packed;
        }
        const std::string page = WritePageIndex(entries) + pixels;
        const fs::path file = target / (name + PAGE_ENDING);
        if (ReadFile(file) != page && !WriteFile(file, page)) {
            std::fprintf(stderr, "%s: error: can't be written\n", file.c_str());
            return false;
        }
    }
    return true;
}

void RemoveUnused(const std::vector<Picture>& pictures, const fs::path& cache) {
    std::set<fs::path> used;
    for (const Picture& picture : pictures)
        used.insert(picture.cached);
    for (const auto& file : fs::directory_iterator(cache))
        if (!used.count(file.path()))
            fs::remove(file.path());
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 4) {
        std::fprintf(stderr, "usage: pack-sprites SOURCE CACHE TARGET [SCALE]\n");
        return 2;
    }
    try {
        const fs::path source = arguments[1], cache = arguments[2], target = arguments[3];
        const float scale = count > 4 ? std::stof(arguments[4]) : 1;
        fs::create_directories(cache);
        fs::create_directories(target);
        auto pictures = FindPictures(source, cache, scale);
        DrawMissing(pictures);
        if (!WritePages(pictures, target))
            return 1;
        RemoveUnused(pictures, cache);
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "pack-sprites: error: %s\n", problem.what());
        return 1;
    }
}
