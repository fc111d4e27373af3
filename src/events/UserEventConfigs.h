#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/configuration/ConfigManager.h"
#include "engine/base/OrderedMap.h"
#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"

namespace wendlow {

class AbilitiesConfig;
class AdHocRewardConfig;
class CraftingConfig;
class GachaBoxConfig;
class GachaBoxesConfig;
class IdleConfig;
class InvestmentsConfig;
class ItemsConfig;
class LeaderboardConfig;
class LootsConfig;
class PrestigeConfig;
class ProgressionLeaderboardConfig;
class ResourcesConfig;
class RewardVideosConfig;
class RewardsConfig;
class SceneObject;
class SessionConfig;
class ShopConfig;
class SubscriptionsConfig;
class TraitsConfig;
class TrophiesConfig;
class TutorialsConfig;
class WorkersConfig;
struct Sprite;

// Another place to play: for each feature the file that it reads there instead of, or beside, that of the main game.
// Pictures, texts and views of the event are found by its name.
class UserEventTemplateConfig : public Object {
public:
    static constexpr std::string_view CONFIG_PATH = "config/user_events";
    static constexpr std::string_view GACHA_BOXES_PATH = "gacha_boxes";

    std::string name;
    std::string narratorName;  // who explains the event, where a tutorial names nobody
    std::string crafting;
    std::string gachaBoxes;
    std::string investments;
    std::string items;
    std::string prestige;
    std::string resources;
    std::string shop;
    std::string trophies;
    std::string workers;
    std::string abilities;
    std::string loot;
    std::string rewardVideos;
    std::string adHocReward;
    std::string idle;
    std::string subscriptions;
    std::string traits;
    std::string tutorials;
    std::string leaderboard;
    std::string progressionLeaderboard;
    std::string session;
    std::string rewards;

    // Null when the template names no file. Call these where the configuration's class is known.
    template <class T>
    T* GetConfig(std::string_view configFileName, std::string_view subSection = {}) const {
        if (configFileName.empty())
            return nullptr;
        std::string directory(CONFIG_PATH);
        if (!subSection.empty())
            directory.append("/").append(subSection);
        return ConfigManager::instance().GetConfig<T>(directory, configFileName);
    }
    template <class T = CraftingConfig>
    T* GetCraftingConfig() const {
        return GetConfig<T>(crafting);
    }
    template <class T = GachaBoxesConfig>
    T* GetGachaBoxesConfig() const {
        return GetConfig<T>(gachaBoxes);
    }
    template <class T = GachaBoxConfig>
    T* GetGachaBoxConfig(std::string_view gachaBoxFileName) const {
        return GetConfig<T>(gachaBoxFileName, GACHA_BOXES_PATH);
    }
    template <class T = InvestmentsConfig>
    T* GetInvestmentsConfig() const {
        return GetConfig<T>(investments);
    }
    template <class T = ItemsConfig>
    T* GetItemsConfig() const {
        return GetConfig<T>(items);
    }
    template <class T = PrestigeConfig>
    T* GetPrestigeConfig() const {
        return GetConfig<T>(prestige);
    }
    template <class T = ResourcesConfig>
    T* GetResourcesConfig() const {
        return GetConfig<T>(resources);
    }
    template <class T = ShopConfig>
    T* GetShopConfig() const {
        return GetConfig<T>(shop);
    }
    template <class T = TrophiesConfig>
    T* GetTrophiesConfig() const {
        return GetConfig<T>(trophies);
    }
    template <class T = WorkersConfig>
    T* GetWorkersConfig() const {
        return GetConfig<T>(workers);
    }
    template <class T = AbilitiesConfig>
    T* GetAbilitiesConfig() const {
        return GetConfig<T>(abilities);
    }
    template <class T = LootsConfig>
    T* GetLootsConfig() const {
        return GetConfig<T>(loot);
    }
    template <class T = RewardVideosConfig>
    T* GetRewardVideosConfig() const {
        return GetConfig<T>(rewardVideos);
    }
    template <class T = AdHocRewardConfig>
    T* GetAdHocRewardConfig() const {
        return GetConfig<T>(adHocReward);
    }
    template <class T = IdleConfig>
    T* GetIdleConfig() const {
        return GetConfig<T>(idle);
    }
    template <class T = SubscriptionsConfig>
    T* GetSubscriptionsConfig() const {
        return GetConfig<T>(subscriptions);
    }
    template <class T = TraitsConfig>
    T* GetTraitsConfig() const {
        return GetConfig<T>(traits);
    }
    template <class T = TutorialsConfig>
    T* GetTutorialsConfig() const {
        return GetConfig<T>(tutorials);
    }
    template <class T = LeaderboardConfig>
    T* GetLeaderboardConfig() const {
        return GetConfig<T>(leaderboard);
    }
    template <class T = ProgressionLeaderboardConfig>
    T* GetProgressionLeaderboardConfig() const {
        return GetConfig<T>(progressionLeaderboard);
    }
    template <class T = SessionConfig>
    T* GetSessionConfig() const {
        return GetConfig<T>(session);
    }
    template <class T = RewardsConfig>
    T* GetRewardsConfig() const {
        return GetConfig<T>(rewards);
    }

    const Sprite* GetIcon() const;
    const Sprite* GetBanner() const;
    // The figure that announces the event on the board; null when there is none.
    const SceneObject* GetPromoTemplate() const;
    std::string LocalizeName() const;
    std::string LocalizeDescription() const;

    WENDLOW_DESCRIBE(UserEventTemplateConfig, (),
                     (name, narratorName, crafting, gachaBoxes, investments, items, prestige, resources, shop, trophies,
                      workers, abilities, loot, rewardVideos, adHocReward, idle, subscriptions, traits, tutorials,
                      leaderboard, progressionLeaderboard, session, rewards))
};

// One run of a template, from its start to its end.
class UserEventScheduleConfig : public Object, public ICellData {
public:
    // Also the key under which the player's state of this run is saved: "NNN;something_event".
    std::string name;
    std::string templateName;
    int progressionLeaderboardIndex = 0;  // behind the name of the template's leaderboard
    Prerequisites prereqs;                // with the start and the end
    // What a unit of each of the event's resources is worth, in the same resource of the main game, when it is over.
    OrderedMap<std::string, float> resourceConversionRates;
    int previewTime = 0;  // seconds before the start from which on it is announced; below 1 for always
    bool useLeaderboardTiers = false;

    std::string GetId() const override { return name; }

    // Server times; 0 when there is none.
    int64_t GetStartTimestamp() const;
    int64_t GetEndTimestamp() const;
    // Seconds, below 0 when it lies on the other side.
    int64_t GetTimeLeftToStart() const;
    int64_t GetTimeLeftToEnd() const;
    int64_t GetTimeSinceEnded() const { return -GetTimeLeftToEnd(); }
    bool CanPreview() const { return previewTime < 1 || GetTimeLeftToStart() <= previewTime; }

    const ProgressionLeaderboardConfig* GetProgressionLeaderboardConfig() const;
    // Empty when the event has no leaderboard.
    std::string GetProgressionLeaderboardName(bool includeLeaderboardIndex = true) const;
    std::string GetProgressionLeaderboardScoreType() const;
    bool UseShortLeaderboard() const;  // as its template says

    WENDLOW_DESCRIBE(UserEventScheduleConfig, (ICellData),
                     (name, templateName, progressionLeaderboardIndex, prereqs, resourceConversionRates, previewTime,
                      useLeaderboardTiers))

private:
    mutable int64_t m_startTimestamp = -1;
    mutable int64_t m_endTimestamp = -1;
};

// Above what is converted for nothing, the player can buy the conversion of more.
class ResourceConversionUpsellConfig : public Object {
public:
    Prerequisites prereqs;
    std::string resourceName;  // of the main game
    std::string costResourceName;
    float maximumConversionPercentage = 0;  // of what the player holds, the free part included: 0.5 for half
    // Each from "resourceLow" and "costLow" to "resourceHigh" and "costHigh".
    std::vector<OrderedMap<std::string, double>> conversionBrackets;

    double GetCostForResourceAmount(double amount) const;
    double GetPrice(double amount) const;  // the same as the player pays it: nothing is sold by halves

    WENDLOW_DESCRIBE(ResourceConversionUpsellConfig, (),
                     (prereqs, resourceName, costResourceName, maximumConversionPercentage, conversionBrackets))
};

class UserEventsConfig : public Object {
public:
    int prunePeriod = 0;  // seconds that the player's state of an event is kept after its end; below 1 for ever
    int navigationButtonHighlightCooldownPeriod = 0;  // seconds; below 1: the button never shines
    std::shared_ptr<ResourceConversionUpsellConfig> resourceConversionUpsellConfig;
    Prerequisites prereqs;
    std::vector<std::shared_ptr<UserEventTemplateConfig>> templates;
    std::vector<std::shared_ptr<UserEventScheduleConfig>> schedules;  // of several that fit, the first counts

    WENDLOW_DESCRIBE(UserEventsConfig, (),
                     (prunePeriod, navigationButtonHighlightCooldownPeriod, resourceConversionUpsellConfig, prereqs,
                      templates, schedules))
};

class EventUnlockConfig : public Object {
public:
    int unlockLevel = 0;  // the village from which on there are live events

    WENDLOW_DESCRIBE(EventUnlockConfig, (), (unlockLevel))
};

class EventAchievementConfig : public Object {
public:
    std::shared_ptr<IReward> reward;  // for all achievements of an event

    WENDLOW_DESCRIBE(EventAchievementConfig, (), (reward))
};

}  // namespace wendlow
