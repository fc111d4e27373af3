#pragma once

#include <functional>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class IAPManager : public BaseManager<IAPManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    void UpdateIAPPromotedVisibility() {}
    // Whether the store has restored what the player bought.
    void RestoreTransactions(const std::function<void(bool restored)>& callback) { callback(false); }
};

}  // namespace wendlow
