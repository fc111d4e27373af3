#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

// A worker as a small card. Stand-in: the cards towards the next level, and the dialog behind a tap, are missing.
class WorkerCell : public BaseCell<WorkerConfig> {
public:
    void Populate(std::shared_ptr<WorkerConfig> workerConfig) override { Populate(std::move(workerConfig), true); }
    // With the skin that the worker wears, if he shall.
    void Populate(std::shared_ptr<WorkerConfig> workerConfig, bool useSkinIfAvailable);
    void Refresh() override;
    void OnClick() {}

private:
    WENDLOW_DESCRIBE(WorkerCell, (Cell), (icon, background, nameLabel, levelLabel, levelContainer))

    Ref<Image> icon;
    OptionalRef<Image> background;
    OptionalRef<Label> nameLabel;
    OptionalRef<Label> levelLabel;
    OptionalRef<SceneObject> levelContainer;
    const WorkerConfig* m_shown = nullptr;  // the worker or his skin
};

class WorkerCellLayout : public PooledCellLayout<WorkerCell, WorkerConfig> {
    WENDLOW_DESCRIBE(WorkerCellLayout, (CellLayout), ())
};

}  // namespace wendlow
