#pragma once

#include <string>

#include "tutorial/firsttime/FTUETutorialStep.h"

namespace wendlow {

class AutomationFeatureButton;
class BaseInvestmentLocator;

class FTUETutorialInvestmentStepConfig : public FTUETutorialStepConfig {
public:
    std::string investmentType;
    std::string investmentName;
    int productionRequirement = 0;     // its storage must hold more than that
    int narratorStepsPrePurchase = 0;  // how much is said before it is bought
    std::string narratorPrePurchaseTrackingStep;
    std::string onPurchaseTrackingStep;

    WENDLOW_DESCRIBE(FTUETutorialInvestmentStepConfig, (FTUETutorialStepConfig),
                     (investmentType, investmentName, productionRequirement, narratorStepsPrePurchase,
                      narratorPrePurchaseTrackingStep, onPurchaseTrackingStep))
};

// Buy an investment, then set it to work with a tap.
class FTUETutorialInvestmentStep : public FTUETutorialStep {
public:
    const std::string& investmentName() const;

    void OnStepActivate() override;
    bool CheckIsFinished() override;
    bool CanShowNarratorStep(int narratorStep) const override;
    std::string GetNarratorTrackingStep(int narratorStep) const override;
    SceneObject* GetNavPointerTarget() override;

    void OnCreated() override;

protected:
    void Prepare() override;
    const FTUETutorialInvestmentStepConfig* GetInvestmentConfig() const;
    BaseInvestmentLocator* GetLocator() const;
    bool IsBought() const;
    // Whether the player has left the investment behind, or the board doesn't have it.
    bool IsPointless() const;

private:
    WENDLOW_DESCRIBE(FTUETutorialInvestmentStep, (FTUETutorialStep), ())

    bool m_wasBought = false;
};

// Done as soon as the airship comes.
class FTUETutorialSellerStep : public FTUETutorialInvestmentStep {
public:
    bool CheckIsFinished() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialSellerStep, (FTUETutorialInvestmentStep), ())
};

class FTUETutorialAutomateInvestmentStepConfig : public FTUETutorialInvestmentStepConfig {
public:
    std::string workerName;  // who has to be trained for it
    bool closeDialogOnFinish = false;
    std::string onOpenInvestmentInfoDialogTrackingStep;
    std::string onWorkerLevelUpTrackingStep;

    WENDLOW_DESCRIBE(FTUETutorialAutomateInvestmentStepConfig, (FTUETutorialInvestmentStepConfig),
                     (workerName, closeDialogOnFinish, onOpenInvestmentInfoDialogTrackingStep,
                      onWorkerLevelUpTrackingStep))
};

// Let a worker run an investment, after training him if that is necessary.
class FTUETutorialAutomateInvestmentStep : public FTUETutorialInvestmentStep {
public:
    void OnStepActivate() override;
    void OnFinished(bool track) override;
    bool CheckIsFinished() override;
    SceneObject* GetNavPointerTarget() override;
    bool PointsUp() const override;
    std::string_view GetCanvasSortingString() const override;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(FTUETutorialAutomateInvestmentStep, (FTUETutorialInvestmentStep), ())

    static void CloseBuildingPage();
    // Whether it carries or sells, which brings the coins that it costs.
    bool IsCarrier() const;
    bool IsWorkerTrained() const;
    bool CanTrainWorker() const;
};

}  // namespace wendlow
