/*
 * Plays a season's animation for a prestige level, and closes once the loading panel hides.
 * Populate picks the animation; OnCreated subscribes to the event that leads to
 * OnHideLoadingPanel.
 */
#include "economy/prestige/views/PrestigeTransitionDialog.h"

#include "board/GameboardPanel.h"
#include "board/hud/GameboardTopPanel.h"
#include "content/particles/ParticleSystemManager.h"
#include "economy/prestige/PrestigeManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "ui/navigation/TopHUDPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(PrestigeTransitionDialog)

void PrestigeTransitionDialog::OnCreated() {
    // The lambda captures this, so the subscription must not outlive the dialog; connections holds
    // it.
    connections += ViewManager::onHideLoadingPanel.Subscribe([this] { OnHideLoadingPanel(); });
}

// The season came at once, in place of the loading picture. It shrinks away, and the new village is greeted with
// petals.
void PrestigeTransitionDialog::OnHideLoadingPanel() {
    // Tweens must be enabled before Close(), or the picture would not shrink away.
    tweenDisabled = false;
    Close();
    const GameboardPanel* board = ViewManager::instance().GetGameboardPanel();
    // Board, panel and sign may each be missing. Then just the petals are skipped, since the
    // dialog is closed already.
    const GameboardTopPanel* sign = board && board->topHUDPanel ? board->topHUDPanel->topPanelInstance.Get() : nullptr;
    if (sign && sign->questHUDContainer)
        ParticleSystemManager::instance().Play("PetalShower", sign->questHUDContainer);
}

void PrestigeTransitionDialog::Populate(int prestigeLevel) {
    const auto getState = [](int season) {
        switch (season) {
            case 2:
                return "transition_Autumn";
            case 3:
                return "transition_Winter";
            case 4:
                return "transition_Spring";
            // Seasons other than 2, 3 and 4 play summer, so the animator gets a state name for
            // every number.
            default:
                return "transition_Summer";
        }
    };
    if (animator)
        animator->Play(getState(PrestigeManager::instance().GetLevelSeason(prestigeLevel)));
}

}  // namespace wendlow
