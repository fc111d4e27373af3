#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class BaseInvestmentLocator;
class WorkerConfig;

// Scrolls the board to the investment of a worker and lets it show its new production; closes by itself, or with a tap.
class WorkerUpgradeDialog : public BaseDialog {
public:
    void Populate(WorkerConfig* newWorkerConfig);
    void OnClosed() override;
    bool AllowsDialogsAbove() const override { return false; }

private:
    WENDLOW_DESCRIBE(WorkerUpgradeDialog, (BaseDialog), (pfxContainer))

    Routine ShowWorkerUpgradeInfo();
    void ShowEffect();
    void PutInvestmentBack();

    OptionalRef<SceneObject> pfxContainer;
    Ref<WorkerConfig> workerConfig;
    Ref<BaseInvestmentLocator> m_locator;  // while it is lifted over the dialogs
};

}  // namespace wendlow
