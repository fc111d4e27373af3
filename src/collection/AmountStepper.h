#pragma once

#include <algorithm>
#include <array>

namespace wendlow {

// The amounts through which a button leads: 1, 5, 50, 100, 500, as many as possible, and again 1.
class AmountStepper {
public:
    int GetAmount() const { return m_amount; }
    // Since the last step led there.
    bool IsAtMaximum() const { return m_isAtMaximum; }
    void Reset() { m_amount = AMOUNTS.front(); }

    // `getMaximum` is asked only when it is its turn.
    template <class GetMaximum>
    void Step(GetMaximum getMaximum) {
        const auto* current = std::ranges::find(AMOUNTS, m_amount);
        m_isAtMaximum = m_amount == AMOUNTS.back();
        if (m_isAtMaximum) {
            m_amount = std::max(getMaximum(), 1);
            m_wasMaximum = true;
        } else if (current == AMOUNTS.end() || (m_amount == 1 && m_wasMaximum)) {
            m_wasMaximum = m_wasMaximum && m_amount != 1;
            m_amount = 1;
        } else {
            m_amount = *std::next(current);
        }
    }

private:
    static constexpr std::array AMOUNTS{1, 5, 50, 100, 500};

    int m_amount = AMOUNTS.front();
    bool m_isAtMaximum = false;
    bool m_wasMaximum = false;  // until it is 1 again
};

}  // namespace wendlow
