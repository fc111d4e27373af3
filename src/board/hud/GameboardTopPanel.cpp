#include "board/hud/GameboardTopPanel.h"

#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/prestige/PrestigeManager.h"
#include "economy/resources/ResourceManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "ui/navigation/HUDResourcePanel.h"
#include "ui/navigation/HintsArrowsPanel.h"
#include "ui/shell/BaseScreen.h"
#include "ui/shell/ViewManager.h"
#include "ui/widgets/ProgressBarBehaviour.h"

namespace wendlow {

WENDLOW_REGISTER(GameboardTopPanel)
WENDLOW_METHOD(GameboardTopPanel, OnSettingsClicked)

void GameboardTopPanel::OnCreated() {
    connections += ResourceManager::resourceAmountModifiedEvent.Subscribe(
        [this](const std::string& resource, double) { OnResourceAmountModified(resource); });
    connections += ViewManager::screenLoadedEvent.Subscribe([this](BaseScreen& screen) { OnScreenLoaded(screen); });
    connections += ViewManager::activeScreenUnloadedEvent.Subscribe([this] { SetActive(settingsButton, true, true); });
}

void GameboardTopPanel::Populate(const GameboardOptions& newOptions) {
    m_options = newOptions;
    const PrestigeManager& prestige = PrestigeManager::instance();
    const PrestigeLevelConfig* level = prestige.activeLevelConfig;
    m_resourceTrackedName = prestige.GetTrackedResourceName();

    SetText(seasonNumberText, std::to_string(prestige.GetTotalPrestigeLevel()), true);
    SetActive(seasonNumberText, !level || !level->HasCycles(), true);
    if (level && level->GetPlaqueSprite())
        SetSprite(seasonPlaqueImage, level->GetPlaqueSprite(), true);
    if (m_options.refreshQuestProgressBar) {
        PopulateQuestBar(achievedQuestsProgressBar);
        PopulateQuestBar(claimedQuestsProgressBar);
    }

    trackedResourceContainer->Populate(m_resourceTrackedName, prestige.GetTrackedResourceShopCategoryName());
    premiumResourceContainer->Populate("Premium", "Premium");
    const bool hasSecondary = !m_options.secondaryResourceShopCategory.empty();
    SetActive(secondaryResourceContainer, hasSecondary);
    if (hasSecondary)
        secondaryResourceContainer->Populate(m_options.secondaryResourceName, m_options.secondaryResourceShopCategory);
    SetActive(mapButton, m_options.showMapButton, true);
    RefreshPoints();
    RefreshQuests(false);
}

void GameboardTopPanel::PopulateQuestBar(BaseProgressBarBehaviour* bar) const {
    if (!bar)
        return;
    const PrestigeManager& prestige = PrestigeManager::instance();
    bar->SetTextFormatter(&FormatProgressBarText);
    bar->SetMinValue(0);
    bar->SetMaxValue(prestige.GetActivePrestigeLevelQuestCompletionTarget());
    bar->SetCurrentValue(prestige.GetQuestsCompleted());
}

std::string GameboardTopPanel::FormatProgressBarText(const BaseProgressBarBehaviour& bar) {
    return bar.GetMaxValue() > 0
               ? StringUtil::FormatPercent(bar.GetCurrentValue() / bar.GetMaxValue() * 100, false, true)
               : std::string();
}

void GameboardTopPanel::PlayLevelUpAnimation() {
    if (levelUpAnimator)
        levelUpAnimator->SetTrigger("Appear");
}

void GameboardTopPanel::OnResourceAmountModified(std::string_view resourceName) {
    if (resourceName == m_resourceTrackedName || resourceName == "Premium" ||
        resourceName == m_options.secondaryResourceName)
        RefreshPoints();
}

// Rewards need a while to fly to their counters.
void GameboardTopPanel::RefreshPoints() {
    constexpr float REWARD_FLIGHT_TIME = 2;
    trackedResourceContainer->RefreshAmount(0);
    premiumResourceContainer->RefreshAmount(REWARD_FLIGHT_TIME);
    if (!m_options.secondaryResourceName.empty())
        secondaryResourceContainer->RefreshAmount(REWARD_FLIGHT_TIME);
    RefreshPrestigeUI();
}

void GameboardTopPanel::RefreshQuests(bool) {
    const PrestigeManager& prestige = PrestigeManager::instance();
    if (claimedQuestsProgressBar)
        claimedQuestsProgressBar->SetTweenValue(prestige.GetQuestsCompleted());
    if (achievedQuestsProgressBar)
        achievedQuestsProgressBar->SetTweenValue(prestige.GetQuestsAchieved());
    RefreshPrestigeUI();
}

void GameboardTopPanel::RefreshPrestigeUI() {
    if (!prestigeInfoText && !productionBonusText)
        return;
    const LocalizationManager& texts = LocalizationManager::instance();
    const PrestigeManager& prestige = PrestigeManager::instance();
    const PrestigeLevelConfig* level = prestige.activeLevelConfig;
    std::string info;
    if (m_options.allowPrestigeButton && prestige.CanPrestige())
        info = texts.GetText(prestige.IsLastLevel() ? "PrestigeLastLevelComplete" : "PrestigeReadyToLevelUp");
    else if (level && level->HasCycles())
        info = texts.GetText("PrestigeSoftWall");
    SetText(prestigeInfoText, info, true);
    SetText(productionBonusText, StringUtil::FormatDouble(prestige.GetProductionBonus()) + "x", true);
}

void GameboardTopPanel::OnScreenLoaded(const BaseScreen& screen) {
    const std::string_view name = ClassName(screen);
    SetActive(settingsButton, name != "MoreScreen", true);
    SetActive(name != "EventCraftScreen");
}

const SceneObject* GameboardTopPanel::TryGetDooberTarget(std::string_view dooberName) const {
    if (dooberName == "Points")
        return trackedResourceContainer->GetDooberTarget();
    if (dooberName == "Premium")
        return premiumResourceContainer->GetDooberTarget();
    return dooberName == "Workers" ? secondaryResourceContainer->GetDooberTarget() : nullptr;
}

void GameboardTopPanel::OnSettingsClicked() {
    onSettingsClicked.Raise();
    ViewManager::instance().LoadScreen("MoreScreen");
}

}  // namespace wendlow
