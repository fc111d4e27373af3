#include "rewards/BaseReward.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "core/utilities/ColorUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardHelper.h"
#include "tutorial/NarratorConfirmDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(RewardRarity)
WENDLOW_REGISTER(IReward)
WENDLOW_REGISTER(ILimitedReward)
WENDLOW_REGISTER(BaseReward)
WENDLOW_REGISTER(BaseIndeterminateReward)
WENDLOW_REGISTER(ActionReward)

// --- BaseReward ---

void BaseReward::Apply(int, bool displayMessage, const RectTransform*, int) {
    if (displayMessage)
        DisplayMessage();
}

const Sprite* BaseReward::GetIcon(GameMode) const {
    return icon.empty() ? nullptr : SpriteManager::instance().LoadPrefixedSprite("RewardIcon_", icon);
}

SceneObject* BaseReward::GetTemplate() const {
    return template_.empty() ? nullptr : TemplateManager::instance().GetTemplate(template_);
}

std::string BaseReward::LocalizeRarity() const {
    const RewardRarity rarity = GetRarity();
    if (rarity == RewardRarity::None)
        return {};
    return fmt::format("<color=#{}>{}</color>", ColorUtil::ColorToHex(RewardHelper::GetRarityColor(rarity)),
                       LocalizationManager::instance().GetPrefixedText("RewardRarity_", EnumName(rarity)));
}

std::string BaseReward::GetLocalizationKey() const {
    return localizationKey.empty() ? std::string(ClassName(*this)) : localizationKey;
}

std::string BaseReward::Localize(int applicationCount) const {
    return LocalizationManager::instance().GetPrefixedText("RewardDescription_", GetLocalizationKey(),
                                                           GetLocalizationReplacements(applicationCount));
}

std::string BaseReward::Summarize() const {
    return std::string(ClassName(*this));
}

void BaseReward::DisplayMessage() const {
    if (!messageKey.empty())
        DialogHelper::DisplayNarratorAlertDialog(LocalizationManager::instance().GetText(messageKey),
                                                 &CommonNarrator::GURNIE_NEUTRAL);
}

void BaseReward::WarnFieldNotSet(std::string_view field) const {
    Log::Warning(fmt::format("Cannot apply {}; \"{}\" field is not set.", ClassName(*this), field));
}

// --- BaseIndeterminateReward ---

std::string BaseIndeterminateReward::Summarize() const {
    if (m_rewards)
        return RewardHelper::SummarizeRewards(*m_rewards);
    Log::Warning("Cannot summarize; reward has not been applied yet.");
    return {};
}

void BaseIndeterminateReward::DisplayMessage() const {
    if (m_rewards)
        DialogHelper::DisplayRewardsNarratorDialog(*m_rewards, false);
    else
        Log::Warning("Cannot display message; reward has not been applied yet.");
}

// --- ActionReward ---

void ActionReward::Apply(int, bool, const RectTransform*, int) {
    if (m_rewardAction)
        m_rewardAction();
}

}  // namespace wendlow
