#include "backend/publisher/HalvestaAPI.h"

#include "engine/base/Log.h"
#include "platform/Platform.h"

namespace wendlow {

std::unique_ptr<HalvestaAPI> HalvestaAPI::s_instance;

// A library that went with an earlier run of the game in this process counts as none.
HalvestaAPI* HalvestaAPI::GetInstance() {
    if (s_instance && !Platform::Current().publisher.HasStarted())
        s_instance.reset();
    return s_instance.get();
}

HalvestaAPI& HalvestaAPI::Initialize(const PublisherSettings& settings) {
    if (GetInstance()) {
        LogWarn("Halvesta already initialized, returning");
        return *s_instance;
    }
    PublisherLibrary& library = Platform::Current().publisher;
    s_instance.reset(new HalvestaAPI(library));
    library.Start(settings);
    return *s_instance;
}

void HalvestaAPI::LogWarn(std::string_view message) {
    Log::Warning("HalvestaAPI: WARN: " + std::string(message));
}

void HalvestaAPI::OnPause() {
    analytics.UpdateCommonProps();
    services.Call("HalvestaAPIOnPause", {});
}

void HalvestaAPI::OnResume() {
    analytics.UpdateCommonProps();
    services.Call("HalvestaAPIOnResume", {});
}

void HalvestaAPI::OpenHalvestaWindow(const std::string& target) {
    services.Call("HalvestaAPIOpenWindow", {target});
}

void HalvestaAPI::Submit(const std::string& statistic, int64_t value) {
    services.Call("HalvestaAPISubmitStat", {statistic, value});
}

}  // namespace wendlow
