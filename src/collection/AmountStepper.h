#pragma once

#include <algorithm>
#include <array>
#include <limits>

namespace wendlow {

// The amounts through which a button leads: 1, 5, 50, 100, 500, as many as possible, and again 1. Where there is a
// limit, "as many as possible" comes as soon as it is reached.
class AmountStepper {
public:
    static constexpr int NO_LIMIT = std::numeric_limits<int>::max();

    // `getMaximum` is asked only when it is chosen.
    template <class GetMaximum>
    int GetAmount(GetMaximum getMaximum, int limit = NO_LIMIT) const {
        return IsAtMaximum(limit) ? std::max(getMaximum(), 1) : AMOUNTS[m_step];
    }
    bool IsAtMaximum(int limit = NO_LIMIT) const {
        return m_step == AMOUNTS.size() || (m_step > 0 && AMOUNTS[m_step] >= limit);
    }
    void Step(int limit = NO_LIMIT) { m_step = IsAtMaximum(limit) ? 0 : m_step + 1; }
    void Reset() { m_step = 0; }

private:
    static constexpr std::array AMOUNTS{1, 5, 50, 100, 500};

    size_t m_step = 0;
};

}  // namespace wendlow
