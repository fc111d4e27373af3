#include "events/views/MicroeventLeaderboardDialog.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "events/Microevent.h"
#include "events/MicroeventManager.h"
#include "events/views/EventDialogs.h"
#include "leaderboards/LeaderboardManager.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventLeaderboardDialog)
WENDLOW_METHOD(MicroeventLeaderboardDialog, OpenMicroEvents)

void MicroeventLeaderboardDialog::Populate() {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    Options options;
    options.title = texts.GetPrefixedText("Title_", microevents.GetMicroeventName());
    options.leaderboardName = microevents.GetMicroeventLeaderboardName();
    LeaderboardManager::instance().SetUseShortLeaderboardOverride(options.leaderboardName, true);
    options.globalMaxResults = SIZE;
    options.scoreIcon = microevents.GetMicroeventIcon();
    options.startsAtTop = true;
    options.isJustRead = true;
    options.endTime = microevents.GetEndTimestamp();
    if (const Microevent* microevent = microevents.GetRunningMicroevent())
        options.tiers = microevent->tiers;
    BaseLeaderboardDialog::Populate(std::move(options));
    SetTitleText(texts.GetText("Microevent_LeaderboardTitle"));
}

void MicroeventLeaderboardDialog::OpenMicroEvents() {
    Close();
    DialogHelper::DisplayMicroevent(true);
}

}  // namespace wendlow
