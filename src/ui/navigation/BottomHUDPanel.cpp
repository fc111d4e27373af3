#include "ui/navigation/BottomHUDPanel.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "ui/navigation/GameboardBottomPanel.h"

namespace wendlow {

WENDLOW_REGISTER(BottomHUDPanel)

void BottomHUDPanel::Populate(const GameboardOptions& options) {
    GetObject().DestroyChildrenNow();
    if (!bottomPanelTemplate) {
        Log::Warning("Cannot instantiate bottom panel HUD; bottomPanelTemplate is not set");
        return;
    }
    bottomPanelInstance = ViewLibrary::Copy(*bottomPanelTemplate, &GetObject());
    bottomPanelInstance->Populate(options);
}

void BottomHUDPanel::Reload(const GameboardOptions& options) {
    if (!bottomPanelInstance)
        return;
    SetActive(bottomPanelInstance, true);
    bottomPanelInstance->Populate(options);
}

void BottomHUDPanel::HideHUD() {
    SetActive(bottomPanelInstance, false);
}

}  // namespace wendlow
