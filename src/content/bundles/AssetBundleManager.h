#pragma once

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class AssetBundleManager : public BaseManager<AssetBundleManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() { return {}; }
    Routine Reset() { return {}; }
    bool IsNewDLCVersionAvailable() const { return false; }
    bool AreAllBundlesLoaded() const { return false; }
};

}  // namespace wendlow
