#pragma once

#include <fstream>

#include "BuildPaths.h"
#include "core/utilities/Culture.h"
#include "platform/Platform.h"
#include "tests/platform/TemporaryFolder.h"
#include "tests/support/SceneFixture.h"

namespace wendlow {

struct PlatformForTest {
    // The content that ships with the game, unless the test has its own.
    explicit PlatformForTest(bool ownContent)
        : platform({folder.path, ownContent ? folder.path / "content" : WENDLOW_SOURCE_DIR "/content", true}) {
        Culture::Select("en");
    }

    TemporaryFolder folder;
    Platform platform;
};

// A scene on a device of its own, which outlives it.
class PlatformFixture : protected PlatformForTest, public SceneFixture {
protected:
    explicit PlatformFixture(bool ownContent = false) : PlatformForTest(ownContent) {}

    // `name` below the test's own content, with its extension.
    void WriteContent(const std::string& name, std::string_view text) {
        const std::filesystem::path file = platform.contentFolder / name;
        std::filesystem::create_directories(file.parent_path());
        std::ofstream(file, std::ios::binary) << text;
    }
};

}  // namespace wendlow
