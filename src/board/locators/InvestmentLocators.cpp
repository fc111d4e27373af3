/*
 * Decides when the drones of a generator, collector or seller may leave, and supplies the parent
 * object for them. Only the generator place runs a cycle: each tick may move it on through Off,
 * Generating, Ready and DronesTriggered. That state is kept by the investment manager under the
 * investment's name, so nothing here holds a copy. The other two places just ask whether their
 * first drone is idle.
 */
#include "board/locators/InvestmentLocators.h"

#include <algorithm>

#include "board/Gameboard.h"
#include "board/views/InvestmentScenery.h"
#include "economy/drones/CollectorDrone.h"
#include "economy/drones/GeneratorDrone.h"
#include "economy/drones/SellerDrone.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GeneratorLocator)
WENDLOW_REGISTER(CollectorLocator)
WENDLOW_REGISTER(SellerLocator)

InvestmentGeneratorState GeneratorLocator::GetState() const {
    // A place without an investment reads as Off, and setting its state does nothing.
    return investmentConfig ? InvestmentManager::instance().GetInvestmentGeneratorState(investmentConfig->name)
                            : InvestmentGeneratorState::Off;
}

void GeneratorLocator::SetState(InvestmentGeneratorState state) {
    if (investmentConfig)
        InvestmentManager::instance().SetInvestmentGeneratorState(investmentConfig->name, state);
}

bool GeneratorLocator::AreAllDronesIdle() const {
    // The empty check matters: all_of is true for an empty list, so a generator without drones
    // would otherwise count as idle. A drone of another type doesn't hold the others back.
    return !drones.empty() && std::ranges::all_of(drones, [](const Ref<BaseInvestmentDrone>& drone) {
        const auto* generatorDrone = dynamic_cast<const GeneratorDrone*>(drone.Get());
        return !generatorDrone || generatorDrone->IsIdle();
    });
}

bool GeneratorLocator::CanTriggerDrones() const {
    return GetState() == InvestmentGeneratorState::Ready && AreAllDronesIdle();
}

void GeneratorLocator::TriggerDrones() {
    BaseInvestmentLocator::TriggerDrones();
    SetState(InvestmentGeneratorState::DronesTriggered);
    // Progress has to restart here. If no time were left when the drones are back, the next
    // Generating tick would turn Ready again at once.
    if (investmentConfig)
        InvestmentManager::instance().SetInvestmentProgress(investmentConfig->name, 0);
}

SceneObject* GeneratorLocator::GetDroneParent() const {
    return investmentScenery ? investmentScenery->droneLocatorContainer.Get() : nullptr;
}

void GeneratorLocator::OnTick(float) {
    if (!populated)
        return;
    // At level 0 the state stands still, but the scenery is still refreshed below.
    if (GetLevel() > 0)
        UpdateState();
    if (investmentScenery)
        investmentScenery->Refresh();
}

void GeneratorLocator::UpdateState() {
    const auto isDone = [this] {
        return InvestmentManager::instance().GetInvestmentTimeLeft(investmentConfig->name) <= 0;
    };
    // At most one case runs per tick. With no time left, Off becomes Ready on one tick, and an
    // automated generator tries to send its drones on the next. Without automation it stays Ready
    // until something else triggers it.
    switch (GetState()) {
        case InvestmentGeneratorState::Off:
            SetState(isDone() ? InvestmentGeneratorState::Ready : InvestmentGeneratorState::Generating);
            break;
        case InvestmentGeneratorState::Generating:
            if (isDone())
                SetState(InvestmentGeneratorState::Ready);
            break;
        case InvestmentGeneratorState::Ready:
            if (IsAutomated())
                TryTriggerDrones();
            break;
        case InvestmentGeneratorState::DronesTriggered:
            if (AreAllDronesIdle())
                SetState(InvestmentGeneratorState::Generating);
            break;
    }
}

bool CollectorLocator::CanTriggerDrones() const {
    // Null when the list is empty or its first drone is of another type; the answer is then no.
    const auto* drone = GetDrone<CollectorDrone>(0);
    return drone && drone->IsIdle();
}

SceneObject* CollectorLocator::GetDroneParent() const {
    return gameboard ? gameboard->collectorDroneLocatorContainer.Get() : nullptr;
}

bool SellerLocator::CanTriggerDrones() const {
    const auto* drone = GetDrone<SellerDrone>(0);
    return drone && drone->IsIdle();
}

std::array<InvestmentAutomationButtonContainer*, 2> SellerLocator::GetAutomationButtonContainers() const {
    auto containers = BaseInvestmentLocator::GetAutomationButtonContainers();
    // Without a seller drone the base's second entry stays as it is.
    if (const auto* drone = GetDrone<SellerDrone>(0))
        containers[1] = drone->automationFeatureButtonContainer.Get();
    return containers;
}

SceneObject* SellerLocator::GetDroneParent() const {
    return gameboard ? gameboard->sellerDroneLocatorContainer.Get() : nullptr;
}

}  // namespace wendlow
