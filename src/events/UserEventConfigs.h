#pragma once

#include <string>
#include <vector>

#include "core/configuration/ConfigManager.h"
#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class LeaderboardConfig;
class ProgressionLeaderboardConfig;
class SceneObject;

// Stand-in: of a live event's template, only the files that replace those of the main game.
class UserEventTemplateConfig : public Object {
public:
    static constexpr std::string_view CONFIG_PATH = "config/user_events";
    static constexpr std::string_view GACHA_BOXES_PATH = "config/user_events/gacha_boxes";

    std::string name;
    std::string workers;
    std::string investments;
    std::string loot;
    std::string rewards;
    std::string gachaBoxes;
    std::string trophies;

    // Null when the template names no file.
    template <class T>
    T* GetFeatureConfig(const std::string& fileName) const {
        return fileName.empty() ? nullptr : ConfigManager::instance().GetConfig<T>(CONFIG_PATH, fileName);
    }

    const LeaderboardConfig* GetLeaderboardConfig() const { return nullptr; }
    const ProgressionLeaderboardConfig* GetProgressionLeaderboardConfig() const { return nullptr; }

    // The figure that announces the event on the board; null when there is none.
    const SceneObject* GetPromoTemplate() const;

    WENDLOW_DESCRIBE(UserEventTemplateConfig, (), (name, workers, investments, loot, trophies, rewards, gachaBoxes))
};

// Stand-in: no schedule is read yet.
class UserEventScheduleConfig : public Object {
public:
    std::string name;
    std::string templateName;
    int64_t startTimestamp = 0;  // from the schedule's conditions
    int64_t endTimestamp = 0;

    int64_t GetStartTimestamp() const { return startTimestamp; }
    int64_t GetEndTimestamp() const { return endTimestamp; }
    bool useLeaderboardTiers = false;

    std::string GetProgressionLeaderboardName(bool /* includeLeaderboardIndex */ = true) const { return {}; }
    std::string GetProgressionLeaderboardScoreType() const { return {}; }

    WENDLOW_DESCRIBE(UserEventScheduleConfig, (), (name, templateName))
};

}  // namespace wendlow
