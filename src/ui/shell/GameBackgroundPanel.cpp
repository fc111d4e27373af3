/*
 * Switches the picture and title on at creation, and later hides the whole panel if it is still
 * active.
 */
#include "ui/shell/GameBackgroundPanel.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(GameBackgroundPanel)

void GameBackgroundPanel::OnCreated() {
    SetActive(backgroundImage, true);
    SetActive(titleArt, true);
}

void GameBackgroundPanel::Deactivate() {
    if (GetObject().IsActiveInHierarchy())
        SetActive(false);
}

}  // namespace wendlow
