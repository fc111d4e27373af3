#pragma once

#include <string>
#include <vector>

#include "engine/ui/Image.h"

namespace wendlow {

// Wave only changes its frames. Rise and Drift begin anew with each round.
enum class PartMotion { Wave, Spin, Sway, Rise, Fly, Pulse, Drift };
WENDLOW_DESCRIBE_ENUM(PartMotion, Wave, Spin, Sway, Rise, Fly, Pulse, Drift)

// A small picture that brings a building or the landscape to life: a water wheel, smoke, a bee, a cloud.
class MovingPart : public Image {
public:
    MovingPart() { touchable = false; }
    void Configure(PartMotion newMotion, float newSeconds, float newAmount, float newDelay = 0);

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(MovingPart, (Image), (motion, seconds, amount, delay, frames, frameTime))

    void Move(float share);
    void ShowFrame();

    PartMotion motion = PartMotion::Wave;
    float seconds = 1;  // of one round
    float amount = 0;   // degrees, pixels, or share of the size
    float delay = 0;    // seconds by which it is ahead
    std::vector<std::string> frames;
    float frameTime = 0.12f;

    std::vector<const Sprite*> m_frames;
    Vec2 m_home;
    Color m_fullColor;
    double m_time = 0;
};

}  // namespace wendlow
