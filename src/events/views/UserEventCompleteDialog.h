#pragma once

#include "engine/ui/OptionalRef.h"
#include "events/UserEventResult.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class ProgressionLeaderboardEntryCell;
class ResourceConversionUpsellConfig;
class RewardCellLayout;
class Slider;
class TrophyTierCellLayout;

// How a live event ended: the player's place, the prize, and what comes home with them. All of it has been granted
// already. For a price, more of what was left over comes along.
class UserEventCompleteDialog : public BaseDialog {
public:
    void Populate(const UserEventResult& result);
    void OnUpsellSliderChanged(float value);
    void OnUpsellButtonClick();
    void OnGoToInboxClick();
    void OnAcceptClick() { Close(); }
    void OnClosed() override;

private:
    WENDLOW_DESCRIBE(UserEventCompleteDialog, (BaseDialog),
                     (banner, placeText, playerLeaderboardEntryCell, rewardCellLayout, leaderboardPlaqueContainer,
                      leaderboardPlaque, leaderboardPositionText, rewardFirstLineText, trophyTierCellLayout,
                      convertedResourcePanel, eventResourceIcon, eventResourceAmountText, convertedResourceIcon,
                      convertedResourceAmountText, conversionUpsellPanel, conversionUpsellTitleText,
                      conversionUpsellSlider, conversionUpsellAmountText, conversionUpsellButton,
                      conversionUpsellAcceptButtonText, conversionUpsellAcceptButtonIcon, textColorHasEnoughResources,
                      textColorNotEnoughResources, goToInboxButton))

    void ShowPlace();
    void ShowPrize();
    void ShowConversion();
    void ShowUpsell();

    Ref<Image> banner;
    Ref<Label> placeText;
    Ref<ProgressionLeaderboardEntryCell> playerLeaderboardEntryCell;
    Ref<RewardCellLayout> rewardCellLayout;
    Ref<SceneObject> leaderboardPlaqueContainer;  // for who has won a prize
    Ref<Image> leaderboardPlaque;
    Ref<Label> leaderboardPositionText;
    Ref<Label> rewardFirstLineText;  // what became of the prize
    Ref<TrophyTierCellLayout> trophyTierCellLayout;
    Ref<SceneObject> convertedResourcePanel;
    Ref<Image> eventResourceIcon;
    Ref<Label> eventResourceAmountText;
    Ref<Image> convertedResourceIcon;
    Ref<Label> convertedResourceAmountText;
    Ref<SceneObject> conversionUpsellPanel;
    Ref<Label> conversionUpsellTitleText;
    Ref<Slider> conversionUpsellSlider;
    Ref<Label> conversionUpsellAmountText;
    Ref<Button> conversionUpsellButton;
    Ref<Label> conversionUpsellAcceptButtonText;
    Ref<Image> conversionUpsellAcceptButtonIcon;
    Color textColorHasEnoughResources;
    Color textColorNotEnoughResources;
    OptionalRef<Button> goToInboxButton;
    UserEventResult m_result;
    const ResourceConversionUpsellConfig* m_upsell = nullptr;  // null when it isn't offered
    bool m_opensInbox = false;
};

// Its older look, without the way to the letters.
class UserEventCompleteDialogOld : public UserEventCompleteDialog {
    WENDLOW_DESCRIBE(UserEventCompleteDialogOld, (UserEventCompleteDialog), ())
};

}  // namespace wendlow
