#include "board/locators/WorkerLocator.h"

#include "board/views/InvestmentWorker.h"
#include "content/assets/AssetPoolManager.h"
#include "content/names/TemplateManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "events/views/EventPassAutomationTimer.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(WorkerLocator)

void WorkerLocator::OnCreated() {
    RegisterForWorkerSkinUpdates();
}

void WorkerLocator::OnDestroyed() {
    UnregisterForWorkerSkinUpdates();
    if (!GameManager::quitting && AssetPoolManager::exists())
        ReleaseWorkerInstance();
    workerConfig = nullptr;
}

void WorkerLocator::RegisterForWorkerSkinUpdates() {
    m_skinConnection = WorkerManager::workerSkinModifiedEvent.Subscribe(
        [this](const std::string& workerName, const std::string& skinName) {
            OnWorkerSkinModified(workerName, skinName);
        });
}

void WorkerLocator::UnregisterForWorkerSkinUpdates() {
    m_skinConnection.Disconnect();
}

void WorkerLocator::Populate(WorkerConfig* newWorkerConfig, float workerScale, bool showLevel, bool isSceneryFlipped,
                             bool isClickable, ClickHandler onClick) {
    ReleaseWorkerInstance();
    m_onClickHandler = std::move(onClick);
    m_isClickable = isClickable;
    m_isLocatorFlipped = m_isSceneryFlipped = isSceneryFlipped;
    m_showLevel = showLevel;
    m_workerScale = workerScale;
    if (newWorkerConfig) {
        WorkerConfig* skin = WorkerManager::instance().GetActiveSkinConfigForWorker(newWorkerConfig->name);
        workerConfig = skin ? skin : newWorkerConfig;
    }
    GetRect().SetScale(workerScale);
    LoadWorkerInstance();
}

SceneObject* WorkerLocator::LoadFigure() const {
    const WorkerManager& manager = WorkerManager::instance();
    AssetPoolManager& pool = AssetPoolManager::instance();
    const std::string eventName = workerConfig->GetTemplateName(true), name = workerConfig->GetTemplateName(false);
    const bool hasEventFigure = eventName != name && TemplateManager::instance().GetTemplate(eventName, {}, true);
    SceneObject* figure = hasEventFigure ? pool.LoadAsset(eventName) : nullptr;
    if (!figure)
        figure = pool.LoadAsset(name);
    if (!figure && WorkerManager::WorkerConfigIsSkin(workerConfig))
        if (const WorkerConfig* base = manager.GetBaseWorkerConfigForSkin(workerConfig->name))
            figure = pool.LoadAsset(base->GetTemplateName(false));
    return figure;
}

void WorkerLocator::LoadWorkerInstance() {
    if (!workerConfig)
        return Log::Warning("Unable to load worker instance, workerConfig is null.");
    const std::string& workerName = workerConfig->name;
    SceneObject* figure = LoadFigure();
    if (!figure)
        return Log::Warning("Unable to load worker instance, unable to create worker instance for " + workerName + ".");
    workerComponent = figure->GetComponent<InvestmentWorker>();
    if (!workerComponent) {
        AssetPoolManager::instance().ReleaseAsset(figure);
        return Log::Warning("Unable to load worker instance, " + workerName +
                            " does not have a InvestmentWorker component.");
    }
    figure->SetParent(&GetObject(), false);
    figure->GetRect().SetLocalPosition({});
    workerComponent->showLockedWorker = true;
    workerComponent->Populate(workerConfig, m_showLevel, m_isClickable);
    workerComponent->SetOnClick(m_onClickHandler);
    if (m_isLocatorFlipped)
        workerComponent->FlipLabelComponent();
}

void WorkerLocator::ReleaseWorkerInstance() {
    if (!workerComponent)
        return;
    if (m_isLocatorFlipped)
        workerComponent->FlipLabelComponent();
    AssetPoolManager::instance().ReleaseAsset(&workerComponent->GetObject());
    workerComponent = nullptr;
}

void WorkerLocator::OnWorkerSkinModified(const std::string& workerName, const std::string& skinName) {
    if (!workerComponent || !workerConfig || workerConfig->name.empty())
        return;
    const WorkerManager& manager = WorkerManager::instance();
    const std::string shown = workerConfig->name;
    const WorkerConfig* base =
        WorkerManager::WorkerConfigIsSkin(workerConfig) ? manager.GetBaseWorkerConfigForSkin(shown) : nullptr;
    if (base ? base->name == workerName : shown == workerName || shown == skinName)
        Populate(manager.GetWorkerConfig(workerName), m_workerScale, m_showLevel, m_isSceneryFlipped, m_isClickable,
                 m_onClickHandler);
}

void WorkerLocator::PopulateWithEventPassAutomation(std::string_view investmentName, float workerScale,
                                                    bool isSceneryFlipped, bool isClickable,
                                                    std::function<void()> onClick) {
    m_isClickable = isClickable;
    m_isLocatorFlipped = m_isSceneryFlipped = isSceneryFlipped;
    m_workerScale = workerScale;
    GetRect().SetScale(workerScale);
    if (GetObject().GetChildCount() > 0)
        return;
    SceneObject* figure = AssetPoolManager::instance().LoadAsset("EventPassAutomation", &GetObject());
    if (!figure)
        return;
    figure->GetRect().SetLocalPosition({});
    if (auto* timer = figure->GetComponentInChildren<EventPassAutomationTimer>())
        timer->StartTimer(investmentName, isSceneryFlipped);
    // Out of the pool the figure may still lead to where it stood before.
    SceneObject* area = figure->FindChild("Button");
    if (!area) {
        area = &SceneObject::Create("Button", figure);
        area->GetRect().SetSize({600, 600});
        area->GetRect().SetLocalPosition({0, 300});
        area->AddComponent<TouchArea>();
        area->AddComponent<Button>();
    }
    area->SetActive(isClickable);
    area->GetComponent<Button>()->onClick.Set([onClick = std::move(onClick)] {
        if (onClick)
            onClick();
    });
}

void WorkerLocator::RemoveEventPassAutomation() {
    if (GetObject().GetChildCount() > 0)
        AssetPoolManager::instance().ReleaseAsset(&GetObject().GetChild(0));
}

}  // namespace wendlow
