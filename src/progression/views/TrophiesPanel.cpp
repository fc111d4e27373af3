#include "progression/views/TrophiesPanel.h"

#include "content/localization/LocalizationManager.h"
#include "core/time/TimeManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "progression/statistics/StatisticManager.h"
#include "progression/trophies/TrophyManager.h"
#include "progression/views/TrophyCell.h"
#include "tutorial/Narrator.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(TrophiesPanel)
WENDLOW_METHOD(TrophiesPanel, OnInfoButtonClick)

void TrophiesPanel::OnCreated() {
    connections +=
        TrophyManager::trophiesUpdatedEvent.Subscribe([this](const std::string& type) { OnTrophiesUpdated(type); });
}

void TrophiesPanel::OnTick(float deltaTime) {
    if (m_countdownTimer.Passes(deltaTime))
        RefreshTrophyCount();
}

void TrophiesPanel::Populate(const std::string& newTrophyType, std::optional<TrophyConfigList> trophyConfigs) {
    trophyType = newTrophyType;
    SetActive(infoButton, LocalizationManager::instance().HasPrefixedText("TrophiesInfo_", trophyType));
    RefreshTrophyCount();
    if (!trophyCellLayout)
        return;
    if (!trophyConfigs) {
        const TrophyManager& trophies = TrophyManager::instance();
        trophyConfigs.emplace();
        for (const std::shared_ptr<ITrophyConfig>& config : trophies.GetTrophyConfigsByType(trophyType))
            if (trophies.IsOpen(*config))
                trophyConfigs->push_back(config);
    }
    trophyCellLayout->PopulateCells(*trophyConfigs, true);
    if (scrollRect)
        scrollRect->SetVerticalPosition(1);
}

void TrophiesPanel::RefreshTrophyCount() {
    if (!trophyCountText)
        return;
    const TrophyManager& trophies = TrophyManager::instance();
    m_trophyCountReplacements["current"] = std::to_string(trophies.GetAchievedTrophyCount(trophyType));
    m_trophyCountReplacements["max"] = std::to_string(trophies.GetMaxTrophyCount(trophyType));
    const LocalizationManager& texts = LocalizationManager::instance();
    m_trophyCountReplacements["time"] =
        texts.FormatTimeLeft(StatisticManager::instance().GetDailyResetTimer() - Now(), 1);
    SetText(trophyCountText, texts.GetPrefixedText("TrophiesCount_", trophyType, m_trophyCountReplacements));
}

void TrophiesPanel::Refresh() {
    RefreshTrophyCount();
    if (!trophyCellLayout)
        return;
    trophyCellLayout->RefreshCells();
    trophyCellLayout->SortCells();
}

void TrophiesPanel::OnTrophiesUpdated(const std::string& type) {
    if (type == trophyType)
        Refresh();
}

void TrophiesPanel::OnInfoButtonClick() {
    DialogHelper::DisplayNarratorAlertDialog(
        LocalizationManager::instance().GetPrefixedText("TrophiesInfo_", trophyType, m_trophyCountReplacements),
        &CommonNarrator::OLVENT_NEUTRAL);
}

}  // namespace wendlow
