#include "economy/drones/BaseInvestmentDrone.h"

#include "board/AnimatorParameterNames.h"
#include "board/Gameboard.h"
#include "board/locators/InvestmentLocators.h"
#include "board/views/AmountVisualization.h"
#include "board/views/InvestmentScenery.h"
#include "core/utilities/ConvertUtil.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/IconAndAmountBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(BaseInvestmentDrone)
WENDLOW_METHOD(BaseInvestmentDrone, OnClick)

void BaseInvestmentDrone::AssetPoolAwake() {
    m_assetName = GetObject().GetName();
}

void BaseInvestmentDrone::AssetPoolRelease() {
    StopAllRoutines();
    if (!m_assetName.empty())
        GetObject().SetName(m_assetName);
}

void BaseInvestmentDrone::Populate(BaseInvestmentLocator* newLocator, int droneIndex, InvestmentConfig* newConfig) {
    investmentConfig = newConfig;
    investmentLocator = newLocator;
    GetObject().SetName(std::string(ClassName(*this)) + std::to_string(droneIndex + 1));
    StopAllRoutines();
    triggered = false;
    for (const auto& heap : amountVisualizations)
        heap->Populate();
    ResetStash();
}

void BaseInvestmentDrone::Trigger(int baseDelayMultiple) {
    if (triggered)
        return;
    triggered = true;
    if (baseDelayMultiple <= 0)
        ChangeState();
    else
        StartRoutine(TriggerLater(TRIGGER_DELAY * static_cast<float>(baseDelayMultiple)));
}

Routine BaseInvestmentDrone::TriggerLater(float seconds) {
    co_await WaitSeconds(seconds);
    ChangeState();
}

void BaseInvestmentDrone::OnClick() {
    if (investmentLocator)
        investmentLocator->TryTriggerDrones();
}

void BaseInvestmentDrone::DeliverGoods() {
    if (investmentLocator && stashAmount > 0)
        HandOver(stashAmount);
    ResetStash();
}

void BaseInvestmentDrone::HandOver(double goods) {
    investmentLocator->ModifyStorage(goods);
}

void BaseInvestmentDrone::SetStash(double amount) {
    stashAmount = amount;
    if (spriteAnimator)
        spriteAnimator->SetBool(AnimatorParameterNames::LOADED, amount > 0);
    ShowStash();
}

void BaseInvestmentDrone::ShowStash() {
    if (stashAmountLabel)
        stashAmountLabel->RefreshAmount(stashAmount);
    if (const double capacity = amountVisualizations.empty() ? 0 : GetMaxCapacity())
        for (const auto& heap : amountVisualizations)
            heap->RefreshPercentage(ConvertUtil::ToSingle(stashAmount / capacity));
}

double BaseInvestmentDrone::GetMaxCapacity() const {
    return investmentConfig ? GetCurrentCapacity() : 0;
}

double BaseInvestmentDrone::GetCurrentSpeed() const {
    return investmentLocator ? investmentLocator->GetCurrentProductionSpeed() : 0;
}

double BaseInvestmentDrone::GetCurrentCapacity() const {
    return investmentLocator ? investmentLocator->GetCurrentCapacity() : 0;
}

void BaseInvestmentDrone::SetVisible(bool visible) {
    if (scaleContainer)
        scaleContainer->SetActive(visible);
}

void BaseInvestmentDrone::SetAnimatorTrigger(std::string_view triggerName) {
    if (spriteAnimator)
        spriteAnimator->SetTrigger(triggerName);
}

bool BaseInvestmentDrone::MoveTowards(Vec2 destination, float deltaTime, float speedFactor) {
    RectTransform& rect = GetRect();
    const Vec2 position = rect.GetLocalPosition(), way = destination - position;
    const float distance = way.Length(), step = moveSpeed * deltaTime * speedFactor;
    if (distance <= DISTANCE_EPSILON) {
        ChangeState();
        return true;
    }
    rect.SetLocalPosition(step >= distance ? destination : position + way * (step / distance));
    return false;
}

void BaseInvestmentDrone::ForceFinishGeneratorStorageAmountTweening(int generatorIndex) const {
    if (InvestmentScenery* scenery =
            investmentLocator ? investmentLocator->GetGeneratorInvestmentScenery(generatorIndex) : nullptr)
        scenery->ForceFinishStorageTweening();
}

void BaseInvestmentDrone::ForceFinishCollectorStorageAmountTweening() const {
    const Gameboard* board = investmentLocator ? investmentLocator->gameboard.Get() : nullptr;
    if (board && board->collectorLocator && board->collectorLocator->investmentScenery)
        board->collectorLocator->investmentScenery->ForceFinishStorageTweening();
}

void BaseInvestmentDrone::StartFlyingGoods(SceneObject& effect, Vec2 from, Vec2 to) {
    constexpr float FLIGHT_TIME = 0.3f;
    constexpr float LARGEST_SCALE = 1.5f;
    Tween::CancelAll(effect);
    effect.GetRect().SetScale(1);
    effect.GetRect().SetWorldPosition(from);
    effect.SetActive(true);
    Tween::Follow(effect, {from, to, from, to}, FLIGHT_TIME).SetLoop(TweenLoop::Restart);
    Tween::Scale(effect, LARGEST_SCALE, FLIGHT_TIME / 2).SetLoop(TweenLoop::PingPong);
}

void BaseInvestmentDrone::StopFlyingGoods(SceneObject& effect) {
    Tween::CancelAll(effect);
    effect.SetActive(false);
}

}  // namespace wendlow
