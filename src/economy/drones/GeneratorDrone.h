/*
 * Declares a drone that steps through a five-part state, from Idle back to Idle, and keeps its own
 * start, storage and destination points.
 */
#pragma once

#include "economy/drones/BaseInvestmentDrone.h"

namespace wendlow {

class CanvasGroup;
// An opaque declaration is enough here, since MovePlatform takes the value by copy.
enum class PlatformState;

// Carries one load from its workshop to the storage beside it.
class GeneratorDrone : public BaseInvestmentDrone {
public:
    enum class State { Idle, Gather, GoToStorage, Deposit, ReturnToStart };

    State state = State::Idle;

    void Populate(BaseInvestmentLocator* investmentLocator, int droneIndex,
                  InvestmentConfig* investmentConfig) override;
    void InitializeMoveSpeed() override;
    void ChangeState() override;
    // The state alone does not make it idle: a drone that is triggered but still in Idle is
    // already taken.
    bool IsIdle() const override { return !triggered && state == State::Idle; }

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(GeneratorDrone, (BaseInvestmentDrone), (canvasGroup))

    void FadeAtDoor();
    void MovePlatform(PlatformState platformState);

    OptionalRef<CanvasGroup> canvasGroup;
    Vec2 m_startPoint;
    Vec2 m_storagePoint;
    Vec2 m_destination;
    Ref<InvestmentScenery> m_investmentScenery;
};

}  // namespace wendlow
