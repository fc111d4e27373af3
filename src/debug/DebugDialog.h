#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class DebugButtonCellLayout;
class TabCellLayout;

// The workshop of those who test the game: it moves the clock, gives resources, changes levels and keeps snapshots of
// the player. Time and village change when it closes, all else at once. It opens in development builds alone.
class DebugDialog : public BaseDialog {
public:
    void Populate();
    void OnClosed() override;

    void OnTimeTravelClick();
    void OnSettingsClick();
    void OnWorkerDropdownClick();
    void OnIncrementWorkerLevel() { ModifyWorkerLevel(m_currentWorkerName, 1); }
    void OnDecrementWorkerLevel() { ModifyWorkerLevel(m_currentWorkerName, -1); }
    void OnIncrementPrestigeLevel() { ModifyPrestigeDelta(1); }
    void OnDecrementPrestigeLevel() { ModifyPrestigeDelta(-1); }
    void OnAutomateUpToCurrentLevel();
    void OnMakePrestigeReadyClicked();

    void AddTime(int seconds);
    void AddResource(std::string_view resourceName, double amount);
    void OnUserButtonPressed(std::string_view buttonName);
    void ModifyWorkerLevel(const std::string& workerName, int delta);
    void ModifyPrestigeDelta(int delta);
    // Counts for the festival that runs.
    void TrackMicroevent(const std::string& trackerName);

private:
    WENDLOW_DESCRIBE(DebugDialog, (BaseDialog),
                     (tabs, pages, timeButtons, resourceButtons, userButtons, microeventButtons, microboostButtons,
                      workerQuestButtons, workerButtons, microeventSection, microboostSection, workerQuestSection,
                      workerList, microeventText, timeText, workerNameText, workerLevelText, prestigeText, playerText,
                      productionText, versionText, snapshotText))

    void PopulateTabs();
    void PopulateButtons();
    void PopulateFeatures();
    void PopulateWorkers();
    void PopulateInfo();
    void ChooseWorker(const std::string& workerName);
    void RefreshWorkerLevel();
    void TryRemoveAutomation(std::string_view workerName);
    void CompleteQuest();
    void LogAllData() const;
    void RefreshSnapshot();
    // Drops the collected changes: they were meant for another player.
    void ForgetChanges();
    void ApplyLevelChanges();

    Ref<TabCellLayout> tabs;
    std::vector<Ref<SceneObject>> pages;  // named like the texts of their tabs
    Ref<DebugButtonCellLayout> timeButtons;
    Ref<DebugButtonCellLayout> resourceButtons;
    Ref<DebugButtonCellLayout> userButtons;
    Ref<DebugButtonCellLayout> microeventButtons;
    Ref<DebugButtonCellLayout> microboostButtons;
    Ref<DebugButtonCellLayout> workerQuestButtons;
    Ref<DebugButtonCellLayout> workerButtons;
    Ref<SceneObject> microeventSection;
    Ref<SceneObject> microboostSection;
    Ref<SceneObject> workerQuestSection;
    Ref<SceneObject> workerList;
    Ref<Label> microeventText;
    Ref<Label> timeText;
    Ref<Label> workerNameText;
    Ref<Label> workerLevelText;
    Ref<Label> prestigeText;
    Ref<Label> playerText;
    Ref<Label> productionText;
    Ref<Label> versionText;
    Ref<Label> snapshotText;

    std::string m_currentWorkerName;
    bool m_requireSoftRestart = false;
    int64_t m_timeTravelSecondsOnClose = 0;
    int m_prestigeLevelOnClose = 0;  // 0: the player has none
    int m_maxPrestigeLevel = 0;
};

namespace DialogHelper {

// Null in the builds that players get.
DebugDialog* DisplayDebugDialog();

}  // namespace DialogHelper

}  // namespace wendlow
