#pragma once

#include <cstdint>
#include <string_view>

#include "engine/reflection/Describe.h"

namespace wendlow {

// The shape of a change from 0 to 1 over time.
enum class Ease : uint8_t {
    Linear,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InExponential,
    OutExponential,
    InOutExponential,
    InOutSine,
    InBack,
    OutBack,
    OutBounce,
    Step,  // stays at 0 until the end
};
WENDLOW_DESCRIBE_ENUM(Ease, Linear, InQuad, OutQuad, InOutQuad, InCubic, OutCubic, InOutCubic, InExponential,
                      OutExponential, InOutExponential, InOutSine, InBack, OutBack, OutBounce, Step)

// `t` from 0 to 1. The answer may leave that range on the way, but starts at 0 and ends at 1.
float ApplyEase(Ease ease, float t);
// False, and nothing changed, for an unknown name.
bool ParseEase(std::string_view name, Ease& ease);

// Moves a value toward a target like a critically damped spring: from rest to rest, never past the target. `velocity`
// is the state between two calls and starts at 0; `smoothTime` is roughly the time that it takes.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);

}  // namespace wendlow
