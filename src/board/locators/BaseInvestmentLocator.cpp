#include "board/locators/BaseInvestmentLocator.h"

#include <algorithm>

#include "board/Gameboard.h"
#include "board/locators/InvestmentLocators.h"
#include "board/locators/WorkerLocator.h"
#include "board/views/InvestmentScenery.h"
#include "board/views/InvestmentWorker.h"
#include "board/widgets/InvestmentProductionUI.h"
#include "board/widgets/InvestmentUI.h"
#include "content/assets/AssetPoolManager.h"
#include "content/names/TemplateManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "economy/drones/BaseInvestmentDrone.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/views/ViewLibrary.h"
#include "events/EventPassManager.h"
#include "ui/navigation/TopHUDPanel.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

WENDLOW_REGISTER(BaseInvestmentLocator)

void BaseInvestmentLocator::OnCreated() {
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& name, const InvestmentManager::Rewards&, bool, bool) {
            if (IsOwn(name))
                TryAddDrones();
        });
    connections += InvestmentManager::investmentStateModifiedEvent.Subscribe([this](const std::string& name) {
        if (IsOwn(name))
            RefreshScenery();
    });
    connections += WorkerManager::workerLevelUpEvent.Subscribe(
        [this](const std::string& workerName, int) { OnWorkerLevelUp(workerName); });
    connections += TraitManager::traitChangedEvent.Subscribe([this](const std::string& name) { OnTraitChanged(name); });
    connections += SessionManager::leavingEvent.Subscribe([this] { DeliverGoods(); });
}

void BaseInvestmentLocator::OnDestroyed() {
    connections.Clear();
    if (!GameManager::quitting && AssetPoolManager::exists())
        Release();
    investmentConfig = nullptr;
    gameboard = nullptr;
}

bool BaseInvestmentLocator::IsOwn(std::string_view investmentName) const {
    return investmentConfig && investmentConfig->name == investmentName;
}

int BaseInvestmentLocator::GetLevel() const {
    return investmentConfig ? InvestmentManager::instance().GetInvestmentLevel(investmentConfig->name) : 0;
}

bool BaseInvestmentLocator::IsAutomated() const {
    return investmentConfig &&
           InvestmentManager::instance().IsAutomationUnlockedAndNotSuspended(investmentConfig->name);
}

// --- Filling the place ---

Routine BaseInvestmentLocator::Populate(Ref<Gameboard> newGameboard, Ref<InvestmentConfig> newInvestmentConfig,
                                        bool flip) {
    populated = false;
    Release();
    gameboard = newGameboard;
    investmentConfig = newInvestmentConfig;
    flipScenery = flip;
    LoadInvestmentScenery();
    if (investmentConfig && investmentConfig->type != InvestmentType::Decorative)
        LoadInvestmentUI();
    TryUnlockAutomatically();
    TryAddDrones();
    if (investmentConfig && EventPassManager::instance().IsInvestmentAutomatedWithEventPass(investmentConfig->name))
        AddEventPassAutomation();
    else
        TryAddWorkers();
    RefreshScenery();
    populated = true;
    co_await NextFrame();
}

void BaseInvestmentLocator::Release() {
    DisplayOnGameBoard();
    m_canvases.clear();
    for (auto& [name, locator] : workers)
        if (locator)
            locator->ReleaseWorkerInstance();
    workers.clear();
    RemoveEventPassAutomation();
    AssetPoolManager& pool = AssetPoolManager::instance();
    for (const Ref<BaseInvestmentDrone>& drone : drones)
        if (drone)
            pool.ReleaseAsset(&drone->GetObject());
    drones.clear();
    if (investmentScenery)
        pool.ReleaseAsset(&investmentScenery->GetObject());
    if (investmentUI)
        pool.ReleaseAsset(&investmentUI->GetObject());
    investmentScenery = nullptr;
    investmentUI = nullptr;
}

void BaseInvestmentLocator::LoadInvestmentScenery() {
    if (!investmentConfig)
        return Log::Warning("Unable to load investmentScenery, investmentConfig is null.");
    const std::string assetName = "InvestmentScenery_" + investmentConfig->name;
    AssetPoolManager& pool = AssetPoolManager::instance();
    SceneObject* instance = pool.LoadAsset(assetName);
    if (!instance)
        return Log::Warning("Unable to load " + assetName + ".");
    investmentScenery = instance->GetComponent<InvestmentScenery>();
    if (!investmentScenery) {
        pool.ReleaseAsset(instance);
        return Log::Warning(assetName + " does not have an InvestmentScenery component.");
    }
    investmentScenery->Populate(this, flipScenery);
    instance->SetParent(&GetObject(), false);
    InvestmentManager::instance().SetInvestmentSceneryByConfig(investmentConfig, investmentScenery);
}

void BaseInvestmentLocator::LoadInvestmentUI() {
    AssetPoolManager& pool = AssetPoolManager::instance();
    SceneObject* instance = pool.LoadAsset(BUY_INVESTMENT_UI_TEMPLATE);
    if (!instance)
        return Log::Warning("Unable to load BuyInvestmentUI.");
    investmentUI = instance->GetComponent<InvestmentUI>();
    if (!investmentUI) {
        pool.ReleaseAsset(instance);
        return Log::Warning("BuyInvestmentUI does not have an InvestmentUI component.");
    }
    investmentUI->Populate(investmentConfig, flipScenery);
    instance->SetParent(&GetObject(), false);
}

// After the first prestige level, collectors needn't be bought any more, nor sellers where the level says so.
void BaseInvestmentLocator::TryUnlockAutomatically() {
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (!investmentConfig || GetLevel() > 0 || prestige.GetTotalPrestigeLevel() <= 1)
        return;
    const bool isUnlocked = investmentConfig->type == InvestmentType::Collector ||
                            (investmentConfig->type == InvestmentType::Seller && prestige.activeLevelConfig &&
                             prestige.activeLevelConfig->autoUnlockSeller);
    if (isUnlocked)
        InvestmentManager::instance().PurchaseInvestment(investmentConfig->name, 1);
}

// --- Drones ---

void BaseInvestmentLocator::TryAddDrones() {
    if (GetLevel() < 1)
        return;
    const int wanted = InvestmentManager::instance().GetInvestmentDroneCount(investmentConfig->name);
    for (int missing = wanted - static_cast<int>(drones.size()); missing > 0; --missing)
        AddDrone();
}

void BaseInvestmentLocator::AddDrone() {
    SceneObject* parent = GetDroneParent();
    if (!parent)
        return Log::Warning("Cannot add drone, drone parent is null.");
    const std::string& droneName = investmentConfig->droneName;
    SceneObject* instance = LoadDrone(droneName);
    if (!instance)
        return Log::Warning("Cannot add drone, unable to create drone instance for " + droneName + ".");
    auto* drone = instance->GetComponent<BaseInvestmentDrone>();
    if (!drone) {
        AssetPoolManager::instance().ReleaseAsset(instance);
        return Log::Warning("Cannot add drone, " + droneName + " does not have a BaseInvestmentDrone component.");
    }
    instance->SetParent(parent, false);
    drone->Populate(this, static_cast<int>(drones.size()), investmentConfig);
    drones.push_back(drone);
}

// A template may carry the drone's name alone.
SceneObject* BaseInvestmentLocator::LoadDrone(const std::string& droneName) const {
    const std::string assetName = "Drone_" + droneName;
    AssetPoolManager& pool = AssetPoolManager::instance();
    if (pool.GetPoolCount(assetName) == 0)
        if (const SceneObject* own =
                TemplateManager::instance().GetTemplate(droneName, DRONE_ASSET_DIRECTORY_PATH, true))
            return pool.LoadAsset(own);
    SceneObject* instance = pool.LoadAsset(assetName);
    if (!instance)
        Log::Error("Drone not found");
    return instance;
}

// What drones carry isn't saved, so whoever leaves would lose it. The next village gets nothing of the last one's.
void BaseInvestmentLocator::DeliverGoods() const {
    if (GameManager::IsReady() && !PrestigeManager::instance().resetting)
        for (const Ref<BaseInvestmentDrone>& drone : drones)
            if (drone)
                drone->DeliverGoods();
}

void BaseInvestmentLocator::TriggerDrones() {
    for (size_t i = 0; i < drones.size(); ++i)
        if (drones[i])
            drones[i]->Trigger(static_cast<int>(i));
}

std::array<InvestmentAutomationButtonContainer*, 2> BaseInvestmentLocator::GetAutomationButtonContainers() const {
    return {investmentScenery ? investmentScenery->automationFeatureButtonContainer.Get() : nullptr, nullptr};
}

void BaseInvestmentLocator::TryTriggerDrones() {
    if (CanTriggerDrones())
        TriggerDrones();
}

void BaseInvestmentLocator::OnTick(float) {
    if (!populated)
        return;
    if (GetLevel() > 0 && IsAutomated())
        TryTriggerDrones();
    if (investmentScenery)
        investmentScenery->Refresh();
}

void BaseInvestmentLocator::RefreshScenery() {
    if (investmentScenery)
        investmentScenery->RefreshInfo();
}

void BaseInvestmentLocator::OnTraitChanged(const std::string& traitName) {
    if (!investmentConfig || !traitName.ends_with(investmentConfig->name))
        return;
    if (traitName == TraitUtil::GetInvestmentDroneCountTraitName(investmentConfig->name))
        TryAddDrones();
    // Not at once: a training keeps the old amount until its show, but hears of itself only after this.
    CallAfter(0, [this] { RefreshScenery(); });
}

// --- Workers ---

WorkerLocator* BaseInvestmentLocator::GetWorkerLocator() const {
    return investmentScenery ? investmentScenery->GetWorkerLocator(static_cast<int>(workers.size())) : nullptr;
}

void BaseInvestmentLocator::TryAddWorkers() {
    if (!investmentConfig)
        return;
    const InvestmentManager& investments = InvestmentManager::instance();
    const WorkerManager& manager = WorkerManager::instance();
    const bool isAutomated = investments.IsAutomationUnlocked(investmentConfig->name);
    const std::vector<std::string>* listed = nullptr;
    if (isAutomated) {
        listed = &investmentConfig->workers;
    } else if (investmentConfig->type == InvestmentType::Decorative) {
        const auto* preview = investments.GetActivePrestigePreviewInvestmentConfig(investmentConfig->name);
        const auto* previewed = preview ? investments.GetInvestmentConfig(preview->previewInvestmentName) : nullptr;
        listed = previewed ? &previewed->workers : nullptr;
    }
    if (!listed)
        return;
    std::vector<std::string> candidates;
    std::ranges::copy_if(*listed, std::back_inserter(candidates), [&](const std::string& name) {
        return !workers.contains(name) && (!isAutomated || manager.GetWorkerLevel(name) >= 1);
    });
    if (candidates.empty())
        return;
    const std::vector<std::string> automating = investments.GetWorkersForAutomation(investmentConfig->name);
    if (!automating.empty() && !workers.contains(automating.front())) {
        AddWorker(automating.front(), isAutomated, isAutomated);
        std::erase(candidates, automating.front());
    }
    if (!candidates.empty())
        AddWorker(ChooseBestWorker(candidates), isAutomated, isAutomated);
}

// Among equals the rarer, then the first.
std::string BaseInvestmentLocator::ChooseBestWorker(const std::vector<std::string>& candidates) const {
    const WorkerManager& manager = WorkerManager::instance();
    return *std::ranges::max_element(candidates, {}, [&](const std::string& name) {
        return std::pair(manager.GetInvestmentProductionMultiplierForWorkerWithAllSkins(name),
                         manager.GetWorkerRarity(name));
    });
}

void BaseInvestmentLocator::AddWorker(const std::string& workerName, bool showLevel, bool opensInfo) {
    WorkerConfig* worker = WorkerManager::instance().GetWorkerConfig(workerName);
    if (!worker)
        return Log::Warning("Cannot add worker, worker config is null for " + workerName);
    WorkerLocator* locator = GetWorkerLocator();
    // A building has room for its automating worker and one more.
    if (!locator)
        return;
    WorkerLocator::ClickHandler onClick;
    if (opensInfo)
        onClick = [this](InvestmentWorker&) { OpenInfoDialog(); };
    locator->Populate(worker, WORKER_LOCATOR_SCALE, showLevel, flipScenery, true, std::move(onClick));
    if (locator->workerComponent)
        workers[workerName] = locator;
    else
        Log::Warning("Cannot add worker, " + locator->GetObject().GetName() +
                     " component InvestmentWorker is not set for investment " + investmentConfig->name +
                     " when adding worker " + workerName);
}

void BaseInvestmentLocator::OnWorkerLevelUp(const std::string& workerName) {
    if (!investmentConfig || !std::ranges::count(investmentConfig->workers, workerName))
        return;
    if (!EventPassManager::instance().IsInvestmentAutomatedWithEventPass(investmentConfig->name))
        TryAddWorkers();
}

void BaseInvestmentLocator::AddEventPassAutomation() {
    m_eventPassAutomationLocator = GetWorkerLocator();
    if (m_eventPassAutomationLocator)
        m_eventPassAutomationLocator->PopulateWithEventPassAutomation(investmentConfig->name, WORKER_LOCATOR_SCALE,
                                                                      flipScenery, true, [this] { OpenInfoDialog(); });
}

void BaseInvestmentLocator::RemoveEventPassAutomation() {
    if (m_eventPassAutomationLocator)
        m_eventPassAutomationLocator->RemoveEventPassAutomation();
    m_eventPassAutomationLocator = nullptr;
}

void BaseInvestmentLocator::OpenInfoDialog() {
    DialogHelper::DisplayInvestmentInfoDialog(investmentConfig, true);
}

// --- Over the dialogs ---

// Its canvases are drawn for themselves only meanwhile: on the board each of them would cost time in every frame.
void BaseInvestmentLocator::SetCanvasLayer(bool displayInDialog) {
    if (displayInDialog && m_canvases.empty() && investmentScenery)
        for (Canvas* canvas : investmentScenery->GetObject().GetComponentsInChildren<Canvas>(true))
            if (!canvas->OverridesSorting())
                m_canvases.emplace_back(canvas);
    for (const Ref<Canvas>& canvas : m_canvases)
        if (canvas) {
            canvas->SetSortingLayer(displayInDialog ? DIALOG_CANVAS_LAYER_NAME : GAMEBOARD_CANVAS_LAYER_NAME);
            canvas->SetOverrideSorting(displayInDialog);
        }
}

Routine BaseInvestmentLocator::ShowWorkerUpgradeInfo(const WorkerConfig* workerConfig) {
    if (investmentScenery && investmentScenery->productionFillerContainer)
        if (InvestmentProductionUI* display = investmentScenery->productionFillerContainer->productionUIInstance)
            co_await display->ShowWorkerUpgradeInfo(workerConfig);
}

void BaseInvestmentLocator::AllowProductionInfoTextUpdate(bool allow) {
    if (investmentScenery && investmentScenery->productionFillerContainer)
        if (InvestmentProductionUI* display = investmentScenery->productionFillerContainer->productionUIInstance)
            display->allowUpdateInfoText = allow;
    RefreshScenery();
}

// --- What drones ask ---

double BaseInvestmentLocator::GetStorage() const {
    return investmentConfig ? InvestmentManager::instance().GetInvestmentStorage(investmentConfig->name) : 0;
}

void BaseInvestmentLocator::ModifyStorage(double delta) {
    if (investmentConfig)
        InvestmentManager::instance().ModifyInvestmentStorage(investmentConfig->name, delta);
}

double BaseInvestmentLocator::GetCurrentProductionSpeed() const {
    return investmentConfig ? InvestmentManager::instance().GetInvestmentCurrentProductionSpeed(investmentConfig->name)
                            : 0;
}

double BaseInvestmentLocator::GetCurrentCapacity() const {
    return investmentConfig ? InvestmentManager::instance().GetInvestmentCurrentCapacity(investmentConfig->name) : 0;
}

const std::string& BaseInvestmentLocator::GetResource() const {
    return investmentConfig ? investmentConfig->GetResource() : Gameboard::DEFAULT_RESOURCE;
}

double BaseInvestmentLocator::GetGeneratorStorage(int index) const {
    return gameboard ? gameboard->GetGeneratorStorage(index) : 0;
}

void BaseInvestmentLocator::ModifyGeneratorStorage(int index, double delta) {
    if (gameboard)
        gameboard->ModifyGeneratorStorage(index, delta);
}

InvestmentScenery* BaseInvestmentLocator::GetGeneratorInvestmentScenery(int index) const {
    const BaseInvestmentLocator* locator = gameboard ? gameboard->GetGeneratorLocator(index) : nullptr;
    return locator ? locator->investmentScenery.Get() : nullptr;
}

double BaseInvestmentLocator::GetCollectorStorage() const {
    return gameboard ? gameboard->GetCollectorStorage() : 0;
}

void BaseInvestmentLocator::ModifyCollectorStorage(double delta) {
    if (gameboard)
        gameboard->ModifyCollectorStorage(delta);
}

const std::string& BaseInvestmentLocator::GetGeneratorResource(int index) const {
    return gameboard ? gameboard->GetGeneratorResource(index) : Gameboard::DEFAULT_RESOURCE;
}

const std::string& BaseInvestmentLocator::GetCollectorResource() const {
    return gameboard ? gameboard->GetCollectorResource() : Gameboard::DEFAULT_RESOURCE;
}

const std::string& BaseInvestmentLocator::GetSellerResource() const {
    return gameboard ? gameboard->GetSellerResource() : Gameboard::DEFAULT_RESOURCE;
}

bool BaseInvestmentLocator::IsAnyCollectorDroneUnloading() const {
    return gameboard && gameboard->IsAnyCollectorDroneUnloading();
}

}  // namespace wendlow
