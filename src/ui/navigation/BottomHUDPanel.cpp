#include "ui/navigation/BottomHUDPanel.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/ui/Canvas.h"
#include "engine/views/ViewLibrary.h"
#include "shop/ads/AdPlatformManager.h"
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
    SetWatchAdButtonVisible(true);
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

void BottomHUDPanel::SetBottomHUDCanvasSorting(int sortingOrder) {
    if (bottomHUDCanvas)
        bottomHUDCanvas->SetSortingOrder(sortingOrder);
}

void BottomHUDPanel::SetWatchAdButtonVisible(bool visible) {
    if (!bottomPanelInstance || !bottomPanelInstance->GetWatchAdButton())
        return;
    m_activateAdButton.Stop();
    m_awaitsAd = visible && GetObject().IsActiveInHierarchy();
    if (m_awaitsAd)
        m_activateAdButton = StartRoutine(TryActivateAdButton());
    else if (!visible)
        SetInteractable(bottomPanelInstance->GetWatchAdButton(), false);
}

Routine BottomHUDPanel::TryActivateAdButton() {
    while (!AdPlatformManager::IsRewardVideoAvailable())
        co_await WaitSeconds(0.5);
    if (bottomPanelInstance)
        SetInteractable(bottomPanelInstance->GetWatchAdButton(), true);
    m_awaitsAd = false;
}

// Being hidden has stopped the wait.
void BottomHUDPanel::OnEnabled() {
    if (m_awaitsAd)
        SetWatchAdButtonVisible(true);
}

}  // namespace wendlow
