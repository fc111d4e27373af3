/*
 * Assembles the purchase conditions of a gacha box and answers questions about its prizes, prices
 * and pull amounts. The conditions are built lazily: the first GetPrerequisites call extends the
 * configured list with a completion limit and, where asked for, a condition that pulls are left,
 * and later calls return the same list. The purchase limit getters read what that step stored, so
 * until it has run they answer 0, an empty key or GameMode::None. Lookups skip null entries in the
 * configured lists.
 */
#include "collection/GachaBoxConfig.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "content/names/TemplateManager.h"
#include "economy/resources/ResourceCost.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/ComplexPrerequisite.h"
#include "progression/prerequisites/PrerequisiteHelper.h"
#include "progression/prerequisites/ProgressPrerequisites.h"
#include "progression/prerequisites/TimePrerequisites.h"

namespace wendlow {

WENDLOW_REGISTER(GachaBoxItemRarity)
WENDLOW_REGISTER(GachaBoxItemConfig)
WENDLOW_REGISTER(GachaBoxPullAmountAndSingleCost)
WENDLOW_REGISTER(GachaBoxConfig)
WENDLOW_REGISTER(GachaBoxesConfig)

const Sprite* GachaBoxItemConfig::GetRarityBackground() const {
    // The sprite name ends in the enumerator's name, so Rare asks for the prefix followed by
    // "Rare". Renaming an enumerator means renaming its sprite as well.
    return SpriteManager::instance().LoadPrefixedSpriteForCurrentGameMode("GachaBoxItemRarityBackground_",
                                                                          EnumName(rarity));
}

// --- Conditions and limits ---

std::string GachaBoxConfig::GetCompletionCounterKey() const {
    return ResetPurchasableShopItemConfigHelper::BuildPurchaseCounterLimitKey(*this);
}

// Null when no limit is configured or the box has no name to count under. With "lt" and a limit of
// 3, the condition holds while the counter is 0, 1 or 2 and fails from the third completion on.
std::shared_ptr<CounterPrerequisite> GachaBoxConfig::CreatePurchaseLimitPrerequisite() const {
    if (completionCountLimit < 1 || name.empty())
        return nullptr;
    auto limit = std::make_shared<CounterPrerequisite>();
    limit->gameMode = gameMode;
    limit->key = GetCompletionCounterKey();
    limit->value = completionCountLimit;
    limit->comparisonType = "lt";
    return limit;
}

// The box's own, or one that its conditions hold already.
void GachaBoxConfig::AddLimitPrerequisite() {
    const auto limit = CreatePurchaseLimitPrerequisite();
    const auto counters = PrerequisiteHelper::GetPrerequisites<CounterPrerequisite>(prereqs);
    // With a configured limit only an equivalent counter counts as present. Without one, a
    // hand-written "lt" counter on this box's key is taken as the limit, so the getters below can
    // still report it.
    const auto found = std::ranges::find_if(counters, [&](const auto& counter) {
        return limit ? counter->IsEquivalent(limit.get())
                     : counter->key == GetCompletionCounterKey() && counter->comparisonType == "lt";
    });
    // Stays null when there is neither a configured limit nor a matching counter. Otherwise it
    // shares the object in prereqs, so both show the same value and key.
    m_limitPrerequisite = found != counters.end() ? *found : limit;
    if (limit && found == counters.end())
        prereqs.push_back(limit);
}

void GachaBoxConfig::AddPullsLeftPrerequisite() {
    if (!hideIfAllRewardsMaxOut || boxItems.empty())
        return;
    // Null items are passed over, but an item without a reward fails the cast and so counts as
    // unlimited. One such item is enough to leave the condition out.
    const bool areAllLimited = std::ranges::all_of(
        boxItems, [](const auto& item) { return !item || dynamic_cast<const ILimitedReward*>(item->reward.get()); });
    if (!areAllLimited)
        return Log::Warning(
            fmt::format("Cannot add GachaBoxAllRewardsNotMaxOutPrereq; gacha box {} has at least a "
                        "reward that does not implement ILimitedReward",
                        name));
    // A condition already configured for this box is kept and not doubled; one that names another
    // box does not count.
    for (const auto& known : PrerequisiteHelper::GetPrerequisites<GachaBoxHasPullsLeftPrerequisite>(prereqs))
        if (known->gachaBoxName == name)
            return;
    auto pullsLeft = std::make_shared<GachaBoxHasPullsLeftPrerequisite>();
    pullsLeft->gachaBoxName = name;
    prereqs.push_back(std::move(pullsLeft));
}

const Prerequisites& GachaBoxConfig::GetPrerequisites() {
    // The flag is set in the same step that tests it, so the list is extended once however often
    // this is called. Changes to name or completionCountLimit after the first call no longer reach
    // the conditions.
    if (!std::exchange(m_prerequisitesAssembled, true)) {
        AddLimitPrerequisite();
        AddPullsLeftPrerequisite();
    }
    return prereqs;
}

bool GachaBoxConfig::IsEnabled() {
    return PrerequisiteHelper::CheckPrerequisites(GetPrerequisites());
}

// 0 stands for no limit, and also for conditions not yet assembled; call GetPrerequisites first.
int GachaBoxConfig::GetPurchaseLimit() const {
    return m_limitPrerequisite ? m_limitPrerequisite->value : 0;
}

int GachaBoxConfig::GetPurchaseLimitCount() const {
    return m_limitPrerequisite ? m_limitPrerequisite->GetCounter() : 0;
}

std::string GachaBoxConfig::GetPurchaseLimitCounterKey() const {
    return m_limitPrerequisite ? m_limitPrerequisite->key : std::string();
}

GameMode GachaBoxConfig::GetPurchaseLimitGameMode() const {
    return m_limitPrerequisite ? m_limitPrerequisite->gameMode : GameMode::None;
}

// An "or" group of start and end periods is preferred to a period standing directly in the list.
// Only if no group qualifies is the list itself searched.
const StartEndPrerequisite* GachaBoxConfig::GetValidStartEndPrerequisite() const {
    for (const auto& group : PrerequisiteHelper::GetPrerequisites<ComplexPrerequisite>(prereqs))
        if (group->operatorType == "or" &&
            PrerequisiteHelper::HasAllPrerequisitesOfType<StartEndPrerequisite>(group->prereqs))
            return PrerequisiteHelper::GetFirstPrerequisite<StartEndPrerequisite>(group->prereqs, true).get();
    return PrerequisiteHelper::GetFirstPrerequisite<StartEndPrerequisite>(prereqs, true).get();
}

// A full period goes before a lone end condition. 0 means that the box has no end.
int64_t GachaBoxConfig::GetEndPeriodTimestamp() {
    if (const StartEndPrerequisite* period_ = GetValidStartEndPrerequisite())
        return period_->GetEndTimestamp();
    const auto end = PrerequisiteHelper::GetFirstPrerequisite<EndPrerequisite>(prereqs, true);
    return end ? end->GetTimestamp() : 0;
}

// --- Contents and prices ---

GachaBoxItemConfig* GachaBoxConfig::GetBoxItemConfig(std::string_view boxItemName) const {
    for (const auto& item : boxItems)
        if (item && item->name == boxItemName)
            return item.get();
    return nullptr;
}

GachaBoxItemConfig* GachaBoxConfig::GetBoxItemConfigByRewardIdentifier(const IGachaBoxReward* gachaBoxReward) const {
    if (!gachaBoxReward) {
        Log::Warning("Cannot get GachaBoxItemConfig; gachaBoxReward is not set");
        return nullptr;
    }
    const std::string identifier = gachaBoxReward->GetIdentifier();
    // The first item with an equal identifier wins. An item whose reward is missing or is not an
    // IGachaBoxReward is reported and the search goes on.
    for (const auto& item : boxItems) {
        const auto* reward = item ? dynamic_cast<const IGachaBoxReward*>(item->reward.get()) : nullptr;
        if (reward && reward->GetIdentifier() == identifier)
            return item.get();
        if (item && !reward)
            Log::Warning("Cannot get GachaBoxItemConfig; gachaBoxItemConfig.reward is not set");
    }
    return nullptr;
}

std::shared_ptr<ICost> GachaBoxConfig::GetSinglePullResourceCost(int amount) const {
    std::shared_ptr<ICost> cost;
    // Relies on tiers sorted by rising amount: the last one not above the request stays in cost.
    // With tiers for 1 and 10, a request of 9 gets the first and 10 the second. Below 1 nothing
    // stops the loop, so the last priced tier is returned. A tier without a cost leaves the
    // previous one standing.
    for (const auto& tier : pullCosts) {
        if (tier && amount >= 1 && tier->amount > amount)
            break;
        if (tier && tier->singleCost)
            cost = tier->singleCost;
    }
    if (!cost)
        Log::Warning(fmt::format("Cannot get cost; cannot find cost for {} pull", amount));
    return cost;
}

double GachaBoxConfig::GetPullCostIncreaseAmount(int totalPullAmount) const {
    // Finds the last key not above the pull number; steps replace one another and do not add up.
    // With {5: 10, 10: 20}, pull 4 gives 0, pulls 5 to 9 give 10 and later ones 20.
    const auto next = pullCostIncreaseAmounts.upper_bound(totalPullAmount);
    return next == pullCostIncreaseAmounts.begin() ? 0 : std::prev(next)->second;
}

int GachaBoxConfig::GetPullAmount(int& index) const {
    std::vector<int> amounts;
    for (const auto& tier : pullCosts)
        if (tier)
            amounts.push_back(tier->amount);
    if (allowMaxAmountPull)
        amounts.push_back(0);
    if (amounts.empty()) {
        Log::Warning(fmt::format("Cannot get pull amount; m_pullAmount has not been set for index {}", index));
        return 0;
    }
    const int count = static_cast<int>(amounts.size());
    // Wraps to the other end and not by remainder, which suits stepping by one: with three
    // amounts, index 3 becomes 0 and -1 becomes 2, but 7 also becomes 0. The caller's index is
    // changed too.
    index = index >= count ? 0 : index < 0 ? count - 1 : index;
    return amounts[index];
}

int GachaBoxConfig::GetTotalBoxPulls() const {
    int total = 0;
    for (const auto& item : boxItems)
        total += item ? item->count : 0;
    return total;
}

SceneObject* GachaBoxConfig::GetTemplate() const {
    return chestTemplateName.empty() ? nullptr : TemplateManager::instance().GetTemplate(chestTemplateName);
}

std::string GachaBoxConfig::LocalizeCompletion(std::string_view textKey) const {
    return completionItem && completionItem->reward
               ? LocalizationManager::instance().GetText(textKey, {{"present", completionItem->reward->Localize(1)}})
               : std::string();
}

// The argument must not be null, since its name is compared with those already listed.
bool GachaBoxesConfig::TryAddGachaBox(std::shared_ptr<GachaBoxConfig> gachaBoxConfig) {
    for (const auto& known : gachaBoxes)
        if (known && known->name == gachaBoxConfig->name)
            return false;
    gachaBoxes.push_back(std::move(gachaBoxConfig));
    return true;
}

}  // namespace wendlow
