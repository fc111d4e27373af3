#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class TrophyTierCellLayout;

// Within a live event: how far the player is, what comes next, and the way home.
class UserEventMilestonesDialog : public BaseDialog {
public:
    void Populate();
    void OnMainGameButtonClick();
    void OnEventPassButtonClick();
    Button* GetMainGameButton() const { return mainGameButton; }
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(UserEventMilestonesDialog, (BaseDialog),
                     (eventIconImage, bannerText, descriptionText, trophyTierCellLayout, scrollView, mainGameButton,
                      eventPassButton))

    void RefreshCells();
    Routine ScrollToNext();

    Ref<Image> eventIconImage;
    Ref<Label> bannerText;  // the level
    Ref<Label> descriptionText;
    Ref<TrophyTierCellLayout> trophyTierCellLayout;
    Ref<ScrollView> scrollView;
    Ref<Button> mainGameButton;
    Ref<Button> eventPassButton;
};

// Without the event pass.
class UserEventMilestonesDialogNoEventPass : public UserEventMilestonesDialog {
    WENDLOW_DESCRIBE(UserEventMilestonesDialogNoEventPass, (UserEventMilestonesDialog), ())
};

}  // namespace wendlow
