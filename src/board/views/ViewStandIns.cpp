#include "board/views/InvestmentAutomationButtonContainer.h"
#include "board/views/InvestmentProductionUI.h"
#include "engine/reflection/Register.h"

namespace wendlow {

// Stand-in: each moves to a file of its own with the real view.
WENDLOW_REGISTER(InvestmentAutomationButtonContainer)
WENDLOW_REGISTER(InvestmentProductionUI)
WENDLOW_REGISTER(InvestmentProductionFillerContainer)

}  // namespace wendlow
