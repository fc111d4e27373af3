/*
 * Turns a player's state into text and back, copies it, and reads the older form made of records.
 * Every path that builds a state ends with RestoreActiveCosmetics, after the fields are filled; a
 * new path needs it too.
 */
#include "core/state/UserModel.h"

#include "core/state/RecordReader.h"
#include "core/utilities/JsonUtil.h"
#include "engine/base/Log.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(UserModel)

std::unique_ptr<UserModel> UserModel::Clone() const {
    auto copy = JsonUtil::Clone(*this);
    copy->playerProfile.RestoreActiveCosmetics();
    return copy;
}

std::string UserModel::Serialize(const UserModel& user) {
    return JsonUtil::SerializeObject(user);
}

std::unique_ptr<UserModel> UserModel::Deserialize(std::string_view text) {
    if (text.empty())
        return nullptr;
    try {
        // Reading fills a local object, so a JsonError discards the half-read state and the caller
        // gets null.
        auto user = std::make_unique<UserModel>();
        JsonLosses losses(JsonLosses::Unit::Value);
        ReadJson(*user, text, &losses);
        JsonUtil::LogLosses("the player's state", losses);
        user->playerProfile.RestoreActiveCosmetics();
        return user;
    } catch (const JsonError& error) {
        Log::Exception(std::string("The player's state can't be read: ") + error.what());
        return nullptr;
    }
}

std::unique_ptr<UserModel> UserModel::UnPack(const UserDataRecords& records) {
    if (records.empty())
        return nullptr;
    auto user = std::make_unique<UserModel>();
    // Fields without a record keep the defaults of the new state.
    ReadRecords(*user, records);
    user->playerProfile.RestoreActiveCosmetics();
    return user;
}

}  // namespace wendlow
