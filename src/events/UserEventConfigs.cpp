#include "events/UserEventConfigs.h"

#include <fmt/format.h>

#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "core/time/TimeHelper.h"
#include "engine/reflection/Register.h"
#include "events/UserEventManager.h"
#include "leaderboards/LeaderboardConfig.h"
#include "leaderboards/ProgressionLeaderboardConfig.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/TimePrerequisites.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventTemplateConfig)
WENDLOW_REGISTER(UserEventScheduleConfig)
WENDLOW_REGISTER(ResourceConversionUpsellConfig)
WENDLOW_REGISTER(UserEventsConfig)
WENDLOW_REGISTER(EventUnlockConfig)
WENDLOW_REGISTER(EventAchievementConfig)

// --- Templates ---

const Sprite* UserEventTemplateConfig::GetIcon() const {
    return SpriteManager::instance().LoadPrefixedSprite("UserEventIcon_", name);
}

const Sprite* UserEventTemplateConfig::GetBanner() const {
    return SpriteManager::instance().LoadPrefixedSprite("UserEventBanner_", name);
}

const SceneObject* UserEventTemplateConfig::GetPromoTemplate() const {
    const TemplateManager& templates = TemplateManager::instance();
    const std::string_view templateName = templates.GetPrefixedTemplateName("UserEventPromo_", name, true);
    return templateName.empty() ? nullptr : templates.GetTemplate(templateName);
}

std::string UserEventTemplateConfig::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("EventName_", name);
}

std::string UserEventTemplateConfig::LocalizeDescription() const {
    return LocalizationManager::instance().GetPrefixedText("EventDescription_", name);
}

// --- Schedules ---

template <class Date>
static int64_t ReadTimestamp(int64_t& known, const Prerequisites& prereqs) {
    if (known < 0) {
        const auto date = PrerequisiteHelper::GetPrerequisite<Date>(prereqs);
        known = date ? date->GetTimestamp() : 0;
    }
    return known;
}

int64_t UserEventScheduleConfig::GetStartTimestamp() const {
    return ReadTimestamp<StartPrerequisite>(m_startTimestamp, prereqs);
}

int64_t UserEventScheduleConfig::GetEndTimestamp() const {
    return ReadTimestamp<EndPrerequisite>(m_endTimestamp, prereqs);
}

int64_t UserEventScheduleConfig::GetTimeLeftToStart() const {
    return TimeHelper::GetTimeRemainingUntilEvent(GetStartTimestamp());
}

int64_t UserEventScheduleConfig::GetTimeLeftToEnd() const {
    return TimeHelper::GetTimeRemainingUntilEvent(GetEndTimestamp());
}

const ProgressionLeaderboardConfig* UserEventScheduleConfig::GetProgressionLeaderboardConfig() const {
    const UserEventTemplateConfig* event = UserEventManager::instance().GetTemplateConfig(templateName);
    return event ? event->GetProgressionLeaderboardConfig() : nullptr;
}

std::string UserEventScheduleConfig::GetProgressionLeaderboardName(bool includeLeaderboardIndex) const {
    const ProgressionLeaderboardConfig* config = GetProgressionLeaderboardConfig();
    if (!config)
        return {};
    return includeLeaderboardIndex ? fmt::format("{}{}", config->leaderboardName, progressionLeaderboardIndex)
                                   : config->leaderboardName;
}

std::string UserEventScheduleConfig::GetProgressionLeaderboardScoreType() const {
    const ProgressionLeaderboardConfig* config = GetProgressionLeaderboardConfig();
    return config ? config->scoreType : std::string();
}

bool UserEventScheduleConfig::UseShortLeaderboard() const {
    const UserEventTemplateConfig* event = UserEventManager::instance().GetTemplateConfig(templateName);
    const LeaderboardConfig* config = event ? event->GetLeaderboardConfig() : nullptr;
    return config && config->useShortLeaderboard;
}

// --- The paid conversion ---

// Beyond the last bracket the price stays. Where brackets overlap, the later one counts.
double ResourceConversionUpsellConfig::GetCostForResourceAmount(double amount) const {
    double price = 1, highestAmount = 0, highestPrice = 0;
    for (const auto& bracket : conversionBrackets) {
        const auto low = bracket.find("resourceLow"), high = bracket.find("resourceHigh");
        const auto costLow = bracket.find("costLow"), costHigh = bracket.find("costHigh");
        const auto none = bracket.end();
        if (low == none || high == none || costLow == none || costHigh == none || high->second <= low->second ||
            costHigh->second <= costLow->second)
            continue;
        highestAmount = std::max(highestAmount, high->second);
        highestPrice = std::max(highestPrice, costHigh->second);
        if (low->second <= amount && amount <= high->second)
            price = costLow->second +
                    (costHigh->second - costLow->second) * (amount - low->second) / (high->second - low->second);
    }
    return highestAmount > 0 && amount > highestAmount ? highestPrice : price;
}

double ResourceConversionUpsellConfig::GetPrice(double amount) const {
    return std::ceil(GetCostForResourceAmount(amount));
}

}  // namespace wendlow
