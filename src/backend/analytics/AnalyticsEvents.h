#pragma once

#include <optional>
#include <string>
#include <vector>

#include "backend/analytics/AnalyticsEvent.h"

namespace wendlow {

// What a grant, purchase or spend changed. Create it before the player's resources change, and track it after.
class EconomyAnalyticsEvent : public AnalyticsEvent {
public:
    EconomyAnalyticsEvent();

    std::string type;
    std::string summary;
    std::string context;
    std::optional<std::vector<std::string>> inboxItemTags;

    void PackData() override;

private:
    std::string PackCardChanges() const;

    OrderedMap<std::string, double> m_resourcesSnapshot;
    OrderedMap<std::string, int> m_workersCardsSnapshot;
};

}  // namespace wendlow
