#pragma once

#include <string>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Image;
class WorkerAutomationRequirementCellLayout;

// What the automation of an investment asks for, and the button that buys it.
class AutomationDialog : public BaseDialog {
public:
    std::string investmentName;

    void Populate(std::string_view newInvestmentName);
    void Refresh();
    void OnUnlockAutomationClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(AutomationDialog, (BaseDialog),
                     (costContainer, costIcon, costInfoText, unlockButtonText, unlockButton,
                      workerAutomationRequirementsCellLayout))

    OptionalRef<SceneObject> costContainer;
    OptionalRef<Image> costIcon;
    OptionalRef<Label> costInfoText;
    OptionalRef<Label> unlockButtonText;
    OptionalRef<Button> unlockButton;
    OptionalRef<WorkerAutomationRequirementCellLayout> workerAutomationRequirementsCellLayout;
};

}  // namespace wendlow
