#include "events/views/UserEventDialogs.h"

#include <fmt/format.h>

#include "content/names/SpriteManager.h"
#include "core/state/UserModel.h"
#include "economy/resources/ResourceName.h"
#include "events/EventPassConfig.h"
#include "events/EventPassManager.h"
#include "events/ExperimentManager.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventCompleteDialog.h"
#include "events/views/UserEventInfoDialog.h"
#include "events/views/UserEventMilestonesDialog.h"
#include "events/views/WelcomeBackEventDialog.h"
#include "leaderboards/views/LeaderboardCells.h"
#include "leaderboards/views/UserEventCompletedTierUpdateDialog.h"
#include "progression/prerequisites/GamePrerequisites.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/BaseDialogFrame.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void FrameLikeEvent(const BaseDialog& dialog, const UserEventTemplateConfig& event) {
    const auto load = [&event](const std::string& part) {
        const SpriteManager& sprites = SpriteManager::instance();
        const Sprite* ofEvent = sprites.LoadPrefixedSprite("Dialog_", part + "_" + event.name, true);
        return ofEvent ? ofEvent : sprites.LoadPrefixedSprite("Dialog_", part);
    };
    dialog.frame()->SetBackground(load("Background"));
    dialog.frame()->SetHeader(load("Header"));
}

bool ShowOwnRow(ProgressionLeaderboardEntryCell* cell, const UserEventScheduleConfig& schedule, int knownPlace) {
    UserEventManager& events = UserEventManager::instance();
    const UserModel* user = events.HasEventUserModel(schedule.name) ? events.GetEventUserModel(schedule.name) : nullptr;
    if (cell && user)
        cell->Populate(LeaderboardEntryCellOptions::MakeOwn(
            schedule.GetProgressionLeaderboardName(true), user->resources.Get(ResourceName::LEADERBOARD_TOKEN),
            SpriteManager::instance().LoadPrefixedSprite(
                "ResourceIcon_", fmt::format("{}_{}", ResourceName::LEADERBOARD_TOKEN, schedule.templateName)),
            knownPlace));
    return user != nullptr;
}

UserEventInfoDialog* DisplayUserEventInfoDialog(bool hideCurrentDialog) {
    ViewManager& views = ViewManager::instance();
    if (!HasNewEventViews())
        return views.OpenDialog<UserEventInfoDialogOld>(hideCurrentDialog);
    if (!IsEventPassEnabled())
        return views.OpenDialog<UserEventInfoDialogNoEventPass>(hideCurrentDialog);
    return views.OpenDialog<UserEventInfoDialog>(hideCurrentDialog);
}

UserEventMilestonesDialog* DisplayUserEventMilestonesDialog(bool hideCurrentDialog) {
    ViewManager& views = ViewManager::instance();
    UserEventMilestonesDialog* dialog = EventPassManager::instance().IsEnabled()
                                            ? views.OpenDialog<UserEventMilestonesDialog>(hideCurrentDialog)
                                            : views.OpenDialog<UserEventMilestonesDialogNoEventPass>(hideCurrentDialog);
    if (dialog)
        TutorialManager::instance().TryTriggerTutorial("FTUEExitEvent");
    return dialog;
}

WelcomeBackEventDialog* DisplayWelcomeBackEventDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                      bool hideCurrentDialog) {
    ViewManager& views = ViewManager::instance();
    if (!EventPassManager::instance().IsEnabled())
        return views.OpenDialog<WelcomeBackEventDialogNoEventPass>(hideCurrentDialog, std::move(options));
    return views.OpenDialog<WelcomeBackEventDialog>(hideCurrentDialog, std::move(options));
}

bool HasNewEventViews() {
    return ExperimentManager::instance().GetActiveVariantName("EventCraft") == "VariantB";
}

bool IsEventPassEnabled() {
    const EventPassConfig* config = EventPassManager::instance().config;
    return config && ExperimentManager::instance().GetActiveVariantName("EventPass") == "Control" &&
           std::ranges::all_of(config->prereqs, [](const auto& prerequisite) {
               return !prerequisite || dynamic_cast<const GameModePrerequisite*>(prerequisite.get()) ||
                      prerequisite->Check();
           });
}

bool DisplayLeagueOfUserEvent(const UserEventResult& result, std::function<void()> onClosed) {
    return ViewManager::instance().OpenDialog<UserEventCompletedTierUpdateDialog>(true, result, std::move(onClosed)) !=
           nullptr;
}

UserEventCompleteDialog* DisplayUserEventCompleteDialog(const UserEventResult& result, bool hideCurrentDialog) {
    if (HasNewEventViews())
        return ViewManager::instance().OpenDialog<UserEventCompleteDialog>(hideCurrentDialog, result);
    return ViewManager::instance().OpenDialog<UserEventCompleteDialogOld>(hideCurrentDialog, result);
}

}  // namespace wendlow::DialogHelper
