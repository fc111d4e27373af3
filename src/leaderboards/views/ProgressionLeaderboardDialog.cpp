#include "leaderboards/views/ProgressionLeaderboardDialog.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "economy/resources/ResourceName.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "leaderboards/ProgressionLeaderboardManager.h"

namespace wendlow {

WENDLOW_REGISTER(ProgressionLeaderboardDialog)

void ProgressionLeaderboardDialog::Populate() {
    const ProgressionLeaderboardManager& leaderboard = ProgressionLeaderboardManager::instance();
    Options options;
    options.leaderboardName = leaderboard.GetLeaderboardName(true, true);
    options.globalMaxResults = leaderboard.GetGlobalResultsCount();
    options.scoreIcon = SpriteManager::instance().GetResourceIcon(ResourceName::LEADERBOARD_TOKEN);
    const UserEventTemplateConfig* event = UserEventManager::instance().GetActivatedTemplate();
    SetActive(eventTimer, event != nullptr);
    options.title = event ? event->LocalizeName()
                          : LocalizationManager::instance().GetText("DialogTitle_ProgressionLeaderboardDialog");
    if (leaderboard.config) {
        options.description = leaderboard.config->LocalizeDescription();
        if (leaderboard.config->hasTierRewards)
            options.tiers = leaderboard.config->tiers;
    }
    BaseLeaderboardDialog::Populate(std::move(options));
}

double ProgressionLeaderboardDialog::GetScore(const LeaderboardEntryModel& entry) const {
    return ProgressionLeaderboardManager::instance().GetScore(&entry);
}

}  // namespace wendlow
