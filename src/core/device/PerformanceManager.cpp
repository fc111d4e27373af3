#include "core/device/PerformanceManager.h"

#include <fmt/format.h>

#include <cmath>
#include <limits>

#include "backend/analytics/AnalyticsHelper.h"
#include "core/managers/SingletonInstance.h"
#include "core/settings/PlayerPrefsManager.h"
#include "core/startup/GameManager.h"
#include "engine/app/Application.h"
#include "engine/time/Clock.h"

namespace wendlow {

WENDLOW_SINGLETON(PerformanceManager)

PerformanceManager::FrameRate PerformanceManager::ChooseFrameRate(DeviceQuality quality, bool lowPowerMode,
                                                                  double displayRate) {
    if (quality == DeviceQuality::Low)
        return {15, 4};
    if (lowPowerMode)
        return {30, 2};
    return {static_cast<int>(std::nearbyint(displayRate)), 1};
}

Routine PerformanceManager::PreInitialize() {
    m_timeChunk = 0;
    m_frameCount = 0;
    m_secondFrameCount = 0;
    UpdateFPS();
    CancelCalls();
    CallEvery(1, [this] { UpdateSecond(); });
    co_await NextFrame();
}

void PerformanceManager::UpdateFPS() {
    Application& application = Application::Current();
    const FrameRate rate =
        ChooseFrameRate(QualitySettingsHelper::GetCurrentDeviceQuality(),
                        PlayerPrefsManager::instance().GetLowPowerMode(), application.GetDisplayRate());
    application.SetFrameRate(rate.framesPerSecond, rate.refreshesPerFrame);
}

float PerformanceManager::GetAverageFPS() const {
    return m_timeChunk > 0 ? static_cast<float>(m_frameCount / m_timeChunk) : 0;
}

void PerformanceManager::OnTick(float) {
    if (m_frameCount == std::numeric_limits<int>::max())
        return;
    m_timeChunk += Clock::Current().GetUnscaledDeltaTime();
    if (Application::Exists() && !Application::Current().IsFrameShown())
        return;
    ++m_frameCount;
    ++m_secondFrameCount;
}

void PerformanceManager::UpdateSecond() {
    if (!GameManager::instance().initialized)
        return;
    const int frames = std::exchange(m_secondFrameCount, 0);
    // The second in which the start ended says nothing.
    if (!std::exchange(m_initialSecondCheck, true))
        return;
    if (m_minFPS == 0 || frames < m_minFPS)
        m_minFPS = frames;
}

void PerformanceManager::InitializeTracking() {
    for (const int delay : {10, 30, 60, 300})
        StartRoutine(ReportFPS(delay));
}

Routine PerformanceManager::ReportFPS(int delay) {
    co_await WaitSeconds(delay);
    AnalyticsHelper::TrackFPSEvent(fmt::format("start_up_{}s", delay), std::to_string(m_minFPS),
                                   fmt::format("{:.2f}", GetAverageFPS()));
}

}  // namespace wendlow
