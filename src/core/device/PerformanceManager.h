#pragma once

#include "core/device/QualitySettingsHelper.h"
#include "core/managers/BaseManager.h"

namespace wendlow {

// How often the game draws, and how often it managed to.
class PerformanceManager : public BaseManager<PerformanceManager> {
public:
    struct FrameRate {
        int framesPerSecond;
        int refreshesPerFrame;
        bool operator==(const FrameRate&) const = default;
    };
    static FrameRate ChooseFrameRate(DeviceQuality quality, bool lowPowerMode, double displayRate);

    Routine PreInitialize();
    void UpdateFPS();
    // Reports the frame rate a few times after the start.
    void InitializeTracking();

    // Since the start; 0 before the first frame.
    float GetAverageFPS() const;

    void OnTick(float deltaTime) override;

private:
    Routine ReportFPS(int delay);
    void UpdateSecond();

    double m_timeChunk = 0;
    int m_frameCount = 0;
    int m_secondFrameCount = 0;
    int m_minFPS = 0;  // in the worst whole second since the game was ready; 0 before the first one
    bool m_initialSecondCheck = false;
};

}  // namespace wendlow
