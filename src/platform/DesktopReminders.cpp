#include "platform/DesktopReminders.h"

#include <fcntl.h>
#include <fmt/chrono.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <ranges>

extern char** environ;

namespace wendlow {

namespace {

constexpr const char* UNIT = "idle-wendlow-reminder-";

bool IsInstalled(std::string_view program) {
    const char* path = std::getenv("PATH");
    return path && std::ranges::any_of(std::string_view(path) | std::views::split(':'), [program](auto folder) {
               const std::string_view name(folder.begin(), folder.end());
               return access((std::filesystem::path(name) / program).c_str(), X_OK) == 0;
           });
}

// No shell reads the arguments. What the program says is of no interest.
void RunProgram(std::vector<std::string> arguments) {
    std::vector<char*> pointers;
    for (std::string& argument : arguments)
        pointers.push_back(argument.data());
    pointers.push_back(nullptr);
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    for (const int file : {STDIN_FILENO, STDOUT_FILENO, STDERR_FILENO})
        posix_spawn_file_actions_addopen(&files, file, "/dev/null", O_RDWR, 0);
    pid_t process = 0;
    if (posix_spawnp(&process, pointers[0], &files, nullptr, pointers.data(), environ) == 0)
        waitpid(process, nullptr, 0);
    posix_spawn_file_actions_destroy(&files);
}

// The notification service reads markup, and the service manager variables.
std::string Escape(std::string_view text) {
    std::string escaped;
    for (const char c : text) {
        if (c == '&')
            escaped += "&amp;";
        else if (c == '<')
            escaped += "&lt;";
        else if (c == '$')
            escaped += "$$";
        else
            escaped += c;
    }
    return escaped;
}

}  // namespace

bool DesktopReminders::AreAvailable() {
    const char* session = std::getenv("XDG_RUNTIME_DIR");
    std::error_code ignored;
    return session && std::filesystem::exists(std::filesystem::path(session) / "systemd", ignored) &&
           std::ranges::all_of(std::initializer_list<const char*>{"systemd-run", "systemctl", "notify-send"},
                               IsInstalled);
}

void DesktopReminders::Schedule(const std::deque<LocalNotification>& notifications) {
    for (const LocalNotification& notification : notifications)
        RunProgram({"systemd-run", "--user", "--quiet", "--collect",
                    fmt::format("--unit={}{}", UNIT, notification.fireTime),
                    fmt::format("--on-calendar={:%Y-%m-%d %H:%M:%S} UTC",
                                fmt::gmtime(static_cast<std::time_t>(notification.fireTime))),
                    "notify-send", "--app-name=" + notification.title, "--", notification.title,
                    Escape(notification.message)});
}

void DesktopReminders::CancelAll() {
    const std::string timers = fmt::format("{}*.timer", UNIT);
    RunProgram({"systemctl", "--user", "stop", timers});
}

}  // namespace wendlow
