#pragma once

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

namespace wendlow {

// All texts of the game by key, in all its languages; one of them is the current one. Texts stay where they are until
// the next table is loaded. What is needed before any table was loaded comes from "DefaultStrings".
class TextTable {
public:
    // The device setting that holds the player's language.
    static constexpr std::string_view LANGUAGE_SETTING = "Language";
    static constexpr std::string_view DEFAULT_LANGUAGE = "English";

    // Replaces what was there. False for a table without languages: then everything stays.
    static bool Load(std::string_view table);
    static void Clear();  // for tests

    static const std::string& GetLanguage();
    // Also keeps the choice on this device. False for a language that the table lacks: then the current one stays.
    static bool SetLanguage(std::string_view language);
    // For its life texts are in another language, if there are any; the player's choice stays.
    class LanguageScope {
    public:
        explicit LanguageScope(std::string_view language);
        ~LanguageScope();

    private:
        size_t m_column;
    };
    // In the order of the table's columns. The first one stands in for texts that another one lacks.
    static const std::vector<std::string>& GetLanguages();

    // Null when the table lacks the key.
    static const std::string* Get(std::string_view key);
    // The first key with this text in the current language; null when there is none.
    static const std::string* GetKey(std::string_view text);
    static bool Exists(std::string_view key);
};

}  // namespace wendlow
