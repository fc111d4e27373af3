#pragma once

namespace wendlow {

// Tells a long-running routine when to give the frame back: between units of work it says
//     if (yielder.Check()) co_await NextFrame();
class TargetFrameRateYielder {
public:
    static constexpr int DEFAULT_TARGET_FRAME_RATE = 15;

    explicit TargetFrameRateYielder(int targetFrameRate = DEFAULT_TARGET_FRAME_RATE);
    // True when the time of one frame has passed since the last time it was.
    bool Check();

private:
    double m_secondsPerFrame;
    double m_nextYieldTime;
};

}  // namespace wendlow
