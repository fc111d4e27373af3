/*
 * Opens packs, describes what they can give, and wraps a single reward with a count. Opening
 * collects everything granted in m_rewards: guaranteed rewards first, then the extra reward, then
 * table rolls paid from what is left of packSize. Only after that are the rewards combined, the
 * message shown and the event raised. The preview methods read the same settings but apply nothing
 * and leave m_rewards alone. PackReward keeps no such list; it multiplies its count and hands the
 * work to the reward inside.
 */
#include "rewards/loot/PackRewards.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/resources/ResourceName.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardAmounts.h"
#include "rewards/RewardHelper.h"
#include "rewards/kinds/QuantityRewards.h"
#include "rewards/kinds/ResourceReward.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "rewards/loot/LootManager.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(PackRollRewardConfig)
WENDLOW_REGISTER(PackRewards)
WENDLOW_REGISTER(PackReward)

// --- PackRewards ---

void PackRewards::Apply(int applicationCount, bool displayMessage, const RectTransform*, int) {
    // Starts a new list, so nothing from an earlier opening remains. This must come first, because
    // the steps below append to it.
    m_rewards.emplace();
    // With a packSize of 20 and 8 granted for sure, 12 are left to roll for. A result of 0 or less
    // means no rolls.
    const double budget = packSize - ApplyGuaranteedRewards();
    if (extraReward) {
        // Not taken from the budget: the extra reward comes on top of packSize.
        extraReward->Apply(applicationCount);
        // Reads back what was granted, so it has to follow Apply.
        std::ranges::copy(RewardHelper::GetAppliedRewards(extraReward), std::back_inserter(*m_rewards));
    }
    if (!extraRewardsLootTableName.empty())
        RollExtraRewards(budget);
    // Waits until all sources have added their rewards, so the message and the event come after
    // the list is complete.
    m_rewards = RewardHelper::CombineRewards(*m_rewards, true);
    if (displayMessage)
        DisplayMessage();
    onPackApplied.Raise();
}

// How much of the pack they use up.
double PackRewards::ApplyGuaranteedRewards() {
    double used = 0;
    // A missing group, a group without a reward, or a rolls value of 0 or less adds nothing.
    for (const auto& group : guaranteedRewardRolls)
        for (int i = 0; group && group->reward && i < group->rolls; ++i) {
            group->reward->Apply();
            // Read back after each roll, before the next Apply on the same object. Three rolls
            // that grant 2 tracked cards each use up 6.
            const Rewards granted = RewardHelper::GetAppliedRewards(group->reward);
            used += GetAmountToUpdatePackSizeBy(granted);
            std::ranges::copy(granted, std::back_inserter(*m_rewards));
        }
    return used;
}

void PackRewards::RollExtraRewards(double budget) {
    // The last roll isn't cut to fit. With a budget of 12 and rolls worth 5 each, it goes to 7, 2
    // and -3, so 15 are granted.
    while (budget > 0) {
        const Rewards granted =
            RewardHelper::GetAppliedRewards(LootManager::instance().RollForReward(extraRewardsLootTableName, true, 0));
        const double amount = GetAmountToUpdatePackSizeBy(granted);
        // A roll that gives nothing, or nothing that counts, costs 1: a budget of 3 ends after
        // three of them.
        budget -= amount > 0 ? amount : 1;  // so that it ends
        std::ranges::copy(granted, std::back_inserter(*m_rewards));
    }
}

double PackRewards::GetAmountToUpdatePackSizeBy(const Rewards& rewardsGranted) const {
    double amount = 0;
    // Without a tracked resource everything counts as 0 and no warning is logged. Guaranteed
    // rewards then use up nothing and each roll costs 1, so a packSize of 5 means five rolls.
    if (!resourceTracked.empty())
        for (const auto& reward : rewardsGranted)
            amount += GetGrantedAmount(reward.get());
    return amount;
}

double PackRewards::GetGrantedAmount(const IReward* reward) const {
    if (!reward)
        return 0;
    // The cast gives null for any other kind of reward, which the helper logs and counts as 0.
    if (resourceTracked == ResourceName::WORKER_CARD)
        return GetWorkerCardRewardsGranted(dynamic_cast<const WorkerCardReward*>(reward));
    if (resourceTracked == ResourceName::POINTS || resourceTracked == ResourceName::WORKERS)
        return GetResourceRewardsGranted(dynamic_cast<const ResourceReward*>(reward));
    // Logged for each reward that is checked, not once per pack. The 0 still lets the rolling end.
    Log::Warning(fmt::format("Cannot check reward granted; {} is not supported", resourceTracked));
    return 0;
}

double PackRewards::GetWorkerCardRewardsGranted(const WorkerCardReward* reward) {
    if (!reward)
        Log::Warning("Cannot check reward granted; workerReward is not set");
    return reward ? reward->count : 0;
}

double PackRewards::GetResourceRewardsGranted(const ResourceReward* reward) {
    if (!reward)
        Log::Warning("Cannot check reward granted; resourceReward is not set");
    return reward ? reward->amount : 0;
}

Rewards PackRewards::GetPackGuaranteedRewardDatas() const {
    Rewards rewards;
    for (const auto& group : guaranteedRewardRolls)
        if (group && group->reward)
            rewards.insert(rewards.end(), std::max(group->rolls, 0), group->reward);
    return RewardHelper::CombineRewards(rewards, false);
}

Rewards PackRewards::GetPackExtraRewardDatas() const {
    Rewards rewards;
    // An unknown table name adds nothing, and the extra reward is still listed.
    if (!extraRewardsLootTableName.empty())
        if (const LootTableConfig* table = LootManager::instance().GetLootTableConfig(extraRewardsLootTableName))
            rewards = RewardHelper::GetRewardsFromLootTable(table);
    if (extraReward)
        rewards.push_back(extraReward);
    return rewards;
}

std::shared_ptr<IReward> PackRewards::GetWorkerCardResourceData() const {
    if (packSize <= 0)
        return nullptr;
    auto cards = std::make_shared<ResourceRangeReward>();
    cards->resourceName = ResourceName::WORKER_CARD;
    // Equal bounds make the range one exact number: a packSize of 20 reads as 20 to 20.
    cards->min = cards->max = packSize;
    cards->locAmountKey = "RewardMinAmount";
    return cards;
}

Rewards PackRewards::GetPackRewardDatas() const {
    Rewards rewards = GetPackGuaranteedRewardDatas();
    std::ranges::copy(GetPackExtraRewardDatas(), std::back_inserter(rewards));
    // Keeps only resource rewards; null pointers go too, since the cast gives null for them. The
    // pack's total is added afterwards and so isn't filtered.
    std::erase_if(rewards, [](const auto& reward) { return !dynamic_cast<const IResourceReward*>(reward.get()); });
    if (auto cards = GetWorkerCardResourceData())
        rewards.push_back(std::move(cards));
    return rewards;
}

const Sprite* PackRewards::GetIcon(GameMode) const {
    // The picture follows the current game mode; the mode passed in is ignored.
    return SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("PackRollReward_", localizationKey);
}

SceneObject* PackRewards::GetTemplate() const {
    // A template set in the configuration wins; otherwise the open chest is used.
    return template_.empty() ? GetChest("Chest_") : BaseIndeterminateReward::GetTemplate();
}

SceneObject* PackRewards::GetChest(std::string_view prefix) const {
    const TemplateManager& templates = TemplateManager::instance();
    // For the prefix "Chest_" this tries "Chest_ShopItem_" with the localization key, and only if
    // that finds no name, "Chest_" with the rarity.
    std::string_view name =
        templates.GetPrefixedTemplateName(fmt::format("{}ShopItem_", prefix), localizationKey, true, gameMode);
    if (name.empty())
        name = templates.GetPrefixedTemplateName(prefix, EnumName(rarity), true, gameMode);
    return templates.GetTemplate(name, {}, true);
}

std::string PackRewards::LocalizeAmount(int applicationCount) const {
    // Counts packs, not their contents: 3 gives "x3" whatever the packSize.
    return "x" + StringUtil::FormatInt(applicationCount);
}

std::string PackRewards::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("RewardName_", localizationKey, localizationReplacements);
}

OrderedMap<std::string, std::string> PackRewards::GetLocalizationReplacements(int) const {
    OrderedMap<std::string, std::string> texts;
    // The configuration holds text keys, so each is swapped for its text here.
    for (const auto& [placeholder, key] : localizationReplacements)
        texts[placeholder] = LocalizationManager::instance().GetText(key);
    return texts;
}

std::string PackRewards::Summarize() const {
    return fmt::format("{}_{}", ClassName(*this), localizationKey);
}

std::string PackRewards::GetIdentifier() const {
    // Built from the rarity, so packs of the same rarity share an identifier, whereas Summarize
    // tells them apart by localization key.
    return fmt::format("{}_{}", ClassName(*this), EnumName(rarity));
}

// --- PackReward ---

void PackReward::Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
                       int modifierIndex) {
    if (!reward)
        return WarnFieldNotSet("reward");
    if (count < 1)
        return WarnFieldNotSet("count");
    // A count of 5 applied twice is a single Apply of 10 on the inner reward. Its own message is
    // turned off, so that only the one for the whole is shown.
    reward->Apply(RewardAmounts::Multiply(count, applicationCount), false, dooberOriginTransform, modifierIndex);
    if (displayMessage)
        DisplayMessage();
}

void PackReward::DisplayMessage() const {
    // The dialog takes a list of shared pointers, so a new object stands in for this one. It
    // points to the same inner reward.
    auto self = std::make_shared<PackReward>();
    self->reward = reward;
    self->count = count;
    DialogHelper::DisplayRewardsNarratorDialog({std::move(self)}, false);
}

const Sprite* PackReward::GetIcon(GameMode mode) const {
    return reward ? reward->GetIcon(mode) : nullptr;
}

std::string PackReward::LocalizeAmount(int applicationCount) const {
    return StringUtil::FormatInt(RewardAmounts::Multiply(count, applicationCount));
}

std::string PackReward::LocalizeName() const {
    // Worded for a single application, because LocalizeAmount gives the number separately.
    return reward ? reward->Localize(1) : std::string();
}

OrderedMap<std::string, std::string> PackReward::GetLocalizationReplacements(int applicationCount) const {
    return {{"reward", LocalizeName()}, {"count", LocalizeAmount(applicationCount)}};
}

std::string PackReward::Summarize() const {
    return fmt::format("+{} {}", count, reward ? reward->Summarize() : std::string());
}

int PackReward::GetLimit() const {
    const auto* limited = dynamic_cast<const ILimitedReward*>(reward.get());
    // A missing reward, or one that has no limit, gets the highest int here and a current count of
    // 0.
    return limited ? limited->GetLimit() : std::numeric_limits<int>::max();
}

int PackReward::GetCurrentCount() const {
    const auto* limited = dynamic_cast<const ILimitedReward*>(reward.get());
    return limited ? limited->GetCurrentCount() : 0;
}

bool PackReward::IsWithinLimit(int applicationCount) const {
    // Reaching the limit exactly is allowed. With a limit of 10, 4 held and a count of 3, two
    // applications make 10 and pass, while three make 13 and don't.
    return GetLimit() >= RewardAmounts::Add(GetCurrentCount(), RewardAmounts::Multiply(count, applicationCount));
}

}  // namespace wendlow
