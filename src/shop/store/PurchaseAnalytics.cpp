#include "shop/store/PurchaseAnalytics.h"

#include <fmt/format.h>

#include "backend/analytics/AnalyticsHelper.h"
#include "backend/publisher/HalvestaAPI.h"
#include "rewards/RewardHelper.h"
#include "shop/store/IAPManager.h"

namespace wendlow {

static AnalyticsData GetGameFields(const IAPBundleConfig& bundle, std::string_view context) {
    return {{"type", bundle.analyticsType}, {"context_of_offer", std::string(context)}};
}

void PurchaseAnalytics::TrackStartPurchase(const IAPBundleConfig& bundle, std::string_view context, int quantity) {
    if (HalvestaAPI* publisher = HalvestaAPI::GetInstance())
        publisher->analytics.StartPurchase(bundle.productId(), quantity, GetGameFields(bundle, context));
}

void PurchaseAnalytics::TrackSuccessfulPurchase(const IAPBundleConfig& bundle, const IAPPurchase& purchase) {
    HalvestaAPI* publisher = HalvestaAPI::GetInstance();
    if (!publisher)
        return;
    AnalyticsData fields = GetGameFields(bundle, purchase.context);
    for (const auto& [resource, amount] : RewardHelper::GetResourceRewardAmounts(bundle.rewards)) {
        const std::string stem = AnalyticsHelper::GetStatKeyForResourceName(resource);
        if (!stem.empty())
            fields[stem + "_change"] = fmt::format("{}", amount);
    }
    publisher->analytics.FinishPurchase("SUCCESS", purchase.purchaseData, fields, purchase.validationCode);
}

void PurchaseAnalytics::TrackFailedPurchase(std::string_view reason) {
    if (HalvestaAPI* publisher = HalvestaAPI::GetInstance())
        publisher->analytics.FinishPurchase("FAIL", {}, {{"fail_reason", std::string(reason)}});
}

}  // namespace wendlow
