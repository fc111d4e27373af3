#pragma once

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Frames per second over the last half second, for developers.
class FrameRateCounter : public BaseBehaviour {
public:
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(FrameRateCounter, (BaseBehaviour), (text))

    Ref<Label> text;
    int m_frames = 0;
    double m_since = 0;
};

}  // namespace wendlow
