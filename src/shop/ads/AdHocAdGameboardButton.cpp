#include "shop/ads/AdHocAdGameboardButton.h"

#include "content/localization/LocalizationManager.h"
#include "core/startup/GameManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "rewards/RewardHelper.h"
#include "shop/ads/AdHocOfferConfigs.h"
#include "shop/ads/AdHocOfferDialogs.h"
#include "shop/ads/AdHocRewardManager.h"
#include "shop/ads/RewardVideoManager.h"
#include "ui/shell/ViewManager.h"

#include <fmt/format.h>

namespace wendlow {

WENDLOW_REGISTER(AdHocAdGameboardButton)
WENDLOW_METHOD(AdHocAdGameboardButton, OnClick)

// After a while without a tap the bubble begins to move, to catch the player's eye.
void AdHocAdGameboardButton::Populate(const IVideoOfferConfig* offerConfig) {
    m_offerConfig = offerConfig;
    auto* bubble = offerConfig ? GetObject().GetComponentInChildren<Animator>() : nullptr;
    if (!bubble)
        return;
    bubble->SetEnabled(false);
    CallAfter(AdHocRewardManager::instance().GetFeatureButtonFidgetDelayTime(offerConfig->GetName()),
              [beckoning = Ref<Animator>(bubble)] {
                  if (beckoning)
                      beckoning->SetEnabled(true);
              });
}

void AdHocAdGameboardButton::OnClick() {
    if (!m_offerConfig)
        return;
    OrderedMap<std::string, std::string> replacements;
    const RewardVideoConfig* video =
        RewardVideoManager::instance().GetRewardVideoConfig(m_offerConfig->GetRewardVideoName());
    if (video)
        if (const double workers = RewardHelper::GetResourceRewardAmounts(video->rewards).Get("Workers"); workers > 0)
            replacements["summary"] = fmt::format("{}", workers);
    const auto getText = [&](std::string_view part) {
        const bool isMainGame = GameManager::instance().gameMode == GameMode::Default;
        return LocalizationManager::instance().GetText(
            fmt::format("ConfirmMessage_ViewAdHocUpgradeCurrencyAd{}{}", part, isMainGame ? "" : "Event"),
            replacements);
    };
    if (auto* dialog = ViewManager::instance().StackDialog<AdHocUpgradeCurrencyConfirmDialog>(true)) {
        auto options = VideoOfferOptions::Create(getText("Title"));
        options->messageText = getText("Message");
        dialog->Populate(std::move(options), m_offerConfig);
        dialog->SetRewardText(getText("Reward"));
    }
    onAdHocAdButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
