#pragma once

#include <optional>
#include <regex>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/OrderedMap.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// What may stand in a name that others see.
class BadWordsDetectorConfig : public Object {
public:
    std::string invalidatorRegexPattern = "[^\\w\\s\\._-]";  // a character that no name has
    OrderedMap<std::string, std::vector<std::string>> languageToWords;
    std::set<std::string> extraEvalLanguages;  // looked at besides English and the player's language
    std::vector<std::string> harmlessWords;    // that hold a bad one; after a blank, at the beginning of a word only

    // True for a text that can't be used.
    bool HasInvalidPattern(const std::string& language, std::string_view text, bool& hasInvalidCharacter,
                           bool& hasBadWords) const;

private:
    bool MatchesInvalidator(std::string_view text) const;
    bool HasBadWord(const std::string& language, std::string_view cleaned) const;

    mutable std::optional<std::regex> m_invalidator;

    WENDLOW_DESCRIBE(BadWordsDetectorConfig, (),
                     (invalidatorRegexPattern, languageToWords, extraEvalLanguages, harmlessWords))
};

class BadWordsDetectorHelper {
public:
    static const BadWordsDetectorConfig* GetConfig();
    // True when the text may be used; else one of the two says why not.
    static bool IsApprovedText(std::string_view text, bool& hasInvalidCharacter, bool& hasBadWords);
    // In capitals, without what hides a word: "H3.l-l0" is "HELLO", "cooool" is "COOOL".
    static std::string CleanUp(std::string_view text);
};

}  // namespace wendlow
