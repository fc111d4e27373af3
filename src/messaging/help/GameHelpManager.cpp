/*
 * Loads the list of handbook pages from the config and answers questions of order: a page's place
 * and the page at a place.
 */
#include "messaging/help/GameHelpManager.h"

#include <algorithm>

#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(GameHelpManager)
WENDLOW_REGISTER(GameHelpConfig)

Routine GameHelpManager::Initialize() {
    if (!BeginInitialize())
        return {};
    m_config = ConfigManager::instance().GetConfig<GameHelpConfig>("config");
    if (!m_config)
        Log::Error("unable to load config.");
    return {};
}

const std::vector<std::string>& GameHelpManager::GetPages() const {
    // Static, because a reference to it is returned when there is no config.
    static const std::vector<std::string> s_none;
    return m_config ? m_config->pages : s_none;
}

int GameHelpManager::GetPageIndex(std::string_view pageName, bool isOneBased) const {
    const std::vector<std::string>& pages = GetPages();
    const auto found = std::ranges::find(pages, pageName);
    // The flag adds 0 or 1: the third page is 2, or 3 when counted from 1.
    return found == pages.end() ? 0 : static_cast<int>(found - pages.begin()) + isOneBased;
}

std::string GameHelpManager::GetPage(int index) const {
    const int count = GetMaxPages();
    // Wraps one step past either end: with 5 pages, -1 gives 4 and 5 gives 0. An index below
    // -count would not wrap.
    return count == 0 ? std::string() : GetPages()[static_cast<size_t>((index + count) % count)];
}

}  // namespace wendlow
