#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class ViewManager : public BaseManager<ViewManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() { return {}; }
    Routine PreReset(bool) { return {}; }
    Routine Reset(bool) { return {}; }
    void UpdateLoadingProgress(std::string_view, int, int) {}
    void SetTopPaddingActive() {}
    void SetFooterPaddingActive() {}
    void DismissAllInteractiveDoobers() {}
    void CloseAllDialogs() {}
    std::string GetActiveScreenName() const { return {}; }  // empty when none is shown
    void LoadScreenByName(std::string_view) {}
    // False, and no call back, while a screen is being loaded.
    bool UnloadActiveScreen(std::function<void()> onUnloaded) {
        onUnloaded();
        return true;
    }
};

}  // namespace wendlow
