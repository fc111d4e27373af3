#include "engine/audio/AudioLibrary.h"

#include <fmt/format.h>

#include <filesystem>
#include <map>
#include <memory>

#include "engine/audio/AudioClip.h"
#include "engine/base/Log.h"

namespace wendlow {

namespace {

struct Library {
    std::map<std::string, AudioClip*, std::less<>> byName;
    std::vector<std::unique_ptr<AudioClip>> clips;  // also those that a later folder has replaced: they may still play
};

Library& GetLibrary() {
    static Library library;
    return library;
}

}  // namespace

void AudioLibrary::AddFolder(const std::string& folder) {
    Library& library = GetLibrary();
    std::error_code error;
    for (std::filesystem::recursive_directory_iterator file(folder, error), end; !error && file != end;
         file.increment(error)) {
        if (file->path().extension() != ".ogg")
            continue;
        std::string name = file->path().stem().string();
        library.clips.push_back(std::make_unique<AudioClip>(name, file->path().string()));
        library.byName[std::move(name)] = library.clips.back().get();
    }
    if (error)
        Log::Error(fmt::format("Sounds of {}: {}.", folder, error.message()));
}

AudioClip* AudioLibrary::Find(std::string_view name) {
    const auto found = GetLibrary().byName.find(name);
    return found == GetLibrary().byName.end() ? nullptr : found->second;
}

}  // namespace wendlow
