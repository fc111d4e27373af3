#pragma once

#include <functional>
#include <string>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

class Animator;
class InvestmentConfig;
class ParticleEmitter;
class RadialProgressBarBehaviour;
class WorkerConfig;

// The ring over a building: it fills while a workshop produces, and shows how far a carrier has come. A tap on it is a
// tap on the building.
class InvestmentProductionUI : public BaseViewBehaviour {
public:
    bool allowUpdateInfoText = true;
    OptionalRef<SceneObject> tutorialPointerTarget;

    void Populate(InvestmentConfig* investmentConfig, std::function<void()> onClick, bool flipScenery);
    void Refresh();  // each frame
    void UpdateInfoText();
    // The multiplier of a new rank or of a worker, for a moment.
    void ShowMultiplierInfo(double multiplier);
    Routine ShowWorkerUpgradeInfo(const WorkerConfig* workerConfig);
    void OnClick();
    // From where rewards fly up; null without a ring.
    const SceneObject* GetRadialProgressBar() const;

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(InvestmentProductionUI, (BaseViewBehaviour),
                     (tutorialPointerTarget, radialProgressBar, progressInfoText, capacityMultiplierContainer,
                      capacityMultiplierBackgroundRect, capacityMultiplerAnimator, productionFillerStateAnimator,
                      workerUpgradeInfoAnimator, capacityMultiplerText, fillColor, filledColor, readyToCollectPfx,
                      generatorFillSmoothTime, collectorFillSmoothTime, sellerFillSmoothTime,
                      minimumMultiplierBackgroundWidth, minimumMultiplierTextPadding))

    void PopulateRing();
    void UpdateFiller();
    void UpdateReadyToCollectPfx();
    void AnimateCollectionState();
    void FlipHorizontal();
    bool IsOwn(std::string_view investmentName) const;

    OptionalRef<RadialProgressBarBehaviour> radialProgressBar;
    OptionalRef<Label> progressInfoText;
    OptionalRef<SceneObject> capacityMultiplierContainer;
    OptionalRef<SceneObject> capacityMultiplierBackgroundRect;
    OptionalRef<Animator> capacityMultiplerAnimator;
    OptionalRef<Animator> productionFillerStateAnimator;
    OptionalRef<Animator> workerUpgradeInfoAnimator;  // hidden but for the moment after a training
    OptionalRef<Label> capacityMultiplerText;
    Color fillColor;
    Color filledColor;
    OptionalRef<SceneObject> readyToCollectPfx;
    float generatorFillSmoothTime = 0.25f;
    float collectorFillSmoothTime = 0.25f;
    float sellerFillSmoothTime = 0.25f;
    float minimumMultiplierBackgroundWidth = 220;
    float minimumMultiplierTextPadding = 60;

    Ref<InvestmentConfig> m_investmentConfig;
    std::function<void()> m_onClick;
    bool m_overflow = false;  // the ring jumps next time
    bool m_updateAnimationStateOnRefresh = false;
};

// Holds the ring in a building's view.
class InvestmentProductionFillerContainer : public BaseViewBehaviour {
public:
    Ref<InvestmentProductionUI> productionUIInstance;

    void Populate(InvestmentConfig* investmentConfig, std::function<void()> onClick, bool flipScenery);
    void Refresh();
    void RefreshInfoText();

private:
    WENDLOW_DESCRIBE(InvestmentProductionFillerContainer, (BaseViewBehaviour), (productionUITemplate))

    OptionalRef<InvestmentProductionUI> productionUITemplate;
};

}  // namespace wendlow
