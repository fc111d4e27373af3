#include "core/session/SessionConfig.h"
#include "core/state/IEventUsers.h"
#include "core/state/UserModel.h"
#include "events/UserEventConfigs.h"
#include "events/UserEventManager.h"

namespace wendlow {

namespace {

class EventUsers : public IEventUsers {
public:
    UserModel* GetPlayed() override { return Events().GetActivatedEventUserModel(); }
    std::string GetPlayedKey() override { return Events().GetActivatedScheduleName(); }
    const SessionConfig* GetPlayedConfig() override {
        const UserEventTemplateConfig* event = Events().GetActivatedTemplate();
        return event ? event->GetSessionConfig() : nullptr;
    }
    UserModel* GetPlayable() override {
        UserModel* user = Events().GetEventUserModel(Events().GetEligibleScheduleName());
        return user ? user : Events().GetLastExpiredEventUserModel();
    }
    void ReplacePlayed(std::unique_ptr<UserModel> user) override {
        Events().OverrideCurrentEventUserModel(std::move(user));
    }
    std::vector<std::string> TakeObsoleteKeys() override { return std::exchange(Events().eventNamesToPrune, {}); }

private:
    static UserEventManager& Events() { return UserEventManager::instance(); }
};

[[maybe_unused]] const bool s_eventUsers = [] {
    static EventUsers users;
    IEventUsers::current = &users;
    return true;
}();

}  // namespace

}  // namespace wendlow
