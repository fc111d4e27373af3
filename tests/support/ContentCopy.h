#pragma once

#include <filesystem>

#include "BuildPaths.h"

namespace wendlow {

// The shipped content without its pictures and sounds, for a test that changes some of it.
inline void CopyContent(const std::filesystem::path& folder) {
    const std::filesystem::path shipped = WENDLOW_SOURCE_DIR "/content";
    for (const char* part : {"config", "microevents", "MicroeventsConfig.json", "data", "texts", "backend", "quality"})
        std::filesystem::copy(shipped / part, folder / part, std::filesystem::copy_options::recursive);
}

}  // namespace wendlow
