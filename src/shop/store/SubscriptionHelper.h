#pragma once

#include <optional>
#include <string>

namespace wendlow {

// What analytics tells of subscriptions.
class SubscriptionHelper {
public:
    // Nothing while it isn't known.
    static std::optional<std::string> GetSkipAdsSubscriptionCancelDate();
    static std::string GetActiveSubscriptions();
};

}  // namespace wendlow
