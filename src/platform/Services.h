#pragma once

#include <cstdint>
#include <deque>
#include <filesystem>
#include <functional>
#include <initializer_list>
#include <map>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Event.h"
#include "platform/Dispatcher.h"
#include "platform/RecordFile.h"

namespace wendlow {

struct PublisherSettings {
    int64_t gameId = 0;
    std::string apiKey;
    std::string apiDomain;
    bool debug = false;
    std::string adjustAppToken;
    std::string adjustEnvironment;
    std::map<std::string, std::string> adjustEventTokenMap;
    std::string halvAnalyticsId;
    std::string halvAnalyticsKey;
    std::string deltaEnvironmentKey;
    std::string deltaCollectUrl;
    std::string deltaEngageUrl;
};

// The publisher's library: who is signed in, and its functions, called by name.
class PublisherLibrary {
public:
    using Value = std::variant<std::monostate, bool, int64_t, double, std::string>;

    virtual ~PublisherLibrary() = default;
    virtual void Start(const PublisherSettings& settings) = 0;
    virtual bool HasStarted() const = 0;
    virtual bool IsReady() const = 0;
    virtual bool IsGuest() const = 0;
    virtual int64_t GetUserId() const = 0;  // 0 for nobody
    virtual std::string GetUsername() const = 0;
    virtual std::string GetAuthToken() const = 0;
    virtual Value Call(std::string_view function, std::initializer_list<Value> arguments) = 0;
    // Names such as "HALV_API_EVENT_GAME_AUTH_TOKEN_CHANGED", on the main loop.
    Event<const std::string&> libraryEvent;
};

class SettingsStore;

// Ready at once. Its accounts are names that exist on this device alone: who signs in stays so until they sign out.
// What it is told goes to a record file: one JSON list a line, the function's name and its arguments.
class EmbeddedPublisher final : public PublisherLibrary {
public:
    EmbeddedPublisher(std::filesystem::path records, SettingsStore& settings);
    void Start(const PublisherSettings& settings) override;
    bool HasStarted() const override { return m_started; }
    bool IsReady() const override { return m_started && !m_unavailable; }
    bool IsGuest() const override { return m_userId == 0; }
    int64_t GetUserId() const override { return m_userId; }
    std::string GetUsername() const override { return m_username; }
    std::string GetAuthToken() const override { return m_authToken; }
    Value Call(std::string_view function, std::initializer_list<Value> arguments) override;

    // What the library shows when it is asked for its window, at a target or at its usual page. It has none of its own.
    void SetWindow(std::function<void(const std::string&)> open) { m_openWindow = std::move(open); }
    // The same name is always the same account.
    static int64_t GetUserId(const std::string& username);
    void SignIn(const std::string& username);
    void SignOut() { SignIn(0, "", ""); }

    const RecordFile& GetRecords() const { return m_records; }
    // For tests: any account; a library that never becomes ready.
    void SignIn(int64_t userId, const std::string& username, const std::string& authToken);
    void SetUnavailable(bool unavailable) { m_unavailable = unavailable; }

private:
    RecordFile m_records;
    SettingsStore& m_settings;
    std::function<void(const std::string&)> m_openWindow;
    std::string m_sessionId;
    bool m_started = false;
    bool m_unavailable = false;
    int64_t m_userId = 0;
    std::string m_username;
    std::string m_authToken;
};

// Writes what would help to understand a crash. Keys and user are repeated in the file with every run.
class CrashReporter : public Object {
public:
    explicit CrashReporter(std::filesystem::path records) : m_records(std::move(records)) {}
    void Log(std::string_view message) { Write("log", message); }
    void LogException(std::string_view message) { Write("exception", message); }
    void SetKey(std::string_view key, std::string_view value) { Write(key, value); }
    void SetUserId(std::string_view id) { Write("userId", id); }
    const RecordFile& GetRecords() const { return m_records; }

private:
    void Write(std::string_view key, std::string_view value);
    RecordFile m_records;
};

// Push messages. None ever comes to this machine; a test may send them.
class PushService {
public:
    explicit PushService(Dispatcher& dispatcher) : m_dispatcher(dispatcher) {}
    // Whether the service can run here; the answer's value is its status, "Available" or the reason.
    void CheckDependencies(const Object* owner, Dispatcher::Answer<std::string> answer);
    Event<const std::string&> tokenEvent;
    Event<const std::string&> messageEvent;  // the sender

private:
    Dispatcher& m_dispatcher;
};

struct LocalNotification {
    std::string title;
    std::string message;
    int64_t fireTime = 0;  // seconds since 1970
    bool showInForeground = true;
};

// Messages that the system shows later. The list is kept here, and handed over to the desktop when the player turns
// away from the game. A desktop that can't show them later counts as one where the player denied it.
class LocalNotifications {
public:
    LocalNotifications(Dispatcher& dispatcher, bool isolated);

    enum class Permission { Pending, Granted, Denied };
    struct Channel {
        std::string id;
        std::string name;
        std::string description;
    };

    static constexpr size_t LIMIT = 64;
    void Start(Channel channel) { m_channel = std::move(channel); }
    // The player is asked once; until then the answer is pending.
    void RequestPermission() { m_isAsked = true; }
    Permission GetPermission() const { return m_isAsked ? m_answer : Permission::Pending; }

    bool AreSupported() const { return m_isSupported; }
    void Schedule(LocalNotification notification);
    // Hands the scheduled reminders to the system: they come though the game is closed, until the next cancel.
    void HandOver();
    // Those still to come, and those that the system shows already.
    void CancelScheduled(int64_t now);
    void CancelDelivered(int64_t now);

    const Channel& GetChannel() const { return m_channel; }
    const std::deque<LocalNotification>& GetPending() const { return m_pending; }
    void SetAnswer(Permission answer) { m_answer = answer; }  // for tests

private:
    Dispatcher& m_dispatcher;
    bool m_hasDesktop;
    bool m_isSupported;
    bool m_isHandedOver = true;  // by an earlier run, perhaps
    Channel m_channel;
    std::deque<LocalNotification> m_pending;
    Permission m_answer;
    bool m_isAsked = false;
};

}  // namespace wendlow
