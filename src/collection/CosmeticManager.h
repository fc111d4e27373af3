#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"

namespace wendlow {

enum class ObjectiveUpdateEvent;

struct TieredCosmeticConfig {
    std::string name;
    std::string associatedTemplateName;  // of the live event that it belongs to; may be empty
    int GetNumTiers() const { return 0; }
};

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class CosmeticManager : public BaseManager<CosmeticManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    std::vector<TieredCosmeticConfig> cosmeticConfigs;
    bool DoesUserOwnPlayerCosmetic(std::string_view, int /* tier */) const { return false; }
    void TriggerObjectiveProgressUpdate(ObjectiveUpdateEvent) {}
};

}  // namespace wendlow
