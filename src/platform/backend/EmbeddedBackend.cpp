/*
 * Plays the game's online backend on a local SQLite file. Public methods wrap their work in a
 * request, and Call sends it to the worker with the current time. There Server::Handle opens the
 * file if needed, runs the request, repeats it once after an error it could mend, and turns
 * refusals and database errors into service errors. Server remembers the account of the last
 * login, and requests that touch a player's data are refused without one. Leaderboards, statistics
 * and role changes are left to named server functions, which have to be registered first.
 */
#include "platform/backend/EmbeddedBackend.h"

#include <fmt/format.h>
#include <sqlite3.h>

#include <fstream>
#include <nlohmann/json.hpp>
#include <optional>
#include <unordered_map>

#include "engine/base/Log.h"
#include "engine/reflection/JsonScanner.h"
#include "platform/Database.h"
#include "platform/Device.h"
#include "platform/ServiceClock.h"
#include "platform/Services.h"

namespace wendlow {

namespace {

constexpr size_t KEY_LIMIT = 10;
// The least time between the backups that follow ordinary saves. EmbeddedBackend::BackUp passes 0
// instead and doesn't wait.
constexpr int64_t BACKUP_PERIOD = 600;  // seconds

// Runs at every opening of the file, followed by the schemas of registered functions, so its
// statements must bear repetition. The SELECTs return no rows, but fail when a table or column is
// missing. AUTOINCREMENT never gives an id twice and starts at 1, which leaves 0 free to mean no
// account.
constexpr const char* SCHEMA = R"(
CREATE TABLE IF NOT EXISTS accounts (
    id INTEGER PRIMARY KEY AUTOINCREMENT,
    playerId TEXT UNIQUE NOT NULL,
    displayName TEXT NOT NULL DEFAULT '',
    createdAt INTEGER NOT NULL,
    dataVersion INTEGER NOT NULL DEFAULT 0);
CREATE TABLE IF NOT EXISTS identities (
    kind INTEGER, identity TEXT, account INTEGER NOT NULL, PRIMARY KEY (kind, identity)) WITHOUT ROWID;
CREATE TABLE IF NOT EXISTS userData (
    account INTEGER, key TEXT, value TEXT NOT NULL, updatedAt INTEGER NOT NULL, PRIMARY KEY (account, key));
CREATE TABLE IF NOT EXISTS readOnlyData (
    account INTEGER, key TEXT, value TEXT NOT NULL, updatedAt INTEGER NOT NULL, PRIMARY KEY (account, key));
CREATE TABLE IF NOT EXISTS events (
    id INTEGER PRIMARY KEY AUTOINCREMENT, account INTEGER, name TEXT, body TEXT, writtenAt INTEGER);
-- Damage can also change a column's name.
SELECT id, playerId, displayName, createdAt, dataVersion FROM accounts LIMIT 0;
SELECT kind, identity, account FROM identities LIMIT 0;
SELECT account, key, value, updatedAt FROM userData LIMIT 0;
SELECT account, key, value, updatedAt FROM readOnlyData LIMIT 0;
SELECT id, account, name, body, writtenAt FROM events LIMIT 0;
)";

// Thrown by a request to refuse it; Handle makes it the caller's error and doesn't try again.
// `name` is not copied, so it must point to text that outlives the throw, such as a literal.
struct BackendFailure {
    PlayFabErrorCode code;
    const char* name;
    std::string message;
};

ServiceError Describe(const BackendFailure& failure) {
    return {static_cast<int>(failure.code), failure.name, failure.message, 400, "BadRequest"};
}

ServiceError Describe(const DatabaseError& error) {
    const auto make = [&](PlayFabErrorCode code, const char* name) {
        return ServiceError{static_cast<int>(code), name, error.what(), 503, "ServiceUnavailable"};
    };
    // SQLite's extended codes keep the basic one in the low byte: SQLITE_IOERR_WRITE is 778, or
    // 0x30A, and becomes 10, SQLITE_IOERR.
    switch (error.code & 0xff) {
        // Another connection holds the file. That passes, so it is reported as a service that is
        // away for a while.
        case SQLITE_BUSY:
        case SQLITE_LOCKED:
            return make(PlayFabErrorCode::ServiceUnavailable, "ServiceUnavailable");
        // Different causes with one meaning for the game: the file can't take its data.
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_READONLY:
        case SQLITE_CANTOPEN:
            return make(PlayFabErrorCode::StorageFull, "StorageFull");
        default:
            return make(PlayFabErrorCode::Unknown, "Unknown");
    }
}

// Identities store the publisher's user id as text, not the name, so a name can be compared with
// them only through its id.
std::string GetPublisherId(const std::string& username) {
    return std::to_string(EmbeddedPublisher::GetUserId(username));
}

// The same for a name in other capitals; umlauts and accents have them, too.
std::string Fold(std::string name) {
    unsigned char previous = 0;
    for (char& c : name) {
        const auto byte = static_cast<unsigned char>(c);
        // In UTF-8 the capitals from À to Þ are C3 80 to C3 9E, and their small letters lie 0x20
        // higher, just as in ASCII: Ä is C3 84 and ä is C3 A4. Letters with another lead byte stay
        // as they are.
        if ((byte >= 'A' && byte <= 'Z') || (previous == 0xC3 && byte >= 0x80 && byte <= 0x9E))
            c = static_cast<char>(byte + 0x20);
        previous = byte;
    }
    return name;
}

}  // namespace

// Everything here happens on the worker thread, one request after the other.
class EmbeddedBackend::Server {
public:
    // Brings two functions of its own. Register can add others, or replace these under the same
    // name.
    Server(const Options& options, Dispatcher& dispatcher) : m_options(options), m_dispatcher(dispatcher) {
        m_functions["getServerTime"] = [](const ServerCall& call) {
            return fmt::format(R"({{"serverTime":{}}})", call.now);
        };
        m_functions["isPublisherAccountTaken"] = [](const ServerCall& call) {
            // Text that isn't JSON, or a missing name, throws here; Execute answers that with a
            // script error.
            const std::string typed = nlohmann::json::parse(call.parameters).at("name");
            nlohmann::json answer{{"taken", false}, {"name", typed}};
            auto known = call.database.Select(
                "SELECT identity, displayName, account FROM identities JOIN accounts ON account = id WHERE kind = ?",
                static_cast<int>(Identity::Halvesta));
            // A row matches when its id belongs to the typed spelling, or when its display name
            // differs from it in capitals alone. The display name can be changed, so it counts
            // only if it still leads to the stored id. If "Anna" and "ANNA" have different ids and
            // the row belongs to "Anna", typing "ANNA" is answered with "Anna".
            while (known.Next()) {
                const bool isSame = known.Text(0) == GetPublisherId(typed);
                const std::string name = isSame ? typed : known.Text(1);
                if (known.Text(0) != GetPublisherId(name) || Fold(name) != Fold(typed))
                    continue;
                // A name that leads to the caller's own account is not taken.
                answer = {{"taken", known.Int(2) != call.account}, {"name", name}};
                // An exact match is final. After one by capitals alone the search goes on, for the
                // exact one may still follow.
                if (isSame)
                    break;
            }
            return answer.dump();
        };
    }

    void Register(const std::string& name, ServerFunction function, const std::string& schema) {
        m_functions[name] = std::move(function);
        m_schema += schema;
        // The next request opens the file again, and with it runs the longer schema. `m_account`
        // stays, so the player remains logged in.
        m_database.reset();
    }

    // The request may run twice from its beginning, so it must not leave anything behind in Server
    // that would spoil the second run. Requests share the one connection and the logged-in
    // account, which is why they must not overlap.
    template <class T>
    Outcome<T> Handle(const Request<T>& request, int64_t now) {
        try {
            try {
                Open();
                return request(*this, now);
            } catch (const DatabaseError& error) {
                if (!Mend(error.code & 0xff))
                    throw;
            }
            // Outside the inner try: a second database error goes to the caller and isn't mended
            // again, so this can't loop.
            return request(*this, now);
        } catch (const BackendFailure& failure) {
            return Describe(failure);
        } catch (const DatabaseError& error) {
            return Describe(error);
        }
    }

    // Finds the account or makes one, makes it the current one, and gathers all that the game
    // starts from. One transaction covers it, so a new account and its identity are stored
    // together.
    LoginAnswer Login(Identity kind, const std::string& identity, bool createAccount, int64_t now) {
        if (identity.empty())
            throw BackendFailure{PlayFabErrorCode::InvalidParameters, "InvalidParameters", "An id is missing."};
        LoginAnswer answer;
        Database::Transaction transaction(*m_database);
        int64_t account = FindAccount(kind, identity);
        if (account == 0) {
            if (!createAccount)
                throw BackendFailure{PlayFabErrorCode::AccountNotFound, "AccountNotFound", "User not found"};
            // A device id that nobody knows may take over the single account of this file; an
            // unknown publisher account always gets a new one. `newlyCreated` stays false for an
            // account taken over, since it may hold data.
            account = kind == Identity::CustomId ? FindOnlyAccount() : 0;
            answer.newlyCreated = account == 0;
            if (answer.newlyCreated)
                account = CreateAccount(now);
            AddIdentity(kind, identity, account);
        }
        m_account = account;  // a failed login leaves the earlier one standing
        m_identity = {kind, identity};
        // Must come before ReadAccount, so that the version remembered below includes the step
        // made here. From 7 it goes to 8 and 8 is remembered; a device that still knows 7 is
        // refused at its next save. The other way round, this device would be refused itself.
        TakeOver();
        ReadAccount(answer);
        m_knownVersion = answer.dataVersion;
        answer.userData = ReadRecords("SELECT key, value, updatedAt FROM userData WHERE account = ?");
        answer.readOnlyData = ReadRecords("SELECT key, value, updatedAt FROM readOnlyData WHERE account = ?");
        answer.titleData = GetTitleData();
        // Told once: the next login doesn't report the same damage again.
        answer.restored = std::exchange(m_restored, false);
        transaction.Commit();
        return answer;
    }

    LoginAnswer RestoreUserData(const UserDataRecords& unreadable, int64_t now) {
        const UserDataAnswer stored = GetUserData();
        // When the stored data is no longer what the game failed to read, an earlier call has
        // already gone back and its answer was lost. Logging in again delivers that state without
        // giving up another backup. The comparison includes the times of the records.
        if (stored.records != unreadable)
            return Login(m_identity.first, m_identity.second, true, now);
        if (stored.version == 0 || !m_database->HasBackup())  // who never saved would only set others back
            throw BackendFailure{PlayFabErrorCode::ProfileDoesNotExist, "ProfileDoesNotExist", "There is no backup."};
        Restore();
        // The backup may be older than the account, so the login is allowed to create it again.
        return Login(m_identity.first, m_identity.second, true, now);
    }

    void Link(Identity kind, const std::string& identity) {
        RequireAccount();
        Database::Transaction transaction(*m_database);
        // An identity that already leads to this account is accepted and nothing is written, so
        // linking can be repeated.
        const int64_t owner = FindAccount(kind, identity);
        if (owner != 0 && owner != m_account) {
            if (kind == Identity::CustomId)
                throw BackendFailure{PlayFabErrorCode::LinkedIdentifierAlreadyClaimed, "LinkedIdentifierAlreadyClaimed",
                                     "The id is linked to another account."};
            throw BackendFailure{PlayFabErrorCode::LinkedAccountAlreadyClaimed, "LinkedAccountAlreadyClaimed",
                                 "The publisher account is linked to another account."};
        }
        if (owner == 0)
            AddIdentity(kind, identity, m_account);
        transaction.Commit();
    }

    UserDataAnswer GetUserData() {
        RequireAccount();
        // ReadAccount fills a whole login answer; just the version is used here.
        LoginAnswer account;
        ReadAccount(account);
        return {ReadRecords("SELECT key, value, updatedAt FROM userData WHERE account = ?"), account.dataVersion};
    }

    uint32_t UpdateUserData(const std::map<std::string, std::string>& data, const std::vector<std::string>& removed,
                            int64_t now) {
        RequireAccount();
        // Changed and removed keys count together: 7 and 3 pass, 7 and 4 are refused, and nothing
        // is written.
        if (data.size() + removed.size() > KEY_LIMIT)
            throw BackendFailure{PlayFabErrorCode::InvalidParameters, "InvalidParameters", "Too many keys at once."};
        Database::Transaction transaction(*m_database);
        // Inside the transaction, so that the check and the writes go by the same state of the
        // file.
        RequireNewestState();
        // Removal comes first: a key that is in both lists ends up with its new value.
        for (const std::string& key : removed)
            m_database->Run("DELETE FROM userData WHERE account = ? AND key = ?", m_account, key);
        for (const auto& [key, value] : data)
            m_database->Run("INSERT OR REPLACE INTO userData VALUES (?, ?, ?, ?)", m_account, key, value, now);
        // One step for a save, however many keys it has. The first save leads from 0 to 1, and
        // TakeOver and RestoreUserData take 0 to mean that nothing was ever saved.
        m_database->Run("UPDATE accounts SET dataVersion = dataVersion + 1 WHERE id = ?", m_account);
        LoginAnswer account;
        ReadAccount(account);
        transaction.Commit();
        // Remembered only after the commit. If that fails, the old number still matches the file
        // and the save can be repeated.
        m_knownVersion = account.dataVersion;
        m_restored = false;  // whatever was lost, the game knew it better
        return account.dataVersion;
    }

    std::string UpdateDisplayName(const std::string& name) {
        RequireAccount();
        m_database->Run("UPDATE accounts SET displayName = ? WHERE id = ?", name, m_account);
        return name;
    }

    void WriteEvent(const std::string& name, const std::string& body, int64_t now) {
        RequireAccount();
        Database::Transaction transaction(*m_database);
        m_database->Run("INSERT INTO events (account, name, body, writtenAt) VALUES (?, ?, ?, ?)", m_account, name,
                        body, now);
        // Ids rise across all accounts, so the limit is one for the whole table. If it were 300,
        // writing event 1000 would delete everything up to 700 and leave at most 300.
        m_database->Run("DELETE FROM events WHERE id <= ?", m_database->LastInsertId() - EVENT_LIMIT);
        transaction.Commit();
    }

    // A function that fails still gives a successful outcome, with the failure as JSON in `error`;
    // an empty `error` means success, and HasFailed relies on it. Database errors are the
    // exception and leave through Handle.
    FunctionAnswer Execute(const std::string& name, const std::string& parameters, int64_t now) {
        RequireAccount();
        const auto function = m_functions.find(name);
        if (function == m_functions.end())
            return MakeScriptError("CloudScriptNotFound", "No function named " + name);
        try {
            return {Run(function->second, parameters, now)};
        } catch (const DatabaseError&) {
            // Must stand before the catch of std::exception: Handle has to see a database error to
            // mend the file and run the function again.
            throw;
        } catch (const ServerRefusal& refusal) {
            FunctionAnswer answer = MakeScriptError("CloudScriptAPIRequestError", refusal.what());
            const nlohmann::json reason{
                {"errorCode", refusal.code}, {"error", refusal.name}, {"errorMessage", refusal.what()}};
            // The refusal's own code travels in the logs, under Data and apiError, because `error`
            // has just a general name and the message. Broken UTF-8 is replaced when dumping; by
            // default the library would throw, here in the middle of a catch.
            answer.logs =
                nlohmann::json{{{"Level", "Error"}, {"Message", refusal.name}, {"Data", {{"apiError", reason}}}}}.dump(
                    -1, ' ', false, nlohmann::json::error_handler_t::replace);
            return answer;
        } catch (const std::exception& exception) {
            return MakeScriptError("JavascriptException", exception.what());
        }
    }

    // The function that keeps the guilds does it; what it refuses the platform refuses.
    Done ChangeMemberRole(const std::string& request, int64_t now) {
        RequireAccount();
        try {
            // Calls Run and not Execute, so that a refusal arrives here with its code and can
            // become a service error; Execute would hide it in a function answer.
            Run(m_functions.at("changeMemberRole"), request, now);
        } catch (const ServerRefusal& refusal) {
            // The code may be one that the enum doesn't list. That does no harm, as Describe turns
            // it back into the same number.
            throw BackendFailure{static_cast<PlayFabErrorCode>(refusal.code), refusal.name, refusal.what()};
        }
        return {};
    }

    // Reads the file anew each time, so a change to it shows at the next login or request. It
    // needs no account, and a missing file simply means no title data.
    TitleData GetTitleData() const {
        TitleData titleData;
        std::ifstream file(m_options.titleDataFile);
        if (!file)
            return titleData;
        // Drops whatever is nested at MAX_DEPTH or deeper while parsing, so the texts made from it
        // below stay within that depth.
        const auto isShallow = [](int depth, nlohmann::json::parse_event_t, nlohmann::ordered_json&) {
            return depth < JsonScanner::MAX_DEPTH;
        };
        // With exceptions turned off, broken JSON gives a value that is no object and is logged
        // below. Comments in the file are allowed. Texts are taken without their quotes and other
        // values as JSON: "a" becomes a, and {"b": 1} becomes {"b":1}.
        const auto entries = nlohmann::ordered_json::parse(file, isShallow, false, true);
        if (!entries.is_object())
            LogError(fmt::format("{} is no JSON object.", m_options.titleDataFile.string()));
        else
            for (const auto& [key, value] : entries.items())
                titleData[key] = value.is_string() ? value.get<std::string>() : value.dump();
        return titleData;
    }

    void BackUp(int64_t now, int64_t period) {
        // With a period of 600 and a backup at 1000, a save at 1500 is skipped and one at 1600
        // makes a copy; so does one at 100 after the clock was set back, being 900 away.
        // `m_lastBackup` starts at 0, so the first save of a run is due, and a period of 0 never
        // skips.
        if (std::abs(now - m_lastBackup) < period)  // either way, for the clock may have been set back
            return;
        // Noted before the attempt, so that a failing backup isn't tried again with every save.
        m_lastBackup = now;
        m_database->BackUp();
    }

private:
    void LogError(const std::string& message) const {
        // Sent through the dispatcher, because this runs on the worker; the message is copied, as
        // the caller's text may be gone by then.
        m_dispatcher.Post([message] { Log::Error(message); });
    }

    // The connection is made by the first request that needs it, and again after Register or a
    // failed Restore has dropped it.
    void Open() {
        if (m_database)
            return;
        m_database = std::make_unique<Database>(
            m_options.file,
            Database::Options{Database::Durability::SurvivesPowerLoss, SCHEMA + m_schema, m_options.busyTimeout});
        if (!m_database->DamagedFile().empty()) {
            // The file that took the damaged one's place may not hold this account, so the player
            // has to log in again.
            m_account = 0;
            OnRestored();
        }
    }

    // Whether the request is worth another try.
    bool Mend(int code) {
        // Damage is met by going back to the backup, a full disk by folding the journal, which
        // needs an open database. For other errors, such as a busy file, a second run at once
        // would gain nothing here.
        if (code == SQLITE_CORRUPT || code == SQLITE_NOTADB)
            Restore();
        else if (code == SQLITE_FULL && m_database)
            m_database->FoldJournal();
        else
            return false;
        return true;
    }

    void Restore() {
        try {
            m_database->Restore();
        } catch (const DatabaseError&) {
            // The connection is of no more use after a failed restore; without it, the next
            // request starts by opening the file.
            m_database.reset();
            throw;
        }
        OnRestored();
    }

    void OnRestored() {
        // Kept until a login reports it or a save replaces the data.
        m_restored = true;
        // The backup's version is usually lower than the known one. With 9 known and 7 restored,
        // the next save would look like another device's and be refused; with none known it is let
        // through.
        m_knownVersion.reset();
        LogError("The backend's file was damaged and set aside as " + m_database->DamagedFile().string());
    }

    void RequireAccount() const {
        if (m_account == 0)
            throw BackendFailure{PlayFabErrorCode::InvalidTicket, "InvalidTicket", "Nobody is logged in."};
    }

    // Of several devices, the one that logged in last plays. The new version tells the others.
    void TakeOver() {
        // An account that was never saved keeps version 0, which RestoreUserData needs to tell it
        // apart. With one player there is no other device to warn, and the version stays.
        if (!m_options.hasOnePlayer)
            m_database->Run("UPDATE accounts SET dataVersion = dataVersion + 1 WHERE id = ? AND dataVersion > 0",
                            m_account);
    }

    // A game that is left open somewhere saves its old state on and on.
    void RequireNewestState() {
        // No known version means that the data was just restored; whatever the game holds is then
        // accepted.
        if (m_options.hasOnePlayer || !m_knownVersion)
            return;
        LoginAnswer stored;
        ReadAccount(stored);
        if (*m_knownVersion != stored.dataVersion)
            throw BackendFailure{PlayFabErrorCode::PlayedElsewhere, "PlayedElsewhere",
                                 "Another device has taken over."};
    }

    // Gives 0 when nothing is found. The join leaves out an identity whose account no longer
    // exists, so it counts as free.
    int64_t FindAccount(Identity kind, const std::string& identity) {
        auto query = m_database->Select(
            "SELECT id FROM identities JOIN accounts ON account = id WHERE kind = ? AND identity = ?",
            static_cast<int>(kind), identity);
        return query.Next() ? query.Int(0) : 0;
    }

    // The account of a player whose device forgot who it is. None when there is a choice.
    int64_t FindOnlyAccount() {
        if (!m_options.hasOnePlayer)
            return 0;
        auto query = m_database->Select("SELECT count(*), max(id) FROM accounts");
        query.Next();
        // No accounts beside a backup is treated as damage: the code makes Mend restore the file,
        // and Handle runs the login again. Otherwise a new, empty account would quietly take the
        // place of the lost one.
        if (query.Int(0) == 0 && m_database->HasBackup())
            throw DatabaseError(SQLITE_CORRUPT, "The accounts are gone.");
        // With a count of 1, max(id) is that account's id. Two accounts give 0, and Login creates
        // a third.
        return query.Int(0) == 1 ? query.Int(1) : 0;
    }

    // REPLACE lets an identity move on from an account that is gone; Login and Link have checked
    // before that it belongs to nobody else.
    void AddIdentity(Identity kind, const std::string& identity, int64_t account) {
        m_database->Run("INSERT OR REPLACE INTO identities VALUES (?, ?, ?)", static_cast<int>(kind), identity,
                        account);
    }

    int64_t CreateAccount(int64_t now) {
        const std::string guid = Device::NewGuid();
        std::string playerId;
        std::remove_copy(guid.begin(), guid.end(), std::back_inserter(playerId), '-');
        std::transform(playerId.begin(), playerId.end(), playerId.begin(), ::toupper);
        // The first 16 hex digits in capitals: 3f2a91c4-7b0e-4d58-... becomes 3F2A91C47B0E4D58.
        // Should two ever be equal, the UNIQUE column makes the insert fail, and no two players
        // share an id.
        playerId.resize(16);
        m_database->Run("INSERT INTO accounts (playerId, createdAt) VALUES (?, ?)", playerId, now);
        return m_database->LastInsertId();
    }

    void ReadAccount(LoginAnswer& answer) {
        auto query = m_database->Select(
            "SELECT playerId, displayName, createdAt, dataVersion FROM accounts WHERE id = ?", m_account);
        // Can happen after going back to a backup from before the account was made. It is answered
        // like a missing login, since a new login is what helps.
        if (!query.Next())
            throw BackendFailure{PlayFabErrorCode::InvalidTicket, "InvalidTicket", "The account is gone."};
        answer.playerId = query.Text(0);
        // Accounts have no separate entity here, so both ids are the same.
        answer.entityId = answer.playerId;
        answer.entityType = "title_player_account";
        answer.account = {query.Text(1), query.Int(2)};
        answer.dataVersion = static_cast<uint32_t>(query.Int(3));
    }

    // `select` must have the account as its one parameter and give key, value and time in this
    // order.
    UserDataRecords ReadRecords(const char* select) {
        UserDataRecords records;
        for (auto query = m_database->Select(select, m_account); query.Next();)
            records[query.Text(0)] = {query.Text(1), query.Int(2)};
        return records;
    }

    // Puts the whole function into one transaction. If it throws, the commit is skipped, and a
    // repeated run starts from the state before it.
    std::string Run(const ServerFunction& function, const std::string& parameters, int64_t now) {
        Database::Transaction transaction(*m_database);
        std::string answer = function({*m_database, m_account, now, parameters});
        transaction.Commit();
        return answer;
    }

    // `result` stays empty and the logs are an empty list, which Execute fills for a refusal. As
    // there, broken UTF-8 in the message is replaced instead of throwing.
    static FunctionAnswer MakeScriptError(const char* name, const std::string& message) {
        const nlohmann::json error{{"Error", name}, {"Message", message}, {"StackTrace", ""}};
        return {"", error.dump(-1, ' ', false, nlohmann::json::error_handler_t::replace), "[]"};
    }

    const Options m_options;
    Dispatcher& m_dispatcher;
    // What Register has collected; it follows SCHEMA, so registered tables can build on the ones
    // there.
    std::string m_schema;
    std::unordered_map<std::string, ServerFunction> m_functions;
    std::unique_ptr<Database> m_database;
    // 0 while nobody is logged in.
    int64_t m_account = 0;
    std::pair<Identity, std::string> m_identity;  // by which the account was reached
    std::optional<uint32_t> m_knownVersion;       // of the account's data; none after damage
    int64_t m_lastBackup = 0;
    bool m_restored = false;
};

EmbeddedBackend::EmbeddedBackend(const Options& options, Dispatcher& dispatcher)
    : m_dispatcher(dispatcher), m_server(std::make_shared<Server>(options, dispatcher)) {}

EmbeddedBackend::~EmbeddedBackend() = default;

template <class T>
void EmbeddedBackend::Call(const std::string& operation, const Object* owner, Request<T> request, Answer<T> answer) {
    // The time is taken here, when the game asks, and not when the worker gets to it; a second run
    // in Handle uses the same. The job shares ownership of the server, so work that is still
    // queued can finish after this object is gone.
    m_dispatcher.Run<T>(
        "backend/" + operation, owner,
        [server = m_server, now = ServiceClock::Now(), request = std::move(request)] {
            return server->Handle(request, now);
        },
        std::move(answer));
}

// Queued like the requests, so a function is there for whatever is asked after it. It doesn't pass
// through Handle and opens no file; its schema takes effect with the next request.
void EmbeddedBackend::RegisterFunction(const std::string& name, ServerFunction function, const std::string& schema) {
    m_dispatcher.Run<Done>(
        "backend/register", nullptr,
        [server = m_server, name, function = std::move(function), schema]() -> Outcome<Done> {
            server->Register(name, function, schema);
            return Done();
        },
        nullptr);
}

void EmbeddedBackend::Login(const std::string& operation, Identity kind, const std::string& identity,
                            bool createAccount, const Object* owner, Answer<LoginAnswer> answer) {
    Call<LoginAnswer>(
        operation, owner, [=](Server& server, int64_t now) { return server.Login(kind, identity, createAccount, now); },
        [this, answer = std::move(answer)](Outcome<LoginAnswer> outcome) {
            // Once true it stays true: a later login that fails leaves the server on the earlier
            // account.
            m_loggedIn = m_loggedIn || outcome;
            if (answer)
                answer(std::move(outcome));
        });
}

void EmbeddedBackend::LoginWithCustomId(const std::string& customId, bool createAccount, const Object* owner,
                                        Answer<LoginAnswer> answer) {
    Login("LoginWithCustomID", Identity::CustomId, customId, createAccount, owner, std::move(answer));
}

void EmbeddedBackend::LoginWithHalvesta(const std::string& userId, const std::string& ticket, bool createAccount,
                                        const Object* owner, Answer<LoginAnswer> answer) {
    if (ticket.empty()) {
        // The refusal takes the same way as other requests, so the caller gets it later and in the
        // usual form, never during its own call.
        Call<LoginAnswer>(
            "LoginWithHalvesta", owner,
            [](Server&, int64_t) -> LoginAnswer {
                throw BackendFailure{PlayFabErrorCode::InvalidPublisherToken, "InvalidPublisherToken", "No ticket."};
            },
            std::move(answer));
        return;
    }
    Login("LoginWithHalvesta", Identity::Halvesta, userId, createAccount, owner, std::move(answer));
}

void EmbeddedBackend::LinkCustomId(const std::string& customId, const Object* owner, Answer<Done> answer) {
    Call<Done>(
        "LinkCustomID", owner,
        [=](Server& server, int64_t) {
            server.Link(Identity::CustomId, customId);
            return Done();
        },
        std::move(answer));
}

void EmbeddedBackend::LinkHalvesta(const std::string& userId, const std::string&, const Object* owner,
                                   Answer<Done> answer) {
    Call<Done>(
        "LinkHalvesta", owner,
        [=](Server& server, int64_t) {
            server.Link(Identity::Halvesta, userId);
            return Done();
        },
        std::move(answer));
}

void EmbeddedBackend::GetTitleData(const Object* owner, Answer<TitleData> answer) {
    Call<TitleData>(
        "GetTitleData", owner, [](Server& server, int64_t) { return server.GetTitleData(); }, std::move(answer));
}

void EmbeddedBackend::GetUserData(const Object* owner, Answer<UserDataAnswer> answer) {
    Call<UserDataAnswer>(
        "GetUserData", owner, [](Server& server, int64_t) { return server.GetUserData(); }, std::move(answer));
}

void EmbeddedBackend::RestoreUserData(const UserDataRecords& unreadable, const Object* owner,
                                      Answer<LoginAnswer> answer) {
    Call<LoginAnswer>(
        "RestoreUserData", owner, [=](Server& server, int64_t now) { return server.RestoreUserData(unreadable, now); },
        std::move(answer));
}

void EmbeddedBackend::UpdateUserData(const std::map<std::string, std::string>& data,
                                     const std::vector<std::string>& keysToRemove, const Object* owner,
                                     Answer<uint32_t> answer) {
    Call<uint32_t>(
        "UpdateUserData", owner,
        [=](Server& server, int64_t now) { return server.UpdateUserData(data, keysToRemove, now); }, std::move(answer));
    // A request of its own, queued behind the save: when the copy fails, the save isn't reported
    // as failed. BACKUP_PERIOD keeps most saves from making one.
    Call<Done>(
        "backup", nullptr,
        [](Server& server, int64_t now) {
            server.BackUp(now, BACKUP_PERIOD);
            return Done();
        },
        nullptr);
}

void EmbeddedBackend::BackUp() {
    Call<Done>(
        "backup", nullptr,
        [](Server& server, int64_t now) {
            server.BackUp(now, 0);
            return Done();
        },
        nullptr);
}

void EmbeddedBackend::UpdateUserTitleDisplayName(const std::string& name, const Object* owner,
                                                 Answer<std::string> answer) {
    Call<std::string>(
        "UpdateUserTitleDisplayName", owner, [=](Server& server, int64_t) { return server.UpdateDisplayName(name); },
        std::move(answer));
}

void EmbeddedBackend::WritePlayerEvent(const std::string& name, const std::string& body, const Object* owner,
                                       Answer<Done> answer) {
    Call<Done>(
        "WritePlayerEvent", owner,
        [=](Server& server, int64_t now) {
            server.WriteEvent(name, body, now);
            return Done();
        },
        std::move(answer));
}

void EmbeddedBackend::ChangeMemberRole(const std::string& request, const Object* owner, Answer<Done> answer) {
    Call<Done>(
        "changeMemberRole", owner, [=](Server& server, int64_t now) { return server.ChangeMemberRole(request, now); },
        std::move(answer));
}

// Whether a server function has failed; then the answer tells so.
template <class T>
static bool HasFailed(const Outcome<FunctionAnswer>& outcome, const BackendClient::Answer<T>& answer) {
    // There are two ways to fail: the call itself, which has no outcome, and the function, whose
    // error lies inside a successful one. On true the answer has been given, and the caller must
    // not give another.
    if (outcome && outcome->error.empty())
        return false;
    answer(outcome ? ServiceError{static_cast<int>(PlayFabErrorCode::Unknown), "ScriptError", outcome->error}
                   : outcome.Error());
    return true;
}

// Both leaderboard calls meet here: they differ in their parameters, and their rows are read in
// the same way.
static void AskForRows(BackendClient& backend, const nlohmann::json& parameters, const Object* owner,
                       BackendClient::Answer<PlayerLeaderboard> answer) {
    const auto readRows = [answer = std::move(answer)](const Outcome<FunctionAnswer>& outcome) {
        if (HasFailed(outcome, answer))
            return;
        PlayerLeaderboard rows;
        const nlohmann::json result = nlohmann::json::parse(outcome->result);
        // A row is a list in the order of PlayerLeaderboardEntry's fields: ["AB12", "Mia", 0, 350]
        // is the player AB12 named Mia, in first place with 350.
        for (const nlohmann::json& row : result.at("value"))
            rows.push_back({row.at(0), row.at(1), row.at(2), row.at(3)});
        answer(std::move(rows));
    };
    backend.ExecuteFunction("getStatisticLeaderboard", parameters.dump(), owner, readRows);
}

void EmbeddedBackend::GetLeaderboard(const std::string& statisticName, int startPosition, int maxResults,
                                     const Object* owner, Answer<PlayerLeaderboard> answer) {
    AskForRows(*this, {{"leaderboardName", statisticName}, {"start", startPosition}, {"count", maxResults}}, owner,
               std::move(answer));
}

void EmbeddedBackend::GetLeaderboardAroundPlayer(const std::string& statisticName, int maxResults, const Object* owner,
                                                 Answer<PlayerLeaderboard> answer) {
    // Leaves out "start", which is how the function can tell this request from one for a fixed
    // range.
    AskForRows(*this, {{"leaderboardName", statisticName}, {"count", maxResults}}, owner, std::move(answer));
}

void EmbeddedBackend::UpdatePlayerStatistics(const std::map<std::string, int>& statistics, const Object* owner,
                                             Answer<Done> answer) {
    // Made a list from the start, so that no statistics are sent as [] and not as null. A value of
    // 3 for "wins" becomes {"StatisticName":"wins","Value":3}.
    nlohmann::json updates = nlohmann::json::array();
    for (const auto& [name, value] : statistics)
        updates.push_back({{"StatisticName", name}, {"Value", value}});
    const auto confirm = [answer = std::move(answer)](const Outcome<FunctionAnswer>& outcome) {
        if (!HasFailed(outcome, answer))
            answer(Done());
    };
    ExecuteFunction("updatePlayerStatistics", nlohmann::json{{"statistics", updates}}.dump(), owner, confirm);
}

void EmbeddedBackend::ExecuteFunction(const std::string& name, const std::string& parameters, const Object* owner,
                                      Answer<FunctionAnswer> answer) {
    // The function's name is also the operation's, so the dispatcher knows each function by a name
    // of its own, such as "backend/getServerTime".
    Call<FunctionAnswer>(
        name, owner, [=](Server& server, int64_t now) { return server.Execute(name, parameters, now); },
        std::move(answer));
}

}  // namespace wendlow
