#include "messaging/news/NewsManager.h"

#include "core/session/SessionManager.h"

namespace wendlow {

[[maybe_unused]] static const bool s_savedText = SessionManager::AddSavedText(
    {"PersonalNewsPayload", []() -> bool& { return NewsManager::instance().isPersonalNewsDirty; },
     [] { return NewsManager::instance().SerializePersonalNewsPayload(); }});

}  // namespace wendlow
