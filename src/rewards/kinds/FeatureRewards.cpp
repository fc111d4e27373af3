#include "rewards/kinds/FeatureRewards.h"

#include <limits>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "engine/reflection/Register.h"
#include "events/UserEventManager.h"
#include "messaging/dailyrewards/DailyRewardManager.h"
#include "messaging/inbox/InboxItemModel.h"

namespace wendlow {

WENDLOW_REGISTER(InboxReward)
WENDLOW_REGISTER(UserEventInboxReward)
WENDLOW_REGISTER(MicroboostReward)
WENDLOW_REGISTER(DailyRewardBoostReward)

// --- InboxReward: looks like what is in it ---

void InboxReward::Apply(int applicationCount, bool, const RectTransform* dooberOriginTransform, int) {
    Apply(applicationCount, dooberOriginTransform, false);
}

void InboxReward::Apply(int applicationCount, const RectTransform* dooberOriginTransform, bool addToTop) {
    if (!reward)
        return WarnFieldNotSet("reward");
    for (int i = 0; i < applicationCount; ++i) {
        auto item = std::make_shared<InboxItemModel>();
        item->reward = reward;
        item->tags = tags;
        item->customName = customNameKey;
        item->customDescription = customDescriptionKey;
        item->template_ = template_;
        item->awardTimestamp = Now();
        InboxManager::instance().AddInboxItem(std::move(item), inboxType, dooberOriginTransform, addToTop);
    }
}

void InboxReward::SetIsInAppPurchase(bool value) {
    BaseReward::SetIsInAppPurchase(value);
    if (reward)
        reward->SetIsInAppPurchase(value);
}

const Sprite* InboxReward::GetIcon(GameMode mode) const {
    return reward ? reward->GetIcon(mode) : BaseReward::GetIcon(mode);
}

RewardRarity InboxReward::GetRarity() const {
    return reward ? reward->GetRarity() : RewardRarity::None;
}

std::string InboxReward::LocalizeAmount(int applicationCount) const {
    return reward ? reward->LocalizeAmount(applicationCount) : std::string();
}

std::string InboxReward::LocalizeName() const {
    return reward ? reward->LocalizeName() : std::string();
}

std::string InboxReward::LocalizeType() const {
    return reward ? reward->LocalizeType() : std::string();
}

std::string InboxReward::LocalizeInfo() const {
    return reward ? reward->LocalizeInfo() : std::string();
}

std::string InboxReward::LocalizeRarity() const {
    return reward ? reward->LocalizeRarity() : BaseReward::LocalizeRarity();
}

std::string InboxReward::GetLocalizationKey() const {
    return reward ? reward->GetLocalizationKey() : BaseReward::GetLocalizationKey();
}

OrderedMap<std::string, std::string> InboxReward::GetLocalizationReplacements(int applicationCount) const {
    return reward ? reward->GetLocalizationReplacements(applicationCount) : OrderedMap<std::string, std::string>();
}

std::string InboxReward::Summarize() const {
    return reward ? reward->Summarize() : BaseReward::Summarize();
}

std::string InboxReward::LocalizeCustomName() const {
    return InboxItemModel::LocalizeCustomName(customNameKey);
}

std::string InboxReward::LocalizeCustomDescription() const {
    return InboxItemModel::LocalizeCustomDescription(customDescriptionKey);
}

std::string InboxReward::LocalizeLetterName(const Rewards& rewards, std::string_view sender) {
    const auto* letter = rewards.empty() ? nullptr : dynamic_cast<const InboxReward*>(rewards.front().get());
    std::string name = letter ? letter->LocalizeCustomName() : std::string();
    return name == sender ? std::string() : name;
}

int InboxReward::GetLimit() const {
    const auto* limited = dynamic_cast<const ILimitedReward*>(reward.get());
    return limited ? limited->GetLimit() : std::numeric_limits<int>::max();
}

int InboxReward::GetCurrentCount() const {
    const auto* limited = dynamic_cast<const ILimitedReward*>(reward.get());
    return limited ? limited->GetCurrentCount() : 0;
}

bool InboxReward::IsWithinLimit(int applicationCount) const {
    const auto* limited = dynamic_cast<const ILimitedReward*>(reward.get());
    return !limited || limited->IsWithinLimit(applicationCount);
}

UserEventInboxReward::UserEventInboxReward() {
    tags = {"EventReward"};
    if (std::string schedule = UserEventManager::instance().GetEligibleScheduleName(); !schedule.empty())
        tags.push_back(std::move(schedule));
}

// --- Features ---

void MicroboostReward::Apply(int, bool, const RectTransform*, int) {
    MicroboostManager::instance().AddBoost(microboostType, microboostDuration);
}

// --- DailyRewardBoostReward ---

void DailyRewardBoostReward::Apply(int, bool, const RectTransform*, int) {
    DailyRewardManager::instance().ActivatePremium(duration);
}

const Sprite* DailyRewardBoostReward::GetIcon(GameMode mode) const {
    return SpriteManager::instance().LoadPrefixedSprite("SubscriptionIcon_", name, false, mode);
}

std::string DailyRewardBoostReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("SubscriptionName_", name);
}

OrderedMap<std::string, std::string> DailyRewardBoostReward::GetLocalizationReplacements(int) const {
    return {{"subscription", LocalizeName()}};
}

}  // namespace wendlow
