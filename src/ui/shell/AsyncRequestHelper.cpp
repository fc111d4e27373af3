/*
 * Times one request at a time: StartRequest sets the clock, OnTick runs it down, and EndRequest
 * stops it. A second start replaces the name and begins the full time again.
 */
#include "ui/shell/AsyncRequestHelper.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(AsyncRequestHelper)

void AsyncRequestHelper::StartRequest(AsyncRequestHelper* requestHelper, std::string requestName) {
    if (!requestHelper)
        return;
    requestHelper->m_hasMadeRequest = true;
    requestHelper->m_timeoutTimer = requestHelper->timeoutLimitSeconds;
    requestHelper->m_requestName = std::move(requestName);
    requestHelper->SetEnabled(true);
}

void AsyncRequestHelper::EndRequest(AsyncRequestHelper* requestHelper) {
    if (!requestHelper)
        return;
    requestHelper->m_hasMadeRequest = false;
    requestHelper->m_requestName.clear();
    requestHelper->SetEnabled(false);
}

void AsyncRequestHelper::OnTick(float deltaTime) {
    if (!m_hasMadeRequest)
        return;
    m_timeoutTimer -= deltaTime;
    // Listeners get a copy of the name, because one that calls EndRequest clears m_requestName
    // while the event is still being raised.
    if (m_timeoutTimer < 0)
        onTimerExpired.Raise(std::string(m_requestName));
}

}  // namespace wendlow
