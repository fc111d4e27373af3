#include "events/views/UserEventDialogs.h"

#include "content/names/SpriteManager.h"
#include "events/EventPassConfig.h"
#include "events/EventPassManager.h"
#include "events/ExperimentManager.h"
#include "events/UserEventConfigs.h"
#include "events/views/UserEventCompleteDialog.h"
#include "events/views/UserEventInfoDialog.h"
#include "events/views/UserEventMilestonesDialog.h"
#include "events/views/WelcomeBackEventDialog.h"
#include "leaderboards/views/UserEventCompletedTierUpdateDialog.h"
#include "progression/prerequisites/GamePrerequisites.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/BaseDialogFrame.h"
#include "ui/shell/ViewManager.h"

namespace wendlow::DialogHelper {

void FrameLikeEvent(const BaseDialog& dialog, const UserEventTemplateConfig& event) {
    const SpriteManager& sprites = SpriteManager::instance();
    dialog.frame()->SetBackground(sprites.LoadPrefixedSprite("Dialog_", "Background_" + event.name));
    dialog.frame()->SetHeader(sprites.LoadPrefixedSprite("Dialog_", "Header_" + event.name));
}

UserEventInfoDialog* DisplayUserEventInfoDialog(bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<UserEventInfoDialog>(hideCurrentDialog);
}

UserEventMilestonesDialog* DisplayUserEventMilestonesDialog(bool hideCurrentDialog) {
    auto* dialog = ViewManager::instance().OpenDialog<UserEventMilestonesDialog>(hideCurrentDialog);
    if (dialog)
        TutorialManager::instance().TryTriggerTutorial("FTUEExitEvent");
    return dialog;
}

WelcomeBackEventDialog* DisplayWelcomeBackEventDialog(std::shared_ptr<WelcomeBackDialogOptions> options,
                                                      bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<WelcomeBackEventDialog>(hideCurrentDialog, std::move(options));
}

bool IsEventPassEnabled() {
    const EventPassConfig* config = EventPassManager::instance().config;
    return config && ExperimentManager::instance().GetActiveVariantName("EventPass") == "Control" &&
           std::ranges::all_of(config->prereqs, [](const auto& prerequisite) {
               return !prerequisite || dynamic_cast<const GameModePrerequisite*>(prerequisite.get()) ||
                      prerequisite->Check();
           });
}

bool DisplayEndOfUserEvent(const UserEventResult& result) {
    const auto displayResult = [result] { return DisplayUserEventCompleteDialog(result, true) != nullptr; };
    if (!result.hasLeagues)
        return displayResult();
    return ViewManager::instance().OpenDialog<UserEventCompletedTierUpdateDialog>(true, result, [displayResult] {
        ViewManager::instance().Announce(Announcement::EventEnd, displayResult);
    }) != nullptr;
}

UserEventCompleteDialog* DisplayUserEventCompleteDialog(const UserEventResult& result, bool hideCurrentDialog) {
    return ViewManager::instance().OpenDialog<UserEventCompleteDialog>(hideCurrentDialog, result);
}

}  // namespace wendlow::DialogHelper
