#pragma once

#include <string_view>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"

namespace wendlow {

class EventPassAutomationModel;
class EventPassConfig;
class EventPassModel;
class UserEventScheduleConfig;

// The pass that a player can buy for one live event. It runs buildings of the player's choice for some hours, opens a
// box for nothing every now and then, and adds to what milestones pay. It belongs to the player's state in that event,
// and works only there.
class EventPassManager : public BaseManager<EventPassManager> {
public:
    static constexpr std::string_view EVENT_PASS_ACTIVE = "EventPassActive";
    static constexpr std::string_view WAITING_PASSES = "EventPassesWaiting";  // counter of the village

    const EventPassConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    void OnTick(float deltaTime) override;

    // Whether there is a pass here; where the game asks to buy one, see `DialogHelper::IsEventPassEnabled`.
    bool IsEnabled() const;
    // Whether the player has the pass now.
    bool IsActive() const;
    void SetActive(bool active);
    // Whether it counts for that run of an event, or will once the player goes there.
    bool IsForSchedule(const UserEventScheduleConfig& schedule) const;
    // Takes a pass that was bought. It begins at once; where no event is being played (the store may deliver late), or
    // one that is almost over, it begins with the next.
    void TakePass();
    EventPassModel* GetModel() const;  // null without an event

    // Automations
    int GetRemainingAutomations() const;
    int GetMaxAutomations() const;
    int GetAutomationDuration() const;
    int GetAutomationsRechargePeriod() const;
    int64_t GetTimeUntilAutomationsRecharge() const;
    // Takes one for the investment; false when none is left.
    bool AssignAutomation(std::string_view investmentName);
    bool IsAutomationExpired(const EventPassAutomationModel& automation) const;
    bool IsInvestmentAutomatedWithEventPass(std::string_view investmentName) const {
        return GetAutomationModelForInvestment(investmentName) != nullptr;
    }
    const EventPassAutomationModel* GetAutomationModelForInvestment(std::string_view investmentName) const;
    int64_t GetAutomationStartedTime(std::string_view investmentName) const;
    int64_t GetAutomationTimeLeft(const EventPassAutomationModel& automation) const;
    // The next update ends them all.
    void ExpireAllAutomations();
    void UpdateAutomations();
    void RechargeAutomations();
    void DisplayAutomationCooldownDialog();

    // The free box
    bool IsFreeGachaPullAvailable() const;
    void ConsumeFreeGachaPull();
    void UpdateFreeGachaPull();

private:
    int CountWaiting() const;
    bool CanBegin() const;
    void BeginWaitingPass();
    void RepairTimes();

    IntervalTimer m_intervalTimer{1};
};

}  // namespace wendlow
