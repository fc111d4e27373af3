/*
 * Declares the dialog and the options it is filled with. The options keep the walker whose time
 * counts apart from the kind that is explained, so a boost for both can be shown with one walker's
 * time.
 */
#pragma once

#include "core/utilities/IntervalTimer.h"
#include "economy/abilities/MicroboostConfig.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

// Kept outside the dialog class, because a nested type could not be forward declared in
// AbilityDialogs.h.
struct MicroboostDialogOptions {
    MicroboostType microboostType = MicroboostType::Collector;  // whose time it shows
    MicroboostType iconToUse = MicroboostType::Collector;       // what it explains
};

// What a running boost does and how long it lasts, and where there are more.
class MicroboostDialog : public BaseDialog {
public:
    using Options = MicroboostDialogOptions;
    static constexpr float UPDATE_INTERVAL = 1;

    // Static, so that BoostDisplay can use the same end time without an open dialog.
    static int64_t GetEndTime(MicroboostType type);

    void Populate(const Options& options);
    void OnPressGoToStore();

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(MicroboostDialog, (BaseDialog),
                     (microboostImage, timeRemainingText, timerText, descriptionText, microboostTitleText, storeButton))

    int64_t GetTimeLeft() const;
    // Also closes the dialog when the time is up.
    void RefreshTimerText();

    OptionalRef<Image> microboostImage;
    OptionalRef<Label> timeRemainingText;
    OptionalRef<Label> timerText;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> microboostTitleText;
    OptionalRef<Button> storeButton;

    MicroboostType m_microboostType = MicroboostType::Collector;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
