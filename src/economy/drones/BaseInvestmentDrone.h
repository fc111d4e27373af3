#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "content/assets/AssetPoolManager.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class AmountVisualizationBehaviour;
class Animator;
class BaseInvestmentLocator;
class IconAndAmountBehaviour;
class InvestmentConfig;
class InvestmentScenery;

// A small figure that carries goods from one storage to another. Its place on the board sends it; then it goes through
// its states until it is home again. What it carries is never saved.
class BaseInvestmentDrone : public BaseBehaviour, public IAssetPoolable {
public:
    static constexpr float DISTANCE_EPSILON = 0.05f;
    static constexpr float TRIGGER_DELAY = 0.5f;  // seconds between the drones of one place

    Ref<InvestmentConfig> investmentConfig;
    Ref<BaseInvestmentLocator> investmentLocator;
    double stashAmount = 0;
    float moveSpeed = 0;     // units a second
    bool triggered = false;  // until it is home again

    virtual void Populate(BaseInvestmentLocator* investmentLocator, int droneIndex, InvestmentConfig* investmentConfig);
    virtual void InitializeMoveSpeed() {}
    virtual void ChangeState() {}  // the next step of its round
    virtual bool IsIdle() const { return false; }
    // Does nothing while the drone is on its way. With 0 the first step is done when this returns.
    void Trigger(int baseDelayMultiple);
    // A tap on a drone is one on its building.
    void OnClick();

    // Whatever it carries is there at once; it goes on with empty hands.
    virtual void DeliverGoods();
    void ModifyStash(double delta) { SetStash(stashAmount + delta); }
    void ResetStash() { SetStash(0); }
    double GetMaxCapacity() const;
    void SetVisible(bool visible);
    void SetAnimatorTrigger(std::string_view triggerName);

    void AssetPoolAwake() override;
    void AssetPoolRelease() override;

protected:
    WENDLOW_DESCRIBE(BaseInvestmentDrone, (BaseBehaviour),
                     (scaleContainer, spriteAnimator, stashAmountLabel, amountVisualizations))

    void SetStash(double amount);
    virtual void HandOver(double goods);  // to the storage of its place, unless it sells them
    // One frame's walk. At the destination it goes on to the next state instead; then this answers true.
    bool MoveTowards(Vec2 destination, float deltaTime, float speedFactor = 1);
    double GetCurrentSpeed() const;
    double GetCurrentCapacity() const;
    // Jump the shown amount of a building to where it rolls.
    void ForceFinishGeneratorStorageAmountTweening(int generatorIndex) const;
    void ForceFinishCollectorStorageAmountTweening() const;

    // The goods that fly between a building and a drone while it loads.
    static void StartFlyingGoods(SceneObject& effect, Vec2 from, Vec2 to);
    static void StopFlyingGoods(SceneObject& effect);

    OptionalRef<SceneObject> scaleContainer;  // all its pictures
    OptionalRef<Animator> spriteAnimator;
    OptionalRef<IconAndAmountBehaviour> stashAmountLabel;
    std::vector<OptionalRef<AmountVisualizationBehaviour>> amountVisualizations;

private:
    Routine TriggerLater(float seconds);
    void ShowStash();

    std::string m_assetName;  // by which the pool knows it, while it is called otherwise
};

}  // namespace wendlow
