#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class LocalizationManager : public BaseManager<LocalizationManager> {
public:
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    std::string GetText(std::string_view key) const { return "<" + std::string(key) + ">"; }
};

}  // namespace wendlow
