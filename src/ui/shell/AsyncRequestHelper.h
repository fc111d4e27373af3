#pragma once

#include <string>

#include "engine/base/Event.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

// Waits for the answer to one request of a dialog, and tells when it takes too long. Every operation stands a missing
// timer.
class AsyncRequestHelper : public Component {
public:
    Event<const std::string&> onTimerExpired;  // the request's name

    static void StartRequest(AsyncRequestHelper* requestHelper, std::string requestName);
    static void EndRequest(AsyncRequestHelper* requestHelper);

    void OnCreated() override { SetEnabled(false); }
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(AsyncRequestHelper, (Component), (timeoutLimitSeconds))

    float timeoutLimitSeconds = 10;
    float m_timeoutTimer = 0;
    std::string m_requestName;
    bool m_hasMadeRequest = false;
};

}  // namespace wendlow
