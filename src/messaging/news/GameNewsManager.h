#pragma once

#include "core/managers/BaseManager.h"
#include "core/session/SessionManager.h"

namespace wendlow {

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class GameNewsManager : public BaseManager<GameNewsManager> {
public:
    void OnCreated() override {
        connections += SessionManager::userResetEvent.Subscribe([this] { SetLastArticleSeen(); });
    }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    void SetLastArticleSeen() {}
};

}  // namespace wendlow
