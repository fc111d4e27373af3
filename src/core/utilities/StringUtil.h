#pragma once

#include <string>
#include <string_view>

namespace wendlow {

// The game's numbers as short texts, in the way of the player's region, and small operations on texts.
class StringUtil {
public:
    static constexpr double SMALLEST_ABBREVIATED_DOUBLE = 100000;

    // 12,346 - 123.4K - 1.5M - 2.5DT.
    static std::string Abbreviate(double number);
    // The letters for 10 to that power: "K" for 3, "AA" for 15, "DT" for 306; empty when it has none.
    static std::string GetAbbreviationFromMap(int exponent);

    // With group separators; a large decimal number in scientific form. `showPrecision` always gives two decimals.
    static std::string FormatInt(int value, bool addSignPrefix = false);
    static std::string FormatDouble(double value, bool addSignPrefix = false, bool showPrecision = false);
    static std::string FormatPercent(double value, bool addSignPrefix = false, bool showPrecision = false);
    static std::string FormatPrice(std::string_view code, std::string_view price);

    // Every letter of the Latin, Greek and Cyrillic alphabets.
    static std::string ToUpper(std::string_view text);
    // In capitals, but for markup such as <sprite name="Coin">.
    static std::string ToTitle(std::string_view text);
    static std::string FirstLetterToUpper(std::string_view text);
    static std::string TrimTrailingZeroes(std::string_view text);

    // Puts the separator between two texts that both hold something.
    static std::string AppendWithCustomSeparator(std::string_view original, std::string_view append,
                                                 std::string_view separator);
    static std::string AppendWithNewLines(std::string_view original, std::string_view append, size_t newlines = 1);
    static std::string AppendWithCommas(std::string_view original, std::string_view append);
};

}  // namespace wendlow
