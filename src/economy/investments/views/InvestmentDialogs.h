#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace wendlow {

class AutomationDialog;
class BottleneckDialog;
class GetMoreCoinsDialog;
class InvestmentConfig;
class InvestmentInfoDialog;
class InvestmentUnlockDialog;

namespace DialogHelper {

InvestmentUnlockDialog* DisplayInvestmentUnlockDialog(const InvestmentConfig* investmentConfig, bool hideCurrentDialog);
// Replaces the dialog of another investment.
InvestmentInfoDialog* DisplayInvestmentInfoDialog(InvestmentConfig* investmentConfig, bool hideCurrentDialog);
// Asks whether its worker shall run it from now on.
AutomationDialog* DisplayAutomationDialog(std::string_view investmentName, bool hideCurrentDialog);
GetMoreCoinsDialog* DisplayGetMoreCoinsDialog(double requiredCoins);
// Advises to upgrade the second one first.
BottleneckDialog* DisplayBottleneckDialog(std::string_view lessEfficientGeneratorName,
                                          const std::string& lessEfficientGeneratorDisplayName,
                                          std::string_view moreEfficientInvestmentName,
                                          const std::string& moreEfficientInvestmentDisplayName,
                                          std::function<void()> confirmAction, bool alternative);

}  // namespace DialogHelper

}  // namespace wendlow
