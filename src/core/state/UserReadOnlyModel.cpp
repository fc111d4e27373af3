#include "core/state/UserReadOnlyModel.h"

#include "core/state/RecordReader.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(UserReadOnlyModel)

std::unique_ptr<UserReadOnlyModel> UserReadOnlyModel::UnPack(const UserDataRecords& records) {
    if (records.empty())
        return nullptr;
    auto user = std::make_unique<UserReadOnlyModel>();
    ReadRecords(*user, records);
    return user;
}

}  // namespace wendlow
