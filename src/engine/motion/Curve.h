#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/Ease.h"

namespace wendlow {

struct CurveKey {
    float time = 0;
    float value = 0;
    Ease ease = Ease::Linear;  // how the value comes here from the key before

    bool operator==(const CurveKey&) const = default;
};

// A value over time, given by key frames. As text: "0 1, 0.2 1.3 OutQuad, 0.5 1 InOutSine", each key a time, a value
// and perhaps an ease. Before the first key and after the last one it stays as it is there, unless the text ends with
// "loop" or "pingpong". A single number is a constant.
class Curve {
public:
    enum class Wrap : uint8_t { Clamp, Loop, PingPong };

    Curve() = default;
    Curve(float constant) : m_keys{{0, constant}} {}
    Curve(std::vector<CurveKey> keys, Wrap wrap = Wrap::Clamp);

    // False, with what is wrong and nothing changed, when the text is no curve.
    static bool Parse(std::string_view text, Curve& curve, std::string& error, Ease usual = Ease::Linear);

    // 0 without keys.
    float Evaluate(float time) const;
    float GetDuration() const { return m_keys.empty() ? 0 : m_keys.back().time; }
    bool IsEmpty() const { return m_keys.empty(); }
    bool operator==(const Curve&) const = default;

private:
    std::vector<CurveKey> m_keys;  // by time
    Wrap m_wrap = Wrap::Clamp;
};

}  // namespace wendlow
