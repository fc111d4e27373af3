#include "shop/store/SubscriptionHelper.h"

#include "core/time/TimeUtil.h"
#include "shop/store/SubscriptionManager.h"
#include "shop/store/SubscriptionModel.h"

#include <fmt/chrono.h>

namespace wendlow {

std::optional<std::string> SubscriptionHelper::GetSkipAdsSubscriptionCancelDate() {
    const SubscriptionManager& subscriptions = SubscriptionManager::instance();
    const SubscriptionModel* model =
        subscriptions.initialized ? subscriptions.GetActiveSubscriptionModelForGroup(SubscriptionManager::VIP_GROUP)
                                  : nullptr;
    if (!model)
        return std::nullopt;
    return model->cancelDate > 0 ? fmt::format("{:%Y-%m-%d %H:%M:%S}", TimeUtil::ToDate(model->cancelDate)) : "";
}

std::string SubscriptionHelper::GetActiveSubscriptions() {
    std::string names;
    for (const auto& subscription : SubscriptionManager::instance().GetActiveSubscriptionConfigs())
        names += subscription->name + ",";
    return names.empty() ? "None" : names;
}

}  // namespace wendlow
