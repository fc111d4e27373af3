#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "platform/backend/BackendClient.h"

namespace wendlow {

class Database;

// A server function runs beside the main loop, inside one transaction: what it wrote is undone when it throws.
struct ServerCall {
    Database& database;
    int64_t account = 0;  // accounts.id of the caller
    int64_t now = 0;      // seconds since 1970
    const std::string& parameters;
};
using ServerFunction = std::function<std::string(const ServerCall&)>;  // returns JSON

// Thrown by a server function that refuses, with a reason that the game acts on.
struct ServerRefusal : std::runtime_error {
    ServerRefusal(int refusalCode, const char* refusalName, const std::string& message)
        : std::runtime_error(message), code(refusalCode), name(refusalName) {}
    const int code;
    const char* const name;
};

// The backend in one file of the player's data folder, or wherever several games are to meet. Accounts, their data and
// the server functions live there; title data is read from a JSON file of texts by key.
class EmbeddedBackend final : public BackendClient {
public:
    struct Options {
        std::filesystem::path file;
        std::filesystem::path titleDataFile;
        int busyTimeout = 5000;  // milliseconds to wait for another game's write
        // The file lies on one player's device: an unknown device id leads to the account there, if it is the only one.
        bool hasOnePlayer = false;
    };
    EmbeddedBackend(const Options& options, Dispatcher& dispatcher);
    ~EmbeddedBackend() override;

    // `schema` creates the tables that the function needs, if any.
    void RegisterFunction(const std::string& name, ServerFunction function, const std::string& schema = {});

    void SetTitleId(const std::string&) override {}
    bool IsLoggedIn() const override { return m_loggedIn; }
    void LoginWithCustomId(const std::string& customId, bool createAccount, const Object* owner,
                           Answer<LoginAnswer> answer) override;
    void LoginWithHalvesta(const std::string& userId, const std::string& ticket, bool createAccount,
                           const Object* owner, Answer<LoginAnswer> answer) override;
    void LinkCustomId(const std::string& customId, const Object* owner, Answer<Done> answer) override;
    void LinkHalvesta(const std::string& userId, const std::string& ticket, const Object* owner,
                      Answer<Done> answer) override;
    void GetTitleData(const Object* owner, Answer<TitleData> answer) override;
    void GetUserData(const Object* owner, Answer<UserDataAnswer> answer) override;
    void RestoreUserData(const UserDataRecords& unreadable, const Object* owner, Answer<LoginAnswer> answer) override;
    void UpdateUserData(const std::map<std::string, std::string>& data, const std::vector<std::string>& keysToRemove,
                        const Object* owner, Answer<uint32_t> answer) override;
    void BackUp() override;
    void UpdateUserTitleDisplayName(const std::string& name, const Object* owner, Answer<std::string> answer) override;
    void WritePlayerEvent(const std::string& name, const std::string& body, const Object* owner,
                          Answer<Done> answer) override;
    void ChangeMemberRole(const std::string& request, const Object* owner, Answer<Done> answer) override;
    // These ask server functions, which keep the boards.
    void GetLeaderboard(const std::string& statisticName, int startPosition, int maxResults, const Object* owner,
                        Answer<PlayerLeaderboard> answer) override;
    void GetLeaderboardAroundPlayer(const std::string& statisticName, int maxResults, const Object* owner,
                                    Answer<PlayerLeaderboard> answer) override;
    void UpdatePlayerStatistics(const std::map<std::string, int>& statistics, const Object* owner,
                                Answer<Done> answer) override;
    void ExecuteFunction(const std::string& name, const std::string& parameters, const Object* owner,
                         Answer<FunctionAnswer> answer) override;

    // The most player events that are kept; older ones go.
    static constexpr int EVENT_LIMIT = 1000;

private:
    class Server;
    enum class Identity { CustomId, Halvesta };

    template <class T>
    using Request = std::function<T(Server&, int64_t now)>;
    template <class T>
    void Call(const std::string& operation, const Object* owner, Request<T> request, Answer<T> answer);
    void Login(const std::string& operation, Identity kind, const std::string& identity, bool createAccount,
               const Object* owner, Answer<LoginAnswer> answer);

    Dispatcher& m_dispatcher;
    std::shared_ptr<Server> m_server;
    bool m_loggedIn = false;
};

}  // namespace wendlow
