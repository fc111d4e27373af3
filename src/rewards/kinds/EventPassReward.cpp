#include "rewards/kinds/EventPassReward.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/EventPassManager.h"
#include "progression/statistics/StatisticManager.h"

namespace wendlow {

WENDLOW_REGISTER(EventPassReward)

void EventPassReward::Apply(int applicationCount, bool, const RectTransform*, int) {
    if (applicationCount != 1)
        Log::Warning("EventPassReward does not support applicationCount parameter.");
    if (name.empty())
        return WarnFieldNotSet("name");
    EventPassManager::instance().TakePass();
    StatisticManager::instance().UpdateEventPassPurchaseStatistics();
}

const Sprite* EventPassReward::GetIcon(GameMode gameMode) const {
    return icon.empty() ? SpriteManager::instance().LoadPrefixedSprite("ShopItemIcon_", name)
                        : BaseReward::GetIcon(gameMode);
}

std::string EventPassReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("ShopItemName_", name);
}

}  // namespace wendlow
