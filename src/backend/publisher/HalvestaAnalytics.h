#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "backend/analytics/AnalyticsEvent.h"
#include "platform/Services.h"

namespace wendlow {

// The analytics side of the publisher's library: turns records into its JSON and gives every one the properties that
// describe the player.
class HalvestaAnalytics {
public:
    using CommonProperties = std::function<AnalyticsData()>;

    void SetCommonPropsCallback(CommonProperties callback);
    void UpdateCommonProps();
    void AddEvent(std::string_view collection, const AnalyticsData& event);
    void AddEvent(std::string_view collection, const std::string& jsonMap);
    void GameUserUpdate(const AnalyticsData& properties);
    void AddFilterType(const std::string& type);
    void SetPushToken(const std::string& token);
    void StartPurchase(const std::string& productId, int quantity, const AnalyticsData& gameFields);
    void FinishPurchase(const std::string& resultCode, const std::string& transactionId,
                        const AnalyticsData& gameFields, const std::string& dataSignature = {});
    std::string GetAutoStringProperty(const std::string& field) const;
    std::string GetResourceAsString(const std::string& resourceId, const std::string& attributeId,
                                    const std::string& defaultValue) const;

    // The library's own form: blanks around everything, numbers with a point, control characters and all that isn't
    // ASCII escaped. Entries with a key that the library refuses are left out.
    static std::string WriteEventJson(const AnalyticsData& data, bool checkKeys = true);

private:
    std::string MakeCommonPropsJson() const;
    static PublisherLibrary::Value Call(std::string_view function,
                                        std::initializer_list<PublisherLibrary::Value> arguments);

    CommonProperties m_commonPropsCallback;
};

}  // namespace wendlow
