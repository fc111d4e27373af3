#pragma once

#include <algorithm>
#include <array>

namespace wendlow {

// The amounts through which a button leads: 1, 5, 50, 100, 500, as many as possible, and again 1.
class AmountStepper {
public:
    // `getMaximum` is asked only when it is chosen.
    template <class GetMaximum>
    int GetAmount(GetMaximum getMaximum) const {
        return IsAtMaximum() ? std::max(getMaximum(), 1) : AMOUNTS[m_step];
    }
    bool IsAtMaximum() const { return m_step == AMOUNTS.size(); }
    void Step() { m_step = IsAtMaximum() ? 0 : m_step + 1; }
    void Reset() { m_step = 0; }

private:
    static constexpr std::array AMOUNTS{1, 5, 50, 100, 500};

    size_t m_step = 0;
};

}  // namespace wendlow
