#pragma once

#include <string>

namespace wendlow {

// What the HUD shows: all of it over the board, less while a screen covers the board.
struct GameboardOptions {
    std::string secondaryResourceName;
    std::string secondaryResourceShopCategory;
    bool allowPrestigeButton = false;
    bool showBuyMoreButton = false;
    bool showQuestButtons = false;
    bool showUserEventButtons = false;
    bool highlightHighPriorityNavigationButton = false;
    bool showGameboardPopup = false;
    bool refreshQuestProgressBar = false;
    bool showMapButton = false;
};

}  // namespace wendlow
