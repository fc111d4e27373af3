#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class AutomationFeatureButton;
class InvestmentConfig;

// The place of an investment's automation button, on its building or on the seller's drone.
class InvestmentAutomationButtonContainer : public BaseBehaviour {
public:
    Ref<AutomationFeatureButton> automationButtonInstance;

    void Populate(InvestmentConfig* investmentConfig);

private:
    WENDLOW_DESCRIBE(InvestmentAutomationButtonContainer, (BaseBehaviour), (automationButton))

    OptionalRef<AutomationFeatureButton> automationButton;  // the template
};

}  // namespace wendlow
