#include "ui/widgets/IconAndAmountBehaviour.h"

#include "core/utilities/NumberPrecisionUtil.h"
#include "core/utilities/StringUtil.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(IconAndAmountBehaviour)

void IconAndAmountBehaviour::OnCreated() {
    IconAndLabelBehaviour::OnCreated();
    m_amountOriginalColor = GetLabelColor();
}

void IconAndAmountBehaviour::RefreshAmount(double newAmount, float delay) {
    if (!tweenAmount || m_endAmount == NOTHING_SHOWN) {
        ShowAtOnce(newAmount);
        return;
    }
    if (NumberPrecisionUtil::EqualsTo(newAmount, m_endAmount))
        return;
    if (m_amountTween.IsRunning()) {
        m_amountTween.Cancel();
        m_startAmount = m_endAmount;
    }
    m_endAmount = newAmount;
    const bool rises = newAmount > m_startAmount;
    if (rises)
        TweenIcon();
    SetLabelColor(rises ? amountIncrementColor : amountDecrementColor);
    m_amountTween = Tween::Value(GetObject(), 0, 1, iconTweenTime, [this](float share) { UpdateDisplayAmount(share); })
                        .SetDelay(std::max(delay, 0.f))
                        .SetRealTime()
                        .OnComplete([this] { FinishCount(); });
}

void IconAndAmountBehaviour::ShowAtOnce(double amount) {
    if (m_amountTween.IsRunning()) {
        m_amountTween.Cancel();
        FinishCount();
    }
    m_startAmount = m_endAmount = m_currentAmount = amount;
    RefreshDisplayAmount();
}

void IconAndAmountBehaviour::UpdateDisplayAmount(float share) {
    if (share <= 0)
        m_currentAmount = m_startAmount;
    else if (share >= 1)
        m_currentAmount = m_endAmount;
    else
        m_currentAmount = m_startAmount + (m_endAmount - m_startAmount) * static_cast<double>(share);
    RefreshDisplayAmount();
}

void IconAndAmountBehaviour::FinishCount() {
    m_startAmount = m_endAmount;
    SetLabelColor(m_amountOriginalColor);
}

void IconAndAmountBehaviour::ForceFinishTweening() {
    m_currentAmount = m_endAmount;
    RefreshDisplayAmount();
}

void IconAndAmountBehaviour::RefreshDisplayAmount() {
    SetLabelText(StringUtil::Abbreviate(m_currentAmount));
}

}  // namespace wendlow
