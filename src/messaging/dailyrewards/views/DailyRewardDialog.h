#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "messaging/dailyrewards/views/DailyRewardCells.h"
#include "ui/lists/BaseCellLayoutDialog.h"

namespace wendlow {

class ContinueProgressPanel;
class ProgressBarBehaviour;

// The calendar: the course of days that runs, with the rewards of each.
class DailyRewardDialog : public BaseCellLayoutDialog<CourseCellLayout> {
public:
    static constexpr float UPDATE_INTERVAL_SECS = 0.5f;

    void Populate();
    void RefreshTimer();
    void UpdatePremiumUI();
    // The time until the next gift, or, while one waits to be made up for, how to do that.
    void RefreshRowBelowToday();
    void SpawnAdditionalTimer();
    void SpawnContinueProgressPanel();
    // After a video, or with the subscription: then missed days can be made up for.
    void ContinueDailyRewardProgress(bool premium);
    void RefreshDaysProgressBar(bool ignoreContinuePanel);
    void OnPremiumButtonClicked();
    void TrackNavEvent(std::string_view action, std::string_view subNavElementName = {},
                       std::string_view content = {}) override;

    // For developers.
    void RestartCurrentCourse();
    void ActivatePremium();
    void AdvanceOneDay();
    void CompleteCurrentCourse();

    void OnCreated() override;
    void OnEnabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(DailyRewardDialog, (CellLayoutDialog),
                     (premiumButton, premiumButtonLockIcon, premiumButtonText, timerContainer, timerText,
                      progressBarBehaviour, scrollView, daysProgressBar, additionalTimerTemplate,
                      continueProgressPanelTemplate, developerPanel))

    void PopulateCourse();
    void OnModelUpdated();
    void OnCourseClosed();
    void OnBoostPurchasePending(bool pending);
    void ShowCurrentDay();
    Routine ScrollToCurrentDay();
    DayCellLayout* GetDayCellLayout() const;
    // Puts a widget right below today.
    void PlaceBelowToday(SceneObject& widget) const;
    float GetHeightAbove(int day) const;

    Ref<Button> premiumButton;
    Ref<SceneObject> premiumButtonLockIcon;
    Ref<Label> premiumButtonText;
    Ref<SceneObject> timerContainer;
    Ref<Label> timerText;
    Ref<ProgressBarBehaviour> progressBarBehaviour;
    Ref<ScrollView> scrollView;
    Ref<SceneObject> daysProgressBar;
    Ref<SceneObject> additionalTimerTemplate;
    Ref<ContinueProgressPanel> continueProgressPanelTemplate;
    OptionalRef<SceneObject> developerPanel;

    Ref<SceneObject> m_currentAdditionalTimer;
    Ref<ContinueProgressPanel> m_currentContinueProgressPanel;
    bool m_hasToShowCurrentDay = false;  // once nothing hides the dialog
    IntervalTimer m_updateTimer{UPDATE_INTERVAL_SECS};
};

}  // namespace wendlow
