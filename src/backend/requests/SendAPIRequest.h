#pragma once

#include "backend/PlayFabManager.h"
#include "backend/requests/PlayFabRequest.h"

namespace wendlow {

template <class T1, class T2, class T3>
Routine PlayFabManager::SendPlayFabAPIRequest(std::shared_ptr<BasePlayFabAPIRequest<T1, T2, T3>> request,
                                              std::string origin,
                                              std::function<void(const T1*, Callback<T2>)> operation) {
    return RunRequest(request, origin, [request, operation](const EndCallback& answer) {
        operation(request->GetFunctionParams(), [request, answer](const Outcome<T2>& outcome) {
            if (outcome)
                request->OnResult(*outcome);
            answer(outcome ? Outcome<Done>(Done()) : outcome.Error());
        });
    });
}

}  // namespace wendlow
