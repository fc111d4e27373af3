#include "collection/views/CraftingPages.h"

#include <fmt/format.h>

#include <algorithm>

#include "collection/CraftingManager.h"
#include "collection/GachaBoxConfig.h"
#include "collection/GachaBoxManager.h"
#include "collection/MysteryBoxBlock.h"
#include "collection/views/AbilityUpgradePanel.h"
#include "collection/views/TradingBlock.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/utilities/ColorUtil.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"
#include "leaderboards/views/LeaderboardPage.h"

namespace wendlow {

WENDLOW_REGISTER(CraftingPage)
WENDLOW_REGISTER(LeaderboardTokensPage)
WENDLOW_REGISTER(AbilitiesUpgradePage)
WENDLOW_REGISTER(MysteryBoxPage)
WENDLOW_METHOD(MysteryBoxPage, OnNextBoxClick)

void CraftingPage::Populate(const CraftingRecipeConfig* recipe, TabsAnimations* tabAnimation) {
    const LocalizationManager& texts = LocalizationManager::instance();
    if (convertText)
        SetText(convertText,
                texts.GetText(convertTextKey,
                              {{"token", texts.GetResourceName(ResourceName::CRAFTING_TOKEN)},
                               {"color", fmt::format("<br><color=#{}>", ColorUtil::ColorToHex(convertTextColor))}}));
    tradingBlock->Populate(recipe, tabAnimation);
}

// --- LeaderboardTokensPage ---

void LeaderboardTokensPage::Populate(const CraftingRecipeConfig* recipe, TabsAnimations* tabAnimation) {
    CraftingPage::Populate(recipe, tabAnimation);
    const ProgressionLeaderboardManager& leaderboard = ProgressionLeaderboardManager::instance();
    LeaderboardPage::Options options;
    options.leaderboardName = leaderboard.GetLeaderboardName(true, true);
    options.maxResults = leaderboard.GetGlobalResultsCount();
    options.scoreIcon = SpriteManager::instance().GetResourceIcon(ResourceName::LEADERBOARD_TOKEN);
    options.getScore = [&leaderboard](const LeaderboardEntryModel& entry) { return leaderboard.GetScore(&entry); };
    options.emptyLeaderboardMessage = LocalizationManager::instance().GetText("InfoMessage_EventLeaderboardEmpty");
    leaderboardPage->Populate(std::move(options));
}

void LeaderboardTokensPage::OnEnabled() {
    m_newScores =
        LeaderboardManager::updateLeaderboardsSuccessEvent.Subscribe([this](auto&&) { StartRoutine(ShowNewScore()); });
}

Routine LeaderboardTokensPage::ShowNewScore() {
    co_await WaitRealSeconds(LeaderboardManager::instance().GetAfterUpdateWaitPeriod());
    const ProgressionLeaderboardManager& leaderboard = ProgressionLeaderboardManager::instance();
    LeaderboardManager::instance().QueueGetGlobalLeaderboard(leaderboard.GetLeaderboardName(true, true),
                                                             leaderboard.GetGlobalResultsCount());
}

// --- AbilitiesUpgradePage ---

void AbilitiesUpgradePage::PopulateAbilities(const std::vector<const CraftingRecipeConfig*>& recipes) {
    std::string investment;
    for (const CraftingRecipeConfig* recipe : recipes) {
        if (!recipe->CheckPrerequisites())
            continue;
        const std::string nameKey = recipe->replacementLocKeys.Get("investment");
        if (nameKey != investment) {
            investment = nameKey;
            ViewLibrary::Copy(*abilityCraftHeaderTemplate, abilitiesPanelsParent)
                ->Populate(recipe->GetIcon(), LocalizationManager::instance().GetText(nameKey));
        }
        ViewLibrary::Copy(*abilityUpgradePanelTemplate, abilitiesPanelsParent)->Populate(recipe);
    }
    SetActive(moreText, !std::ranges::all_of(recipes, &CraftingRecipeConfig::CheckPrerequisites));
    moreText->SetParent(abilitiesPanelsParent, false);
}

// --- MysteryBoxPage ---

void MysteryBoxPage::Populate(const CraftingRecipeConfig* recipe, TabsAnimations* tabAnimation) {
    CraftingPage::Populate(recipe, tabAnimation);
    ShowBox(GachaBoxManager::instance().GetGachaBoxConfig(CraftingManager::instance().GetLootBoxName()));
}

void MysteryBoxPage::ResetScroll() {
    mysteryBoxBlock->ShowFirstItems();
}

GachaBoxConfig* MysteryBoxPage::GetBoxAfter(const GachaBoxConfig* box) const {
    const auto* boxes = GachaBoxManager::instance().GetGachaBoxConfigs();
    if (!boxes || !box)
        return nullptr;
    const size_t index = std::ranges::find(*boxes, box, &std::shared_ptr<GachaBoxConfig>::get) - boxes->begin();
    for (size_t i = 1; i < boxes->size(); ++i)
        if (const auto& next = (*boxes)[(index + i) % boxes->size()]; next && next->IsEnabled())
            return next.get();
    return nullptr;
}

void MysteryBoxPage::ShowBox(GachaBoxConfig* box) {
    m_box = box;
    mysteryBoxBlock->Populate(box);
    ResetScroll();
    const GachaBoxConfig* next = GetBoxAfter(box);
    SetActive(nextBoxButton, next != nullptr);
    if (next)
        SetSprite(nextBoxPicture, SpriteManager::instance().LoadPrefixedSprite("ShopItemIcon_", next->name));
}

void MysteryBoxPage::OnNextBoxClick() {
    ShowBox(GetBoxAfter(m_box));
}

}  // namespace wendlow
