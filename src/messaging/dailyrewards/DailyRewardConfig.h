#pragma once

#include <memory>
#include <string>
#include <vector>

#include "progression/prerequisites/IPrerequisite.h"
#include "rewards/IReward.h"
#include "shop/ShopItemKinds.h"

namespace wendlow {

// One day's rewards; either may be missing.
class DayConfig : public Object {
public:
    std::string name;                        // shown; written by the view
    std::shared_ptr<IReward> reward;         // for everybody
    std::shared_ptr<IReward> premiumReward;  // while the player is premium

    WENDLOW_DESCRIBE(DayConfig, (), (name, reward, premiumReward))
};

class CourseConfig : public Object {
public:
    std::string title;  // shown; written by the view
    std::vector<std::shared_ptr<DayConfig>> days;

    WENDLOW_DESCRIBE(CourseConfig, (), (title, days))
};

class DailyRewardConfig : public Object {
public:
    Prerequisites enablePrereqs;  // asked once at the start
    Prerequisites unlockPrereqs;
    // What speaks for the boost while a course runs, and when it is over.
    std::vector<std::string> interstitialBulletPointLocKeys_ActiveCourse;
    std::vector<std::string> interstitialBulletPointLocKeys_ExpiredCourse;
    bool useCalendarDays = false;  // days end at the player's midnight, else 24 hours after the course's start
    std::vector<std::shared_ptr<CourseConfig>> courseConfigs;
    int boostDurationInCourses = 0;  // of one that developers switch on
    std::shared_ptr<IAPRewardShopItemConfig> rewardBoostShopItemConfig;

    WENDLOW_DESCRIBE(DailyRewardConfig, (),
                     (enablePrereqs, unlockPrereqs, interstitialBulletPointLocKeys_ActiveCourse,
                      interstitialBulletPointLocKeys_ExpiredCourse, useCalendarDays, courseConfigs,
                      boostDurationInCourses, rewardBoostShopItemConfig))
};

}  // namespace wendlow
