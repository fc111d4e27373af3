/*
 * Data and view types for the daily reward calendar, nested in two levels: a course cell holds a
 * layout of day cells, and a day cell holds a free and a premium reward panel. Data objects go in
 * through Populate, carrying a shared config, a raw model pointer and the flag and index that
 * place the cell. Clicks come in on the day cell's handlers, while a panel is told what to display
 * through a Look.
 */
#pragma once

#include "engine/base/Event.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "messaging/dailyrewards/DailyRewardConfig.h"
#include "messaging/dailyrewards/DailyRewardModel.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

// One of a day's two rewards.
class DayRewardPanel : public BaseBehaviour {
public:
    // Show takes the whole look at once, so a field the caller leaves alone falls back to its
    // default: normal material, no glow, and nothing claimable, claimed, locked, missed or
    // shining.
    struct Look {
        ImageMaterial material = ImageMaterial::Normal;
        const Sprite* glow = nullptr;  // null: none
        bool canClaim = false;
        bool isClaimed = false;
        bool isLocked = false;
        bool isMissed = false;
        bool shines = false;
    };

    void PopulateReward(const IReward* reward, int subTextSizePercent) const;
    void Show(const Look& look) const;

private:
    WENDLOW_DESCRIBE(DayRewardPanel, (BaseBehaviour),
                     (rewardIcon, rewardText, background, iconBackground, glow, claimButton, checkMark, lockImage,
                      missedImage, shine))

    Ref<Image> rewardIcon;
    Ref<Label> rewardText;
    Ref<Image> background;
    Ref<Image> iconBackground;
    Ref<Image> glow;
    Ref<Button> claimButton;
    Ref<SceneObject> checkMark;
    Ref<SceneObject> lockImage;
    Ref<SceneObject> missedImage;
    // Optional, unlike the other references of the panel: check it before use.
    OptionalRef<SceneObject> shine;
};

struct DayCellData : ICellData {
    bool isCurrentDay = false;
    std::shared_ptr<DayConfig> dayConfig;
    // Not owned, unlike the shared config above: the model must outlive this data.
    DayModel* dayModel = nullptr;
    int dayIndex = 0;

    std::string GetId() const override { return {}; }
};

// A day of the calendar.
class DayCell : public BaseCell<DayCellData> {
public:
    using CellData = DayCellData;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;
    // Today is passed beside the state because it is no part of DayModel::State; GetDaySprite
    // takes the same pair.
    void SetState(DayModel::State state, bool isCurrentDay);

    void OnClaimFreeRewardClick();
    void OnClaimPremiumRewardClick();
    void OnRewardCardClick(bool isPremiumReward);
    void OnFreeRewardCardClick() { OnRewardCardClick(false); }
    void OnPremiumRewardCardClick() { OnRewardCardClick(true); }
    void OnUnlockPremiumButtonClick();
    void OnLockedPremiumRewardClick();

private:
    WENDLOW_DESCRIBE(DayCell, (Cell),
                     (dayText, dayTextBackground, freeReward, premiumReward, unlockPremiumButton, normalDaySprite,
                      nextDaySprite, currentDaySprite, blockedDaySprite, missedDaySprite, normalGlowSprite,
                      currentGlowSprite, missedGlowSprite, rewardSubTextRelSizePctg))

    const std::string& GetDaySprite(DayModel::State state, bool isCurrentDay) const;

    Ref<Label> dayText;
    Ref<Image> dayTextBackground;
    Ref<DayRewardPanel> freeReward;
    Ref<DayRewardPanel> premiumReward;
    Ref<Button> unlockPremiumButton;
    // Sprite names rather than sprites. GetDaySprite returns by reference, so it must hand out a
    // string that outlives the call, such as one of these members.
    std::string normalDaySprite;
    std::string nextDaySprite;
    std::string currentDaySprite;
    std::string blockedDaySprite;
    std::string missedDaySprite;
    std::string normalGlowSprite;
    std::string currentGlowSprite;
    std::string missedGlowSprite;
    int rewardSubTextRelSizePctg = 75;
};

class DayCellLayout : public BaseCellLayout<DayCell, DayCellData> {
    WENDLOW_DESCRIBE(DayCellLayout, (CellLayout), ())
};

struct CourseCellData : ICellData {
    std::shared_ptr<CourseConfig> courseConfig;
    // Points into the manager's list of models and owns nothing, so it is good while that element
    // stays where it is.
    CourseModel* courseModel = nullptr;
    bool isCurrentCourse = false;
    // Counts from 0, while the title counts from 1: index 2 is titled as course 3.
    int courseIndex = 0;

    std::string GetId() const override { return {}; }
};

// A course: its days, one below the other.
class CourseCell : public BaseCell<CourseCellData> {
public:
    using CellData = CourseCellData;
    Event<> onRefresh;

    void Populate(std::shared_ptr<CellData> cellData) override;
    void Refresh() override;
    // Lets the dialog measure the day cells and put its own widgets among them.
    DayCellLayout* GetDayCellLayout() const { return dayCellLayout; }

private:
    WENDLOW_DESCRIBE(CourseCell, (Cell), (dayCellLayout))
    void MarkToday();

    Ref<DayCellLayout> dayCellLayout;
};

class CourseCellLayout : public BaseCellLayout<CourseCell, CourseCellData> {
    WENDLOW_DESCRIBE(CourseCellLayout, (CellLayout), ())
};

}  // namespace wendlow
