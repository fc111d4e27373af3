#include "core/startup/GameManager.h"

#include <cctype>

#include "backend/analytics/AnalyticsHelper.h"
#include "backend/analytics/HalvestaCommonPropsHelper.h"
#include "content/assets/AssetPoolManager.h"
#include "content/bundles/AssetBundleManager.h"
#include "core/configuration/EnvironmentManager.h"
#include "core/device/PerformanceManager.h"
#include "core/device/QualitySettingsHelper.h"
#include "core/logging/LogManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/time/TimeManager.h"
#include "core/utilities/Culture.h"
#include "engine/app/Application.h"
#include "engine/base/Log.h"
#include "platform/Platform.h"
#include "ui/shell/GameBackgroundPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_SINGLETON(GameManager)

namespace {

// These stay where they are; so does every manager that outlives the scene.
constexpr std::string_view NEVER_ADOPTED[] = {"AssetBundleManager", "GameManager", "InputManager", "LogManager",
                                              "ViewManager"};

std::string LowerCase(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return result;
}

}  // namespace

bool GameManager::quitting = false;

bool GameManager::IsReady() {
    return exists() && instance().initialized && !instance().restarting;
}

void GameManager::OnCreated() {
    connections +=
        SingletonRegistry::instanceAddedEvent.Subscribe([this](Component& added) { OnSingletonAdded(added); });
    Culture::Select(Platform::Current().device.GetLanguage());
    TimeManager::instance().Initialize();
    EnvironmentManager::instance().Initialize();
    if (!EnvironmentManager::instance().initialized)
        return;
    LogManager::instance().Initialize();
    QualitySettingsHelper::DetectQualitySettings();
}

void GameManager::OnStarted() {
    if (EnvironmentManager::instance().initialized)
        m_restart = StartRoutine(Initialize());
}

void GameManager::OnSingletonAdded(Component& component) {
    SceneObject& object = component.GetObject();
    if (&object == &GetObject() || object.GetParent() == &GetObject())
        return;
    const auto* manager = dynamic_cast<const IManager*>(&component);
    if (!manager || manager->GetDontDestroyOnLoad() || std::ranges::count(NEVER_ADOPTED, ClassName(component)) > 0)
        return;
    Adopt(object);
}

void GameManager::Adopt(SceneObject& object) {
    SceneObject& root = GetObject();
    size_t place = 0;
    while (place < root.GetChildCount() && root.GetChild(place).GetName() <= object.GetName())
        ++place;
    object.SetParent(&root);
    object.SetSiblingIndex(place);
}

Routine GameManager::Initialize() {
    if (initializing || initialized) {
        Log::Warning("GameManager is already initializing or initialized.");
        co_return;
    }
    gameMode = GameMode::Default;
    initializing = true;
    co_await ExecuteManagerActions(ManagerSteps::StartContent());
    co_await ViewManager::instance().PreInitialize();
    if (gameBackground)
        gameBackground->Deactivate();
    co_await ExecuteManagerActions(ManagerSteps::StartDevice());
    ScheduleEarlyRetentionLocalNotifications();
    co_await ExecuteManagerActions(ManagerSteps::StartGame());

    PerformanceManager::instance().InitializeTracking();
    ViewManager::instance().SetTopPaddingActive();
    ViewManager::instance().SetFooterPaddingActive();
    initializing = false;
    initialized = true;
    HalvestaCommonPropsHelper::RefreshCommonPropsInPlayerPrefs();
    RecordManagerActionLoadingTime("GameManager", ManagerMethodName::Initialize,
                                   TimeManager::instance().GetElapsedTimeInMillis());
    SessionManager::instance().RecordFirstSessionWithFullDLC("SessionLoad");
    AnalyticsHelper::TrackAppInitialized();
    RecordLogin();
    startedEvent.Raise();
}

void GameManager::RecordLogin() {
    if (gameMode != GameMode::Default)
        return;
    UserManager::instance().SetTimer("lastLogin", Now(), GameMode::None);
}

Routine GameManager::ExecuteManagerActions(const ManagerActions& actions) {
    const auto hurry = Application::Exists() ? Application::Current().Hurry() : nullptr;
    totalSteps += static_cast<int>(actions.size());
    for (const ManagerAction& action : actions) {
        co_await ExecuteManagerAction(action);
        ++currentStep;
    }
}

Routine GameManager::ExecuteManagerAction(const ManagerAction& action) {
    const std::string_view manager = action.managerType->GetName();
    std::string key = std::string(EnumName(action.methodName)) + "_" + std::string(manager);
    Log::Info(key);
    if (gameMode == GameMode::UserEvent && action.methodName == ManagerMethodName::Reset && manager == "ViewManager")
        key = "EventComeBack_Tip";
    ViewManager::instance().UpdateLoadingProgress(key, currentStep, totalSteps);
    co_await InvokeManagerInstanceMethod(action);
    if (action.trackStat)
        RecordManagerActionLoadingTime(manager, action.methodName, TimeManager::instance().GetElapsedTimeInMillis());
}

Routine GameManager::InvokeManagerInstanceMethod(const ManagerAction& action) {
    std::optional<Routine> routine = action.managerType->Invoke(action.methodName, action.methodParameter);
    if (!routine) {
        Log::Warning(std::string(action.managerType->GetName()) + " does not have a " +
                     std::string(EnumName(action.methodName)) + " method.");
        co_return;
    }
    m_step = action.managerType->GetInstance().StartRoutine(std::move(*routine));
    co_await m_step;
}

void GameManager::RecordManagerActionLoadingTime(std::string_view managerName, ManagerMethodName routine,
                                                 int64_t loadingTime) {
    TrackLoadingTime(LowerCase(managerName) + "_" + LowerCase(EnumName(routine)), loadingTime);
}

void GameManager::TrackLoadingTime(std::string loadingType, int64_t milliseconds) {
    AnalyticsData data;
    data["load_time_ms"] = milliseconds;
    data["loading_type"] = std::move(loadingType);
    AnalyticsHelper::TrackEvent("loading_ends", data);
}

void GameManager::OnLowMemoryEvent() {
    if (!std::exchange(m_didReportLowMemoryEvent, true))
        Log::Error("The device is low on memory.");
    AssetPoolManager::instance().EmptyPools();
}

}  // namespace wendlow
