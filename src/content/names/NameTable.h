#pragma once

#include <span>
#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// The main game's before the game has started.
GameMode GetCurrentGameMode();

// Which sprite or template stands for a key. Every one of them also stands for its own name, so that only the others
// need a row.
class NameTable {
public:
    // How log lines call an entry, and the file.
    NameTable(std::string_view kind, std::string_view file) : m_kind(kind), m_file(file) {}

    // Rows of a key and a name, without a header. Replaces what was there, unless the first row isn't one.
    void Load(std::string_view table, std::span<const std::string> ownNames);
    // Empty when there is none. In a live event, the event's own name comes first.
    std::string_view Find(std::string_view key, bool suppressDebugLog, GameMode gameMode) const;

private:
    std::string_view m_kind;
    std::string_view m_file;
    OrderedMap<std::string, std::string> m_namesByKey;
};

}  // namespace wendlow
