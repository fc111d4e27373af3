#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class MilestoneProgressionMarkCellLayout;
class ProgressBarBehaviour;
class WorldMapCell;

// What lies behind the icon of a stretch of the map.
class MapIconBackground : public BaseBehaviour {
public:
    void Populate(const WorldMapCell& mapCell);

private:
    WENDLOW_DESCRIBE(MapIconBackground, (BaseBehaviour), (backgroundImage))

    Ref<Image> backgroundImage;
};

// The banner of a stretch: its name, its number, how far the player is in it, and its reward.
class WorldMapNode : public BaseBehaviour {
public:
    void Populate(WorldMapCell* parentCell);
    void SetLocked(bool locked);
    void SetComplete(bool complete);
    void SetClaimed();
    void OnRewardClaimed();
    void PopulateIconBackground();
    void RefreshProgress();
    // The level that has just been done.
    void TweenProgressBar();
    void OnProgressBarButtonClick();
    void SetButtonsEnabled(bool enabled);

private:
    WENDLOW_DESCRIBE(WorldMapNode, (BaseBehaviour),
                     (nameText, achievedLevelProgressBar, claimedLevelProgressBar, milestoneMarksCellLayout, iconImage,
                      bannerBackgroundImage, iconBackgroundContainerRect, lockContainer, progressBarContainer,
                      progressBarTextContainer, progressBarText, rewardsButton, progressBarButton, lockedIconColor,
                      unlockedIconColor, plaqueImageLockedColor, plaqueImageUnlockedColor, plaqueLevelTextLockedColor,
                      plaqueLevelTextUnlockedColor, bannerBackgroundLockedColor, bannerBackgroundUnlockedColor,
                      plaqueImage, plaqueLevelText))

    // Whether the stretch is locked.
    bool PopulateProgress();
    void PopulateReward();
    void PopulatePictures(bool locked);
    void SetRewardButtonsActive(bool active);

    OptionalRef<Label> nameText;
    OptionalRef<ProgressBarBehaviour> achievedLevelProgressBar;
    OptionalRef<ProgressBarBehaviour> claimedLevelProgressBar;
    OptionalRef<MilestoneProgressionMarkCellLayout> milestoneMarksCellLayout;
    OptionalRef<Image> iconImage;
    OptionalRef<Image> bannerBackgroundImage;
    OptionalRef<SceneObject> iconBackgroundContainerRect;
    OptionalRef<SceneObject> lockContainer;
    OptionalRef<SceneObject> progressBarContainer;
    OptionalRef<SceneObject> progressBarTextContainer;
    OptionalRef<Label> progressBarText;
    OptionalRef<Button> rewardsButton;
    OptionalRef<Button> progressBarButton;
    Color lockedIconColor, unlockedIconColor;
    Color plaqueImageLockedColor, plaqueImageUnlockedColor;
    Color plaqueLevelTextLockedColor, plaqueLevelTextUnlockedColor;
    Color bannerBackgroundLockedColor, bannerBackgroundUnlockedColor;
    OptionalRef<Image> plaqueImage;
    OptionalRef<Label> plaqueLevelText;

    Ref<MapIconBackground> m_mapIconBackground;
    Ref<WorldMapCell> m_parentMapCell;
};

}  // namespace wendlow
