#pragma once

#include <string>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class NewsManager : public BaseManager<NewsManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    bool isPersonalNewsDirty = false;
    std::string SerializePersonalNewsPayload() const { return {}; }
};

}  // namespace wendlow
