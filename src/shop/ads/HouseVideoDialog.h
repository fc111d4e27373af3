#pragma once

#include <functional>
#include <vector>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Slider;

// What is shown where no advertiser has a video: a few pictures of the village, one after the other. Players who see
// them to the end have earned their reward; they may leave before.
class HouseVideoDialog : public BaseDialog {
public:
    // Null when no dialog can open now; then neither is called. Otherwise `onClosed` always is, at last.
    static HouseVideoDialog* Open(std::function<void()> onRewarded, std::function<void()> onClosed);

    void OnCreated() override;
    void OnClosed() override;
    void OnDestroyed() override;
    void OnTick(float deltaTime) override;
    bool AllowsDialogsAbove() const override { return false; }
    // Leaving early costs the reward; that takes a tap on what says so.
    bool HeedsBackKey() const override { return m_ended; }
    void OnEnterKey() override;

private:
    WENDLOW_DESCRIBE(HouseVideoDialog, (BaseDialog),
                     (slides, slideTime, progressBar, countdownText, countdown, doneButton))

    void ShowSlide(size_t index);
    void End();
    void ReportClosed();

    std::vector<Ref<SceneObject>> slides;
    float slideTime = 4;  // seconds
    Ref<Slider> progressBar;
    Ref<Label> countdownText;
    Ref<SceneObject> countdown;   // while there is more to see
    Ref<SceneObject> doneButton;  // afterwards

    std::function<void()> m_onRewarded;
    std::function<void()> m_onClosed;
    size_t m_slide = 0;
    float m_time = 0;
    bool m_ended = false;
};

}  // namespace wendlow
