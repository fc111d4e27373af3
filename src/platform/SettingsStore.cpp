/*
 * Keeps key-value settings in a small SQLite table. Getters read the store's own connection and
 * fall back to the default on a database error; a text whose write failed stays in memory and
 * hides the stored one. A successful change asks for a flush through the dispatcher, which works
 * on a second connection: it backs the file up when the number of rows has changed, and then moves
 * the write-ahead log into the main file.
 */
#include "platform/SettingsStore.h"

#include <atomic>

#include "engine/base/Log.h"
#include "platform/Database.h"
#include "platform/Dispatcher.h"

namespace wendlow {

namespace {

constexpr int BUSY_TIMEOUT = 250;  // milliseconds; writes happen on the main loop

// The SELECT reads no rows, but SQLite refuses to prepare it when the table lacks one of these
// columns. `value` has no declared type, so it keeps the kind it was stored with.
Database::Options MakeOptions() {
    return {Database::Durability::SurvivesCrash,
            "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value) WITHOUT ROWID;"
            "SELECT key, value FROM settings LIMIT 0;",
            BUSY_TIMEOUT};
}

// `type` is null for any.
template <class T, class Read>
T Get(Database& database, std::string_view key, const char* type, T defaultValue, const Read& read) {
    try {
        Database::Query query = database.Select("SELECT value, typeof(value) FROM settings WHERE key = ?", key);
        // The kind must match exactly: GetInt on a key that holds 2.5 ("real") gives the default,
        // not 2.
        return query.Next() && (!type || query.Text(1) == type) ? read(query) : defaultValue;
    } catch (const DatabaseError& error) {
        Log::Error(error.what());
        return defaultValue;
    }
}

}  // namespace

// The worker's own way to the file.
struct SettingsStore::Flusher {
    std::string file;
    std::unique_ptr<Database> database;
    std::atomic<bool> asked = false;
    // No row count is -1, so the first flush of a run makes a backup.
    int64_t backedUpCount = -1;

    void Flush() {
        // Cleared before the work: a write that comes in the middle can then ask for another
        // flush, and isn't left out.
        asked = false;
        if (!database)
            database = std::make_unique<Database>(file, MakeOptions());
        // A new setting may be one that can't be chosen again, as the device's id.
        if (const int64_t count = Count(); count != backedUpCount) {
            database->BackUp();
            // Reached only when the backup didn't throw; otherwise the next flush tries again.
            backedUpCount = count;
        }
        // PASSIVE moves what it can without waiting for readers or writers on other connections.
        database->Run("PRAGMA wal_checkpoint(PASSIVE)");
    }

    int64_t Count() const {
        Database::Query query = database->Select("SELECT count(*) FROM settings");
        return query.Next() ? query.Int(0) : 0;
    }
};

SettingsStore::SettingsStore(const std::string& file, Dispatcher& dispatcher)
    : m_dispatcher(dispatcher),
      m_database(std::make_unique<Database>(file, MakeOptions())),
      m_flusher(std::make_shared<Flusher>()) {
    m_flusher->file = file;
    if (const auto& damaged = m_database->DamagedFile(); !damaged.empty())
        Log::Error("The settings were damaged and set aside as " + damaged.string());
}

SettingsStore::~SettingsStore() = default;

int64_t SettingsStore::GetInt(std::string_view key, int64_t defaultValue) const {
    return Get(*m_database, key, "integer", defaultValue, [](const auto& query) { return query.Int(0); });
}

double SettingsStore::GetDouble(std::string_view key, double defaultValue) const {
    return Get(*m_database, key, "real", defaultValue, [](const auto& query) { return query.Double(0); });
}

std::string SettingsStore::GetText(std::string_view key, std::string_view defaultValue) const {
    // Looked up first, because the table may still hold an older text under this key.
    if (const auto unstored = m_unstoredTexts.find(key); unstored != m_unstoredTexts.end())
        return unstored->second;
    return Get(*m_database, key, "text", std::string(defaultValue), [](const auto& query) { return query.Text(0); });
}

bool SettingsStore::Has(std::string_view key) const {
    return Get(*m_database, key, nullptr, false, [](const auto&) { return true; });
}

template <class Change>
bool SettingsStore::Write(const Change& change) {
    try {
        change();
        Save();
        return true;
    } catch (const DatabaseError& error) {
        Log::Error(std::string("A setting was not stored. ") + error.what());
        return false;
    }
}

template <class T>
bool SettingsStore::Set(std::string_view key, const T& value) {
    return Write([&] { m_database->Run("INSERT OR REPLACE INTO settings VALUES (?, ?)", key, value); });
}

void SettingsStore::SetInt(std::string_view key, int64_t value) {
    Set(key, value);
}

void SettingsStore::SetDouble(std::string_view key, double value) {
    Set(key, value);
}

// A text that the disk refused can still be read for the rest of the run. The next successful
// write removes that copy, or it would hide the newer value.
void SettingsStore::SetText(std::string_view key, std::string_view value) {
    if (Set(key, value))
        m_unstoredTexts.erase(std::string(key));
    else
        m_unstoredTexts.insert_or_assign(std::string(key), value);
}

void SettingsStore::Delete(std::string_view key) {
    m_unstoredTexts.erase(std::string(key));
    Write([&] { m_database->Run("DELETE FROM settings WHERE key = ?", key); });
}

void SettingsStore::DeleteAll() {
    m_unstoredTexts.clear();
    Write([&] { m_database->Run("DELETE FROM settings"); });
}

void SettingsStore::Save() {
    // Requests are merged: ten writes before the worker starts lead to one flush.
    if (m_flusher->asked.exchange(true))
        return;
    // The job shares ownership of the flusher, so it can still run after the store is destroyed.
    const auto work = [flusher = m_flusher]() -> Outcome<Done> {
        flusher->Flush();
        return Done();
    };
    m_dispatcher.Run<Done>("settings", nullptr, work, [](const Outcome<Done>& outcome) {
        if (!outcome)
            Log::Warning("The settings could not be made sure of: " + outcome.Error().message);
    });
}

}  // namespace wendlow
