#include "platform/Services.h"

#include <nlohmann/json.hpp>

#include "platform/Device.h"

namespace wendlow {

namespace {

std::string Print(const nlohmann::ordered_json& json) {
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

EmbeddedPublisher::EmbeddedPublisher(std::filesystem::path records)
    : m_records(std::move(records)), m_sessionId(Device::NewGuid()) {}

void EmbeddedPublisher::Start(const PublisherSettings&) {
    m_started = true;
}

PublisherLibrary::Value EmbeddedPublisher::Call(std::string_view function, std::initializer_list<Value> arguments) {
    if (function == "HalvestaAPIAnalyticsGetAutoStringProperty")
        return *arguments.begin() == Value("session_id") ? m_sessionId : std::string();
    if (function.starts_with("HalvestaAPIAnalyticsGetResourceAs"))
        return std::data(arguments)[arguments.size() - 1];  // nothing is configured remotely: the default
    nlohmann::ordered_json record{function};
    for (const Value& argument : arguments) {
        std::visit(
            [&record](const auto& value) {
                if constexpr (std::is_same_v<std::decay_t<decltype(value)>, std::monostate>)
                    record.push_back(nullptr);
                else
                    record.push_back(value);
            },
            argument);
    }
    m_records.Write(Print(record));
    return {};
}

void EmbeddedPublisher::SignIn(int64_t userId, const std::string& username, const std::string& authToken) {
    m_userId = userId;
    m_username = username;
    m_authToken = authToken;
    libraryEvent.Raise("HALV_API_EVENT_GAME_AUTH_TOKEN_CHANGED");
}

void CrashReporter::Write(std::string_view key, std::string_view value) {
    m_records.Write(Print({{key, value}}));
}

void PushService::CheckDependencies(const Object* owner, Dispatcher::Answer<std::string> answer) {
    m_dispatcher.Run<std::string>(
        "push", owner, [] { return std::string("Available"); }, std::move(answer));
}

void LocalNotifications::Schedule(LocalNotification notification) {
    if (m_pending.size() == LIMIT)
        m_pending.pop_front();
    m_pending.push_back(std::move(notification));
}

void LocalNotifications::CancelScheduled(int64_t now) {
    std::erase_if(m_pending, [now](const LocalNotification& notification) { return notification.fireTime > now; });
}

void LocalNotifications::CancelDelivered(int64_t now) {
    std::erase_if(m_pending, [now](const LocalNotification& notification) { return notification.fireTime <= now; });
}

}  // namespace wendlow
