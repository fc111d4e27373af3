#pragma once

#include <limits>

#include "ui/widgets/IconAndLabelBehaviour.h"

namespace wendlow {

// An icon beside a number. A new amount is counted up or down to, in its own colour, while the icon pulses for a rise.
class IconAndAmountBehaviour : public IconAndLabelBehaviour {
public:
    // The first amount shows at once. A count begins after `delay` seconds.
    void RefreshAmount(double newAmount, float delay = 0);
    // Shows the new amount already; a count that runs goes on to it.
    void ForceFinishTweening();

    // That to which the number returns after the next count.
    void SetOriginalLabelColor(Color color) { m_amountOriginalColor = color; }
    void SetTweenAmount(bool value) { tweenAmount = value; }
    void SetAmountColors(Color increment, Color decrement) {
        amountIncrementColor = increment;
        amountDecrementColor = decrement;
    }

    void OnCreated() override;

protected:
    WENDLOW_DESCRIBE(IconAndAmountBehaviour, (IconAndLabelBehaviour),
                     (tweenAmount, amountIncrementColor, amountDecrementColor))

    virtual void RefreshDisplayAmount();

    bool tweenAmount = false;
    Color amountIncrementColor;
    Color amountDecrementColor;

private:
    static constexpr double NOTHING_SHOWN = std::numeric_limits<double>::lowest();

    void ShowAtOnce(double amount);
    void UpdateDisplayAmount(float share);
    void FinishCount();

    double m_startAmount = 0;
    double m_endAmount = NOTHING_SHOWN;
    double m_currentAmount = 0;
    Color m_amountOriginalColor;
    Tween m_amountTween;
};

}  // namespace wendlow
