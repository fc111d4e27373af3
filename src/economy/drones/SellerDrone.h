#pragma once

#include "economy/drones/TransportDrone.h"
#include "economy/investments/InvestmentType.h"

namespace wendlow {

class InvestmentAutomationButtonContainer;
class Shine;

// Loads from the collector's storage, leaves the board, sells there and comes back. Its state is the investment
// manager's; the timers are for those who show how far it is.
class SellerDrone : public TransportDrone {
public:
    static constexpr std::string_view DRONE_SCALE_CONTAINER = "DroneScaleContainer";
    static constexpr std::string_view DRONE_IMAGES = "DroneImages";

    Event<SellerDrone&> onSellerDroneStateChangeEvent;
    InvestmentSellerState state = InvestmentSellerState::Idle;
    float travelLoadingTimer = 0;
    float travelEnteringTimer = 0;
    float travelExitingTimer = 0;
    float normalizedEnteringTravelTime = 0;  // share of the way
    float normalizedExitingTravelTime = 0;
    double maxCollectorStorageOnLoadingStart = 0;  // and what has come since
    OptionalRef<InvestmentAutomationButtonContainer> automationFeatureButtonContainer;

    void Populate(BaseInvestmentLocator* investmentLocator, int droneIndex,
                  InvestmentConfig* investmentConfig) override;
    void InitializeMoveSpeed() override;
    void ChangeState() override;
    bool IsIdle() const override { return !triggered && state == InvestmentSellerState::Idle; }

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(SellerDrone, (TransportDrone),
                     (automationFeatureButtonContainer, storageProgressBarContainer, goodsLocator))

    void Load(float deltaTime);
    void TransferGoods(double speed);
    void FinishLoading();
    void HandOver(double goods) override;
    void ToggleStorageProgressBar();
    void RefreshShine();
    InvestmentScenery* GetCollectorScenery() const;
    void StartLoadingAnimation();
    void StopLoadingAnimation();
    bool IsOwn(std::string_view investmentName) const;

    OptionalRef<SceneObject> storageProgressBarContainer;
    OptionalRef<SceneObject> goodsLocator;  // where flying goods end

    struct ShineEffect {
        Ref<Shine> shine;
        float intensity;
    };
    std::vector<ShineEffect> m_shines;
    Vec2 m_entryPoint;
    Vec2 m_loadingPoint;
    Vec2 m_exitPoint;
    Vec2 m_destination;
    double m_discreteLoadTimer = 0;  // until the next transfer
    bool m_shouldExitLoadingState = false;
    bool m_loadingAnimationInProgress = false;
};

}  // namespace wendlow
