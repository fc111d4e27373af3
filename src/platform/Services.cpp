/*
 * Answers for publisher, crash, push and notification services on the local machine. What the
 * publisher and the crash reporter are given goes to record files as JSON lines, and the signed-in
 * account is kept in the settings. Reminders wait in a list until HandOver passes them to the
 * desktop on the Dispatcher's worker thread, which does such jobs in the order they were asked
 * for.
 */
#include "platform/Services.h"

#include <nlohmann/json.hpp>

#include "platform/DesktopReminders.h"
#include "platform/Device.h"
#include "platform/SettingsStore.h"

namespace wendlow {

namespace {

constexpr std::string_view USER_ID_KEY = "Publisher_UserId";
constexpr std::string_view USERNAME_KEY = "Publisher_Username";
constexpr std::string_view AUTH_TOKEN_KEY = "Publisher_AuthToken";

// Text that is not valid UTF-8 gets replacement characters, where dump would otherwise throw.
// Without indentation the record stays on one line.
std::string Print(const nlohmann::ordered_json& json) {
    return json.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace);
}

}  // namespace

EmbeddedPublisher::EmbeddedPublisher(std::filesystem::path records, SettingsStore& settings)
    : m_records(std::move(records)),
      m_settings(settings),
      m_sessionId(Device::NewGuid()),
      m_userId(settings.GetInt(USER_ID_KEY, 0)),
      m_username(settings.GetText(USERNAME_KEY, "")),
      m_authToken(settings.GetText(AUTH_TOKEN_KEY, "")) {
    if (m_userId != 0 && m_authToken.empty())  // there was no room left for it, and nobody comes in without one
        m_authToken = Device::NewGuid();
}

void EmbeddedPublisher::Start(const PublisherSettings&) {
    m_started = true;
}

// Two kinds of call are answered at once and leave no record; both need at least one argument. The
// rest are written down and return an empty value.
PublisherLibrary::Value EmbeddedPublisher::Call(std::string_view function, std::initializer_list<Value> arguments) {
    if (function == "HalvestaAPIAnalyticsGetAutoStringProperty")
        return *arguments.begin() == Value("session_id") ? m_sessionId : std::string();
    if (function.starts_with("HalvestaAPIAnalyticsGetResourceAs"))
        return std::data(arguments)[arguments.size() - 1];  // nothing is configured remotely: the default
    // The braces make an array, so a call of "f" with 1 and "a" is written as ["f",1,"a"].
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
    if (function == "HalvestaAPIOpenWindow" && m_openWindow)
        m_openWindow(std::get<std::string>(*arguments.begin()));
    return {};
}

int64_t EmbeddedPublisher::GetUserId(const std::string& username) {
    uint64_t id = 14695981039346656037u;  // FNV-1a: the same on every machine
    // Without the cast, bytes above 127 would give other ids where char is signed.
    for (const char c : username)
        id = (id ^ static_cast<unsigned char>(c)) * 1099511628211u;
    // The shift makes the id fit a positive int64_t, and 0 is raised to 1 because the constructor
    // reads 0 as nobody signed in.
    return std::max<int64_t>(static_cast<int64_t>(id >> 1), 1);
}

void EmbeddedPublisher::SignIn(const std::string& username) {
    SignIn(GetUserId(username), username, Device::NewGuid());
}

void EmbeddedPublisher::SignIn(int64_t userId, const std::string& username, const std::string& authToken) {
    m_userId = userId;
    m_username = username;
    m_authToken = authToken;
    m_settings.SetInt(USER_ID_KEY, userId);
    m_settings.SetText(USERNAME_KEY, username);
    m_settings.SetText(AUTH_TOKEN_KEY, authToken);
    // Raised last, so that listeners find the new account in place.
    libraryEvent.Raise("HALV_API_EVENT_GAME_AUTH_TOKEN_CHANGED");
}

void CrashReporter::Write(std::string_view key, std::string_view value) {
    m_records.Write(Print({{key, value}}));
}

void PushService::CheckDependencies(const Object* owner, Dispatcher::Answer<std::string> answer) {
    // The answer is known already, but through the Dispatcher it arrives in a later frame and not
    // inside this call.
    m_dispatcher.Run<std::string>(
        "push", owner, [] { return std::string("Available"); }, std::move(answer));
}

// An isolated run reports permission without touching the desktop; another run has it where the
// desktop takes reminders and is denied it elsewhere.
LocalNotifications::LocalNotifications(Dispatcher& dispatcher, bool isolated)
    : m_dispatcher(dispatcher),
      m_hasDesktop(!isolated && DesktopReminders::AreAvailable()),
      m_isSupported(isolated || m_hasDesktop),
      m_answer(m_isSupported ? Permission::Granted : Permission::Denied) {}

void LocalNotifications::HandOver() {
    if (!m_hasDesktop)
        return;
    m_isHandedOver = true;
    // Works on a copy, as the list belongs to the main loop. Clearing first keeps a second
    // hand-over from doubling the reminders.
    const auto work = [pending = m_pending]() -> Outcome<Done> {
        DesktopReminders::CancelAll();
        DesktopReminders::Schedule(pending);
        return Done();
    };
    m_dispatcher.Run<Done>("notifications", nullptr, work, nullptr);
}

void LocalNotifications::Schedule(LocalNotification notification) {
    // At the limit the one added first goes, whatever its fire time.
    if (m_pending.size() == LIMIT)
        m_pending.pop_front();
    m_pending.push_back(std::move(notification));
}

void LocalNotifications::CancelScheduled(int64_t now) {
    if (m_hasDesktop && std::exchange(m_isHandedOver, false)) {
        const auto work = []() -> Outcome<Done> {
            DesktopReminders::CancelAll();
            return Done();
        };
        m_dispatcher.Run<Done>("notifications", nullptr, work, nullptr);
    }
    // One due exactly now counts as delivered: at 100, this drops 101 and later, CancelDelivered
    // 100 and earlier.
    std::erase_if(m_pending, [now](const LocalNotification& notification) { return notification.fireTime > now; });
}

void LocalNotifications::CancelDelivered(int64_t now) {
    std::erase_if(m_pending, [now](const LocalNotification& notification) { return notification.fireTime <= now; });
}

}  // namespace wendlow
