#include "social/profiles/BadWordsDetector.h"

#include <algorithm>

#include "content/localization/TextTable.h"
#include "core/configuration/ConfigManager.h"
#include "core/utilities/StringUtil.h"
#include "engine/base/Log.h"
#include "engine/base/PlainText.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BadWordsDetectorConfig)

namespace {

constexpr std::string_view ENGLISH = "English";

bool IsContinuation(char byte) {
    return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

// The character that begins there; moves on to the next one.
uint32_t ReadCharacter(std::string_view text, size_t& at) {
    const auto first = static_cast<unsigned char>(text[at++]);
    uint32_t character = first < 0xC0 ? first : first < 0xE0 ? first & 0x1F : first < 0xF0 ? first & 0x0F : first & 7;
    for (; at < text.size() && IsContinuation(text[at]); ++at)
        character = character << 6 | (static_cast<unsigned char>(text[at]) & 0x3F);
    return character;
}

// Punctuation, symbols and pictures among what isn't ASCII. All else is taken for letters.
bool IsSymbol(uint32_t character) {
    constexpr std::pair<uint32_t, uint32_t> SYMBOLS[] = {
        {0x80, 0xA9},     {0xAB, 0xB4},      {0xB6, 0xB9},     {0xBB, 0xBF},     {0xD7, 0xD7},
        {0xF7, 0xF7},     {0x2000, 0x2BFF},  {0x3000, 0x3004}, {0x3008, 0x3020}, {0xD800, 0xF8FF},
        {0xFE00, 0xFE6F}, {0xFFF0, 0x1FFFF}, {0xE0000, ~0u}};
    return std::ranges::any_of(
        SYMBOLS, [&](const auto& range) { return character >= range.first && character <= range.second; });
}

// Regular expressions know the letters of ASCII alone, so every other letter becomes one of them.
std::string ToAscii(std::string_view text) {
    constexpr char LETTER = 'a', SYMBOL = '\x01';
    std::string ascii;
    for (size_t at = 0; at < text.size();) {
        const uint32_t character = ReadCharacter(text, at);
        ascii += character < 0x80 ? static_cast<char>(character) : IsSymbol(character) ? SYMBOL : LETTER;
    }
    return ascii;
}

char ReadDigit(char letter) {
    constexpr std::string_view DIGITS = "01345", LETTERS = "OIEAS";
    const size_t digit = DIGITS.find(letter);
    return digit == std::string_view::npos ? letter : LETTERS[digit];
}

}  // namespace

bool BadWordsDetectorConfig::MatchesInvalidator(std::string_view text) const {
    if (invalidatorRegexPattern.empty())
        return false;
    try {
        if (!m_invalidator)
            m_invalidator.emplace(invalidatorRegexPattern);
        return std::regex_search(ToAscii(text), *m_invalidator);
    } catch (const std::regex_error& error) {
        Log::Error("The pattern of characters that no name has can't be used: " + std::string(error.what()));
        return false;
    }
}

bool BadWordsDetectorConfig::HasBadWord(const std::string& language, std::string_view cleaned) const {
    const auto words = languageToWords.find(language);
    return words != languageToWords.end() && std::ranges::any_of(words->second, [&](const std::string& word) {
               return !word.empty() && cleaned.find(StringUtil::ToUpper(word)) != std::string_view::npos;
           });
}

bool BadWordsDetectorConfig::HasInvalidPattern(const std::string& language, std::string_view text,
                                               bool& hasInvalidCharacter, bool& hasBadWords) const {
    hasInvalidCharacter = text.empty() || MatchesInvalidator(text);
    hasBadWords = false;
    if (hasInvalidCharacter)
        return true;
    std::set<std::string> languages = extraEvalLanguages;
    languages.insert({std::string(ENGLISH), language});
    std::string suspicious = " " + StringUtil::ToUpper(text);
    for (const std::string& word : harmlessWords)
        PlainText::ReplaceAll(suspicious, StringUtil::ToUpper(word), " ");
    const std::string cleaned = BadWordsDetectorHelper::CleanUp(suspicious);
    hasBadWords = std::ranges::any_of(languages, [&](const std::string& each) { return HasBadWord(each, cleaned); });
    return hasBadWords;
}

const BadWordsDetectorConfig* BadWordsDetectorHelper::GetConfig() {
    return ConfigManager::instance().GetConfig<BadWordsDetectorConfig>("config");
}

bool BadWordsDetectorHelper::IsApprovedText(std::string_view text, bool& hasInvalidCharacter, bool& hasBadWords) {
    hasInvalidCharacter = text.empty();
    hasBadWords = false;
    if (text.empty())
        return false;
    const BadWordsDetectorConfig* config = GetConfig();
    return !config || !config->HasInvalidPattern(TextTable::GetLanguage(), text, hasInvalidCharacter, hasBadWords);
}

std::string BadWordsDetectorHelper::CleanUp(std::string_view text) {
    constexpr size_t LONGEST_RUN = 3;
    std::string cleaned;
    for (const char letter : StringUtil::ToUpper(text)) {
        if (letter == '.' || letter == '_' || letter == '-')
            continue;
        const char read = ReadDigit(letter);
        const size_t start = cleaned.size() - std::min(cleaned.size(), LONGEST_RUN);
        if (std::count(cleaned.begin() + static_cast<std::ptrdiff_t>(start), cleaned.end(), read) < 3 || read == ' ')
            cleaned += read;
    }
    return cleaned;
}

}  // namespace wendlow
