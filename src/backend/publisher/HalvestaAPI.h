#pragma once

#include <memory>

#include "backend/publisher/HalvestaAnalytics.h"

namespace wendlow {

// The publisher's library, set up for this game. There is one for the whole run.
class HalvestaAPI {
public:
    // Null before Initialize.
    static HalvestaAPI* GetInstance();
    // A second call changes nothing.
    static HalvestaAPI& Initialize(const PublisherSettings& settings);

    HalvestaAnalytics analytics;
    PublisherLibrary& services;

    bool IsReady() const { return services.IsReady(); }
    void OnPause();
    void OnResume();
    void OpenHalvestaWindow(const std::string& target = {});
    void Submit(const std::string& statistic, int64_t value);

    static void LogWarn(std::string_view message);

private:
    explicit HalvestaAPI(PublisherLibrary& library) : services(library) {}
    static std::unique_ptr<HalvestaAPI> s_instance;
};

}  // namespace wendlow
