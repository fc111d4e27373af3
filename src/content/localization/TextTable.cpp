/*
 * Keeps one table of texts in memory, with a row for each key and a column for each language, and
 * answers look-ups from the current column. The static methods share s_table: a look-up first sees
 * to it that loading was tried, then settles the column where it needs one, then reads the row. A
 * new table replaces rows and languages but keeps the chosen language by name, because its column
 * may be elsewhere.
 */
#include "content/localization/TextTable.h"

#include "content/assets/AssetManager.h"
#include "content/assets/TableReader.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "engine/base/Log.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

namespace {

constexpr size_t UNKNOWN = static_cast<size_t>(-1);

struct Table {
    std::vector<std::string> languages;
    OrderedMap<std::string, std::vector<std::string>> texts;
    std::string language;
    // UNKNOWN until the language was found among the columns; ChooseColumn settles it at the next
    // look-up.
    size_t column = UNKNOWN;
    bool loaded = false;

    size_t FindColumn(std::string_view wanted) const {
        const auto found = std::find(languages.begin(), languages.end(), wanted);
        return found == languages.end() ? UNKNOWN : static_cast<size_t>(found - languages.begin());
    }
    // False without any language.
    bool ChooseColumn() {
        if (column == UNKNOWN)
            column = FindColumn(language);
        // The first language takes over in memory only, so the device setting keeps the player's
        // choice. As the column is known from then on, the warning doesn't come back with each
        // look-up.
        if (column == UNKNOWN && !languages.empty()) {
            Log::Warning("Language not found: " + language);
            language = languages.front();
            column = 0;
        }
        return column != UNKNOWN;
    }
    // Relies on Load having given the row one cell for each language. With English and German as
    // languages, the row {"Yes", ""} gives "Yes" in German too.
    const std::string& TextOf(const std::vector<std::string>& row) const {
        return row[column].empty() ? row.front() : row[column];
    }
};

Table s_table;

bool LoadResource(std::string_view name) {
    const TextAsset* asset = AssetManager::instance().LoadAsset<TextAsset>(name);
    return asset && TextTable::Load(asset->text);
}

void LoadInitialTable() {
    if (s_table.loaded)
        return;
    // Set before the attempt, so that a failed one isn't repeated by each look-up.
    s_table.loaded = true;
    if (!LoadResource("DefaultStrings"))
        LoadResource(PlayerPrefsHelper::GetString(TextTable::LANGUAGE_SETTING, TextTable::DEFAULT_LANGUAGE));
}

}  // namespace

bool TextTable::Load(std::string_view table) {
    TableReader reader(table);
    std::vector<std::string> row;
    // The header is checked before anything is cleared. Its first cell stands above the keys, so
    // three cells mean two languages.
    if (!reader.ReadRow(row) || row.size() < 2)
        return false;
    s_table.loaded = true;
    s_table.texts.clear();
    s_table.languages.assign(row.begin() + 1, row.end());
    if (s_table.language.empty())
        s_table.language = PlayerPrefsHelper::GetString(LANGUAGE_SETTING, s_table.languages.front());
    s_table.column = s_table.FindColumn(s_table.language);
    while (reader.ReadRow(row)) {
        if (row.size() < 2 || row.front().empty())
            continue;
        // The key is needed here and in the warning, so it may only be erased from the row
        // afterwards. Of two rows with the same key the later one wins.
        const auto [entry, isNew] = s_table.texts.try_emplace(row.front());
        if (!isNew)
            Log::Warning("Localization key '" + row.front() + "' is already present");
        row.erase(row.begin());
        // Without the key, cells and languages have the same index. Short rows are filled up with
        // empty texts, which TextOf replaces, and surplus cells are dropped.
        row.resize(s_table.languages.size());
        entry->second = std::move(row);
    }
    return true;
}

void TextTable::Clear() {
    s_table = {};
}

const std::string& TextTable::GetLanguage() {
    // Stays empty when no table with languages could be loaded.
    if (s_table.language.empty())
        SetLanguage(PlayerPrefsHelper::GetString(LANGUAGE_SETTING, DEFAULT_LANGUAGE));
    return s_table.language;
}

bool TextTable::SetLanguage(std::string_view language) {
    LoadInitialTable();
    const size_t column = s_table.FindColumn(language);
    if (column == UNKNOWN) {
        Log::Warning("Cannot set language " + std::string(language) + "; there are no texts in it.");
        return false;
    }
    if (language == s_table.language && column == s_table.column)
        return true;
    s_table.language = language;
    s_table.column = column;
    PlayerPrefsHelper::SetString(LANGUAGE_SETTING, language);
    return true;
}

TextTable::LanguageScope::LanguageScope(std::string_view language) {
    LoadInitialTable();
    // Settled first, so that the destructor puts back a real column if the table has languages.
    // Only the column changes, so GetLanguage still names the player's language. The saved index
    // belongs to the table that is loaded now.
    s_table.ChooseColumn();
    m_column = s_table.column;
    if (const size_t column = s_table.FindColumn(language); column != UNKNOWN)
        s_table.column = column;
}

TextTable::LanguageScope::~LanguageScope() {
    s_table.column = m_column;
}

const std::vector<std::string>& TextTable::GetLanguages() {
    LoadInitialTable();
    return s_table.languages;
}

const std::string* TextTable::Get(std::string_view key) {
    if (key.empty())
        return nullptr;
    LoadInitialTable();
    if (!s_table.ChooseColumn()) {
        Log::Error("No localization data present");
        return nullptr;
    }
    const auto* row = s_table.texts.Find(key);
    return row ? &s_table.TextOf(*row) : nullptr;
}

const std::string* TextTable::GetKey(std::string_view text) {
    LoadInitialTable();
    if (!s_table.ChooseColumn())
        return nullptr;
    // Goes through the rows one by one and compares the cell itself, so a text that is only
    // borrowed from the first language isn't found.
    for (const auto& [key, row] : s_table.texts)
        if (row[s_table.column] == text)
            return &key;
    return nullptr;
}

bool TextTable::Exists(std::string_view key) {
    LoadInitialTable();
    // The key alone counts: a row whose texts are all empty exists too.
    return s_table.texts.contains(key);
}

}  // namespace wendlow
