#pragma once

#include <cstdint>
#include <filesystem>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>

struct sqlite3;
struct sqlite3_stmt;

namespace wendlow {

class DatabaseError : public std::runtime_error {
public:
    DatabaseError(int failureCode, const std::string& message) : std::runtime_error(message), code(failureCode) {}
    const int code;  // an SQLite result code
};

// One SQLite file. Several threads and programs may have it open, each through a Database of its own.
class Database {
public:
    enum class Durability {
        SurvivesCrash,      // of the program; a power cut may take the last writes
        SurvivesPowerLoss,  // a write that returned is on the disk
    };
    struct Options {
        Durability durability = Durability::SurvivesPowerLoss;
        std::string schema;      // run at every opening; when it fails, the file is damaged
        int busyTimeout = 5000;  // milliseconds to wait for another program's write
    };

    // Opens or creates the file. A damaged one is set aside under another name, never overwritten, and the newest sound
    // backup takes its place, or an empty file when there is none. Throws DatabaseError when that can't be done.
    Database(std::filesystem::path path, Options options);
    ~Database();
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;

    // Where the last damaged file went, if there was one.
    const std::filesystem::path& DamagedFile() const { return m_damagedFile; }
    // Gives back the room that the journal of the last writes takes. No query may be open.
    void FoldJournal();
    // Writes a copy beside the file, from which a damaged one can be restored. The one before it is kept too.
    void BackUp();
    bool HasBackup() const;
    // For damage that shows only in use: does what the opening does with a damaged file. No query may be open.
    void Restore();

    // A statement with its parameters filled in; columns are read after a Next that returned true.
    class Query {
    public:
        Query(Query&& other) noexcept : m_database(other.m_database), m_statement(other.m_statement) {
            other.m_statement = nullptr;
        }
        ~Query();
        bool Next();
        int64_t Int(int column) const;
        double Double(int column) const;
        std::string Text(int column) const;

    private:
        friend class Database;
        Query(Database& database, sqlite3_stmt* statement) : m_database(database), m_statement(statement) {}
        void Bind(int index, int64_t value);
        void Bind(int index, double value);
        void Bind(int index, std::string_view value);

        Database& m_database;
        sqlite3_stmt* m_statement;
    };

    // `sql` is prepared once and remembered: pass literals only. A statement runs one query at a time.
    template <class... Parameters>
    Query Select(const char* sql, const Parameters&... parameters) {
        Query query(*this, Prepare(sql));
        int index = 0;
        (query.Bind(++index, Convert(parameters)), ...);
        return query;
    }
    // Returns the number of rows changed.
    template <class... Parameters>
    int Run(const char* sql, const Parameters&... parameters) {
        Query query = Select(sql, parameters...);
        while (query.Next()) {
        }
        return Changes();
    }
    int64_t LastInsertId() const;

    // All that happens within its life is written together by Commit, or not at all.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        ~Transaction();
        void Commit();

    private:
        Database& m_database;
        bool m_open = true;
    };

private:
    template <class T>
    static auto Convert(const T& value) {
        if constexpr (std::is_integral_v<T>)
            return static_cast<int64_t>(value);
        else if constexpr (std::is_floating_point_v<T>)
            return static_cast<double>(value);
        else
            return std::string_view(value);
    }

    void Open();
    void ChooseJournal();
    void CheckForDamage();
    void Close();
    void Mend(bool isDamaged);
    void SetAside();
    bool TakeBackup();
    sqlite3_stmt* Prepare(const char* sql);
    void Execute(const char* sql);
    [[noreturn]] void Fail(const char* doing) const;
    int Changes() const;

    const std::filesystem::path m_path;
    const Options m_options;
    std::filesystem::path m_damagedFile;
    sqlite3* m_handle = nullptr;
    int m_lock = -1;
    std::unordered_map<const char*, sqlite3_stmt*> m_statements;
};

}  // namespace wendlow
