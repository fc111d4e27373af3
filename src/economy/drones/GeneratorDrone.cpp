#include "economy/drones/GeneratorDrone.h"

#include <algorithm>

#include "board/AnimatorParameterNames.h"
#include "board/locators/BaseInvestmentLocator.h"
#include "board/views/InvestmentScenery.h"
#include "core/startup/GameManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/traits/TraitManager.h"
#include "economy/traits/TraitUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "ui/widgets/IconAndAmountBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(GeneratorDrone)

void GeneratorDrone::OnCreated() {
    connections += TraitManager::traitChangedEvent.Subscribe([this](const std::string& traitName) {
        if (investmentConfig && traitName.ends_with(investmentConfig->name) &&
            traitName == TraitUtil::GetInvestmentDroneMoveTimeTraitName(investmentConfig->name))
            InitializeMoveSpeed();
    });
}

void GeneratorDrone::Populate(BaseInvestmentLocator* newLocator, int droneIndex, InvestmentConfig* newConfig) {
    BaseInvestmentDrone::Populate(newLocator, droneIndex, newConfig);
    state = State::Idle;
    m_investmentScenery = investmentLocator ? investmentLocator->investmentScenery : nullptr;
    if (m_investmentScenery) {
        if (const DroneLocator* start = m_investmentScenery->GetDroneLocator(0))
            m_startPoint = start->GetRect().GetLocalPosition();
        else
            Log::Warning("Unable to find locator for start point.");
        if (const DroneLocator* storage = m_investmentScenery->GetDroneLocator(1))
            m_storagePoint = storage->GetRect().GetLocalPosition();
        else
            Log::Warning("Unable to find locator for storage point.");
        // What it carries reads right on a mirrored building, too.
        if (stashAmountLabel)
            stashAmountLabel->GetRect().SetScale({investmentLocator->flipScenery ? -1.f : 1.f, 1});
    }
    GetRect().SetLocalPosition(m_startPoint);
    InitializeMoveSpeed();
    SetVisible(false);
}

void GeneratorDrone::InitializeMoveSpeed() {
    const float moveTime =
        investmentConfig ? InvestmentManager::instance().GetDroneMoveTime(investmentConfig->name) : 0;
    moveSpeed = moveTime > 0 ? 2 * (m_storagePoint - m_startPoint).Length() / moveTime : 0;
}

void GeneratorDrone::OnTick(float deltaTime) {
    switch (state) {
        case State::Idle:
            break;
        case State::Gather:
            ModifyStash(GetCurrentCapacity());
            ChangeState();
            break;
        case State::GoToStorage:
        case State::ReturnToStart:
            MoveTowards(m_destination, deltaTime);
            break;
        case State::Deposit:
            if (!GameManager::IsReady())  // the storage may already be that of the next game mode
                break;
            DeliverGoods();
            ChangeState();
            break;
    }
    FadeAtDoor();
}

// The door stays closed: who comes or goes shows bit by bit within a step of it.
void GeneratorDrone::FadeAtDoor() {
    constexpr float STEP = 36;
    if (canvasGroup)
        canvasGroup->SetAlpha(std::min((GetRect().GetLocalPosition() - m_startPoint).Length() / STEP, 1.f));
}

void GeneratorDrone::MovePlatform(PlatformState platformState) {
    if (m_investmentScenery)
        m_investmentScenery->PlayPlatformAnimation(platformState);
}

void GeneratorDrone::ChangeState() {
    switch (state) {
        case State::Idle:
            state = State::Gather;
            SetVisible(false);
            break;
        case State::Gather:
            state = State::GoToStorage;
            m_destination = m_storagePoint;
            InitializeMoveSpeed();  // a new level may have made it faster
            SetVisible(true);
            SetAnimatorTrigger(AnimatorParameterNames::WALK_RIGHT);
            MovePlatform(PlatformState::GoToStorage);
            break;
        case State::GoToStorage:
            state = State::Deposit;
            break;
        case State::Deposit:
            state = State::ReturnToStart;
            m_destination = m_startPoint;
            SetAnimatorTrigger(AnimatorParameterNames::WALK_LEFT);
            MovePlatform(PlatformState::ReturnToStart);
            break;
        case State::ReturnToStart:
            state = State::Idle;
            triggered = false;
            SetVisible(false);
            MovePlatform(PlatformState::Idle);
            break;
    }
}

}  // namespace wendlow
