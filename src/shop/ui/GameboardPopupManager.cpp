#include "shop/ui/GameboardPopupManager.h"

namespace wendlow {

// Stand-in: nothing is advertised yet.
void GameboardPopupManager::OnCreated() {}
void GameboardPopupManager::OnTick(float) {}
Routine GameboardPopupManager::Initialize() {
    BeginInitialize();
    return {};
}
void GameboardPopupManager::SetGameboardTopPanel(GameboardTopPanel*) {}
void GameboardPopupManager::RestartBannersCycles() {}
void GameboardPopupManager::RemoveActiveBanner() {}
bool GameboardPopupManager::CanShowOfferWall() const {
    return false;
}
void GameboardPopupManager::OnOfferWallBannerClick() {}
const BannerInfo* GameboardPopupManager::GetCurrentBannerInfo() const {
    return nullptr;
}

}  // namespace wendlow
