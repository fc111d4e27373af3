#pragma once

#include <filesystem>
#include <memory>
#include <string>

#include "platform/Device.h"
#include "platform/Dispatcher.h"
#include "platform/HttpClient.h"
#include "platform/ServiceClock.h"
#include "platform/Services.h"
#include "platform/SettingsStore.h"

namespace wendlow {

class AdService;
class BackendClient;
class ChatClient;
class ChatListener;
class ConsentService;
class StoreClient;

// Everything that the game needs of the machine and of hosted services. One lives at a time, from before the game's
// first object to after its last.
class Platform {
public:
    struct Options {
        std::filesystem::path dataFolder;
        std::filesystem::path contentFolder;
        // A run without a player, which steps its own clock: nothing outside opens, and local work ends within a frame.
        bool isolated = false;
        std::filesystem::path assetsFolder = {};
    };
    explicit Platform(const Options& options);
    ~Platform();
    static Platform& Current();

    // Once at the start of every frame: hands over the answers of all services.
    void Pump() { dispatcher.Pump(); }

    // A new connection to the guilds' chat; `listener` must outlive it.
    std::unique_ptr<ChatClient> MakeChatClient(ChatListener& listener);

    const std::filesystem::path contentFolder;  // what ships with the game
    const std::filesystem::path assetsFolder;   // what the build made; empty in most tests
    // Before the services, because it outlives them.
    Dispatcher dispatcher;
    Device device;
    SettingsStore settings;
    ServiceClock clock;
    HttpClient http;
    EmbeddedPublisher publisher;
    CrashReporter crashReporter;
    PushService push;
    LocalNotifications notifications;
    const std::unique_ptr<BackendClient> backend;
    const std::unique_ptr<StoreClient> store;
    const std::unique_ptr<AdService> ads;
    const std::unique_ptr<ConsentService> consent;

private:
    Platform* m_previous;
};

}  // namespace wendlow
