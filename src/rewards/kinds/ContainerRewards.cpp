#include "rewards/kinds/ContainerRewards.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "rewards/RewardAmounts.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"

namespace wendlow {

WENDLOW_REGISTER(BundleReward)
WENDLOW_REGISTER(LootTableReward)
WENDLOW_REGISTER(LootTablesReward)
WENDLOW_REGISTER(WorkerCardLootTableReward)
WENDLOW_REGISTER(WorkerCardLootTablesReward)

namespace {

void WarnNoTable(const Object& reward) {
    Log::Warning(fmt::format("Cannot apply {}; loot table config is null", ClassName(reward)));
}

const Sprite* LoadCardIcon(const std::string& iconName, WorkerRarity rarity) {
    return SpriteManager::instance().LoadSprite(iconName.empty() ? fmt::format("WorkerCardLoot_{}", EnumName(rarity))
                                                                 : iconName);
}

}  // namespace

// --- BundleReward ---

void BundleReward::Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
                         int modifierIndex) {
    RewardHelper::ApplyRewards(rewards, applicationCount, displayMessage, dooberOriginTransform, modifierIndex);
    m_rewards.emplace();
    for (const auto& part : rewards)
        std::ranges::copy(RewardHelper::GetAppliedRewards(part), std::back_inserter(*m_rewards));
}

RewardRarity BundleReward::GetRarity() const {
    RewardRarity highest = RewardRarity::None;
    for (const auto& part : rewards)
        if (part)
            highest = std::max(highest, part->GetRarity());
    return highest;
}

SceneObject* BundleReward::GetTemplate() const {
    if (!template_.empty())
        return BaseIndeterminateReward::GetTemplate();
    RewardRarity highest = RewardRarity::None;
    SceneObject* found = nullptr;
    for (const auto& part : rewards)
        if (part && part->GetRarity() > highest)
            if (SceneObject* partTemplate = part->GetTemplate()) {
                highest = part->GetRarity();
                found = partTemplate;
            }
    return found;
}

// --- LootTableReward ---

const LootTableConfig* LootTableReward::GetLootTableConfig() const {
    if (!name.empty())
        return LootManager::instance().GetLootTableConfig(name);
    WarnFieldNotSet("name");
    return nullptr;
}

void LootTableReward::Apply(int applicationCount, bool displayMessage, const RectTransform*, int modifierIndex) {
    if (count < 1)
        return WarnFieldNotSet("count");
    const LootTableConfig* table = GetLootTableConfig();
    if (!table)
        return WarnNoTable(*this);
    m_rewards = LootManager::instance().RollForRewards(table, RewardAmounts::Multiply(count, applicationCount), true,
                                                       combine, sort, modifierIndex);
    if (displayMessage)
        DisplayMessage();
}

const Sprite* LootTableReward::GetIcon(GameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("LootTableIcon_", name);
}

std::string LootTableReward::LocalizeAmount(int applicationCount) const {
    return StringUtil::FormatInt(RewardAmounts::Multiply(count, applicationCount));
}

std::string LootTableReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("LootTableName_", name);
}

OrderedMap<std::string, std::string> LootTableReward::GetLocalizationReplacements(int applicationCount) const {
    return {{"name", LocalizeName()}, {"amount", LocalizeAmount(applicationCount)}};
}

bool LootTableReward::IsWithinLimit(int) const {
    return LootManager::instance().IsLootTableValid(GetLootTableConfig());
}

// --- LootTablesReward ---

const LootTableConfig* LootTablesReward::GetLootTableConfig(const std::string& tableName) const {
    if (!tableName.empty())
        return LootManager::instance().GetLootTableConfig(tableName);
    Log::Warning(fmt::format("Cannot apply {}; \"{}\" field contains a null or empty key.", ClassName(*this), "rolls"));
    return nullptr;
}

void LootTablesReward::Apply(int applicationCount, bool displayMessage, const RectTransform*, int modifierIndex) {
    if (!rolls)
        return WarnFieldNotSet("rolls");
    Rewards rolled;
    for (const auto& [tableName, count] : *rolls) {
        if (const LootTableConfig* table = GetLootTableConfig(tableName))
            std::ranges::copy(
                LootManager::instance().RollForRewards(table, RewardAmounts::Multiply(count, applicationCount), true,
                                                       false, false, modifierIndex),
                std::back_inserter(rolled));
        else
            WarnNoTable(*this);
    }
    if (combine)
        rolled = RewardHelper::CombineRewards(RewardHelper::GetAppliedRewards(rolled), sort);
    else if (sort)
        RewardHelper::SortRewards(rolled);
    m_rewards = std::move(rolled);
    if (displayMessage)
        DisplayMessage();
}

bool LootTablesReward::IsWithinLimit(int) const {
    return rolls && std::ranges::all_of(*rolls, [this](const auto& roll) {
               return LootManager::instance().IsLootTableValid(GetLootTableConfig(roll.first));
           });
}

// --- Worker cards ---

const Sprite* WorkerCardLootTableReward::GetIcon(GameMode) const {
    return LoadCardIcon(iconName, rarity);
}

const Sprite* WorkerCardLootTablesReward::GetIcon(GameMode) const {
    return LoadCardIcon(iconName, rarity);
}

OrderedMap<std::string, std::string> WorkerCardLootTablesReward::GetLocalizationReplacements(int) const {
    OrderedMap<std::string, std::string> replacements;
    for (const auto& [placeholder, key] : replacementKeys)
        if (!placeholder.empty() && !key.empty())
            replacements.try_emplace(placeholder, LocalizationManager::instance().GetText(key));
    return replacements;
}

}  // namespace wendlow
