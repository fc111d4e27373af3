#pragma once

#include <functional>
#include <string>

#include "board/locators/BaseLocator.h"

namespace wendlow {

class InvestmentWorker;
class WorkerConfig;

// Where a worker's figure stands. It follows the skin that the worker wears.
class WorkerLocator : public BaseLocator {
public:
    using ClickHandler = std::function<void(InvestmentWorker&)>;

    Ref<WorkerConfig> workerConfig;  // of the worker, or of the skin worn
    Ref<InvestmentWorker> workerComponent;

    void Populate(WorkerConfig* workerConfig, float workerScale, bool showLevel, bool isSceneryFlipped,
                  bool isClickable, ClickHandler onClick);
    // The figure of the event pass, which works in place of a worker.
    void PopulateWithEventPassAutomation(std::string_view investmentName, float workerScale, bool isSceneryFlipped,
                                         bool isClickable, std::function<void()> onClick);
    void RemoveEventPassAutomation();
    void ReleaseWorkerInstance();
    void RegisterForWorkerSkinUpdates();
    void UnregisterForWorkerSkinUpdates();

    void OnCreated() override;
    void OnDestroyed() override;

private:
    WENDLOW_DESCRIBE(WorkerLocator, (BaseLocator), ())

    void LoadWorkerInstance();
    SceneObject* LoadFigure() const;
    void OnWorkerSkinModified(const std::string& workerName, const std::string& skinName);

    bool m_isLocatorFlipped = false;
    float m_workerScale = 1;
    bool m_showLevel = false;
    bool m_isSceneryFlipped = false;
    bool m_isClickable = false;
    ClickHandler m_onClickHandler;
    Connection m_skinConnection;
};

}  // namespace wendlow
