#pragma once

#include <limits>
#include <string>
#include <string_view>
#include <vector>

#include "core/managers/BaseManager.h"

namespace wendlow {

class UserEventPromoGameboardLocator;
class UserEventScheduleConfig;
class UserEventTemplateConfig;
class UserModel;

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class UserEventManager : public BaseManager<UserEventManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    bool CanActivateEvent(std::string_view) const { return false; }
    bool TryActivateEvent(std::string_view) { return false; }
    void DeactivateEvent() {}
    bool HasActivatedEvent() const { return false; }
    // The prestige level that opens live events; none does.
    int GetUnlockLevel() const { return std::numeric_limits<int>::max(); }
    const UserEventTemplateConfig* GetActivatedTemplate() const { return nullptr; }
    std::string GetActivatedTemplateName() const { return {}; }
    std::string GetActivatedScheduleName() const { return {}; }

    std::vector<std::string> eventNamesToPrune;
    UserModel* GetActivatedEventUserModel() const { return nullptr; }
    UserModel* GetEventUserModel(std::string_view) const { return nullptr; }
    UserModel* GetLastExpiredEventUserModel() const { return nullptr; }
    std::string GetEligibleScheduleName() const { return {}; }
    const UserEventScheduleConfig* GetEligibleScheduleConfig() const { return nullptr; }
    const UserEventTemplateConfig* GetEligibleTemplateConfig() const { return nullptr; }
    const UserEventTemplateConfig* GetUpcomingEventTemplateConfig() const { return nullptr; }
    const UserEventScheduleConfig* GetScheduleConfig(std::string_view) const { return nullptr; }
    std::vector<const UserEventScheduleConfig*> GetScheduleConfigs() const { return {}; }
    const UserEventTemplateConfig* GetTemplateConfig(std::string_view) const { return nullptr; }
    std::string TryAppendEligibleEventTemplateName(std::string key) const { return key; }
    std::string TryAppendActiveEventTemplateName(std::string key) const { return key; }
    void ReloadEventUserModelsOnNextInit() {}
    void ResetAllEventUserModels() {}
    void RefreshRedDotState() {}
    // The board's places where a live event is announced.
    void RegisterUserEventPromoGameboardLocations(const std::vector<Ref<UserEventPromoGameboardLocator>>&) {}
};

}  // namespace wendlow
