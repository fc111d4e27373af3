/*
 * Splits a statistic name into a known prefix, a subject and, for resources, a suffix, by
 * comparing it with fixed lists; GetSubject is what the other two leave over.
 */
#include "progression/statistics/StatisticName.h"

namespace wendlow {

namespace {

// Longer names before those that begin them.
constexpr std::string_view PREFIXES[] = {StatisticName::INVESTMENT_PURCHASE_TYPE_PREFIX,
                                         StatisticName::INVESTMENT_PURCHASE_PREFIX,
                                         StatisticName::INVESTMENT_RANK_TYPE_PREFIX,
                                         StatisticName::INVESTMENT_RANK_PREFIX,
                                         StatisticName::INVESTMENT_AUTOMATE_TYPE_PREFIX,
                                         StatisticName::INVESTMENT_AUTOMATE_PREFIX,
                                         StatisticName::INVESTMENT_COLLECT_TYPE_PREFIX,
                                         StatisticName::INVESTMENT_COLLECT_PREFIX,
                                         StatisticName::WORKER_UPGRADE_PREFIX,
                                         StatisticName::PRESTIGE_PREFIX,
                                         StatisticName::RESOURCE_PREFIX};
constexpr std::string_view RESOURCE_SUFFIXES[] = {
    StatisticName::RESOURCE_BOUGHT_SUFFIX, StatisticName::RESOURCE_EARNED_SUFFIX, StatisticName::RESOURCE_SPENT_SUFFIX};

}  // namespace

std::string_view StatisticName::GetPrefix(std::string_view statisticName, bool includeUnderscore) {
    // The first match wins, hence the order of the list: for "InvestmentRank_Type_X" the shorter
    // prefix would leave "Type_X" as the subject instead of "X".
    for (const std::string_view prefix : PREFIXES)
        if (statisticName.starts_with(prefix))
            return prefix.substr(0, prefix.size() - (includeUnderscore ? 0 : 1));
    return {};
}

std::string_view StatisticName::GetSuffix(std::string_view statisticName, bool includeUnderscore) {
    // A suffix counts for resources alone, so "Prestige_X_Earned" has none and its subject is
    // "X_Earned".
    if (!statisticName.starts_with(RESOURCE_PREFIX))
        return {};
    for (const std::string_view suffix : RESOURCE_SUFFIXES)
        if (statisticName.ends_with(suffix))
            return suffix.substr(includeUnderscore ? 0 : 1);
    return {};
}

std::string_view StatisticName::GetSubject(std::string_view statisticName) {
    const size_t prefix = GetPrefix(statisticName, true).size();
    const size_t suffix = GetSuffix(statisticName, true).size();
    // One underscore can belong to both: "Resource_Earned" has 15 characters, but prefix and
    // suffix add up to 9 + 7 = 16. Without the test, 15 - 16 would wrap round in size_t and substr
    // would return "Earned". A name with no known parts, such as "GameTime", comes back whole.
    return prefix + suffix < statisticName.size() ? statisticName.substr(prefix, statisticName.size() - prefix - suffix)
                                                  : std::string_view();
}

}  // namespace wendlow
