#pragma once

#include <deque>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

using LogFields = OrderedMap<std::string, std::string>;

// Sends errors, exceptions and explicit reports to a remote log, with the player's last steps, and never in floods.
class LogManager : public BaseManager<LogManager> {
public:
    static constexpr size_t MAX_BREADCRUMBS = 10;
    static constexpr size_t MAX_BREADCRUMB_SIZE = 60;
    static constexpr int MAX_CONNECTIONS = 5;
    static constexpr int MAX_ERROR_LOGS_WITHIN_INTERVAL = 5;
    static constexpr double MAX_ERROR_LOGS_INTERVAL = 30;  // seconds of real time
    static constexpr int MAX_ERROR_THROTTLES = 5;
    static constexpr std::string_view NOT_AVAILABLE = "N/A";

    std::string url;  // empty while remote logging is off
    int numConnections = 0;

    void Initialize();
    Routine Reset();

    void SendLog(std::string_view message, std::string_view stackTrace, LogKind type,
                 const LogFields& extraFields = {});
    void AddBreadcrumb(std::string_view breadcrumb);
    std::string GetBreadcrumbs() const;  // newest first

    // Where the program is now, one call a line.
    static std::string GetCallStack();

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    void OnLogMessageReceived(const std::string& condition, LogKind type);
    bool TakeConnection();
    LogFields MakeFields(std::string_view message, std::string_view stackTrace, LogKind type) const;

    std::deque<std::string> m_breadcrumbs;
    double m_maxIntervalCheck = 0;
    bool m_throttled = false;
    int m_errorIntervalCount = 0;
    int m_errorThrottleCount = 0;
};

}  // namespace wendlow
