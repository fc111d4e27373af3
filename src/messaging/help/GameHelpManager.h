#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"

namespace wendlow {

class GameHelpConfig : public Object {
public:
    std::vector<std::string> pages;

    WENDLOW_DESCRIBE(GameHelpConfig, (), (pages))
};

// The handbook. A page is its texts "GameHelpTitle_", "GameHelpHint_" and "GameHelpDesc_" and its picture
// "GameHelpIcon_" with its name.
class GameHelpManager : public BaseManager<GameHelpManager> {
public:
    Routine Initialize();

    int GetMaxPages() const { return static_cast<int>(GetPages().size()); }
    // The page's place, from 0 or from 1; 0 for an unknown page.
    int GetPageIndex(std::string_view pageName, bool isOneBased = false) const;
    // Empty without pages. After the last page comes the first.
    std::string GetFirstPage() const { return GetPage(0); }
    std::string GetPrevPage(std::string_view pageName) const { return GetPage(GetPageIndex(pageName) - 1); }
    std::string GetNextPage(std::string_view pageName) const { return GetPage(GetPageIndex(pageName) + 1); }

private:
    const std::vector<std::string>& GetPages() const;
    std::string GetPage(int index) const;

    const GameHelpConfig* m_config = nullptr;
};

}  // namespace wendlow
