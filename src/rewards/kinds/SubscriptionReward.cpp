#include "rewards/kinds/SubscriptionReward.h"

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "shop/store/SubscriptionManager.h"

namespace wendlow {

WENDLOW_REGISTER(SubscriptionReward)

void SubscriptionReward::Apply(int applicationCount, bool, const RectTransform*, int) {
    if (applicationCount != 1)
        Log::Warning("SubscriptionReward does not support applicationCount parameter.");
    if (name.empty())
        return WarnFieldNotSet("name");
    SubscriptionManager::instance().StartSubscription(name);
}

const Sprite* SubscriptionReward::GetIcon(GameMode gameMode) const {
    return SpriteManager::instance().LoadPrefixedSprite("SubscriptionIcon_", name, false, gameMode);
}

std::string SubscriptionReward::LocalizeName() const {
    return LocalizationManager::instance().GetPrefixedText("SubscriptionName_", name);
}

OrderedMap<std::string, std::string> SubscriptionReward::GetLocalizationReplacements(int) const {
    return {{"subscription", LocalizeName()}};
}

}  // namespace wendlow
