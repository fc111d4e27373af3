#include "shop/ads/AdButton.h"

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "economy/abilities/AbilityManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "rewards/kinds/AbilityReward.h"
#include "shop/ads/RewardVideoManager.h"
#include "shop/ui/ShopDialogs.h"
#include "shop/ui/StackableAdsDialog.h"

namespace wendlow {

WENDLOW_REGISTER(AdButton)
WENDLOW_METHOD(AdButton, OnClick)

void AdButton::OnClick() {
    DialogHelper::DisplayStackableAdsDialog(false, true);
}

void AdButton::OnTick(float deltaTime) {
    if (!GameManager::IsReady() || !m_intervalTimer.Passes(deltaTime))
        return;
    Refresh();
    const AbilityReward* bonus = StackableAdsDialog::FindAbilityReward();
    SetLightActive(bonus &&
                   AbilityManager::instance().GetRemainingActivations(bonus->abilityName, bonus->duration) > 0);
}

void AdButton::Refresh() {
    m_intervalTimer.Restart();
    const LocalizationManager& texts = LocalizationManager::instance();
    const int remaining = AbilityManager::instance().GetDurationRemaining(RewardVideoManager::AD_INVESTMENT_BONUS);
    SetText(adButtonText, remaining < 1 ? texts.GetText(WATCH_AD) : texts.FormatTimeLeft(remaining, 2));
    if (cameraAnimator)
        cameraAnimator->SetBool("AdActivated", remaining > 0);
}

}  // namespace wendlow
