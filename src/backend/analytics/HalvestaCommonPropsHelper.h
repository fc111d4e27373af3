#pragma once

#include "backend/analytics/AnalyticsEvent.h"

namespace wendlow {

// The properties that describe the player and travel with every analytics record. Until the game is ready, those of the
// last run serve.
class HalvestaCommonPropsHelper {
public:
    static AnalyticsData GetCommonProps();
    static void RefreshCommonPropsInPlayerPrefs();

private:
    static AnalyticsData DescribePlayer();
    static void SetCommonPropsInPlayerPrefs(const AnalyticsData& properties);
    static AnalyticsData GetCommonPropsFromPlayerPrefs();
};

}  // namespace wendlow
