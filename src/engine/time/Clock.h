#pragma once

#include <cstdint>
#include <memory>

namespace wendlow {

// Where time comes from. A test or the game driver steps its own.
class TimeSource {
public:
    virtual ~TimeSource() = default;
    virtual double GetRealSeconds() = 0;  // monotonic
    virtual double GetUtcSeconds() = 0;   // since 1970
};

class ManualTimeSource final : public TimeSource {
public:
    explicit ManualTimeSource(double utcSeconds) : m_utc(utcSeconds) {}
    double GetRealSeconds() override { return m_real; }
    double GetUtcSeconds() override { return m_utc; }
    void Advance(double seconds) {
        m_real += seconds;
        m_utc += seconds;
    }
    void SetUtc(double utcSeconds) { m_utc = utcSeconds; }

private:
    double m_real = 0;
    double m_utc;
};

// The one clock of the program: game time, real time, the device's UTC time and the frame number.
class Clock {
public:
    Clock();  // the machine's time
    explicit Clock(std::shared_ptr<TimeSource> source);
    ~Clock();
    static Clock& Current();

    void BeginFrame();

    float GetDeltaTime() const { return m_delta; }  // game seconds since the last frame
    float GetUnscaledDeltaTime() const { return m_realDelta; }
    double GetGameTime() const { return m_gameTime; }  // fixed within a frame
    double GetRealTime() const { return m_realTime; }  // since start, fixed within a frame
    double GetRealTimeNow() const;                     // since start, read anew: for measuring work
    double GetUtcTime() const;                         // the device's clock, read anew
    uint64_t GetFrame() const { return m_frame; }

    float GetTimeScale() const { return m_timeScale; }
    void SetTimeScale(float scale) { m_timeScale = scale; }

private:
    // After a stall the game goes on instead of leaping.
    static constexpr double MAX_DELTA = 1.0 / 3;

    std::shared_ptr<TimeSource> m_source;
    Clock* m_previous;
    double m_start;
    double m_realTime = 0;
    double m_gameTime = 0;
    float m_delta = 0;
    float m_realDelta = 0;
    float m_timeScale = 1;
    uint64_t m_frame = 0;
};

}  // namespace wendlow
