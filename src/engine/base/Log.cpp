#include "engine/base/Log.h"

#include <cstdio>

namespace wendlow {

namespace {
LogKind s_consoleLevel = LogKind::Warning;
bool s_raising = false;
constexpr const char* KIND_NAMES[] = {"log", "warning", "error", "exception"};
}  // namespace

Event<const std::string&, LogKind>& Log::MessageEvent() {
    static Event<const std::string&, LogKind> messageEvent;
    return messageEvent;
}

void Log::SetConsoleLevel(LogKind least) {
    s_consoleLevel = least;
}

void Log::Write(LogKind kind, std::string_view message) {
    if (kind >= s_consoleLevel)
        std::fprintf(stderr, "%s: %.*s\n", KIND_NAMES[static_cast<int>(kind)], static_cast<int>(message.size()),
                     message.data());
    if (s_raising)
        return;
    struct Guard {
        Guard() { s_raising = true; }
        ~Guard() { s_raising = false; }
    } guard;
    MessageEvent().Raise(std::string(message), kind);
}

}  // namespace wendlow
