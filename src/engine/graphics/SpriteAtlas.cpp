#include "engine/graphics/SpriteAtlas.h"

#include <zstd.h>

#include <filesystem>
#include <fstream>

#include "engine/base/Log.h"
#include "engine/graphics/Bitmap.h"
#include "engine/graphics/PageFormat.h"

namespace wendlow {

namespace {

// A page may bring a picture of this name; DrawStandIn then prefers it to the checkerboard.
constexpr const char* STAND_IN = "MissingSprite";
constexpr float STAND_IN_SIZE = 96;

// Stays open, so that its pictures can be read even after someone deleted the file.
struct Page {
    std::string file;
    std::ifstream stream;
    size_t pixels = 0;  // where they begin
};

// Points into Registry::pages without owning, so sources have to go before their page does.
struct Source {
    Page* page;
    PageEntry entry;
};

struct Record : Sprite {
    std::vector<Source> sources;  // the last one shows
    bool reported = false;

    // Takes over what the last source says.
    void Refresh() {
        missing = sources.empty();
        // A new state may be reported anew, so a sprite that breaks or vanishes later gets its own
        // log line.
        reported = false;
        ++revision;
        if (missing) {
            size = {STAND_IN_SIZE, STAND_IN_SIZE};
            pivot = {0.5f, 0.5f};
            border = {};
            return;
        }
        const PageEntry& entry = sources.back().entry;
        size = {entry.width, entry.height};
        pivot = {entry.pivot[0], entry.pivot[1]};
        border = {entry.border[0], entry.border[1], entry.border[2], entry.border[3]};
    }
};

// Being transparent, together with std::equal_to<>, lets the map be searched by string_view
// without building a string.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};

struct Registry {
    uint32_t generation = 1;
    std::vector<std::unique_ptr<Page>> pages;
    std::unordered_map<std::string, std::unique_ptr<Record>, TextHash, std::equal_to<>> records;

    // Finds the record or creates an empty one. Records are never erased, which keeps handles
    // valid and makes the count plus one a unique id, starting at 1.
    Record& RecordOf(std::string_view name) {
        if (const auto found = records.find(name); found != records.end())
            return *found->second;
        auto record = std::make_unique<Record>();
        record->name = name;
        record->id = static_cast<uint32_t>(records.size() + 1);
        return *records.emplace(std::string(name), std::move(record)).first->second;
    }
};

Registry& TheRegistry() {
    static Registry registry;
    return registry;
}

bool Read(std::ifstream& stream, size_t place, size_t size, std::string& bytes) {
    bytes.resize(size);
    // An earlier read that failed or hit the end leaves flags set that would make this one fail
    // too.
    stream.clear();
    stream.seekg(static_cast<std::streamoff>(place));
    return static_cast<bool>(stream.read(bytes.data(), static_cast<std::streamsize>(size)));
}

// Reads the file in two steps: the head tells where the pixels begin, then everything before that
// place is read as the index. A pixel start of 0 means that the head was refused, with the reason
// in `problem`.
bool OpenPage(Page& page, std::vector<PageEntry>& entries, std::string& problem) {
    std::error_code error;
    const auto size = std::filesystem::file_size(page.file, error);
    page.stream.open(page.file, std::ios::binary);
    std::string bytes;
    if (error || !page.stream || !Read(page.stream, 0, std::min<size_t>(size, PAGE_HEAD), bytes)) {
        problem = "can't be read";
        return false;
    }
    page.pixels = ReadPageHead(bytes, problem);
    if (page.pixels == 0)
        return false;
    // Compared with the file size first, so that a wrong number in the head can't make Read
    // allocate more than the file holds.
    if (page.pixels > size || !Read(page.stream, 0, page.pixels, bytes)) {
        problem = "the index is cut off";
        return false;
    }
    return ReadPageIndex(bytes, size, entries, problem);
}

bool Unpack(const Source& source, Bitmap& bitmap) {
    // Keeps its memory from one picture to the next. Because it is shared, two calls must not run
    // at the same time.
    static std::string packed;
    const PageEntry& entry = source.entry;
    bitmap.Reshape(static_cast<int>(entry.pixelWidth), static_cast<int>(entry.pixelHeight));
    const size_t size = bitmap.pixels.size() * sizeof(uint32_t);
    // ZSTD_decompress reports errors as huge values, so comparing with the expected size catches
    // both errors and pictures that are too short.
    if (!Read(source.page->stream, source.page->pixels + entry.offset, entry.packedSize, packed) ||
        ZSTD_decompress(bitmap.pixels.data(), size, packed.data(), packed.size()) != size)
        return false;
    UnfilterPixels(bitmap.pixels.data(), entry.pixelWidth, entry.pixelHeight);
    return true;
}

// Loud on purpose: nobody overlooks it.
void DrawStandIn(Vec2 size, Bitmap& bitmap) {
    const auto& records = TheRegistry().records;
    const auto drawn = records.find(std::string_view(STAND_IN));
    if (drawn != records.end() && !drawn->second->missing && Unpack(drawn->second->sources.back(), bitmap))
        return;
    // Squares of 16 pixels: a size of 96 by 96 gives six by six of them. Tiny sizes are raised to
    // 8 pixels.
    bitmap.Reshape(std::max(8, static_cast<int>(size.x)), std::max(8, static_cast<int>(size.y)));
    for (int y = 0; y < bitmap.height; ++y)
        for (int x = 0; x < bitmap.width; ++x)
            bitmap.Row(y)[x] = (x / 16 + y / 16) % 2 ? 0xFFFF00C8 : 0xFF2B213A;
}

}  // namespace

void SpriteAtlas::AddFolder(const std::string& folder) {
    std::error_code error;
    std::vector<std::string> files;
    for (const auto& item : std::filesystem::directory_iterator(folder, error))
        if (item.path().extension() == PAGE_ENDING)
            files.push_back(item.path().string());
    if (error)
        Log::Error("No sprites in " + folder + ": " + error.message());
    // Directories are listed in no fixed order, and the order decides which page wins.
    std::sort(files.begin(), files.end());
    for (const std::string& file : files)
        AddPage(file);
}

bool SpriteAtlas::AddPage(const std::string& file) {
    auto page = std::make_unique<Page>();
    page->file = file;
    std::vector<PageEntry> entries;
    std::string problem;
    // The new file is opened before the old page goes, so a broken file leaves the present
    // pictures alone.
    if (!OpenPage(*page, entries, problem)) {
        Log::Error("Sprite page " + file + ": " + problem);
        return false;
    }
    // Adding the same file again replaces its page and moves it to the end, where it wins over the
    // others.
    RemovePage(file);
    Registry& registry = TheRegistry();
    for (PageEntry& entry : entries) {
        Record& record = registry.RecordOf(entry.name);
        // The raw pointer stays right when the unique_ptr moves into the registry below. The name
        // has to be looked up before the entry is moved away.
        record.sources.push_back({page.get(), std::move(entry)});
        record.Refresh();
    }
    registry.pages.push_back(std::move(page));
    ++registry.generation;
    return true;
}

void SpriteAtlas::RemovePage(const std::string& file) {
    Registry& registry = TheRegistry();
    const auto page = std::find_if(registry.pages.begin(), registry.pages.end(),
                                   [&](const auto& candidate) { return candidate->file == file; });
    if (page == registry.pages.end())
        return;
    // Sources go first, as they point to the page. Only records that lost one are refreshed, even
    // if it was hidden by a later page.
    for (auto& [name, record] : registry.records)
        if (std::erase_if(record->sources, [&](const Source& source) { return source.page == page->get(); }))
            record->Refresh();
    registry.pages.erase(page);
    ++registry.generation;
}

const Sprite* SpriteAtlas::Find(std::string_view name) {
    const auto& records = TheRegistry().records;
    const auto found = records.find(name);
    // A record may exist just because Get was asked for the name, so `missing` counts as not
    // found.
    return found != records.end() && !found->second->missing ? found->second.get() : nullptr;
}

const Sprite* SpriteAtlas::Get(std::string_view name) {
    Record& record = TheRegistry().RecordOf(name);
    if (record.missing && !record.reported) {
        record.Refresh();
        record.reported = true;
        Log::Error("There is no sprite named \"" + record.name + "\"");
    }
    return &record;
}

std::vector<std::string> SpriteAtlas::Names() {
    std::vector<std::string> names;
    for (const auto& [name, record] : TheRegistry().records)
        if (!record->missing)
            names.push_back(name);
    std::sort(names.begin(), names.end());
    return names;
}

uint32_t SpriteAtlas::Generation() {
    return TheRegistry().generation;
}

size_t SpriteAtlas::PixelCount(const Sprite& sprite) {
    // The cast holds only for sprites handed out by Find or Get, which are all Records.
    const auto& record = static_cast<const Record&>(sprite);
    if (record.missing)
        return 0;
    const PageEntry& entry = record.sources.back().entry;
    return size_t{entry.pixelWidth} * entry.pixelHeight;
}

void SpriteAtlas::Load(const Sprite& sprite, Bitmap& bitmap) {
    // Constness is dropped just to note the report, which keeps a broken picture from logging on
    // every load.
    auto& record = const_cast<Record&>(static_cast<const Record&>(sprite));
    if (!record.missing && Unpack(record.sources.back(), bitmap))
        return;
    if (!record.missing && !record.reported) {
        record.reported = true;
        Log::Error("The sprite \"" + record.name + "\" is broken in " + record.sources.back().page->file);
    }
    DrawStandIn(record.size, bitmap);
}

}  // namespace wendlow
