#pragma once

namespace wendlow {

// For what is looked at only now and then: counts the time of frames.
class IntervalTimer {
public:
    explicit constexpr IntervalTimer(float seconds, bool isDueAtOnce = false)
        : m_seconds(seconds), m_elapsed(isDueAtOnce ? seconds : 0) {}

    // Whether it is time again; then the next interval begins.
    bool Passes(float deltaTime) {
        m_elapsed += deltaTime;
        if (m_elapsed < m_seconds)
            return false;
        m_elapsed = 0;
        return true;
    }
    void Restart() { m_elapsed = 0; }
    void MakeDue() { m_elapsed = m_seconds; }

private:
    float m_seconds;
    float m_elapsed;
};

}  // namespace wendlow
