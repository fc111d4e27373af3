#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class ExperimentManager : public BaseManager<ExperimentManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    // Of the named experiment; empty when the player takes no part.
    std::string GetActiveVariantName(std::string_view) const { return {}; }
    std::string GetActiveAssetPath(std::string_view) const { return {}; }
};

}  // namespace wendlow
