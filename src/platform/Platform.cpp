/*
 * Builds the services that the game runs on, wires them to one Dispatcher and to files in the data
 * folder, and makes the result reachable through Current. Platforms nest: a new one takes the
 * place of the one before and gives it back when destroyed, so they must end in the reverse order
 * of their making. Chat connections are made on request over the shared backend.
 */
#include "platform/Platform.h"

#include "platform/ads/EmbeddedAds.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/Guilds.h"
#include "platform/backend/Leaderboards.h"
#include "platform/backend/WebProducts.h"
#include "platform/chat/EmbeddedChat.h"
#include "platform/store/EmbeddedStore.h"

namespace wendlow {

namespace {
Platform* s_current = nullptr;

std::unique_ptr<BackendClient> MakeBackend(const Platform::Options& options, Dispatcher& dispatcher) {
    const std::filesystem::path folder = options.contentFolder / "backend";
    std::filesystem::path file = options.dataFolder / "backend.db";
    // A link leads to the backend of another device: then the two share it, as over the net. It is followed here, so
    // that both lock the same file, and a damaged one is replaced for both.
    const bool isShared = std::filesystem::is_symlink(file);
    // A relative target is taken from the link's own folder: "data/backend.db" leading to
    // "../a/backend.db" gives "data/../a/backend.db". An absolute target replaces the whole path.
    if (isShared)
        file = file.parent_path() / std::filesystem::read_symlink(file);
    auto backend = std::make_unique<EmbeddedBackend>(
        EmbeddedBackend::Options{.file = file, .titleDataFile = folder / "TitleData.json", .hasOnePlayer = !isShared},
        dispatcher);
    Leaderboards::Register(*backend, folder);
    Guilds::Register(*backend, options.contentFolder);
    WebProducts::Register(*backend, folder);
    return backend;
}

}  // namespace

// Members are built in the order of the header, so `dispatcher`, which has no entry here, stands
// before the services that take it. m_previous comes last: until then Current still gives the
// older platform.
Platform::Platform(const Options& options)
    : contentFolder(options.contentFolder),
      assetsFolder(options.assetsFolder),
      device(options.dataFolder, options.isolated),
      settings(options.dataFolder / "settings.db", dispatcher),
      clock(settings),
      http(dispatcher),
      publisher(options.dataFolder / "publisher.log", settings),
      crashReporter(options.dataFolder / "crash.log"),
      push(dispatcher),
      notifications(dispatcher, options.isolated),
      backend(MakeBackend(options, dispatcher)),
      store(std::make_unique<EmbeddedStore>(options.dataFolder / "store.db", dispatcher)),
      ads(std::make_unique<EmbeddedAds>(dispatcher)),
      consent(std::make_unique<EmbeddedConsent>(dispatcher)),
      m_previous(std::exchange(s_current, this)) {
    dispatcher.SetWaitForWork(options.isolated);
}

Platform::~Platform() {
    s_current = m_previous;
}

// Needs a living Platform.
Platform& Platform::Current() {
    return *s_current;
}

std::unique_ptr<ChatClient> Platform::MakeChatClient(ChatListener& listener) {
    return std::make_unique<EmbeddedChat>(*backend, listener);
}

}  // namespace wendlow
