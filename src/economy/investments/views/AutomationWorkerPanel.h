#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

class BaseProgressBarBehaviour;
class ProgressBarBehaviour;
class WorkerLocator;

// A worker that an automation asks for: whether he is there, and good enough; if not, the way to him.
class AutomationWorkerPanel : public BaseBehaviour {
public:
    enum class State { WorkerLocked, WorkerLevelTooLow, WorkerRequirementsMet };

    Ref<WorkerConfig> workerConfig;
    State state = State::WorkerLocked;

    void Populate(WorkerConfig* newWorkerConfig, int requiredLevel);
    void Refresh();
    void OnRequirementClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(AutomationWorkerPanel, (BaseBehaviour),
                     (workerName, workerLocator, requirementInfoText, requirementInfoButton, requirementButtonText,
                      requiredLevelIcon, requiredLevelText, currentLevelText))

    State FindState() const;

    OptionalRef<Label> workerName;
    OptionalRef<WorkerLocator> workerLocator;
    OptionalRef<Label> requirementInfoText;
    OptionalRef<Button> requirementInfoButton;
    OptionalRef<Label> requirementButtonText;
    OptionalRef<SceneObject> requiredLevelIcon;
    OptionalRef<Label> requiredLevelText;
    OptionalRef<Label> currentLevelText;
    int m_requiredLevel = 0;
};

// The panel, with the worker's cards towards his next level.
class WorkerAutomationRequirementCell : public BaseCell<WorkerConfig> {
public:
    void Populate(std::shared_ptr<WorkerConfig> newWorkerConfig) override;
    void Refresh() override;
    std::string ProgressbarLevelFormatter(const BaseProgressBarBehaviour& progressBar) const;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(WorkerAutomationRequirementCell, (Cell),
                     (workerPanel, workerAutomationProgressBar, workerAutomationProgressBarLabel))

    Ref<AutomationWorkerPanel> workerPanel;
    OptionalRef<ProgressBarBehaviour> workerAutomationProgressBar;
    OptionalRef<Label> workerAutomationProgressBarLabel;
};

class WorkerAutomationRequirementCellLayout : public BaseCellLayout<WorkerAutomationRequirementCell, WorkerConfig> {
    WENDLOW_DESCRIBE(WorkerAutomationRequirementCellLayout, (CellLayout), ())
};

}  // namespace wendlow
