// What StatisticManager records of live events, leaderboards and purchases.

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "collection/CosmeticManager.h"
#include "collection/CraftingConfig.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "collection/GachaBoxModel.h"
#include "core/startup/GameManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "progression/statistics/IObjective.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/statistics/StatisticName.h"

namespace wendlow {

void StatisticManager::UpdatePlayerTierStatistics(int achievedTier) {
    // Reaching a tier counts for those below it as well: achievedTier 2 adds 1 to tiers 0, 1 and
    // 2. A negative tier adds nothing.
    for (int tier = 0; tier <= achievedTier; ++tier)
        ModifyCareerStatistic(fmt::format("{}{}", StatisticName::TIMES_ACHIEVED_LEADERBOARD_TIERS_PREFIX, tier), 1,
                              GameMode::Default);
}

// Overwrites the latest position, then improves the best ones. A position of 0 or less, or an
// empty name, stops after the first part and triggers no objective update.
void StatisticManager::UpdatePlayerLeaderboardStatistics(std::string_view leaderboardName, int position) {
    const bool isEvent = leaderboardName.find("event_progression") != std::string_view::npos;
    StatisticModel* latest = GetStatistic(isEvent ? StatisticName::LATEST_EVENT_LEADERBOARD_POSITION
                                                  : StatisticName::LATEST_SOFTWALL_LEADERBOARD_POSITION,
                                          true, GameMode::Default);
    if (latest) {
        latest->ResetAll();
        // Modify can only add, so the position is assigned directly, which raises no event.
        latest->career = position;
    }
    if (position <= 0 || leaderboardName.empty())
        return;

    if (isEvent) {
        // Searched from the back, so when several schedules share a leaderboard the last in the
        // list gives the template. The search ends there even if that one has no template name.
        for (const UserEventScheduleConfig* schedule :
             std::views::reverse(UserEventManager::instance().GetScheduleConfigs())) {
            if (schedule->GetProgressionLeaderboardName() != leaderboardName)
                continue;
            if (!schedule->templateName.empty())
                UpdateBestPosition(fmt::format("{}{}", StatisticName::BEST_TEMPLATE_LEADERBOARD_POSITION_PREFIX,
                                               schedule->templateName),
                                   position);
            break;
        }
        // Outside the loop, so it is recorded even when no schedule matches.
        UpdateBestPosition(StatisticName::BEST_EVENT_LEADERBOARD_POSITION_ALL, position);
    } else {
        UpdateBestPosition(StatisticName::BEST_SOFTWALL_LEADERBOARD_POSITION_ALL, position);
    }
    // Comes after the positions are stored, so that objectives can be tested against the new
    // values.
    CosmeticManager::instance().TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent::OnUpdateLeaderboardStatistics);
}

// The lowest position is the best; 0 is none.
void StatisticManager::UpdateBestPosition(std::string_view statName, int position) {
    StatisticModel* best = GetStatistic(statName, true, GameMode::Default);
    // With a best of 5, a 7 or another 5 is dropped and a 3 is stored; a best of 0 gives way to
    // the first position reported.
    if (!best || (best->career != 0 && best->career <= position))
        return;
    best->career = position;
    // Raised by hand, since the assignment goes past Modify.
    statisticModifiedEvent.Raise(std::string(statName));
}

void StatisticManager::UpdateFirstTimeEventEnterStatistics(std::string_view scheduleName) {
    ModifyCareerStatistic(StatisticName::PLAYED_EVENTS_ALL, 1, GameMode::Default);
    const UserEventScheduleConfig* schedule = UserEventManager::instance().GetScheduleConfig(scheduleName);
    // An unknown schedule or one without a template still counts in the total above.
    if (schedule && !schedule->templateName.empty())
        ModifyCareerStatistic(fmt::format("{}{}", StatisticName::PLAYED_EVENTS_PREFIX, schedule->templateName), 1,
                              GameMode::Default);
}

void StatisticManager::UpdateEventPassPurchaseStatistics() {
    ModifyCareerStatistic(StatisticName::PURCHASED_EVENT_PASSES, 1, GameMode::Default);
}

void StatisticManager::UpdateGachaBoxStatistics(const GachaBoxConfig* gachaBoxConfig) {
    const GachaBoxModel* box = gachaBoxConfig ? GachaBoxManager::instance().GetGachaBox(gachaBoxConfig->name) : nullptr;
    // Hands over the box's total, not the latest pulls. With boxes at 10 and 4 the template's
    // statistic stays at 10, as it takes the highest and doesn't add them up.
    if (box)
        RaiseEventStatistic(StatisticName::TEMPLATE_MAX_TOTAL_GACHA_BOX_PULLS_PREFIX, box->GetTotalPullAmount());
}

void StatisticManager::UpdateDistrictCompletedStatistics() {
    if (GameManager::instance().gameMode != GameMode::UserEvent)
        return;
    const PrestigeManager& prestige = PrestigeManager::instance();
    const int level = prestige.GetTotalPrestigeLevel();
    RaiseEventStatistic(StatisticName::TEMPLATE_MAX_COMPLETED_DISTRICTS, level);
    // Equality marks the last district: with 5 levels, a level of 5 counts a completion and 4
    // doesn't. Another call at 5 would count again, so call this once per completed district.
    if (level == prestige.GetMaxLevels()) {
        ModifyCareerStatistic(StatisticName::TIMES_COMPLETED_ALL_EVENT_DISTRICTS, 1, GameMode::Default);
        CosmeticManager::instance().TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent::OnAllEventDistrictsComplete);
    }
    CosmeticManager::instance().TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent::OnEventDistrictComplete);
}

// Brings the activated template's statistic up to the value; never down.
void StatisticManager::RaiseEventStatistic(std::string_view prefix, double value) {
    const std::string templateName = UserEventManager::instance().GetActivatedTemplateName();
    if (templateName.empty())
        return;
    const std::string statName = fmt::format("{}{}", prefix, templateName);
    // Modify adds, so the total is turned into the step still missing: with 3 stored and 5 given,
    // 2 is added. With 5 stored and 5 or less given nothing is done, and Modify isn't reached to
    // log a refused delta.
    const double missing = value - GetStatisticEventStartValue(statName, GameMode::Default);
    if (missing > 0)
        ModifyEventStartStatistic(statName, missing, GameMode::Default);
}

// Recipes that can be crafted without end don't count.
void StatisticManager::UpdateCraftingStatistics(const CraftingRecipeConfig* recipe, int delta) {
    if (GameManager::instance().gameMode != GameMode::UserEvent || !recipe || !recipe->HasLimit())
        return;
    const std::string suffix = fmt::format("RecipeType_{}", EnumName(recipe->recipeType));
    // Counted before the template is looked up, so the career total grows even when no template is
    // active. `delta` must be above 0 or Modify refuses it.
    ModifyCareerStatistic(fmt::format("{}{}", StatisticName::EVENT_TOTAL_CRAFT_AMOUNT_PREFIX, suffix), delta,
                          GameMode::Default);
    const std::string templateName = UserEventManager::instance().GetActivatedTemplateName();
    if (!templateName.empty())
        ModifyEventStartStatistic(
            fmt::format("{}{}_{}", StatisticName::TEMPLATE_MAX_TOTAL_CRAFT_AMOUNT_PREFIX, templateName, suffix), delta,
            GameMode::Default);
}

}  // namespace wendlow
