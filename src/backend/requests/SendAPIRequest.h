#pragma once

#include "backend/PlayFabManager.h"
#include "backend/requests/PlayFabRequest.h"

namespace wendlow {

template <class T1, class T2, class T3>
Routine PlayFabManager::SendPlayFabAPIRequest(std::shared_ptr<BasePlayFabAPIRequest<T1, T2, T3>> request,
                                              std::string origin,
                                              std::function<void(const T1*, BackendClient::Answer<T2>)> operation) {
    return RunRequest(request, origin, [request, origin, operation] {
        operation(request->GetFunctionParams(), [request, origin](const Outcome<T2>& outcome) {
            if (outcome) {
                request->OnResult(*outcome);
                return;
            }
            LogError(outcome.Error(), origin, request->attempts);
            request->OnError(outcome.Error());
        });
    });
}

}  // namespace wendlow
