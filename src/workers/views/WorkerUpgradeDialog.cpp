#include "workers/views/WorkerUpgradeDialog.h"

#include "board/Gameboard.h"
#include "board/GameboardPanel.h"
#include "board/locators/BaseInvestmentLocator.h"
#include "board/views/InvestmentScenery.h"
#include "content/audio/AudioManager.h"
#include "engine/reflection/Register.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerUpgradeDialog)

void WorkerUpgradeDialog::Populate(WorkerConfig* newWorkerConfig) {
    workerConfig = newWorkerConfig;
    SetActive(pfxContainer, false);
    StartRoutine(ShowWorkerUpgradeInfo());
}

Routine WorkerUpgradeDialog::ShowWorkerUpgradeInfo() {
    constexpr float PAUSE = 0.2f;
    const std::string investmentName =
        workerConfig ? WorkerManager::instance().GetAssignedInvestmentName(workerConfig->name) : std::string();
    if (investmentName.empty()) {
        Close();
        co_return;
    }
    if (const Gameboard* board = ViewManager::instance().GetGameboard())
        m_locator = board->GetInvestmentLocatorByName(investmentName);
    co_await WaitSeconds(PAUSE);
    if (GameboardPanel* panel = ViewManager::instance().GetGameboardPanel())
        panel->ScrollToInvestment(investmentName);
    co_await WaitSeconds(GameboardPanel::DEFAULT_SCROLL_ANIMATION_TIME);
    if (m_locator)
        m_locator->DisplayInDialog();  // not before: on its way it would slide over the quests' sign
    ShowEffect();
    AudioManager::instance().PlayEffect("Worker_Upgrade");
    if (m_locator) {
        co_await m_locator->StartRoutine(m_locator->ShowWorkerUpgradeInfo(workerConfig));
        if (m_locator)
            m_locator->AllowProductionInfoTextUpdate(true);
        co_await WaitSeconds(PAUSE);
    }
    Close();
}

void WorkerUpgradeDialog::ShowEffect() {
    if (!pfxContainer || !m_locator || !m_locator->investmentScenery)
        return;
    const InvestmentScenery& scenery = *m_locator->investmentScenery;
    const SceneObject& place = scenery.locatorForVFX ? *scenery.locatorForVFX : scenery.GetObject();
    const ViewManager& views = ViewManager::instance();
    const Vec2 screen = views.WorldToScreenPoint(place.GetRect().GetWorldPosition());
    pfxContainer->GetRect().SetAnchoredPosition(views.ScreenToCanvasPosition(screen));
    SetActive(pfxContainer, true);
}

void WorkerUpgradeDialog::OnClosed() {
    PutInvestmentBack();
    BaseDialog::OnClosed();
}

// Must run whatever closes the dialog, else the building stays above the board.
void WorkerUpgradeDialog::PutInvestmentBack() {
    if (!m_locator)
        return;
    m_locator->AllowProductionInfoTextUpdate(true);
    m_locator->DisplayOnGameBoard();
    m_locator = nullptr;
}

}  // namespace wendlow
