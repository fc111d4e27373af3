/*
 * Holds the fixed texts that scopes and statistics are known by, and declares the functions that
 * take a statistic name apart. StatisticManager matches scope names against the first set and
 * builds some statistic names by appending a tier, template or recipe type to a prefix. The names
 * are keys in the player state, so a changed text would start a new count and leave the old one
 * behind.
 */
#pragma once

#include <string>
#include <string_view>

namespace wendlow {

// The scopes of a statistic, as configuration names them.
struct StatisticType {
    static constexpr std::string_view PRESTIGE = "Prestige";
    static constexpr std::string_view CAREER = "Career";
    static constexpr std::string_view DAY = "Day";
    static constexpr std::string_view MONTH = "Month";
    static constexpr std::string_view EVENT_START = "EventStart";
    // The highest event count reached; a reset of the event scope leaves it alone.
    static constexpr std::string_view EVENT_MAX = "EventMax";
    // Not a single field like the others: the value is looked up in the statistic's contexts by a
    // further name.
    static constexpr std::string_view CONTEXT = "Context";
};

// What is counted: mostly a prefix, a subject and sometimes a suffix, as in "Resource_Points_Earned".
struct StatisticName {
    // The subject that GetSubject finds in names such as "InvestmentPurchase_All".
    static constexpr std::string_view ALL_SUBJECT = "All";
    static constexpr std::string_view GAME_TIME = "GameTime";
    static constexpr std::string_view TOTAL_QUESTS_COMPLETED = "TotalQuestsCompleted";
    static constexpr std::string_view TOTAL_PRESTIGE_LEVEL = "TotalPrestigeLevel";
    static constexpr std::string_view RECIPE_TYPE_SUBJECT = "RecipeType";
    static constexpr std::string_view INVESTMENT_PURCHASE_PREFIX = "InvestmentPurchase_";
    // Begins with the prefix above, so GetPrefix has to test this one first.
    static constexpr std::string_view INVESTMENT_PURCHASE_TYPE_PREFIX = "InvestmentPurchase_Type_";
    static constexpr std::string_view INVESTMENT_PURCHASE_ALL = "InvestmentPurchase_All";
    static constexpr std::string_view INVESTMENT_RANK_PREFIX = "InvestmentRank_";
    static constexpr std::string_view INVESTMENT_RANK_TYPE_PREFIX = "InvestmentRank_Type_";
    static constexpr std::string_view INVESTMENT_RANK_ALL = "InvestmentRank_All";
    static constexpr std::string_view INVESTMENT_AUTOMATE_PREFIX = "InvestmentAutomate_";
    static constexpr std::string_view INVESTMENT_AUTOMATE_TYPE_PREFIX = "InvestmentAutomate_Type_";
    static constexpr std::string_view INVESTMENT_AUTOMATE_ALL = "InvestmentAutomate_All";
    static constexpr std::string_view INVESTMENT_COLLECT_PREFIX = "InvestmentCollect_";
    static constexpr std::string_view INVESTMENT_COLLECT_TYPE_PREFIX = "InvestmentCollect_Type_";
    static constexpr std::string_view INVESTMENT_COLLECT_ALL = "InvestmentCollect_All";
    static constexpr std::string_view WORKER_UPGRADE_PREFIX = "WorkerUpgrade_";
    static constexpr std::string_view WORKER_UPGRADE_ALL = "WorkerUpgrade_All";
    static constexpr std::string_view PRESTIGE_PREFIX = "Prestige_";
    static constexpr std::string_view RESOURCE_PREFIX = "Resource_";
    // The underscore belongs to the suffix, so that "Resource_Points_Earned" leaves "Points" and
    // not "Points_".
    static constexpr std::string_view RESOURCE_BOUGHT_SUFFIX = "_Bought";
    static constexpr std::string_view RESOURCE_EARNED_SUFFIX = "_Earned";
    static constexpr std::string_view RESOURCE_SPENT_SUFFIX = "_Spent";
    // Followed by a tier number. GetPrefix knows none of the names from here on, so GetSubject
    // returns them whole.
    static constexpr std::string_view TIMES_ACHIEVED_LEADERBOARD_TIERS_PREFIX = "TimesAchievedLeaderboardTier_";
    static constexpr std::string_view TIMES_COMPLETED_ALL_EVENT_DISTRICTS = "TimesCompletedDistricts_All";
    // Followed by the template name; the event scope holds the highest prestige level reported.
    static constexpr std::string_view TEMPLATE_MAX_COMPLETED_DISTRICTS = "TemplateMaxCompletedDistricts_Template_";
    // The career field holds the position itself, not a count, and is overwritten by each report.
    static constexpr std::string_view LATEST_EVENT_LEADERBOARD_POSITION = "LatestEventLeaderboardPosition";
    static constexpr std::string_view BEST_EVENT_LEADERBOARD_POSITION_ALL = "BestEventLeaderboardPosition_All";
    static constexpr std::string_view BEST_TEMPLATE_LEADERBOARD_POSITION_PREFIX =
        "BestEventLeaderboardPosition_Template_";
    static constexpr std::string_view LATEST_SOFTWALL_LEADERBOARD_POSITION = "LatestSoftWallLeaderboardPosition";
    static constexpr std::string_view BEST_SOFTWALL_LEADERBOARD_POSITION_ALL = "BestSoftWallLeaderboardPosition_All";
    static constexpr std::string_view PLAYED_EVENTS_PREFIX = "PlayedEvents_";
    static constexpr std::string_view PLAYED_EVENTS_ALL = "PlayedEvents_All";
    static constexpr std::string_view TEMPLATE_MAX_TOTAL_GACHA_BOX_PULLS_PREFIX =
        "TemplateMaxTotalGachaBoxPulls_Template_";
    // Followed by "RecipeType_" and the type; the template counterpart below has the template name
    // before that.
    static constexpr std::string_view EVENT_TOTAL_CRAFT_AMOUNT_PREFIX = "EventTotalCraftAmount_";
    static constexpr std::string_view TEMPLATE_MAX_TOTAL_CRAFT_AMOUNT_PREFIX = "TemplateMaxTotalCraftAmount_Template_";
    static constexpr std::string_view TRADE_REQUEST_DONATIONS = "TradeRequestDonations";
    static constexpr std::string_view TRADE_REQUESTS_CREATED = "TradeRequestsCreated";
    static constexpr std::string_view PURCHASED_EVENT_PASSES = "PurchasedEventPasses";

    // Empty when the name has none that is known.
    static std::string_view GetPrefix(std::string_view statisticName, bool includeUnderscore);
    // Looks for a suffix on resource names alone. The underscore in question is the leading one,
    // whereas a prefix has it at the end.
    static std::string_view GetSuffix(std::string_view statisticName, bool includeUnderscore);
    // The name without prefix and suffix. A part of `statisticName`.
    static std::string_view GetSubject(std::string_view statisticName);
};

}  // namespace wendlow
