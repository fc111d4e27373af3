#pragma once

#include <string>
#include <string_view>

#include "core/GameMode.h"
#include "core/managers/BaseManager.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// Values for the placeholders of a text, by name.
using TextReplacements = OrderedMap<std::string, std::string>;

// Fonts for characters that the house font lacks.
class LocalizationFontsConfig : public Object {
public:
    OrderedMap<std::string, std::string> languagesFallbackFonts;  // by language

    WENDLOW_DESCRIBE(LocalizationFontsConfig, (), (languagesFallbackFonts))
};

// Every text that the player reads, by key, in the player's language. A text may hold placeholders, as "{{amount}}",
// and the texts of other keys, as "[[ResourceName_Points]]". A key without a text shows as "<key>".
class LocalizationManager : public BaseManager<LocalizationManager> {
public:
    static constexpr std::string_view DEFAULT_FALLBACK_FONT = "FallbackFont";

    // The text resource with the table.
    std::string localizationCSV = "Localization";
    static Event<> OnLocalizationUpdated;

    Routine Initialize();
    void LoadCSV(std::string_view table);

    // Without replacements nothing is copied: the text stays until the next table is loaded.
    const std::string& GetText(std::string_view key) const;
    std::string GetText(std::string_view key, const TextReplacements& replacements,
                        bool suppressDebugLog = false) const;
    const std::string& GetPrefixedText(std::string_view prefix, std::string_view key) const;
    std::string GetPrefixedText(std::string_view prefix, std::string_view key, const TextReplacements& replacements,
                                bool suppressDebugLog = false) const;
    bool HasText(std::string_view key) const;
    bool HasPrefixedText(std::string_view prefix, std::string_view key) const;
    const std::string& GetItemName(std::string_view itemName) const;
    const std::string& GetResourceName(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    const std::string& GetResourceIcon(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    // Empty when the table has none.
    const std::string& GetResourceDescription(std::string_view resourceName, GameMode gameMode = GameMode::None) const;
    std::string ReplaceTokens(std::string text, const TextReplacements& replacements) const;

    // As "1h 2m" or "1 hour 2 minutes". Below 1, the number of units isn't limited.
    std::string FormatTime(int64_t seconds, int numSignificantUnits, bool showDays, bool abbreviateUnits,
                           bool roundUp) const;
    // For countdowns, as "1h 2m". They end at "1s": what follows may take a moment to come.
    std::string FormatTimeLeft(int64_t seconds, int numSignificantUnits) const;
    // Server times, as the player's region writes the local time.
    std::string GetLocalizedDateTime(int64_t eventTime) const;

private:
    struct Unit {
        std::string one;
        std::string many;
        std::string suffix;
    };

    static void ChooseLanguage();
    static void SetFallbackFont();
    void CacheUnits();
    bool CheckInitialized() const;
    const std::string& GetResourceText(std::string_view prefix, std::string_view resourceName, GameMode gameMode) const;
    std::string GetReference(std::string_view key) const;

    Unit m_day;
    Unit m_hour;
    Unit m_minute;
    Unit m_second;
    // Texts that had to be put together, by key.
    mutable OrderedMap<std::string, std::string> m_composed;
};

inline const LocalizationManager& Texts() {
    return LocalizationManager::instance();
}

}  // namespace wendlow
