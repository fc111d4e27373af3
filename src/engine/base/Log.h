#pragma once

#include <string>
#include <string_view>

#include "engine/base/Event.h"

namespace wendlow {

enum class LogKind { Log, Warning, Error, Exception };

// Every message of the program passes here: to standard error, and to whoever listens.
class Log {
public:
    static void Info(std::string_view message) { Write(LogKind::Log, message); }
    static void Warning(std::string_view message) { Write(LogKind::Warning, message); }
    static void Error(std::string_view message) { Write(LogKind::Error, message); }
    static void Exception(std::string_view message) { Write(LogKind::Exception, message); }
    static void Write(LogKind kind, std::string_view message);

    // Text and kind, raised in the call that logs. A listener that logs is not called again for its own message.
    static Event<const std::string&, LogKind>& MessageEvent();
    // The least kind that reaches standard error; listeners hear everything.
    static void SetConsoleLevel(LogKind least);
};

}  // namespace wendlow
