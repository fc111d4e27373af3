#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <string_view>

namespace wendlow {

class Database;
class Dispatcher;

// The device's settings: whole numbers, decimals and texts by key. Every write survives a crash of the game at once;
// the disk itself is made sure of beside the main loop.
class SettingsStore {
public:
    SettingsStore(const std::string& file, Dispatcher& dispatcher);
    ~SettingsStore();

    // The default also when the key holds a value of another kind.
    int64_t GetInt(std::string_view key, int64_t defaultValue) const;
    double GetDouble(std::string_view key, double defaultValue) const;
    std::string GetText(std::string_view key, std::string_view defaultValue) const;
    bool Has(std::string_view key) const;

    void SetInt(std::string_view key, int64_t value);
    void SetDouble(std::string_view key, double value);
    void SetText(std::string_view key, std::string_view value);
    void Delete(std::string_view key);
    void DeleteAll();

    // Asks for the disk to be made sure of. Every write does so by itself.
    void Save();

private:
    struct Flusher;
    template <class T>
    bool Set(std::string_view key, const T& value);
    // Whether the disk took it.
    template <class Change>
    bool Write(const Change& change);

    Dispatcher& m_dispatcher;
    std::unique_ptr<Database> m_database;
    std::shared_ptr<Flusher> m_flusher;
    std::map<std::string, std::string, std::less<>> m_unstoredTexts;  // for which the disk had no room
};

}  // namespace wendlow
