#include "platform/DesktopReminders.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include <fstream>

#include "tests/platform/TemporaryFolder.h"

namespace wendlow {

// Programs that write down how they are called stand in for those of the desktop.
TEST(DesktopReminders, ReachTheDesktopWordForWord) {
    const TemporaryFolder folder;
    std::filesystem::create_directory(folder.path / "systemd");
    const std::string path = getenv("PATH");
    const char* const session = getenv("XDG_RUNTIME_DIR");
    const std::string previousSession = session ? session : "";
    setenv("PATH", (folder.path.string() + ":" + path).c_str(), 1);
    setenv("XDG_RUNTIME_DIR", folder.path.c_str(), 1);
    for (const char* program : {"systemd-run", "systemctl", "notify-send"}) {
        const std::filesystem::path file = folder.path / program;
        std::ofstream(file) << "#!/bin/sh\nfor word in \"$0\" \"$@\"; do echo \"$word\"; done >> "
                            << folder.path.string() << "/calls\n";
        std::filesystem::permissions(file, std::filesystem::perms::owner_all);
    }
    EXPECT_TRUE(DesktopReminders::AreAvailable());
    DesktopReminders::CancelAll();
    DesktopReminders::Schedule({{"Idle Wendlow", "-- $HOME; `rm` \"Tea\" & <b>more</b>", 1'800'000'000}});
    std::filesystem::remove(folder.path / "systemd");
    EXPECT_FALSE(DesktopReminders::AreAvailable());
    setenv("PATH", path.c_str(), 1);
    session ? setenv("XDG_RUNTIME_DIR", previousSession.c_str(), 1) : unsetenv("XDG_RUNTIME_DIR");

    std::ifstream file(folder.path / "calls");
    const std::string calls(std::istreambuf_iterator<char>(file), {});
    EXPECT_TRUE(
        calls.ends_with("--on-calendar=2027-01-15 08:00:00 UTC\nnotify-send\n--app-name=Idle Wendlow\n--\n"
                        "Idle Wendlow\n-- $$HOME; `rm` \"Tea\" &amp; &lt;b>more&lt;/b>\n"))
        << calls;
    EXPECT_NE(calls.find("stop\nidle-wendlow-reminder-*.timer\n"), std::string::npos) << calls;
}

}  // namespace wendlow
