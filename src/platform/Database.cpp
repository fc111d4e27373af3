#include "platform/Database.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <chrono>
#include <thread>

namespace wendlow {

namespace fs = std::filesystem;

namespace {

constexpr int TIMES_TO_ASK_FOR_LOCK = 40;
constexpr auto WAIT_FOR_LOCK = std::chrono::milliseconds(50);

fs::path Beside(const fs::path& path, std::string_view suffix) {
    return fs::path(path) += suffix;
}

bool MeansDamage(int code) {
    return (code & 0xff) == SQLITE_NOTADB || (code & 0xff) == SQLITE_CORRUPT;
}

// Everyone who has the file open holds the lock shared; who replaces the file must hold it alone.
bool TakeAlone(int lock) {
    for (int i = 0; i < TIMES_TO_ASK_FOR_LOCK; ++i) {
        if (flock(lock, LOCK_EX | LOCK_NB) == 0)
            return true;
        std::this_thread::sleep_for(WAIT_FOR_LOCK);
    }
    return false;
}

}  // namespace

Database::Database(fs::path path, const Options& options) : m_path(std::move(path)) {
    std::error_code ignored;
    fs::create_directories(m_path.parent_path(), ignored);
    m_lock = open(Beside(m_path, ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_lock < 0)
        throw DatabaseError(SQLITE_CANTOPEN, fmt::format("No right to write into {}", m_path.parent_path().string()));
    flock(m_lock, LOCK_SH);
    try {
        try {
            Open(options);
        } catch (const DatabaseError& error) {
            if (!MeansDamage(error.code))
                throw;
            Close();
            SetAside(options);
        }
    } catch (...) {
        Close();
        close(m_lock);
        throw;
    }
}

Database::~Database() {
    Close();
    close(m_lock);
}

void Database::Open(const Options& options) {
    // Created here so that nobody else on the machine can read it.
    const int file = open(m_path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0)
        close(file);
    if (sqlite3_open_v2(m_path.c_str(), &m_handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr) != SQLITE_OK)
        Fail("open");
    sqlite3_extended_result_codes(m_handle, 1);
    sqlite3_busy_timeout(m_handle, options.busyTimeout);
    ChooseJournal(options.busyTimeout);
    Execute(options.durability == Durability::SurvivesPowerLoss ? "PRAGMA synchronous=FULL"
                                                                : "PRAGMA synchronous=NORMAL");
    CheckForDamage();
    Execute(options.schema.c_str());
}

// SQLite doesn't wait by itself here when several games create the file at once.
void Database::ChooseJournal(int busyTimeout) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(busyTimeout);
    while (true) {
        try {
            return Execute("PRAGMA journal_mode=WAL");
        } catch (const DatabaseError& error) {
            if ((error.code & 0xff) != SQLITE_BUSY || std::chrono::steady_clock::now() > end)
                throw;
        }
        std::this_thread::sleep_for(WAIT_FOR_LOCK / 10);
    }
}

void Database::CheckForDamage() {
    Query check = Select("PRAGMA quick_check(1)");
    if (!check.Next() || check.Text(0) != "ok")
        throw DatabaseError(SQLITE_CORRUPT, fmt::format("{} is damaged", m_path.string()));
}

void Database::Close() {
    for (const auto& [sql, statement] : m_statements)
        sqlite3_finalize(statement);
    m_statements.clear();
    sqlite3_close(m_handle);
    m_handle = nullptr;
}

void Database::SetAside(const Options& options) {
    flock(m_lock, LOCK_UN);
    if (!TakeAlone(m_lock))
        throw DatabaseError(SQLITE_BUSY, fmt::format("{} is damaged and in use by another game", m_path.string()));
    try {
        Open(options);  // another game may have mended it meanwhile
    } catch (const DatabaseError& error) {
        if (!MeansDamage(error.code))
            throw;
        Close();
        int number = 1;
        while (fs::exists(Beside(m_path, fmt::format(".damaged-{}", number))))
            ++number;
        m_damagedFile = Beside(m_path, fmt::format(".damaged-{}", number));
        fs::rename(m_path, m_damagedFile);
        for (const char* part : {"-wal", "-shm"}) {
            if (fs::exists(Beside(m_path, part)))
                fs::rename(Beside(m_path, part), Beside(m_damagedFile, part));
        }
        const fs::path backup = Beside(m_path, ".backup");
        if (fs::exists(backup))
            fs::copy_file(backup, m_path);
        Open(options);
    }
    flock(m_lock, LOCK_SH);
}

void Database::BackUp() {
    const fs::path copy = Beside(m_path, fmt::format(".backup-{}", getpid()));
    fs::remove(copy);
    Run("VACUUM INTO ?", copy.string());
    const int file = open(copy.c_str(), O_RDWR | O_CLOEXEC);
    if (file >= 0) {
        fchmod(file, 0600);
        fsync(file);
        close(file);
    }
    fs::rename(copy, Beside(m_path, ".backup"));
}

void Database::Fail(const char* doing) const {
    const int code = m_handle ? sqlite3_extended_errcode(m_handle) : SQLITE_NOMEM;
    const char* reason = m_handle ? sqlite3_errmsg(m_handle) : "out of memory";
    throw DatabaseError(code, fmt::format("Cannot {} {}: {}", doing, m_path.filename().string(), reason));
}

void Database::Execute(const char* sql) {
    if (sqlite3_exec(m_handle, sql, nullptr, nullptr, nullptr) != SQLITE_OK)
        Fail("use");
}

sqlite3_stmt* Database::Prepare(const char* sql) {
    sqlite3_stmt*& statement = m_statements[sql];
    if (!statement && sqlite3_prepare_v2(m_handle, sql, -1, &statement, nullptr) != SQLITE_OK)
        Fail("use");
    return statement;
}

int Database::Changes() const {
    return sqlite3_changes(m_handle);
}

int64_t Database::LastInsertId() const {
    return sqlite3_last_insert_rowid(m_handle);
}

Database::Query::~Query() {
    if (!m_statement)
        return;
    sqlite3_reset(m_statement);
    sqlite3_clear_bindings(m_statement);
}

bool Database::Query::Next() {
    const int result = sqlite3_step(m_statement);
    if (result != SQLITE_ROW && result != SQLITE_DONE)
        m_database.Fail("use");
    return result == SQLITE_ROW;
}

bool Database::Query::IsNull(int column) const {
    return sqlite3_column_type(m_statement, column) == SQLITE_NULL;
}

int64_t Database::Query::Int(int column) const {
    return sqlite3_column_int64(m_statement, column);
}

double Database::Query::Double(int column) const {
    return sqlite3_column_double(m_statement, column);
}

std::string Database::Query::Text(int column) const {
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(m_statement, column));
    return text ? std::string(text, static_cast<size_t>(sqlite3_column_bytes(m_statement, column))) : std::string();
}

void Database::Query::Bind(int index, int64_t value) {
    sqlite3_bind_int64(m_statement, index, value);
}

void Database::Query::Bind(int index, double value) {
    sqlite3_bind_double(m_statement, index, value);
}

void Database::Query::Bind(int index, std::string_view value) {
    if (sqlite3_bind_text(m_statement, index, value.empty() ? "" : value.data(), static_cast<int>(value.size()),
                          SQLITE_TRANSIENT) != SQLITE_OK)
        m_database.Fail("use");
}

Database::Transaction::Transaction(Database& database) : m_database(database) {
    m_database.Execute("BEGIN IMMEDIATE");
}

Database::Transaction::~Transaction() {
    if (m_open)
        sqlite3_exec(m_database.m_handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

void Database::Transaction::Commit() {
    m_database.Execute("COMMIT");
    m_open = false;
}

}  // namespace wendlow
