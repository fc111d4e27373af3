#pragma once

#include <string_view>

namespace wendlow {

// Sends the player from anywhere to one of the main screens and keeps the navigation bar in step.
class DeepLinkHelper {
public:
    static void LoadScreenByName(std::string_view screenName);
    static void LoadMoreScreen();
    // To any screen that the player has left for a moment; links from outside know but a few.
    static void ReturnToScreen(std::string_view screenName);
    static void LoadWorldMapScreen();
    // Nothing happens while `CanLinkToShop` says no. An empty category leaves the shop where it opens, an empty
    // origin is what the player looks at.
    static void LoadShopScreen(std::string_view categoryName = {}, std::string_view origin = {},
                               std::string_view subNavElement = {});
    // The same at any time, and without a record.
    static void OpenShopScreen(std::string_view categoryName);
    static void LoadWorkerScreen();
    // Not before the first tutorials are done. With a category: whether that stall is open, too.
    static bool CanLinkToShop(std::string_view categoryName = {});
};

}  // namespace wendlow
