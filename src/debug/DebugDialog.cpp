/*
 * Fills the tabs, button lists and labels of the debugging dialog and carries out what its buttons
 * ask. Populate runs once through all pages; after that each button leads to a method here, which
 * mostly changes a manager at once. Clock and prestige level are different: presses gather in
 * m_timeTravelSecondsOnClose and m_prestigeLevelOnClose until OnClosed applies them. Automation
 * changes set m_requireSoftRestart, which is read at the same moment. Code that swaps the player
 * must call ForgetChanges, or the gathered values would land on the new one.
 */
#include "debug/DebugDialog.h"

#include <fmt/chrono.h>
#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "backend/PlayFabManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/configuration/CloudBuildManifest.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/session/SessionManager.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "core/time/TimeManager.h"
#include "core/time/TimeUtil.h"
#include "core/utilities/PackedText.h"
#include "core/utilities/StringUtil.h"
#include "debug/DebugButtonCell.h"
#include "debug/TimeTravelDialog.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentModel.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "events/Microevent.h"
#include "events/MicroeventManager.h"
#include "events/trackers/Tracker.h"
#include "progression/trophies/TrophyManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/lists/IconAndLabelCell.h"
#include "ui/navigation/KeyboardShortcuts.h"
#include "ui/navigation/PlayerPrefsDialog.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

WENDLOW_REGISTER(DebugDialog)
WENDLOW_METHOD(DebugDialog, OnTimeTravelClick)
WENDLOW_METHOD(DebugDialog, OnSettingsClick)
WENDLOW_METHOD(DebugDialog, OnWorkerDropdownClick)
WENDLOW_METHOD(DebugDialog, OnIncrementWorkerLevel)
WENDLOW_METHOD(DebugDialog, OnDecrementWorkerLevel)
WENDLOW_METHOD(DebugDialog, OnIncrementPrestigeLevel)
WENDLOW_METHOD(DebugDialog, OnDecrementPrestigeLevel)
WENDLOW_METHOD(DebugDialog, OnAutomateUpToCurrentLevel)
WENDLOW_METHOD(DebugDialog, OnMakePrestigeReadyClicked)

namespace {

// Seconds per button, negative for going back. The names must stay literals, because the button
// lists receive them as views.
constexpr std::pair<std::string_view, int> BUTTONNAMES_TIME[] = {
    {"DebugAddTime_Hour", 3600},  {"DebugAddTime_Day", 86400},  {"DebugAddTime_Week", 604800},
    {"DebugSubTime_Hour", -3600}, {"DebugSubTime_Day", -86400}, {"DebugSubTime_Week", -604800},
};

struct ResourceButton {
    std::string_view name;
    std::string_view resource;
    double amount;
};
constexpr ResourceButton BUTTONNAMES_RESOURCE[] = {
    {"DebugAddResource_Premium", "Premium", 1000},
    {"DebugAddResource_Points", "Points", 1000},
    {"DebugAddResource_PointsIntMax", "Points", 2147483647},
    {"DebugAddResource_PointsDoubleMax", "Points", 8.988465674311579e307},  // half the largest number
    {"DebugAddResource_Workers", "Workers", 1000},
    {"DebugAddResource_CraftingToken", "CraftingToken", 500000},
    {"DebugAddResource_LeaderboardToken", "LeaderboardToken", 1},
};

// Snapshots are kept per game mode, so saving, loading, clearing and reading the time stamp must
// all ask with the same one.
GameMode GetPlayedMode() {
    return GameManager::instance().gameMode;
}

void ResetUser() {
    SessionManager::instance().ResetUser();
}

void ClearAllData() {
    SessionManager::instance().ResetUser();
    UserManager::instance().ClearCachedUserData(GetPlayedMode());
    PlayerPrefsHelper::DeleteAll(true);
    AssetBundleManager::instance().ClearCache();
}

// The co_return is never reached, but it makes this a coroutine: the exception is then raised
// inside the routine that StartRoutine receives. Without it the throw would come straight out of
// the call in OnUserButtonPressed.
Routine ThrowNonFatal() {
    throw std::runtime_error("A test error: nothing is there.");
    co_return;
}

std::shared_ptr<DebugButtonCellData> MakeButton(std::string_view name, std::function<void()> onClick) {
    return std::make_shared<DebugButtonCellData>(name, std::move(onClick));
}

}  // namespace

// ModifyPrestigeDelta(0) and AddTime(0) change nothing and serve to write their labels. The
// highest level must be set before the first of them, which clamps against it. Without a prestige
// config the level stays 0 here, the value for which OnClosed leaves levels alone.
void DebugDialog::Populate() {
    PopulateTabs();
    PopulateButtons();
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (prestige.config) {
        m_maxPrestigeLevel = prestige.GetMaxLevels();
        m_prestigeLevelOnClose = prestige.GetTotalPrestigeLevel();
        ModifyPrestigeDelta(0);
    }
    AddTime(0);
    PopulateWorkers();
    PopulateInfo();
    PopulateFeatures();
}

void DebugDialog::PopulateTabs() {
    TabCellLayout::DataList cells;
    for (const Ref<SceneObject>& page : pages) {
        const auto cell = std::make_shared<TabCell::CellData>();
        cell->labelText = LocalizationManager::instance().GetPrefixedText("DebugDialog_", page->GetName());
        cell->panel = page;
        cells.push_back(cell);
    }
    tabs->PopulateCells(cells);
    tabs->SetTabIndex(0);
}

void DebugDialog::PopulateButtons() {
    for (const auto& [name, seconds] : BUTTONNAMES_TIME)
        timeButtons->AddCell(MakeButton(name, [this, seconds = seconds] { AddTime(seconds); }));
    // The lambda keeps a reference to the table's entry, which is fine because the table is
    // static. A local table would have to be captured by value.
    for (const ResourceButton& button : BUTTONNAMES_RESOURCE)
        resourceButtons->AddCell(
            MakeButton(button.name, [this, &button] { AddResource(button.resource, button.amount); }));
    // The strings are literals, so the captured views stay valid as long as the buttons.
    // OnUserButtonPressed compares the same spellings: a new name needs a branch there, or its
    // press does no more than refresh the snapshot line.
    for (const std::string_view name :
         {"DebugUser_Reset", "DebugUser_CacheData", "DebugUser_LoadCachedData", "DebugUser_ClearCachedData",
          "Debug_ToggleFPS", "Debug_ThrowNonFatal", "Debug_ClearAllData", "Debug_LogAllData"})
        userButtons->AddCell(MakeButton(name, [this, name] { OnUserButtonPressed(name); }));
}

void DebugDialog::PopulateFeatures() {
    const Microevent* microevent = MicroeventManager::instance().GetRunningMicroevent();
    SetActive(microeventSection, microevent != nullptr);
    if (microevent) {
        SetText(microeventText, "Microevent: " + microevent->schedule.name);
        // Captures the tracker's name and not the pointer: the event may be over when the button
        // is pressed, so TrackMicroevent looks both up again.
        for (const ITracker* tracker : microevent->GetTrackers())
            microeventButtons->AddCell(MakeButton(tracker->GetTrackerName(),
                                                  [this, name = tracker->GetTrackerName()] { TrackMicroevent(name); }));
    }

    MicroboostManager& boosts = MicroboostManager::instance();
    SetActive(microboostSection, boosts.IsEnabled());
    if (boosts.IsEnabled()) {
        constexpr std::pair<std::string_view, MicroboostType> BOOSTS[] = {
            {"AddSeller", MicroboostType::Seller},
            {"AddCollector", MicroboostType::Collector},
            {"AddSellerCollector", MicroboostType::SellerCollector}};
        // The reference captured is to the manager itself and survives this function. The type is
        // copied, since the table and the loop variable are gone when a button is pressed.
        for (const auto& [name, type] : BOOSTS)
            microboostButtons->AddCell(
                MakeButton(name, [&boosts, type = type] { boosts.AddBoost(type, MicroboostDuration::Small); }));
        microboostButtons->AddCell(MakeButton("SpawnPickUp", [&boosts] { boosts.PopulateSpawnPoints(); }));
    }

    WorkerQuestManager& quests = WorkerQuestManager::instance();
    SetActive(workerQuestSection, quests.IsEnabled());
    if (quests.IsEnabled()) {
        workerQuestButtons->AddCell(MakeButton("Start Worker Quest", [&quests] { quests.OnWorkerQuestTriggered(); }));
        workerQuestButtons->AddCell(MakeButton("Finish Quest", [&quests] { quests.FinishQuest(); }));
    }
}

// Sorts copies of the names, so the list and the first choice don't depend on the order of the
// configs. With no workers nothing is chosen, m_currentWorkerName stays empty and
// ModifyWorkerLevel refuses to act.
void DebugDialog::PopulateWorkers() {
    std::vector<std::string> names;
    for (const WorkerConfig* worker : WorkerManager::instance().GetAllWorkerConfigs())
        names.push_back(worker->name);
    std::ranges::sort(names);
    for (const std::string& name : names)
        workerButtons->AddCell(MakeButton(name, [this, name] { ChooseWorker(name); }));
    if (!names.empty())
        ChooseWorker(names.front());
}

void DebugDialog::PopulateInfo() {
    SetText(playerText, PlayFabManager::instance().playFabId);
    const ResourceAmounts production = IdleManager::instance().CalculateProductionPerSecond();
    // Points into the local production, so it must not be kept beyond this method. Null means that
    // no points are produced, and the line is hidden.
    const double* points = production.Find(ResourceName::POINTS);
    SetActive(productionText, points != nullptr);
    if (points)
        SetText(productionText, "Production per second: " + StringUtil::Abbreviate(*points));
    const std::string version = CloudBuildManifest::GetInfoText();
    SetActive(versionText, !version.empty());
    SetText(versionText, "v" + version);
    RefreshSnapshot();
}

// A time stamp of 0 or less hides the line, though its text is still written. Called again after
// every user button, since several of them make or remove the snapshot.
void DebugDialog::RefreshSnapshot() {
    const int64_t time = UserManager::instance().GetCachedUserDataTimeStamp(GetPlayedMode());
    SetActive(snapshotText, time > 0);
    SetText(snapshotText, fmt::format("Snapshot of {:%Y-%m-%d %H:%M}", TimeUtil::ToDate(time)));
}

// --- Time and resources ---

void DebugDialog::OnTimeTravelClick() {
    // That dialog travels as soon as a step is clicked. It doesn't add to the sum that AddTime
    // gathers for closing.
    ViewManager::instance().OpenDialog<TimeTravelDialog>(true);
}

// Adds to the sum and shows it; the clock itself moves in OnClosed. The sign is written apart
// because FormatTime gets the absolute value. Two presses of an hour and one of a day back give
// 7200 - 86400 = -79200, shown as a minus and the text for 79200 seconds, 22 hours. A sum of 0
// shows a plus.
void DebugDialog::AddTime(int seconds) {
    m_timeTravelSecondsOnClose += seconds;
    const int64_t duration = std::abs(m_timeTravelSecondsOnClose);
    SetText(timeText, (m_timeTravelSecondsOnClose < 0 ? "-" : "+") +
                          LocalizationManager::instance().FormatTime(duration, 0, true, true, false));
}

void DebugDialog::AddResource(std::string_view resourceName, double amount) {
    ResourceManager::instance().ModifyResourceAmount(resourceName, amount);
}

// --- The player ---

void DebugDialog::OnSettingsClick() {
    ViewManager::instance().StackDialog<PlayerPrefsDialog>(true);
}

void DebugDialog::OnUserButtonPressed(std::string_view buttonName) {
    UserManager& users = UserManager::instance();
    if (buttonName == "DebugUser_Reset") {
        // Dropped before the reset: should the dialog close in the course of it, OnClosed finds
        // nothing to apply to the new player.
        ForgetChanges();
        ResetUser();
    } else if (buttonName == "DebugUser_CacheData") {
        users.SetCachedUserData(GetPlayedMode());
    } else if (buttonName == "DebugUser_LoadCachedData") {
        // Without a snapshot the player stays the same, so the gathered changes are still meant
        // for them and are kept.
        if (users.GetCachedUserData(GetPlayedMode()))
            ForgetChanges();
        users.LoadCachedUserData(GetPlayedMode());
    } else if (buttonName == "DebugUser_ClearCachedData") {
        users.ClearCachedUserData(GetPlayedMode());
    } else if (buttonName == "Debug_ToggleFPS") {
        KeyboardShortcuts::instance().ToggleFPSCounter();
    } else if (buttonName == "Debug_ThrowNonFatal") {
        StartRoutine(ThrowNonFatal());
    } else if (buttonName == "Debug_ClearAllData") {
        ForgetChanges();
        ClearAllData();
    } else if (buttonName == "Debug_LogAllData") {
        LogAllData();
    }
    RefreshSnapshot();
}

void DebugDialog::LogAllData() const {
    Log::Info("User data BEGIN");
    for (const auto& [key, record] : PlayFabManager::instance().userData) {
        // Starts as the raw value. When Unpack throws, the assignment doesn't happen and the raw
        // value is what gets logged.
        std::string text = record.value;
        try {
            text = PackedText::Unpack(text);
        } catch (const PackedTextError&) {  // it isn't packed
        }
        Log::Info("'" + key + "' : '" + text + "'");
    }
    Log::Info("User data END");
}

// --- Workers ---

void DebugDialog::OnWorkerDropdownClick() {
    SetActive(workerList, !workerList->IsActiveSelf());
}

// Also closes the list, so the choice made while populating leaves it hidden at first. The name
// must be stored before the refresh, which reads it.
void DebugDialog::ChooseWorker(const std::string& workerName) {
    m_currentWorkerName = workerName;
    SetText(workerNameText, workerName);
    SetActive(workerList, false);
    RefreshWorkerLevel();
}

void DebugDialog::RefreshWorkerLevel() {
    const WorkerManager& workers = WorkerManager::instance();
    SetText(workerLevelText,
            fmt::format("{} / {}", workers.GetWorkerLevel(m_currentWorkerName), workers.GetMaxLevel()));
}

// Keeps the level between 0 and the maximum. At level 0 a step down gives clamp(-1) = 0, equal to
// the old level, and the method ends before anything is saved or checked.
void DebugDialog::ModifyWorkerLevel(const std::string& workerName, int delta) {
    WorkerManager& workers = WorkerManager::instance();
    const int level = workers.GetWorkerLevel(workerName);
    const int newLevel = std::clamp(level + delta, 0, workers.GetMaxLevel());
    if (workerName.empty() || newLevel == level)
        return;
    // The new level must be stored before TryRemoveAutomation, which asks whether the requirement
    // is still met.
    workers.SetWorkerLevel(workerName, newLevel);
    RefreshWorkerLevel();
    TryRemoveAutomation(workerName);
}

// Takes the automation off an investment whose worker no longer meets the requirement. It does
// nothing for a worker without an investment, for one not automated, and after a raise that keeps
// the requirement met.
void DebugDialog::TryRemoveAutomation(std::string_view workerName) {
    const InvestmentManager& investments = InvestmentManager::instance();
    const std::string name = WorkerManager::instance().GetAssignedInvestmentName(workerName);
    InvestmentModel* investment = name.empty() ? nullptr : investments.GetInvestment(name);
    if (!investment || !investment->automated || investments.AreWorkerAutomationRequirementMet(name))
        return;
    investment->automated = false;
    m_requireSoftRestart = true;
}

// --- The village ---

void DebugDialog::ModifyPrestigeDelta(int delta) {
    // The lower bound 1 keeps a chosen level apart from 0, which stands for none. The inner max
    // keeps the bounds in order, as clamp is undefined when the upper is below the lower: with a
    // maximum of 0 both are 1. With a maximum of 20, a step up from 20 stays at 20.
    m_prestigeLevelOnClose = std::clamp(m_prestigeLevelOnClose + delta, 1, std::max(m_maxPrestigeLevel, 1));
    SetText(prestigeText, fmt::format("{} / {}", m_prestigeLevelOnClose, m_maxPrestigeLevel));
}

// Goes up to the level the player has now, that level included, and not to the one chosen for
// closing.
void DebugDialog::OnAutomateUpToCurrentLevel() {
    PrestigeManager& prestige = PrestigeManager::instance();
    for (int level = 1; level <= prestige.GetTotalPrestigeLevel(); ++level)
        prestige.AutomatePrestigeLevel(level);
    m_requireSoftRestart = true;
}

void DebugDialog::OnMakePrestigeReadyClicked() {
    const PrestigeManager& prestige = PrestigeManager::instance();
    // Counted once before the loop, because each CompleteQuest may move the number of completed
    // quests. With a target of 5 and 3 completed it runs twice; when the target is reached the
    // number is 0 or less and the loop doesn't run.
    const int missing = prestige.GetActivePrestigeLevelQuestCompletionTarget() - prestige.GetQuestsCompleted();
    for (int i = 0; i < missing; ++i)
        CompleteQuest();
}

// Completes the first quest on display by way of its trophy. The list is fetched anew on each
// call, as the one before may have replaced its quests.
void DebugDialog::CompleteQuest() {
    PrestigeManager& prestige = PrestigeManager::instance();
    TrophyManager& trophies = TrophyManager::instance();
    const std::vector<std::string> quests = prestige.GetCurrentlyDisplayedQuests();
    if (quests.empty())
        return Log::Warning("Cannot find dummy quest to complete.");
    // Refers into the local list, so it stays valid while the claim below changes what is
    // displayed.
    const std::string& name = quests.front();
    const std::shared_ptr<ITrophyConfig> quest = trophies.GetTrophyConfig(name);
    BaseTrophyModel* model = quest ? trophies.GetTrophy(name, trophies.GetTrophyType(name), true) : nullptr;
    if (!model)
        return;
    const int tier = trophies.GetMaxTier(name);
    model->achievedTier = tier;
    // Leaves just the top tier open for the claim. With a top tier of 3 the trophy is achieved to
    // 3 and claimed to 2, and TryClaimTrophy is asked for 3.
    model->claimedTier = tier - 1;
    // Must come before the claim, since it concerns the next display of rewards.
    prestige.SkipNextQuestRewardsDisplay();
    trophies.TryClaimTrophy(quest.get(), tier);
}

// --- Festivals ---

void DebugDialog::TrackMicroevent(const std::string& trackerName) {
    const Microevent* microevent = MicroeventManager::instance().GetRunningMicroevent();
    if (!microevent)
        return;
    // Stops at the first tracker with that name; a second of the same name gets nothing.
    for (ITracker* tracker : microevent->GetTrackers())
        if (tracker->GetTrackerName() == trackerName)
            return tracker->Notify(1);
}

// --- The end ---

void DebugDialog::ForgetChanges() {
    // These are the values for which OnClosed has nothing to apply: level 0 skips
    // ApplyLevelChanges, and the soft restart with it, and 0 seconds skip the time travel.
    m_requireSoftRestart = false;
    m_timeTravelSecondsOnClose = 0;
    m_prestigeLevelOnClose = 0;
}

// Levels come before time. The level part also runs when no button was pressed, because Populate
// starts from the player's own level: the tutorials before it are then completed, while
// ApplyLevelChanges finds no difference.
void DebugDialog::OnClosed() {
    if (m_prestigeLevelOnClose > 0) {
        TutorialManager::instance().CompleteTutorialsBeforeLevel(m_prestigeLevelOnClose);
        ApplyLevelChanges();
    }
    if (m_timeTravelSecondsOnClose != 0) {
        TimeManager& time = TimeManager::instance();
        time.TimeTravel(m_timeTravelSecondsOnClose);
        Log::Warning(fmt::format("Applied time travel {}.  Time-travel result: {}", m_timeTravelSecondsOnClose,
                                 time.GetTimeTravelDuration()));
    }
    BaseDialog::OnClosed();
}

void DebugDialog::ApplyLevelChanges() {
    PrestigeManager& prestige = PrestigeManager::instance();
    // Measured against the level at closing, not at opening: chosen 7 with the player at 4 gives
    // 3, and a lower choice gives a negative number. Without a prestige model there is nothing to
    // change.
    const int delta = prestige.GetPrestigeModel() ? m_prestigeLevelOnClose - prestige.GetTotalPrestigeLevel() : 0;
    if (delta == 0 && !m_requireSoftRestart)
        return;
    if (delta != 0) {
        prestige.Prestige(delta, true);
    } else {
        // Saves before the restart, so that the automation changes made here are stored first.
        // When the level changes, this branch is skipped even if m_requireSoftRestart is set.
        SessionManager::instance().SaveUserImmediately({}, false);
        GameManager::instance().SoftRestart(false);
    }
    ViewManager::instance().UnloadActiveScreen();
}

namespace DialogHelper {

// The mode is asked at run time, so callers must be ready for null.
DebugDialog* DisplayDebugDialog() {
    if (!EnvironmentManager::instance().IsDevelopmentMode())
        return nullptr;
    return ViewManager::instance().OpenDialog<DebugDialog>(true);
}

}  // namespace DialogHelper

}  // namespace wendlow
