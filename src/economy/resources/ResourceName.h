#pragma once

#include <string_view>

namespace wendlow {

struct ResourceName {
    static constexpr std::string_view POINTS = "Points";
    static constexpr std::string_view PREMIUM = "Premium";
    static constexpr std::string_view EVENT = "Event";
    static constexpr std::string_view WORKERS = "Workers";
    static constexpr std::string_view WORKER_CARD = "WorkerCard";
    static constexpr std::string_view LEADERBOARD_TOKEN = "LeaderboardToken";
    static constexpr std::string_view CRAFTING_TOKEN = "CraftingToken";
    static constexpr std::string_view UPGRADE_TOKEN = "UpgradeToken";
    static constexpr std::string_view LOOT_BOX_TOKEN = "LootBoxToken";
    static constexpr std::string_view WORKER_CARD_PREFIX = "WorkerCard_";
};

struct ResourceTag {
    static constexpr std::string_view TRACK_BOUGHT = "TrackBought";    // bought amounts count apart from earned ones
    static constexpr std::string_view TRACK_SPEND = "TrackSpend";      // spending is counted
    static constexpr std::string_view EVENT = "Event";                 // texts and sprites differ in each live event
    static constexpr std::string_view ICONIZED_NAME = "IconizedName";  // written as an icon in place of the name
    static constexpr std::string_view SERVER_TRACKED = "ServerTracked";
    static constexpr std::string_view OFFLINE_AD_BONUS = "OfflineAdBonus";
    static constexpr std::string_view EVENT_CRAFT_TOKEN = "EventCraftToken";
};

}  // namespace wendlow
