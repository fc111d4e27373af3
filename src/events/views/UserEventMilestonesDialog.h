#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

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
                     (eventIconImage, bannerText, descriptionText, milestoneCell, milestoneContainer, scrollView,
                      mainGameButton, eventPassButton))

    void RefreshCells();
    Routine ScrollToNext();

    Ref<Image> eventIconImage;
    Ref<Label> bannerText;  // the level, where there are several
    Ref<Label> descriptionText;
    Ref<SceneObject> milestoneCell;
    Ref<SceneObject> milestoneContainer;
    Ref<ScrollView> scrollView;
    Ref<Button> mainGameButton;
    Ref<Button> eventPassButton;
    int m_reached = 0;  // milestones
};

}  // namespace wendlow
