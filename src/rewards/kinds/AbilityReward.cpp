#include "rewards/kinds/AbilityReward.h"

#include <fmt/format.h>

#include <limits>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/abilities/AbilityManager.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardAmounts.h"

namespace wendlow {

WENDLOW_REGISTER(AbilityReward)

void AbilityReward::Apply(int applicationCount, bool displayMessage, const RectTransform*, int) {
    AbilityManager& abilities = AbilityManager::instance();
    if (abilityName.empty())
        return WarnFieldNotSet("abilityName");
    if (duration < 1 && !abilities.IsPermanentAbility(abilityName))
        return WarnFieldNotSet("duration");
    if (abilities.ActivateAbility(abilityName, duration, applicationCount) && displayMessage)
        DisplayMessage();
}

const Sprite* AbilityReward::GetIcon(GameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("AbilityIcon_", GetLocalizationKey());
}

std::string AbilityReward::LocalizeAmount(int applicationCount) const {
    const bool addsTime = AbilityManager::instance().GetAbilityStackType(abilityName) == AbilityStackType::Duration;
    return StringUtil::FormatInt(addsTime ? RewardAmounts::Multiply(duration, applicationCount) : duration);
}

std::string AbilityReward::LocalizeName() const {
    return LocalizationManager::instance().GetItemName(abilityName);
}

OrderedMap<std::string, std::string> AbilityReward::GetLocalizationReplacements(int applicationCount) const {
    return {{"abilityName", LocalizeName()}, {"duration", LocalizeAmount(applicationCount)}};
}

std::string AbilityReward::Summarize() const {
    return fmt::format("+{} {}", duration, abilityName);
}

int AbilityReward::GetLimit() const {
    const AbilityManager& abilities = AbilityManager::instance();
    return abilityName.empty() || abilities.IsPermanentAbility(abilityName) ? std::numeric_limits<int>::max()
                                                                            : abilities.GetMaxDuration(abilityName);
}

bool AbilityReward::IsWithinLimit(int applicationCount) const {
    const int limit = GetLimit();
    return limit == std::numeric_limits<int>::max() ||
           limit >= RewardAmounts::Add(AbilityManager::instance().GetDurationRemaining(abilityName),
                                       RewardAmounts::Multiply(duration, applicationCount));
}

}  // namespace wendlow
