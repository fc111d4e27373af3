/*
 * Runs the daily reward calendar: one cell for the current course, the time to the next day, the
 * boost button and a row below today. Populate fills it all; after that the subscriptions made in
 * OnCreated keep it current, and a closed course either fills it anew or closes it. The state of
 * the course is read from DailyRewardManager when needed, while the dialog keeps the widgets it
 * spawned, a scroll flag and a tick timer. Order matters: cells come before the row spawned among
 * them, and the row before the bar that counts its height.
 */
#include "messaging/dailyrewards/views/DailyRewardDialog.h"

#include <algorithm>
#include <cmath>

#include "content/localization/LocalizationManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "economy/idle/IdleManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/dailyrewards/views/DailyRewardBoostDialogs.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(DailyRewardDialog)
WENDLOW_METHOD(DailyRewardDialog, OnPremiumButtonClicked)
WENDLOW_METHOD(DailyRewardDialog, RestartCurrentCourse)
WENDLOW_METHOD(DailyRewardDialog, ActivatePremium)
WENDLOW_METHOD(DailyRewardDialog, AdvanceOneDay)
WENDLOW_METHOD(DailyRewardDialog, CompleteCurrentCourse)

namespace {

DailyRewardManager& Manager() {
    return DailyRewardManager::instance();
}

}  // namespace

void DailyRewardDialog::OnCreated() {
    CellLayoutDialog::OnCreated();
    connections +=
        DailyRewardManager::rewardBoostPurchasePendingUpdated.Subscribe([this](bool p) { OnBoostPurchasePending(p); });
    connections += DailyRewardModel::modelUpdated.Subscribe([this](DailyRewardModel&) { OnModelUpdated(); });
    connections += DailyRewardManager::courseClosedEvent.Subscribe([this] { OnCourseClosed(); });
    SetActive(developerPanel, EnvironmentManager::instance().IsDevelopmentMode());
}

void DailyRewardDialog::OnBoostPurchasePending(bool pending) {
    if (pending)
        return DisableSelectableComponents();
    ReenableSelectableComponents();
}

void DailyRewardDialog::OnModelUpdated() {
    // Refreshes the cells in place instead of calling Populate, so the scroll position is not
    // reset on a model update.
    GetCellLayout()->RefreshCells();
    UpdatePremiumUI();
    // Before the bar, whose height includes the continue panel that this call may create or
    // destroy.
    RefreshRowBelowToday();
    RefreshDaysProgressBar(false);
}

// What nobody took lies with the letters now.
void DailyRewardDialog::OnCourseClosed() {
    if (!Manager().shouldShowAlertForInboxedRewards)
        return Populate();
    // The dialog closes before the alert opens, and it is not filled with the next course on this
    // path.
    Close();
    Manager().ShowInboxedRewardsAlert(true, false);
}

void DailyRewardDialog::Populate() {
    SetDefaultTitleText();
    PopulateCourse();
    UpdatePremiumUI();
    // A purchase may have begun before this dialog subscribed to the event, so the pending state
    // is read here too.
    if (Manager().isPendingRewardBoostPurchase)
        DisableSelectableComponents();
    RefreshRowBelowToday();
    // Needed even after the row: that refreshes the timer just when it spawns the additional one,
    // but timerContainer must be right for every score.
    RefreshTimer();
    RefreshDaysProgressBar(false);
    ShowCurrentDay();
}

void DailyRewardDialog::PopulateCourse() {
    const auto* configs = Manager().GetCourseConfigs();
    auto* models = Manager().GetCourseModels();
    const int index = Manager().GetCurrentCourseIndex();
    if (!configs || !models)
        return;
    // Titles are written into the manager's own configs, for all courses and not just the current
    // one, before the index is checked.
    for (size_t i = 0; i < configs->size(); ++i)
        (*configs)[i]->title =
            LocalizationManager::instance().GetText("DailyRewardCourseName", {{"courseNumber", std::to_string(i + 1)}});
    // Configs and models may differ in length, so the index must fit the shorter list: with 4
    // configs and 3 models, index 3 leaves the cells as they were.
    if (index < 0 || index >= static_cast<int>(std::min(configs->size(), models->size())))
        return;
    auto course = std::make_shared<CourseCellData>();
    course->courseConfig = (*configs)[index];
    course->courseModel = &(*models)[index];
    course->isCurrentCourse = true;
    course->courseIndex = index;
    // One course means one cell, which is why GetDayCellLayout asks for cell 0.
    PopulateCells({course});
}

void DailyRewardDialog::OnTick(float deltaTime) {
    if (!m_updateTimer.Passes(deltaTime))
        return;
    RefreshTimer();
}

void DailyRewardDialog::RefreshTimer() {
    const CourseModel* course = Manager().GetCurrentCourseModel();
    // The last day has no next one: of 7 days, index 5 gives 6 < 7 and shows the timer, index 6
    // gives 7 < 7 and hides it. A startTime of 0 hides it too.
    const bool hasNextDay = course && course->startTime != 0 &&
                            course->GetCurrentDayIndexClamped() + 1 < static_cast<int>(course->days.size());
    SetActive(timerContainer, hasNextDay);
    if (m_currentAdditionalTimer)
        m_currentAdditionalTimer->SetActive(hasNextDay);
    if (!hasNextDay)
        return;
    const auto seconds = static_cast<int64_t>(course->GetSecondsRemainingToNextDay());
    const LocalizationManager& texts = LocalizationManager::instance();
    const std::string time = texts.FormatTimeLeft(seconds, 0);
    SetText(timerText, time, true);
    if (m_currentAdditionalTimer)
        SetText(m_currentAdditionalTimer->GetComponentInChildren<Label>(true),
                texts.GetText("DailyRewardDialog_NextReward", {{"time", time}}), true);
    // The value is the time left and not the time gone, so the bar runs from full to empty over a
    // day.
    progressBarBehaviour->SetMaxValue(DailyRewardManager::DAY_IN_SECONDS);
    progressBarBehaviour->SetCurrentValue(static_cast<double>(seconds));
}

// --- The boost

void DailyRewardDialog::UpdatePremiumUI() {
    const bool isPremium = Manager().IsPremium();
    SetInteractable(premiumButton, !isPremium);
    SetActive(premiumButtonLockIcon, !isPremium);
    SetText(premiumButtonText,
            LocalizationManager::instance().GetText("DailyRewardDialog_PremiumButton",
                                                    {{"rewardBoostCost", Manager().GetLocalizedRewardBoostCost()}}));
}

void DailyRewardDialog::OnPremiumButtonClicked() {
    DailyRewardBoostInterstitialDialog::Offer("RewardInterstitialAdConfirmTitle_DailyRewardBoost",
                                              "DailyRewardBoostPurchase");
}

// --- Below today

DayCellLayout* DailyRewardDialog::GetDayCellLayout() const {
    // The cell is missing until PopulateCourse has got through, so callers must expect null.
    const CourseCell* cell = GetCellLayout()->GetCell(0);
    return cell ? cell->GetDayCellLayout() : nullptr;
}

void DailyRewardDialog::PlaceBelowToday(SceneObject& widget) const {
    // Day cells take the first places in the layout group, so today at index 2 puts the widget at
    // place 3. A current course is required: the model is used without a check.
    widget.SetSiblingIndex(static_cast<size_t>(Manager().GetCurrentCourseModel()->GetCurrentDayIndexClamped()) + 1);
    widget.SetActive(true);
}

void DailyRewardDialog::RefreshRowBelowToday() {
    const CourseModel* const course = Manager().GetCurrentCourseModel();
    if (!course)
        return;
    const CourseModel::Score score = course->GetScore();
    const bool waits = score == CourseModel::FailIncomplete;
    // The panel and the additional timer exclude each other, so the one that no longer fits goes
    // before the other is spawned.
    if (m_currentContinueProgressPanel && !waits)
        m_currentContinueProgressPanel->GetObject().DestroyNow();
    if (m_currentAdditionalTimer && waits)
        m_currentAdditionalTimer->DestroyNow();
    // A failed and finished course is closed in a later call, because this method itself runs
    // during a model update and closing causes another. Scores not named here spawn nothing.
    if (waits)
        SpawnContinueProgressPanel();
    else if (score == CourseModel::PerfectIncomplete)
        SpawnAdditionalTimer();
    else if (score == CourseModel::FailComplete)
        CallAfter(0, [] { Manager().CloseFinishedCourse(); });  // which updates the model once more
}

void DailyRewardDialog::SpawnAdditionalTimer() {
    DayCellLayout* days = GetDayCellLayout();
    if (!days || !additionalTimerTemplate)
        return;
    // Copied once and then reused; later calls just move it below the new current day.
    if (!m_currentAdditionalTimer)
        m_currentAdditionalTimer = &ViewLibrary::Copy(*additionalTimerTemplate, &days->GetLayoutGroup()->GetObject());
    PlaceBelowToday(*m_currentAdditionalTimer);
    // Comes after PlaceBelowToday, which switches the widget on: RefreshTimer hides it again if no
    // day follows, and fills in its text.
    RefreshTimer();
}

void DailyRewardDialog::SpawnContinueProgressPanel() {
    DayCellLayout* days = GetDayCellLayout();
    // An existing panel is just moved, so its events are not subscribed a second time.
    if (m_currentContinueProgressPanel)
        return PlaceBelowToday(m_currentContinueProgressPanel->GetObject());
    if (!days || !continueProgressPanelTemplate)
        return;
    ContinueProgressPanel* panel =
        ViewLibrary::Copy(*continueProgressPanelTemplate, &days->GetLayoutGroup()->GetObject());
    m_currentContinueProgressPanel = panel;
    panel->Populate();
    connections += panel->onRewardAd.Subscribe([this] { ContinueDailyRewardProgress(false); });
    connections += panel->onBuyVIP.Subscribe([this] { ContinueDailyRewardProgress(true); });
    PlaceBelowToday(panel->GetObject());
}

void DailyRewardDialog::ContinueDailyRewardProgress(bool premium) {
    if (!premium)
        return Manager().MakeUpForMissedDays();
    // The model is brought up to date first, so that the scroll goes to the day it then calls
    // current.
    Manager().UpdateModel();
    ShowCurrentDay();
}

// --- Where today is

float DailyRewardDialog::GetHeightAbove(int day) const {
    DayCellLayout* days = GetDayCellLayout();
    // Each cell counts with the spacing after it: 3 cells of height 100 with spacing 10 make 330.
    // Without a layout the result is 0, and a missing cell is skipped.
    float height = 0;
    for (int i = 0; days && i < day; ++i)
        if (const DayCell* cell = days->GetCell(i))
            height += cell->GetRect().GetSize().y + days->GetLayoutGroup()->GetSpacing();
    return height;
}

void DailyRewardDialog::RefreshDaysProgressBar(bool ignoreContinuePanel) {
    const CourseModel* const course = Manager().GetCurrentCourseModel();
    float height = course ? GetHeightAbove(course->GetCurrentDayIndexClamped()) : 0;
    // With 330 above today and a panel of height 80 the bar becomes 410 high; its width is kept.
    if (m_currentContinueProgressPanel && !ignoreContinuePanel)
        height += m_currentContinueProgressPanel->GetRect().GetSize().y;
    RectTransform& bar = daysProgressBar->GetRect();
    bar.SetSize({bar.GetSize().x, height});
}

void DailyRewardDialog::ShowCurrentDay() {
    // While hidden, the dialog just notes the wish, and OnEnabled calls this again. Once active,
    // the flag is cleared and the routine starts.
    m_hasToShowCurrentDay = !IsActive();
    if (!m_hasToShowCurrentDay)
        StartRoutine(ScrollToCurrentDay());
}

// A new calendar may begin while another dialog hides this one.
void DailyRewardDialog::OnEnabled() {
    CellLayoutDialog::OnEnabled();
    if (m_hasToShowCurrentDay)
        ShowCurrentDay();
}

Routine DailyRewardDialog::ScrollToCurrentDay() {
    co_await EndOfFrame();  // by then the cells have their sizes
    // Measured again, since the call in Populate came before the layout had settled.
    RefreshDaysProgressBar(false);
    SceneObject* content = scrollView->GetContent();
    // The part of the content that does not fit the viewport. At 0 or less everything is visible
    // and there is nothing to scroll.
    const float hidden = content->GetRect().GetSize().y - scrollView->GetViewport().GetRect().GetSize().y;
    const CourseModel* const course = Manager().GetCurrentCourseModel();
    // Position 1 is the top and 0 the bottom. With 1000 hidden, 400 above today gives 1 - 0.4 =
    // 0.6; 1200 above is capped at 1 and gives 0, the bottom.
    if (hidden > 0 && course)
        scrollView->SetVerticalPosition(1 -
                                        std::min(GetHeightAbove(course->GetCurrentDayIndexClamped()) / hidden, 1.0f));
}

void DailyRewardDialog::TrackNavEvent(std::string_view action, std::string_view subNavElementName,
                                      std::string_view content) {
    const CourseModel* course = Manager().GetCurrentCourseModel();
    // Without a course the number stays empty, but the suffix is still added: content "tab" on day
    // 3 becomes "tab:daysSinceCourseStart = 3".
    const std::string days = course ? std::to_string(course->GetNumDaysSinceStart()) : std::string();
    CellLayoutDialog::TrackNavEvent(action, subNavElementName,
                                    std::string(content) + ":daysSinceCourseStart = " + days);
}

// --- For developers

void DailyRewardDialog::RestartCurrentCourse() {
    Manager().RestartCurrentCourse();
}

void DailyRewardDialog::ActivatePremium() {
    // The length of the boost comes from the config, so without one nothing happens.
    if (Manager().config)
        Manager().ActivatePremium(Manager().config->boostDurationInCourses);
}

void DailyRewardDialog::AdvanceOneDay() {
    IdleManager::instance().TimeTravel(DailyRewardManager::DAY_IN_SECONDS);
    // The model is updated in a later call, after the time travel, and the cells are refreshed
    // after the model they read.
    CallAfter(0, [this] {
        Manager().UpdateModel();
        RefreshCells();
    });
}

void DailyRewardDialog::CompleteCurrentCourse() {
    // The routine is started on the manager, not on the dialog, which may itself close when the
    // course does.
    Manager().StartRoutine(Manager().CompleteCurrentCourse());
}

}  // namespace wendlow
