#include "rewards/kinds/EventPassReward.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "events/EventPassManager.h"
#include "progression/statistics/StatisticManager.h"

namespace wendlow {

WENDLOW_REGISTER(EventPassReward)

void EventPassReward::Apply(int applicationCount, bool displayMessage, const RectTransform* dooberOriginTransform,
                            int modifierIndex) {
    if (applicationCount != 1)
        Log::Warning("EventPassReward does not support applicationCount parameter.");
    if (name.empty())
        return WarnFieldNotSet("name");
    EventPassManager::instance().TakePass();
    StatisticManager::instance().UpdateEventPassPurchaseStatistics();
    BaseReward::Apply(applicationCount, displayMessage, dooberOriginTransform, modifierIndex);
}

const Sprite* EventPassReward::GetIcon(GameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("ShopItemIcon_", name);
}

std::string EventPassReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("ShopItemName_", name);
}

}  // namespace wendlow
