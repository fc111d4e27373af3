#pragma once

#include <string_view>

namespace wendlow {

class IAPBundleConfig;
class IAPPurchase;

// The publisher's record of a store purchase: begun, then ended one way or the other.
class PurchaseAnalytics {
public:
    static void TrackStartPurchase(const IAPBundleConfig& bundle, std::string_view context, int quantity);
    static void TrackSuccessfulPurchase(const IAPBundleConfig& bundle, const IAPPurchase& purchase);
    static void TrackFailedPurchase(std::string_view reason);
};

}  // namespace wendlow
