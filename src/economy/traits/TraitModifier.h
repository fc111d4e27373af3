#pragma once

#include <cstdint>
#include <string>

#include "engine/time/Clock.h"

namespace wendlow {

// One multiplier or additive of a trait.
class TraitModifier {
public:
    static constexpr const char* DEFAULT_ID = "default_Id";

    TraitModifier(std::string id, double modValue)
        : m_id(id.empty() ? DEFAULT_ID : std::move(id)), m_modValue(modValue) {}
    virtual ~TraitModifier() = default;

    const std::string& GetId() const { return m_id; }
    // Worked out at most once a frame.
    double GetModValue() {
        if (IsLive() && m_lastFrameCalculation != Clock::Current().GetFrame()) {
            m_lastFrameCalculation = Clock::Current().GetFrame();
            CalculateModValue();
        }
        return m_modValue;
    }
    // The traits that hold this modifier see the change from the next frame on.
    void SetModValue(double value);

    // Whether the value follows a number that changes by itself.
    virtual bool IsLive() const { return false; }

    // Grows with every change made to a modifier or base value in place.
    static uint64_t GetChangeCount() { return s_changeCount; }
    static void CountChange() { ++s_changeCount; }

private:
    static inline uint64_t s_changeCount = 0;

    std::string m_id;

protected:
    virtual void CalculateModValue() {}

    double m_modValue;

private:
    uint64_t m_lastFrameCalculation = ~uint64_t(0);
};

}  // namespace wendlow
