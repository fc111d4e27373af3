#pragma once

#include <memory>

#include "core/state/BaseModel.h"
#include "platform/backend/BackendClient.h"

namespace wendlow {

// What only the backend writes about a player.
class UserReadOnlyModel : public BaseModel {
public:
    bool isCheater = false;
    int64_t chatBanEndTimeStamp = 0;  // of the server

    // Null when there are no records.
    static std::unique_ptr<UserReadOnlyModel> UnPack(const UserDataRecords& records);

    WENDLOW_DESCRIBE(UserReadOnlyModel, (BaseModel), (isCheater, chatBanEndTimeStamp))
};

}  // namespace wendlow
