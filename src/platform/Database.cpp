#include "platform/Database.h"

#include <fcntl.h>
#include <fmt/format.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <thread>

namespace wendlow {

namespace fs = std::filesystem;

namespace {

constexpr const char* JOURNAL_LIMIT = "PRAGMA wal_autocheckpoint=64";  // pages of 4 kB
constexpr int TIMES_TO_ASK_FOR_LOCK = 40;
constexpr auto WAIT_FOR_LOCK = std::chrono::milliseconds(50);

fs::path Beside(const fs::path& path, std::string_view suffix) {
    return fs::path(path) += suffix;
}

// A game that ended in the middle of a backup leaves it behind.
void RemoveUnfinishedBackups(const fs::path& path) {
    const std::string prefix = Beside(path, ".new-").filename().string();
    std::error_code ignored;
    for (const fs::directory_entry& file : fs::directory_iterator(path.parent_path(), ignored)) {
        const std::string name = file.path().filename().string();
        const int process = name.starts_with(prefix) ? std::atoi(name.c_str() + prefix.size()) : 0;
        if (process > 0 && kill(process, 0) != 0 && errno == ESRCH)
            fs::remove(file.path(), ignored);
    }
}

// From newest to oldest.
constexpr const char* BACKUPS[] = {".backup", ".backup-older"};

// Whether an error while opening speaks of the file, and not of the machine.
bool MeansDamage(int code) {
    switch (code) {
        case SQLITE_IOERR_SHORT_READ:
        case SQLITE_IOERR_CORRUPTFS:
        case SQLITE_IOERR_DATA:
            return true;
        default:
            break;
    }
    switch (code & 0xff) {
        case SQLITE_AUTH:
        case SQLITE_BUSY:
        case SQLITE_CANTOPEN:
        case SQLITE_FULL:
        case SQLITE_IOERR:
        case SQLITE_LOCKED:
        case SQLITE_NOMEM:
        case SQLITE_PERM:
        case SQLITE_PROTOCOL:
        case SQLITE_READONLY:
            return false;
        default:
            return true;
    }
}

void Move(const fs::path& from, const fs::path& to) {
    std::error_code failure;
    fs::rename(from, to, failure);
    if (failure)
        throw DatabaseError(SQLITE_CANTOPEN, fmt::format("Cannot move {}: {}", from.string(), failure.message()));
}

bool IsEmpty(const fs::path& file) {
    std::error_code missing;
    const uintmax_t size = fs::file_size(file, missing);
    return missing || size == 0;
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

Database::Database(fs::path path, Options options) : m_path(std::move(path)), m_options(std::move(options)) {
    std::error_code ignored;
    fs::create_directories(m_path.parent_path(), ignored);
    m_lock = open(Beside(m_path, ".lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (m_lock < 0)
        throw DatabaseError(SQLITE_CANTOPEN, fmt::format("No right to write into {}", m_path.parent_path().string()));
    flock(m_lock, LOCK_SH);
    try {
        try {
            // SQLite sees no fault in an empty file, but one that was backed up once has lost everything.
            if (IsEmpty(m_path) && HasBackup())
                throw DatabaseError(SQLITE_CORRUPT, fmt::format("{} is empty", m_path.string()));
            Open();
        } catch (const DatabaseError& error) {
            if (!MeansDamage(error.code))
                throw;
            Mend(false);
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

void Database::Open() {
    // Created here so that nobody else on the machine can read it.
    const int file = open(m_path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
    if (file >= 0)
        close(file);
    if (sqlite3_open_v2(m_path.c_str(), &m_handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr) != SQLITE_OK)
        Fail("open");
    sqlite3_extended_result_codes(m_handle, 1);
    sqlite3_busy_timeout(m_handle, m_options.busyTimeout);
    ChooseJournal();
    Execute(JOURNAL_LIMIT);
    Execute(m_options.durability == Durability::SurvivesPowerLoss ? "PRAGMA synchronous=FULL"
                                                                  : "PRAGMA synchronous=NORMAL");
    CheckForDamage();
    Execute(m_options.schema.c_str());
}

// SQLite doesn't wait by itself here when several games create the file at once.
void Database::ChooseJournal() {
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(m_options.busyTimeout);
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
    Query check = Select("PRAGMA integrity_check(1)");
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

// `isDamaged` when the opening wouldn't notice by itself.
void Database::Mend(bool isDamaged) {
    Close();
    flock(m_lock, LOCK_UN);
    if (!TakeAlone(m_lock)) {
        flock(m_lock, LOCK_SH);
        throw DatabaseError(SQLITE_BUSY, fmt::format("{} is damaged and in use by another game", m_path.string()));
    }
    // Another game may have mended it meanwhile. Else each round uses up a file, and the last one begins with none.
    bool isNew = false;
    for (bool isLost = isDamaged || (IsEmpty(m_path) && HasBackup()); !m_handle; isLost = true) {
        if (isLost) {
            SetAside();
            isNew = !TakeBackup();
        }
        try {
            Open();
        } catch (const DatabaseError& error) {
            Close();
            if (isNew || !MeansDamage(error.code))
                throw;
        }
    }
    flock(m_lock, LOCK_SH);
}

void Database::SetAside() {
    int number = 1;
    while (fs::exists(Beside(m_path, fmt::format(".damaged-{}", number))))
        ++number;
    m_damagedFile = Beside(m_path, fmt::format(".damaged-{}", number));
    for (const char* part : {"", "-wal", "-shm"}) {
        if (fs::exists(Beside(m_path, part)))
            Move(Beside(m_path, part), Beside(m_damagedFile, part));
    }
}

bool Database::TakeBackup() {
    for (const char* backup : BACKUPS) {
        if (!IsEmpty(Beside(m_path, backup))) {
            Move(Beside(m_path, backup), m_path);
            return true;
        }
    }
    return false;
}

bool Database::HasBackup() const {
    return std::ranges::any_of(BACKUPS, [this](const char* backup) { return !IsEmpty(Beside(m_path, backup)); });
}

void Database::Restore() {
    Mend(true);
}

void Database::FoldJournal() {
    Execute("PRAGMA wal_checkpoint(TRUNCATE)");
}

void Database::BackUp() {
    const fs::path copy = Beside(m_path, fmt::format(".new-{}", getpid()));
    unlink(copy.c_str());
    RemoveUnfinishedBackups(m_path);
    Run("VACUUM INTO ?", copy.string());
    const int file = open(copy.c_str(), O_RDWR | O_CLOEXEC);
    if (file >= 0) {
        fchmod(file, 0600);
        fsync(file);
        close(file);
    }
    const auto& [newest, older] = BACKUPS;
    if (fs::exists(Beside(m_path, newest)))
        Move(Beside(m_path, newest), Beside(m_path, older));
    Move(copy, Beside(m_path, newest));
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
