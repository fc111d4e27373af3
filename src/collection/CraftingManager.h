#pragma once

#include <string>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class CraftingManager : public BaseManager<CraftingManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    // Tutorials hold it back.
    bool CraftingAllowed = true;
    // Whether the mode has recipes; hides the component's own question.
    virtual bool IsEnabled() const { return false; }
    // Stand-in: recipes will name it.
    std::string GetLootBoxName() const { return "MysteryBox"; }
};

}  // namespace wendlow
