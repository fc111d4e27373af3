#include "workers/views/WorkerCell.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "workers/WorkerManager.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerCell)
WENDLOW_REGISTER(WorkerCellLayout)
WENDLOW_METHOD(WorkerCell, OnClick)

void WorkerCell::Populate(std::shared_ptr<WorkerConfig> workerConfig, bool useSkinIfAvailable) {
    BaseCell::Populate(std::move(workerConfig));
    const WorkerConfig* skin =
        data && useSkinIfAvailable ? WorkerManager::instance().GetActiveSkinConfigForWorker(data->name) : nullptr;
    m_shown = skin ? skin : data.get();
    Refresh();
}

void WorkerCell::Refresh() {
    if (!data)
        return;
    const int level = WorkerManager::instance().GetWorkerLevel(data->name);
    SetSprite(icon, m_shown->LoadIcon(m_shown->gameMode));
    icon->SetColor(level > 0 ? Color() : WorkerManager::lockedWorkerColor);
    SetSprite(background, m_shown->LoadBackgroundImage(m_shown->gameMode), true);
    SetText(nameLabel, data->LocalizeName(), true);
    SetActive(levelContainer, level > 0, true);
    SetText(levelLabel, std::to_string(level), true);
}

}  // namespace wendlow
