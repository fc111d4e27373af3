#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

#include "board/locators/BaseLocator.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

class BaseInvestmentDrone;
class Canvas;
class Gameboard;
class InvestmentAutomationButtonContainer;
class InvestmentConfig;
class InvestmentScenery;
class InvestmentUI;
class InvestmentWorker;
class WorkerConfig;
class WorkerLocator;

// The place of one investment on the board: brings its building, its buy widget, its drones and its workers, and sends
// the drones, by itself when the investment is automated. Drones and views know each other only through it; the numbers
// are the investment manager's.
class BaseInvestmentLocator : public BaseLocator {
public:
    static constexpr std::string_view BUY_INVESTMENT_UI_TEMPLATE = "BuyInvestmentUI";
    static constexpr float WORKER_LOCATOR_SCALE = 0.25f;
    static constexpr std::string_view DIALOG_CANVAS_LAYER_NAME = "UI - Dialog";
    static constexpr std::string_view GAMEBOARD_CANVAS_LAYER_NAME = "UI - Gameboard";
    static constexpr std::string_view DRONE_ASSET_DIRECTORY_PATH = "intro/Drones/";
    static constexpr std::string_view INVESTMENT_ASSET_DIRECTORY_PATH = "intro/Investments/";

    Ref<Gameboard> gameboard;
    Ref<InvestmentScenery> investmentScenery;
    Ref<InvestmentUI> investmentUI;
    Ref<InvestmentConfig> investmentConfig;
    std::vector<Ref<BaseInvestmentDrone>> drones;
    OrderedMap<std::string, Ref<WorkerLocator>> workers;  // the figures shown, by worker
    bool flipScenery = false;
    bool populated = false;

    Routine Populate(Ref<Gameboard> gameboard, Ref<InvestmentConfig> investmentConfig, bool flipScenery);

    virtual bool CanTriggerDrones() const { return false; }
    virtual void TriggerDrones();
    // For taps on the building, its ring or a drone.
    void TryTriggerDrones();
    template <class T = BaseInvestmentDrone>
    T* GetDrone(size_t index) const {
        return index < drones.size() ? dynamic_cast<T*>(drones[index].Get()) : nullptr;
    }
    // The building's, and the one that the airship carries.
    virtual std::array<InvestmentAutomationButtonContainer*, 2> GetAutomationButtonContainers() const;
    void TryAddWorkers();
    void AddEventPassAutomation();
    void RemoveEventPassAutomation();

    // Lifts the building over the dialogs, and back.
    void DisplayInDialog() { SetCanvasLayer(true); }
    void DisplayOnGameBoard() { SetCanvasLayer(false); }
    Routine ShowWorkerUpgradeInfo(const WorkerConfig* workerConfig);
    void AllowProductionInfoTextUpdate(bool allow);

    // For the drones. Without an investment, or the other's place, amounts are 0 and the resource is "Points".
    double GetStorage() const;
    void ModifyStorage(double delta);
    double GetGeneratorStorage(int index) const;
    void ModifyGeneratorStorage(int index, double delta);
    InvestmentScenery* GetGeneratorInvestmentScenery(int index) const;
    double GetCollectorStorage() const;
    void ModifyCollectorStorage(double delta);
    double GetCurrentProductionSpeed() const;
    double GetCurrentCapacity() const;
    const std::string& GetResource() const;
    const std::string& GetGeneratorResource(int index) const;
    const std::string& GetCollectorResource() const;
    const std::string& GetSellerResource() const;
    bool IsAnyCollectorDroneUnloading() const;

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnDestroyed() override;

protected:
    virtual SceneObject* GetDroneParent() const { return nullptr; }
    WorkerLocator* GetWorkerLocator() const;
    bool IsAutomated() const;  // and its automation isn't suspended
    int GetLevel() const;
    void RefreshScenery();

private:
    WENDLOW_DESCRIBE(BaseInvestmentLocator, (BaseLocator), ())

    void Release();
    void LoadInvestmentScenery();
    void LoadInvestmentUI();
    void TryUnlockAutomatically();
    void TryAddDrones();
    void AddDrone();
    void DeliverGoods() const;
    SceneObject* LoadDrone(const std::string& droneName) const;
    void AddWorker(const std::string& workerName, bool showLevel, bool opensInfo);
    std::string ChooseBestWorker(const std::vector<std::string>& candidates) const;
    void OpenInfoDialog();
    void SetCanvasLayer(bool displayInDialog);
    bool IsOwn(std::string_view investmentName) const;
    void OnTraitChanged(const std::string& traitName);
    void OnWorkerLevelUp(const std::string& workerName);

    std::vector<Ref<Canvas>> m_canvases;
    Ref<WorkerLocator> m_eventPassAutomationLocator;
};

}  // namespace wendlow
