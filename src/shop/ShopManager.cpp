#include "shop/ShopManager.h"

#include "shop/ShopItemKinds.h"
#include "shop/ShopItemUIHelper.h"
#include "shop/smart/RewardCostConfig.h"
#include "shop/smart/SmartShopConfig.h"
#include "shop/smart/SmartShopSystemHelper.h"

namespace wendlow {

void ShopManager::OnCreated() {}

void ShopManager::OnTick(float) {}

Routine ShopManager::PreInitialize() {
    return {};
}

Routine ShopManager::Initialize() {
    BeginInitialize();
    return {};
}

Routine ShopManager::Reset(bool initialize) {
    return ContinueReset(initialize);
}

}  // namespace wendlow
