#pragma once

#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "tutorial/Narrator.h"

namespace wendlow {

class GrantConfig : public Object {
public:
    std::string name;
    Rewards rewards;
    // When it has been given, a timer of the grant's name says so: a grant that comes once asks for that.
    Prerequisites prereqs;
    NarratorOptions narrator = CommonNarrator::DEFAULT_HAPPY;

    WENDLOW_DESCRIBE(GrantConfig, (), (name, rewards, prereqs, narrator))
};

class GrantsConfig : public Object {
public:
    Prerequisites prereqs;
    std::vector<std::shared_ptr<GrantConfig>> grants;  // the first one that can be given is

    WENDLOW_DESCRIBE(GrantsConfig, (), (prereqs, grants))
};

// Gifts of the house, each with a few words from a narrator.
class GrantHelper {
public:
    static const GrantsConfig* GetConfig();
    static const Prerequisites* GetPrerequisites();
    static bool IsEnabled();
    static const std::vector<std::shared_ptr<GrantConfig>>* GetGrantConfigs();

    // At most one; the next follows when the player has read about this one.
    static bool TryGrantUser();
    static void TrackGrantEconomyEvent(const GrantConfig& grant);
    static void DisplayGrantAlert(const std::shared_ptr<GrantConfig>& grant);
    static void OnGrantAlertClose(const GrantConfig& grant);
};

}  // namespace wendlow
