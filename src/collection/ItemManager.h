#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

class RectTransform;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class ItemManager : public BaseManager<ItemManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    int GetItemCount(std::string_view, bool = false) const { return 0; }
    int GetItemLimit(std::string_view) const { return 0; }
    void AddItem(std::string_view, int, const RectTransform* = nullptr) {}
    void SetItemCount(std::string_view, int) {}
};

}  // namespace wendlow
