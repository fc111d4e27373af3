#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "platform/Dispatcher.h"

namespace wendlow {

// The codes that the game acts on. A ServiceError from the backend carries one of them and its name.
enum class PlayFabErrorCode {
    None = 0,
    Unknown = 1,
    ConnectionError = 2,
    ServiceUnavailable = 3,
    StorageFull = 4,
    PlayedElsewhere = 5,
    InvalidParameters = 1000,
    AccountNotFound = 1001,
    LinkedAccountAlreadyClaimed = 1012,
    UserNotValid = 1030,
    InvalidTicket = 1034,
    ExpiredAuthToken = 1153,
    InvalidPublisherToken = 1176,
    LinkedIdentifierAlreadyClaimed = 1184,
    ProfaneDisplayName = 1234,
    ProfileDoesNotExist = 1298,
    GroupApplicationNotFound = 1362,
    GroupNameNotAvailable = 1368,
};

struct UserDataRecord {
    std::string value;
    int64_t lastUpdated = 0;  // seconds since 1970
    bool isPublic = false;
    bool operator==(const UserDataRecord&) const = default;
};
using UserDataRecords = std::map<std::string, UserDataRecord, std::less<>>;
using TitleData = OrderedMap<std::string, std::string>;

struct AccountInfo {
    std::string displayName;
    int64_t createdAt = 0;
};

struct LoginAnswer {
    std::string playerId;
    std::string entityId;
    std::string entityType;
    bool newlyCreated = false;
    AccountInfo account;
    TitleData titleData;
    UserDataRecords userData;
    UserDataRecords readOnlyData;
    uint32_t dataVersion = 0;
    // The stored data was damaged; it was set aside, and what came instead may be older or nothing.
    bool restored = false;
};

struct UserDataAnswer {
    UserDataRecords records;
    uint32_t version = 0;
};

// What a server function gave back, as JSON texts; empty where there is none.
struct FunctionAnswer {
    std::string result;
    std::string error;  // {"Error", "Message", "StackTrace"} when the function failed
    std::string logs;   // a list of {"Level", "Message", "Data"}
};

// A row of the backend's own leaderboards.
struct PlayerLeaderboardEntry {
    std::string playFabId;
    std::string displayName;
    int position = 0;  // from 0
    int statValue = 0;
};
using PlayerLeaderboard = std::vector<PlayerLeaderboardEntry>;

// The road to the game's backend. All calls answer on the main loop, at the earliest in the next frame; `owner` may be
// null, and no answer comes once it is destroyed.
class BackendClient {
public:
    template <class T>
    using Answer = Dispatcher::Answer<T>;

    virtual ~BackendClient() = default;

    virtual void SetTitleId(const std::string& titleId) = 0;
    virtual bool IsLoggedIn() const = 0;

    virtual void LoginWithCustomId(const std::string& customId, bool createAccount, const Object* owner,
                                   Answer<LoginAnswer> answer) = 0;
    virtual void LoginWithHalvesta(const std::string& userId, const std::string& ticket, bool createAccount,
                                   const Object* owner, Answer<LoginAnswer> answer) = 0;
    virtual void LinkCustomId(const std::string& customId, const Object* owner, Answer<Done> answer) = 0;
    virtual void LinkHalvesta(const std::string& userId, const std::string& ticket, const Object* owner,
                              Answer<Done> answer) = 0;

    virtual void GetTitleData(const Object* owner, Answer<TitleData> answer) = 0;
    virtual void GetUserData(const Object* owner, Answer<UserDataAnswer> answer) = 0;
    // For user data that arrived and can't be read: logs in again on the last backup, and then on the one before. An
    // error when there is none. Asked again because the answer was lost, it doesn't go back a second time.
    virtual void RestoreUserData(const UserDataRecords& unreadable, const Object* owner,
                                 Answer<LoginAnswer> answer) = 0;
    // Answers with the new data version once everything is safely stored. Writes all or nothing.
    virtual void UpdateUserData(const std::map<std::string, std::string>& data,
                                const std::vector<std::string>& keysToRemove, const Object* owner,
                                Answer<uint32_t> answer) = 0;
    // For a store that its player can damage: keeps a copy of what has been saved, before anything that is asked of the
    // platform from now on.
    virtual void BackUp() {}
    virtual void UpdateUserTitleDisplayName(const std::string& name, const Object* owner,
                                            Answer<std::string> answer) = 0;
    // `body` is a JSON object.
    virtual void WritePlayerEvent(const std::string& name, const std::string& body, const Object* owner,
                                  Answer<Done> answer) = 0;
    // Gives members of a group another role. `request` is a JSON object: "Group" and the list "Members" are entity
    // keys, "OriginRoleId" and "DestinationRoleId" say from which role to which.
    virtual void ChangeMemberRole(const std::string& request, const Object* owner, Answer<Done> answer) = 0;
    // The backend's own leaderboards know no leagues, and whole numbers only.
    virtual void GetLeaderboard(const std::string& statisticName, int startPosition, int maxResults,
                                const Object* owner, Answer<PlayerLeaderboard> answer) = 0;
    virtual void GetLeaderboardAroundPlayer(const std::string& statisticName, int maxResults, const Object* owner,
                                            Answer<PlayerLeaderboard> answer) = 0;
    virtual void UpdatePlayerStatistics(const std::map<std::string, int>& statistics, const Object* owner,
                                        Answer<Done> answer) = 0;
    // `parameters` is a JSON object, or empty.
    virtual void ExecuteFunction(const std::string& name, const std::string& parameters, const Object* owner,
                                 Answer<FunctionAnswer> answer) = 0;
};

}  // namespace wendlow
