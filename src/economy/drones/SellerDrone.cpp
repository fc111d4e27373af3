/*
 * Runs a drone through its round: it waits for goods in the collector's storage, loads them in
 * portions, leaves, hands them over and comes back in. OnTick drives the round and ChangeState
 * takes the single steps. The state lives in InvestmentManager: OnTick reads it from there, and
 * Populate and ChangeState write it back, so a change of the member alone lasts until the next
 * tick. While goods move in portions, a visual amount follows smoothly for the progress bar.
 */
#include "economy/drones/SellerDrone.h"

#include <algorithm>

#include "board/AnimatorParameterNames.h"
#include "board/Gameboard.h"
#include "board/locators/InvestmentLocators.h"
#include "board/views/InvestmentScenery.h"
#include "board/widgets/InvestmentAutomationButtonContainer.h"
#include "board/widgets/InvestmentProductionUIHelper.h"
#include "content/audio/AudioManager.h"
#include "core/startup/GameManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Shine.h"
#include "workers/quests/WorkerQuestManager.h"

namespace wendlow {

WENDLOW_REGISTER(SellerDrone)

using SellerState = InvestmentSellerState;

void SellerDrone::OnCreated() {
    WorkerQuestManager::instance().SetSeller(this);
    // The intensities are kept because RefreshShine overwrites them with 0 and needs the first
    // values to bring the gleam back.
    if (const SceneObject* container = GetObject().FindDescendant(DRONE_SCALE_CONTAINER))
        if (const SceneObject* images = container->FindChild(DRONE_IMAGES))
            for (Shine* shine : images->GetComponentsInChildren<Shine>(true))
                m_shines.push_back({shine, shine->GetIntensity()});
    RefreshShine();
    connections += InvestmentManager::investmentPurchasedEvent.Subscribe(
        [this](const std::string& name, const InvestmentManager::Rewards&, bool, bool) {
            if (IsOwn(name))
                UpdateStorageProgress(true);
        });
    const auto refreshShine = [this](const std::string& name) {
        if (IsOwn(name))
            RefreshShine();
    };
    connections += InvestmentManager::investmentAutomationUnlockedEvent.Subscribe(refreshShine);
    connections += InvestmentManager::investmentAutomationLockedEvent.Subscribe(refreshShine);
    connections += InvestmentManager::investmentStateModifiedEvent.Subscribe(refreshShine);
    connections +=
        InvestmentManager::investmentStorageModifiedEvent.Subscribe([this](const std::string& name, double delta) {
            const InvestmentConfig* collector = InvestmentManager::instance().GetActiveCollectorConfig();
            // The name here is the collector's, not the seller's. A negative delta is left out: 40
            // at the start, 15 brought in and 10 taken out give 55.
            if (delta > 0 && collector && collector->name == name)
                maxCollectorStorageOnLoadingStart += delta;
        });
}

bool SellerDrone::IsOwn(std::string_view investmentName) const {
    return investmentConfig && investmentConfig->name == investmentName;
}

// The base goes first, as the steps below read investmentLocator and investmentConfig and not the
// parameters.
void SellerDrone::Populate(BaseInvestmentLocator* newLocator, int droneIndex, InvestmentConfig* newConfig) {
    TransportDrone::Populate(newLocator, droneIndex, newConfig);
    StopLoadingAnimation();
    m_shouldExitLoadingState = false;
    m_visualStashAmount = m_discreteLoadTimer = 0;
    // A drone begins anew at home, whatever the one before it was doing.
    state = SellerState::Idle;
    // OnTick takes the state from the manager, so without this write the next tick would bring
    // back the old round.
    if (investmentConfig)
        InvestmentManager::instance().SetInvestmentSellerState(investmentConfig->name, state);
    const Gameboard* board = investmentLocator ? investmentLocator->gameboard.Get() : nullptr;
    if (board && board->sellerDroneLocators.size() >= 3) {
        m_entryPoint = board->sellerDroneLocators[0]->GetRect().GetLocalPosition();
        m_loadingPoint = board->sellerDroneLocators[1]->GetRect().GetLocalPosition();
        m_exitPoint = board->sellerDroneLocators[2]->GetRect().GetLocalPosition();
        GetRect().SetLocalPosition(m_loadingPoint);
    } else {
        Log::Warning("Unable to find locators for collecting.");
    }
    if (automationFeatureButtonContainer)
        automationFeatureButtonContainer->Populate(investmentConfig);
    RefreshShine();
    InitializeMoveSpeed();
    ToggleStorageProgressBar();
}

// One speed serves both legs, so that together they take the configured move time. With 300 from
// entry to loading, 100 from loading to exit and a move time of 8, the speed is 50 and the shares
// are 0.75 and 0.25. The jump from exit to entry is not counted. Without a move time the speed is
// 0.
void SellerDrone::InitializeMoveSpeed() {
    const float entering = (m_loadingPoint - m_entryPoint).Length();
    const float way = entering + (m_exitPoint - m_loadingPoint).Length();
    if (way > 0) {
        normalizedEnteringTravelTime = entering / way;
        normalizedExitingTravelTime = 1 - normalizedEnteringTravelTime;
    }
    const float moveTime =
        investmentConfig ? InvestmentManager::instance().GetDroneMoveTime(investmentConfig->name) : 0;
    moveSpeed = moveTime > 0 ? way / moveTime : 0;
}

void SellerDrone::OnTick(float deltaTime) {
    // While the player changes modes, the resources may already be those of the next mode.
    if (!investmentConfig || !investmentLocator || !GameManager::IsReady())
        return;
    state = InvestmentManager::instance().GetInvestmentSellerState(investmentConfig->name);
    // Called before the state is looked at, so that the animator and the hurry effect follow a
    // boost even while the drone stands still.
    const float speedFactor = Hurry(MicroboostManager::instance().GetSellerSpeed());
    switch (state) {
        case SellerState::Idle:
            // Cleared on an idle tick and not at each change of state, so the timers of a round
            // stay readable until it is over.
            travelLoadingTimer = travelEnteringTimer = travelExitingTimer = 0;
            break;
        case SellerState::Waiting:
            if (investmentLocator->GetCollectorStorage() > 0)
                ChangeState();
            break;
        case SellerState::Entering:
            if (!MoveTowards(m_destination, deltaTime, speedFactor))
                travelEnteringTimer += deltaTime;
            break;
        case SellerState::Exiting:
            if (!MoveTowards(m_destination, deltaTime, speedFactor))
                travelExitingTimer += deltaTime;
            break;
        case SellerState::Loading:
            Load(deltaTime);
            break;
    }
}

void SellerDrone::Load(float deltaTime) {
    travelLoadingTimer += deltaTime;
    m_discreteLoadTimer -= deltaTime;
    // Read before the transfer, so the visual amount begins to rise one tick after the first
    // portion has arrived.
    const bool hasGoods = stashAmount > 0;
    const double speed = GetCurrentSpeed();
    if (m_discreteLoadTimer <= 0 && !m_shouldExitLoadingState)
        TransferGoods(speed);
    if (hasGoods) {
        m_visualStashAmount = std::min(m_visualStashAmount + speed * deltaTime, stashAmount);
        UpdateStorageProgress(false);
    }
    // The end waits for the timer too, which gives the visual amount time to catch up with the
    // last portion.
    if (m_shouldExitLoadingState && m_discreteLoadTimer <= 0)
        FinishLoading();
}

// A portion is what the speed yields in one unit of time, or less if the storage or the room is
// smaller. With a speed of 10, a storage of 25 and room enough, the portions are 10, 10 and 5.
void SellerDrone::TransferGoods(double speed) {
    const bool isFirst = stashAmount <= 0;
    double amount = std::min(investmentLocator->GetCollectorStorage(), speed);
    const double room = GetCurrentCapacity() - stashAmount;
    // With a capacity of 100, 95 stashed and a portion of 10, the drone takes 5 and loading ends.
    // The room is negative if the capacity has sunk below the stash; the clamp keeps goods from
    // flowing back.
    if (room <= amount) {
        amount = std::max(room, 0.);
        m_shouldExitLoadingState = true;
    }
    if (amount > 0) {
        if (!m_loadingAnimationInProgress)
            StartLoadingAnimation();
        ModifyStash(amount);
        investmentLocator->ModifyCollectorStorage(-amount);
    }
    // The pause fits the portion: 4 goods at a speed of 10 add 0.4. The first portion adds a full
    // 1. Adding to the timer instead of setting it carries over the time that ran past zero.
    m_discreteLoadTimer += !isFirst && speed > 0 ? amount / speed : 1;
    // An empty storage is no reason to leave while a collector drone is still unloading into it.
    if (investmentLocator->GetCollectorStorage() <= 0 && !investmentLocator->IsAnyCollectorDroneUnloading())
        m_shouldExitLoadingState = true;
}

void SellerDrone::FinishLoading() {
    m_discreteLoadTimer = 0;
    m_shouldExitLoadingState = false;
    m_visualStashAmount = stashAmount;
    UpdateStorageProgress(false);
    ForceFinishCollectorStorageAmountTweening();
    ChangeState();
}

// Idle leads to Waiting or Loading, Waiting to Loading, and then come Exiting, Entering and Idle
// again. The shared end stores the state, sets the bar and raises the event last, so that
// listeners find the rest in place.
void SellerDrone::ChangeState() {
    const double collectorStorage = investmentLocator ? investmentLocator->GetCollectorStorage() : 0;
    switch (state) {
        case SellerState::Idle:
        case SellerState::Waiting:
            if (state == SellerState::Idle && collectorStorage <= 0) {
                state = SellerState::Waiting;
                break;
            }
            state = SellerState::Loading;
            // Load counts this down first, so goods begin to move one unit of time after loading
            // starts.
            m_discreteLoadTimer = 1;
            maxCollectorStorageOnLoadingStart = collectorStorage;
            break;
        case SellerState::Loading:
            state = SellerState::Exiting;
            StopLoadingAnimation();
            m_destination = m_exitPoint;
            SetAnimatorTrigger(AnimatorParameterNames::WALK_RIGHT_DOWN);
            if (investmentConfig)
                AudioManager::instance().PlayEffect("Investment_Drone_" + investmentConfig->name);
            break;
        case SellerState::Exiting:
            state = SellerState::Entering;
            // A changed move time takes effect here, once per round. The goods must be delivered
            // before the shared end below, where ToggleStorageProgressBar resets the stash for
            // Entering.
            InitializeMoveSpeed();
            DeliverGoods();
            GetRect().SetLocalPosition(m_entryPoint);
            m_destination = m_loadingPoint;
            break;
        case SellerState::Entering:
            state = SellerState::Idle;
            SetAnimatorTrigger(AnimatorParameterNames::STOP_WALK);
            triggered = false;
            break;
    }
    if (investmentConfig)
        InvestmentManager::instance().SetInvestmentSellerState(investmentConfig->name, state);
    ToggleStorageProgressBar();
    onSellerDroneStateChangeEvent.Raise(*this);
}

void SellerDrone::HandOver(double goods) {
    ResourceManager::instance().ModifyResourceAmount(investmentLocator->GetSellerResource(), goods);
}

void SellerDrone::ToggleStorageProgressBar() {
    const bool isEmptied = state == SellerState::Idle || state == SellerState::Entering;
    if (isEmptied)
        ResetStash();
    if (storageProgressBarContainer)
        storageProgressBarContainer->SetActive(!isEmptied);
    UpdateStorageProgress(false);
}

// A manual seller gleams while it waits for a tap.
void SellerDrone::RefreshShine() {
    if (m_shines.empty())
        return;
    const bool awaitsTap = InvestmentProductionUIHelper::GetAnimationStateForRadialProgress(investmentConfig) ==
                           InvestmentProductionUIHelper::AWAITS_TAP;
    for (const ShineEffect& effect : m_shines)
        if (effect.shine)
            effect.shine->SetIntensity(awaitsTap ? effect.intensity : 0);
}

// The goods fly from the collector, so the effect is taken from its scenery. Null if a link on the
// way there is missing.
InvestmentScenery* SellerDrone::GetCollectorScenery() const {
    const Gameboard* board = investmentLocator ? investmentLocator->gameboard.Get() : nullptr;
    const auto* collector = board ? board->GetInvestmentLocator(InvestmentType::Collector) : nullptr;
    return collector ? collector->investmentScenery.Get() : nullptr;
}

void SellerDrone::StartLoadingAnimation() {
    const InvestmentScenery* scenery = GetCollectorScenery();
    if (!scenery || !scenery->resourceFlyingEffect || !goodsLocator)
        return;
    // Set after the checks: if the effect cannot be shown yet, the flag stays false and
    // TransferGoods tries again with the next portion.
    m_loadingAnimationInProgress = true;
    SceneObject& effect = *scenery->resourceFlyingEffect;
    StartFlyingGoods(effect, effect.GetParent()->GetRect().GetWorldPosition(),
                     goodsLocator->GetRect().GetWorldPosition());
}

void SellerDrone::StopLoadingAnimation() {
    // Reading and clearing the flag in one step lets Populate and ChangeState call this whether or
    // not goods are flying.
    if (!std::exchange(m_loadingAnimationInProgress, false))
        return;
    if (const InvestmentScenery* scenery = GetCollectorScenery(); scenery && scenery->resourceFlyingEffect)
        StopFlyingGoods(*scenery->resourceFlyingEffect);
}

}  // namespace wendlow
