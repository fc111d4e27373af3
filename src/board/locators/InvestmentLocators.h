/*
 * Specialises the investment place for generators, collectors and sellers. Each says through
 * CanTriggerDrones whether its drones may go and through GetDroneParent where they belong. The
 * generator also overrides the sending and the tick, because its state must advance together with
 * them.
 */
#pragma once

#include "board/locators/BaseInvestmentLocator.h"
#include "economy/investments/InvestmentType.h"

namespace wendlow {

// Runs a generator: it produces, is ready, and sends its drones, by itself or when tapped.
class GeneratorLocator : public BaseInvestmentLocator {
public:
    InvestmentGeneratorState GetState() const;
    void SetState(InvestmentGeneratorState state);
    bool AreAllDronesIdle() const;

    bool CanTriggerDrones() const override;
    void TriggerDrones() override;
    // Replaces the base's tick without calling it, so work added there doesn't reach generators.
    void OnTick(float deltaTime) override;

protected:
    SceneObject* GetDroneParent() const override;

private:
    WENDLOW_DESCRIBE(GeneratorLocator, (BaseInvestmentLocator), ())
    void UpdateState();
};

class CollectorLocator : public BaseInvestmentLocator {
public:
    bool CanTriggerDrones() const override;

protected:
    SceneObject* GetDroneParent() const override;

private:
    WENDLOW_DESCRIBE(CollectorLocator, (BaseInvestmentLocator), ())
};

class SellerLocator : public BaseInvestmentLocator {
public:
    bool CanTriggerDrones() const override;
    // Takes the second entry from the seller's own drone.
    std::array<InvestmentAutomationButtonContainer*, 2> GetAutomationButtonContainers() const override;

protected:
    SceneObject* GetDroneParent() const override;

private:
    WENDLOW_DESCRIBE(SellerLocator, (BaseInvestmentLocator), ())
};

}  // namespace wendlow
