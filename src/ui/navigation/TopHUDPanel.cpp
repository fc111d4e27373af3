/*
 * Creates the top panel from a template and passes the options of the board on to it. Populate
 * builds a new copy, while Reload fills the existing one again; the remaining methods show or hide
 * the panel or parts of it. Those that reach into the panel do nothing before there is one.
 */
#include "ui/navigation/TopHUDPanel.h"

#include "board/hud/GameboardTopPanel.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/views/ViewLibrary.h"
#include "ui/navigation/HUDResourcePanel.h"
#include "ui/navigation/HintsArrowsPanel.h"

namespace wendlow {

WENDLOW_REGISTER(TopHUDPanel)

void TopHUDPanel::Populate(const GameboardOptions& options) {
    // The old children go before the template is checked, so without a template the panel ends up
    // empty.
    GetObject().DestroyChildrenNow();
    if (!topPanelTemplate) {
        Log::Warning("Cannot instantiate top panel HUD; topPanelTemplate is not set");
        return;
    }
    topPanelInstance = ViewLibrary::Copy(*topPanelTemplate, &GetObject());
    topPanelInstance->Populate(options);
}

void TopHUDPanel::Reload(const GameboardOptions& options) {
    if (!topPanelInstance)
        return;
    // Brings the panel back after HideHUD, which hides the copy but does not destroy it.
    SetActive(topPanelInstance, true);
    topPanelInstance->Populate(options);
}

void TopHUDPanel::HideHUD() {
    SetActive(topPanelInstance, false);
}

void TopHUDPanel::SetQuestHUDHidden(bool hidden) {
    if (!topPanelInstance)
        return;
    SetActive(topPanelInstance->questHUDContainer, !hidden);
    SetActive(topPanelInstance->hintsArrowsPanel, !hidden);
}

void TopHUDPanel::SetTrackedResourceContainerHidden(bool hidden) {
    if (topPanelInstance)
        SetActive(topPanelInstance->trackedResourceContainer, !hidden);
}

void TopHUDPanel::SetSecondaryResourceContainerHidden(bool hidden) {
    if (topPanelInstance)
        SetActive(topPanelInstance->secondaryResourceContainer, !hidden);
}

// As in the methods around it, true hides the container.
void TopHUDPanel::SetPremiumResourceContainer(bool hidden) {
    if (topPanelInstance)
        SetActive(topPanelInstance->premiumResourceContainer, !hidden);
}

void TopHUDPanel::SetPrestigeLevelContainerHidden(bool hidden) {
    if (topPanelInstance)
        SetActive(topPanelInstance->prestigeInfoContainer, !hidden);
}

}  // namespace wendlow
