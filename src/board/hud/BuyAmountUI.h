#pragma once

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class TooltipController;

// Shows how many levels a tap on a buy button buys, and changes it.
class BuyAmountUI : public BaseViewBehaviour {
public:
    void Populate() { Refresh(); }
    void OnBuyAmountClick();

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(BuyAmountUI, (BaseViewBehaviour), (buyAmountLabel, hint))
    void Refresh();

    OptionalRef<Label> buyAmountLabel;
    OptionalRef<TooltipController> hint;  // once, when single levels have become tedious
    IntervalTimer m_hintTimer{2};
};

}  // namespace wendlow
