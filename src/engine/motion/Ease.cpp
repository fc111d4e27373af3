/*
 * Turns the share of time that has passed into the share of a change that is done, by a named
 * shape, and offers a spring-like approach for targets that move. ApplyEase settles both ends
 * itself and builds most shapes from a few "in" functions through Out and InOut. SmoothDamp keeps
 * no state but the caller's velocity.
 */
#include "engine/motion/Ease.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(Ease)

namespace {

float InExponential(float t) {
    // The formula gives 2^-10 at 0, about 0.001, so 0 is answered apart.
    return t <= 0 ? 0 : std::exp2(10 * (t - 1));
}

float InBack(float t) {
    constexpr float OVERSHOOT = 1.70158f;
    // Falls below 0 before it rises: at 0.5 it is about -0.088.
    return t * t * ((OVERSHOOT + 1) * t - OVERSHOOT);
}

float OutBounce(float t) {
    constexpr float STRENGTH = 7.5625f, SPAN = 2.75f;
    if (t < 1 / SPAN)
        return STRENGTH * t * t;
    // Each bounce is a parabola around its own middle, standing on the height that it leaves.
    struct Bounce {
        float end, middle, height;
    };
    // The arcs meet at 1: at t = 1 / SPAN the second gives 0.25 + 0.75, as high as the first has
    // come. The last one takes all that remains, whatever the rounding of t.
    for (const Bounce bounce : {Bounce{2, 1.5f, 0.75f}, {2.5f, 2.25f, 0.9375f}, {SPAN, 2.625f, 0.984375f}})
        if (t < bounce.end / SPAN || bounce.end == SPAN) {
            const float fromMiddle = t - bounce.middle / SPAN;
            return STRENGTH * fromMiddle * fromMiddle + bounce.height;
        }
    return 1;
}

// Each "out" is its "in" played from the other end, each "in-out" is both, half as long.
template <class In>
float Out(In in, float t) {
    // With the square, 0.25 gives 1 - 0.75 * 0.75 = 0.4375.
    return 1 - in(1 - t);
}
template <class In>
float InOut(In in, float t) {
    // With the square, 0.25 gives 0.125 and 0.75 gives 0.875.
    return t < 0.5f ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2;
}

}  // namespace

float ApplyEase(Ease ease, float t) {
    const auto quad = [](float x) { return x * x; };
    const auto cubic = [](float x) { return x * x * x; };
    // Makes the ends exact for every shape; Step gets its 1 only from here.
    if (t <= 0 || t >= 1)
        return t <= 0 ? 0.f : 1.f;
    switch (ease) {
        case Ease::Linear:
            return t;
        case Ease::InQuad:
            return quad(t);
        case Ease::OutQuad:
            return Out(quad, t);
        case Ease::InOutQuad:
            return InOut(quad, t);
        case Ease::InCubic:
            return cubic(t);
        case Ease::OutCubic:
            return Out(cubic, t);
        case Ease::InOutCubic:
            return InOut(cubic, t);
        case Ease::InExponential:
            return InExponential(t);
        case Ease::OutExponential:
            return Out(InExponential, t);
        case Ease::InOutExponential:
            return InOut(InExponential, t);
        case Ease::InOutSine:
            return 0.5f - 0.5f * std::cos(t * std::numbers::pi_v<float>);
        case Ease::InBack:
            return InBack(t);
        case Ease::OutBack:
            return Out(InBack, t);
        case Ease::OutBounce:
            return OutBounce(t);
        case Ease::Step:
            return 0;
    }
    return t;
}

bool ParseEase(std::string_view name, Ease& ease) {
    const std::optional<Ease> parsed = ParseEnum<Ease>(name);
    ease = parsed.value_or(ease);
    return parsed.has_value();
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    // The lower limit keeps the division finite for a smoothTime of 0.
    const float omega = 2 / std::max(smoothTime, 0.0001f);
    const float x = omega * deltaTime;
    // Approximates exp(-x) and stays between 0 and 1 for any x from 0 up, so a long frame can't
    // make the value swing out.
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float distance = current - target;
    const float change = (velocity + omega * distance) * deltaTime;
    velocity = (velocity - omega * change) * decay;
    const float next = target + (distance + change) * decay;
    // True when the step has crossed the target: from 0 to 10 a next of 10.5 lies above, from 10
    // to 0 a next of -1 lies below. The velocity is cleared so that it doesn't carry on in the
    // next call.
    if ((target > current) == (next > target)) {
        velocity = 0;
        return target;
    }
    return next;
}

}  // namespace wendlow
