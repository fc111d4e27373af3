#include "board/views/InvestmentProductionUIHelper.h"

#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace wendlow {

int InvestmentProductionUIHelper::GetAnimationStateForRadialProgress(const InvestmentConfig* investment) {
    const InvestmentManager& investments = InvestmentManager::instance();
    if (!investment || investments.IsAutomationUnlocked(investment->name))
        return WORKING;
    const std::string& name = investment->name;
    bool awaitsTap = false;
    switch (investment->type) {
        case InvestmentType::Generator: {
            const InvestmentGeneratorState state = investments.GetInvestmentGeneratorState(name);
            if (state == InvestmentGeneratorState::DronesTriggered)
                return DRONES_TRIGGERED;
            awaitsTap = state == InvestmentGeneratorState::Ready;
            break;
        }
        case InvestmentType::Collector: {
            const InvestmentCollectorState state = investments.GetInvestmentCollectorState(name);
            awaitsTap = state == InvestmentCollectorState::Idle || state == InvestmentCollectorState::Waiting;
            break;
        }
        case InvestmentType::Seller: {
            const InvestmentSellerState state = investments.GetInvestmentSellerState(name);
            awaitsTap = state == InvestmentSellerState::Idle || state == InvestmentSellerState::Waiting;
            break;
        }
        default:
            break;
    }
    return awaitsTap ? AWAITS_TAP : WORKING;
}

bool InvestmentProductionUIHelper::CanDisplayRadialProgress(const InvestmentConfig* investment) {
    return investment && InvestmentManager::instance().GetInvestmentLevel(investment->name) > 0;
}

void InvestmentProductionUIHelper::SetToplayer(SceneObject* target, int sortingOrder, std::string_view layer) {
    if (!target)
        return;
    auto* canvas = target->GetComponent<Canvas>();
    if (!canvas)
        canvas = &target->AddComponent<Canvas>();
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(sortingOrder);
    canvas->SetSortingLayer(layer);
}

}  // namespace wendlow
