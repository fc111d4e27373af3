#pragma once

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Stand-in: the amount that one tap buys can't be changed yet.
class BuyAmountUI : public BaseBehaviour {
public:
    void Populate() {}

private:
    WENDLOW_DESCRIBE(BuyAmountUI, (BaseBehaviour), ())
};

}  // namespace wendlow
