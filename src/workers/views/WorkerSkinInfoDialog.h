#pragma once

#include <string_view>

#include "workers/views/WorkerInfoDialog.h"

namespace wendlow {

class WorkerSkinConfig;
struct Sprite;

// A skin that the player doesn't have yet: what it would do for production, and where it is to be had.
class WorkerSkinInfoDialog : public WorkerInfoDialog {
public:
    static constexpr std::string_view SKIN_INFO_TEXT_KEY = "WorkerSkinInfoDialog_PlayEventForThisSkin";

    void Populate(WorkerSkinConfig* skinConfig);
    void OnGoToEventButtonClicked();

protected:
    void ShowWayToUnowned() override;

private:
    WENDLOW_DESCRIBE(WorkerSkinInfoDialog, (WorkerInfoDialog),
                     (baseSkinBonusText, maxSkinBonusText, bannerImage, goToEventButton))

    Ref<Label> baseSkinBonusText;
    Ref<Label> maxSkinBonusText;
    Ref<Image> bannerImage;
    Ref<Button> goToEventButton;
};

}  // namespace wendlow
