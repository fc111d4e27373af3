#pragma once

#include "board/locators/BaseLocator.h"

namespace wendlow {

class InvestmentConfig;

// The place of an investment's automation button, on its building or on the seller's drone. Stand-in: it stays empty.
class InvestmentAutomationButtonContainer : public BaseLocator {
public:
    void Populate(InvestmentConfig*) {}

private:
    WENDLOW_DESCRIBE(InvestmentAutomationButtonContainer, (BaseLocator), ())
};

}  // namespace wendlow
