#include "platform/Platform.h"

#include "platform/ads/EmbeddedAds.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/store/EmbeddedStore.h"

namespace wendlow {

namespace {
Platform* s_current = nullptr;
}

Platform::Platform(const Options& options)
    : contentFolder(options.contentFolder),
      device(options.dataFolder, options.isolated),
      settings(options.dataFolder / "settings.db", dispatcher),
      http(dispatcher),
      publisher(options.dataFolder / "publisher.log"),
      crashReporter(options.dataFolder / "crash.log"),
      push(dispatcher),
      backend(std::make_unique<EmbeddedBackend>(
          EmbeddedBackend::Options{options.dataFolder / "backend.db", options.contentFolder / "backend/TitleData.json"},
          dispatcher)),
      store(std::make_unique<EmbeddedStore>(options.dataFolder / "store.db", dispatcher)),
      ads(std::make_unique<EmbeddedAds>(dispatcher)),
      consent(std::make_unique<EmbeddedConsent>(dispatcher)),
      m_previous(std::exchange(s_current, this)) {
    dispatcher.SetWaitForWork(options.isolated);
}

Platform::~Platform() {
    s_current = m_previous;
}

Platform& Platform::Current() {
    return *s_current;
}

}  // namespace wendlow
