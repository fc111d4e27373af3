/*
 * Maps keys to the names of sprites or templates. Load takes the rows of the table first and adds
 * the own names after them, and Find tries a live event's key before the plain one.
 */
#include "content/names/NameTable.h"

#include <fmt/format.h>

#include "content/assets/TableReader.h"
#include "core/startup/GameManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "events/UserEventManager.h"

namespace wendlow {

GameMode GetCurrentGameMode() {
    return GameManager::exists() ? GameManager::instance().gameMode : GameMode::Default;
}

void NameTable::Load(std::string_view table, std::span<const std::string> ownNames) {
    TableReader reader(table);
    std::vector<std::string> row;
    if (!reader.ReadRow(row) || row.size() != 2)
        return;
    m_namesByKey.clear();
    // The first row is already read and holds data, hence the check at the end of the loop. Of
    // duplicate keys the first one stays.
    do {
        if (row.size() != 2)
            Log::Warning(fmt::format("reading {} config, incorrect row size: {}", m_kind, row.size()));
        else if (!m_namesByKey.try_emplace(row[0], row[1]).second)
            Log::Warning(fmt::format("Duplicate key in {} file: {} - ignoring", m_file, row[0]));
    } while (reader.ReadRow(row));
    // Added last, so that a row can redirect an existing name: with the row "A", "B", A leads to B
    // even if there is an A.
    for (const std::string& name : ownNames)
        m_namesByKey.try_emplace(name, name);
}

std::string_view NameTable::Find(std::string_view key, bool suppressDebugLog, GameMode gameMode) const {
    // Before a table is loaded, look-ups fail without a log line.
    if (m_namesByKey.empty())
        return {};
    const std::string* name = nullptr;
    if (gameMode == GameMode::UserEvent)
        name = m_namesByKey.Find(UserEventManager::instance().TryAppendEligibleEventTemplateName(std::string(key)));
    if (!name)
        name = m_namesByKey.Find(key);
    if ((!name || name->empty()) && !suppressDebugLog)
        Log::Warning(fmt::format("{} {} {}", StringUtil::FirstLetterToUpper(m_kind),
                                 name ? "value is empty for" : "key not found", key));
    // The view points into the table and ends with the next Load.
    return name ? std::string_view(*name) : std::string_view();
}

}  // namespace wendlow
