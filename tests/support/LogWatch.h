#pragma once

#include <string>
#include <vector>

#include "engine/base/Log.h"

namespace wendlow {

// Keeps the warnings and errors logged during its life.
class LogWatch {
public:
    std::vector<std::string> messages;

    // The messages since the last call, one a line.
    std::string Take() {
        std::string text;
        for (const std::string& message : messages)
            text += (text.empty() ? "" : "\n") + message;
        messages.clear();
        return text;
    }

private:
    Connection m_connection = Log::MessageEvent().Subscribe([this](const std::string& message, LogKind kind) {
        if (kind >= LogKind::Warning)
            messages.push_back(message);
    });
};

}  // namespace wendlow
