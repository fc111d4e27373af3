#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class LogManager : public BaseManager<LogManager> {
public:
    void Initialize() { initialized = true; }
    Routine Reset() { return {}; }
    void AddBreadcrumb(std::string_view) {}
};

}  // namespace wendlow
