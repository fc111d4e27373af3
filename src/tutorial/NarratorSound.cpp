/*
 * Plays a narrator's voice once his dialog is on top, by a routine that runs on the `ViewManager`
 * and looks again each frame.
 */
#include "tutorial/NarratorSound.h"

#include "content/audio/AudioManager.h"
#include "ui/shell/BaseDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

// The effect's name is taken by value, because the routine outlives the caller's string.
Routine PlayOnTop(Ref<BaseDialog> dialog, std::string effect, bool waitsForLoadingPanel) {
    ViewManager& views = ViewManager::instance();
    co_await EndOfFrame();
    // The dialog is tested on each turn, since it can go away during the wait.
    while (dialog && !(views.IsActiveDialog(dialog) && !(waitsForLoadingPanel && views.IsLoadingPanelShown())))
        co_await NextFrame();
    if (dialog)
        AudioManager::instance().PlayEffect(effect, false, true);
}

}  // namespace

void PlayNarratorSound(BaseDialog& dialog, std::string_view narratorName, bool waitsForLoadingPanel) {
    // Dialogs that are hidden stop their own routines.
    ViewManager::instance().StartRoutine(
        PlayOnTop(&dialog, "Narrator_" + std::string(narratorName), waitsForLoadingPanel));
}

}  // namespace wendlow
