#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class EventPassManager : public BaseManager<EventPassManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    // Takes one of the pass's automations for the investment; false when none is left.
    bool AssignAutomation(std::string_view) { return false; }
    bool IsInvestmentAutomatedWithEventPass(std::string_view) const { return false; }
    int GetAutomationStartedTime(std::string_view) const { return 0; }
    int GetAutomationDuration() const { return 0; }
    bool IsEnabled() const { return false; }
    void ExpireAllAutomations() {}
    void UpdateAutomations() {}
    // Whether the player has the pass now; hides the component's own question.
    bool IsActive() const { return false; }
    int GetRemainingAutomations() const { return 0; }
    int GetMaxAutomations() const { return 0; }
    void DisplayAutomationCooldownDialog() {}
    bool IsFreeGachaPullAvailable() const { return false; }
    void ConsumeFreeGachaPull() {}
};

}  // namespace wendlow
