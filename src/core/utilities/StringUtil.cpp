/*
 * Makes short display texts from numbers and changes the case of UTF-8 texts. A double is first
 * turned into integers, as whole units, hundredths or a mantissa with its exponent; Group and
 * AppendFraction then write the digits with the separators of the current culture. Capitals are
 * made letter by letter in a copy that keeps its length in bytes, and titles and first letters go
 * through the same ToUpper.
 */
#include "core/utilities/StringUtil.h"

#include <algorithm>
#include <array>
#include <charconv>
#include <cmath>
#include <cstdint>

#include "core/utilities/Culture.h"
#include "core/utilities/NumberPrecisionUtil.h"

namespace wendlow {

namespace {

struct Scientific {
    uint64_t digits;  // of the mantissa, without its point
    int exponent;
};

// The magnitude with so many decimals of mantissa: 1234567 with six is 1234567 and 6.
Scientific ToScientific(double number, int decimals) {
    std::array<char, 32> text;
    // Callers must deal with infinity and NaN first, since the loop below runs until it meets an
    // 'e'.
    const char* const end =
        std::to_chars(text.data(), text.data() + text.size(), std::abs(number), std::chars_format::scientific, decimals)
            .ptr;
    Scientific result{};
    const char* c = text.data();
    for (; *c != 'e'; ++c)
        if (*c != '.')
            result.digits = result.digits * 10 + static_cast<uint64_t>(*c - '0');
    // from_chars accepts a minus sign but no plus, so a plus is skipped.
    std::from_chars(c + (c[1] == '+' ? 2 : 1), end, result.exponent);
    return result;
}

std::string Group(uint64_t number) {
    std::string text = std::to_string(number);
    // Goes from right to left so that the places still to come don't shift: 1234567 becomes
    // 1234,567 and then 1,234,567.
    for (size_t i = text.size(); i > 3;)
        text.insert(i -= 3, Culture::Current().groupSeparator);
    return text;
}

// `fraction` has so many decimal digits; its trailing zeros go, and with them the point, unless `keepZeros`.
void AppendFraction(std::string& text, uint64_t fraction, size_t places, bool keepZeros) {
    std::string digits = std::to_string(fraction);
    // The fraction must have no more digits than `places`. With two places, 5 becomes 05.
    digits.insert(0, places - digits.size(), '0');
    // If all digits are zeros, the search gives npos, and adding 1 wraps it to 0: everything is
    // erased and no separator is written.
    if (!keepZeros)
        digits.erase(digits.find_last_not_of('0') + 1);
    if (!digits.empty())
        (text += Culture::Current().decimalSeparator) += digits;
}

size_t CharacterLength(char first) {
    const auto byte = static_cast<uint8_t>(first);
    // The first byte of a UTF-8 character tells its length. A stray continuation byte counts as 1,
    // so that loops still move on.
    return byte < 0xC0 ? 1 : byte < 0xE0 ? 2 : byte < 0xF0 ? 3 : 4;
}

constexpr uint32_t SHARP_S = 0xDF;  // becomes two letters

uint32_t UpperOf(uint32_t letter) {
    const auto within = [&](uint32_t first, uint32_t last) { return letter >= first && letter <= last; };
    // Two are left out: 0xF7 is the division sign, and no letter lies 32 below 0x3C2.
    if (within('a', 'z') || (within(0xE0, 0xFE) && letter != 0xF7) || (within(0x3B1, 0x3C9) && letter != 0x3C2) ||
        within(0x430, 0x44F))
        return letter - 32;
    if (within(0x450, 0x45F))
        return letter - 80;
    // Here capital and small letters alternate, the capitals being even or odd.
    if (within(0x100, 0x130) || within(0x132, 0x137) || within(0x14A, 0x177) || within(0x490, 0x4BF))
        return letter & ~1u;
    // Here the capitals are odd: 0x13A becomes 0x139, which itself stays.
    if (within(0x139, 0x148) || within(0x179, 0x17E))
        return letter - (letter % 2 == 0);
    return letter == 0x131 ? 'I' : letter;
}

}  // namespace

std::string StringUtil::Abbreviate(double number) {
    // NaN ends here as well, because no comparison with it is true.
    if (!NumberPrecisionUtil::IsNonZero(number))
        return "0";
    const std::string sign = number < 0 ? "-" : "";
    const double magnitude = std::abs(number);
    if (magnitude < SMALLEST_ABBREVIATED_DOUBLE) {
        // A magnitude that rounds to 0 loses its sign, so -0.3 gives 0.
        const auto whole = static_cast<uint64_t>(std::llround(magnitude));
        return whole == 0 ? "0" : sign + Group(whole);
    }
    if (std::isinf(number))
        return sign + "\u221e";

    Scientific scientific = ToScientific(number, 6);
    // Brings the exponent down to a multiple of 3, for which there are letters: 123456 comes as
    // 1234560 and 5 and leaves as 123456000 and 3.
    for (; scientific.exponent % 3 != 0; --scientific.exponent)
        scientific.digits *= 10;
    uint64_t thousandths = (scientific.digits + 500) / 1000;
    // Rounding can reach the next unit: 999999.9 comes to 1000000 thousandths with exponent 3 and
    // turns into 1000 with 6, so 1M instead of 1000K.
    if (thousandths >= 1000000) {
        thousandths /= 1000;
        scientific.exponent += 3;
    }
    std::string text = sign + std::to_string(thousandths / 1000);
    AppendFraction(text, thousandths % 1000, 3, false);
    constexpr size_t LENGTH = 5;
    // Cuts without rounding, and the sign counts: 123.456 becomes 123.4, while -123.456 would end
    // in its separator and becomes -123.
    if (text.size() > LENGTH)
        text.resize(text[LENGTH - 1] == Culture::Current().decimalSeparator ? LENGTH - 1 : LENGTH);
    return text + GetAbbreviationFromMap(scientific.exponent);
}

std::string StringUtil::GetAbbreviationFromMap(int exponent) {
    constexpr std::string_view FIRST = " KMBT";
    constexpr int LAST_EXPONENT = 306;
    if (exponent < 1 || exponent > LAST_EXPONENT || exponent % 3 != 0)
        return {};
    const size_t index = static_cast<size_t>(exponent) / 3;
    if (index < FIRST.size())
        return {FIRST[index]};
    // 306 has index 102 and pair 97, which is 3 * 26 + 19: D and T.
    const size_t pair = index - FIRST.size();
    return {static_cast<char>('A' + pair / 26), static_cast<char>('A' + pair % 26)};
}

std::string StringUtil::FormatInt(int value, bool addSignPrefix) {
    const std::string sign = value < 0 ? "-" : value > 0 && addSignPrefix ? "+" : "";
    // Widened first, because the magnitude of the lowest int doesn't fit into an int.
    return sign + Group(static_cast<uint64_t>(std::abs(static_cast<int64_t>(value))));
}

std::string StringUtil::FormatDouble(double value, bool addSignPrefix, bool showPrecision) {
    if (std::isnan(value))
        return "NaN";
    const double magnitude = std::abs(value);
    const bool isShort = magnitude < SMALLEST_ABBREVIATED_DOUBLE;
    // For large numbers the 1 merely keeps the minus sign, and llround never sees infinity. -0.004
    // has 0 hundredths and so loses its sign.
    const auto hundredths = isShort ? static_cast<uint64_t>(std::llround(magnitude * 100)) : 1;
    std::string text = value < 0 && hundredths > 0 ? "-" : value > 0 && addSignPrefix ? "+" : "";
    if (std::isinf(value))
        return text + "\u221e";
    if (isShort) {
        text += Group(hundredths / 100);
        AppendFraction(text, hundredths % 100, 2, showPrecision);
        return text;
    }
    // 1234567 gives 123 and 6, written 1.23e6; showPrecision has no effect here.
    const Scientific scientific = ToScientific(value, 2);
    text += std::to_string(scientific.digits / 100);
    AppendFraction(text, scientific.digits % 100, 2, false);
    return text + "e" + std::to_string(scientific.exponent);
}

std::string StringUtil::FormatPercent(double value, bool addSignPrefix, bool showPrecision) {
    // The value is already in percent: 12.5 gives 12.5%.
    return FormatDouble(value, addSignPrefix, showPrecision) + "%";
}

std::string StringUtil::FormatPrice(std::string_view code, std::string_view price) {
    const bool needsSign = code == "USD" && price.find('$') == std::string_view::npos;
    return std::string(needsSign ? "$" : "").append(price);
}

std::string StringUtil::ToUpper(std::string_view text) {
    std::string upper(text);
    for (size_t i = 0; i < upper.size(); i += CharacterLength(upper[i])) {
        if (CharacterLength(upper[i]) == 1) {
            if (upper[i] >= 'a' && upper[i] <= 'z')
                upper[i] = static_cast<char>(upper[i] - 32);
        } else if (CharacterLength(upper[i]) == 2 && i + 1 < upper.size()) {
            // Joins the payload of both bytes: C3 A4 is 0xE4, whose capital 0xC4 is written back
            // as C3 84. Longer characters stay as they are.
            const uint32_t lower = (upper[i] & 0x1Fu) << 6 | (upper[i + 1] & 0x3Fu);
            const uint32_t letter = UpperOf(lower);
            // The two letters fill exactly the two bytes, so nothing has to move.
            if (lower == SHARP_S)
                upper[i] = upper[i + 1] = 'S';
            if (lower == SHARP_S || letter < 0x80)
                continue;
            upper[i] = static_cast<char>(0xC0 | letter >> 6);
            upper[i + 1] = static_cast<char>(0x80 | (letter & 0x3F));
        }
    }
    return upper;
}

std::string StringUtil::ToTitle(std::string_view text) {
    std::string title;
    size_t end = 0;
    for (size_t open = text.find('<'); open != std::string_view::npos; open = text.find('<', end)) {
        const size_t close = text.find('>', open);
        // A '<' that is never closed counts as plain text and is capitalized with the rest.
        if (close == std::string_view::npos)
            break;
        title.append(ToUpper(text.substr(end, open - end))).append(text.substr(open, close + 1 - open));
        end = close + 1;
    }
    return title.append(ToUpper(text.substr(end)));
}

std::string StringUtil::FirstLetterToUpper(std::string_view text) {
    // Takes the whole first character, since ToUpper can't change a letter of which it gets only
    // the first byte.
    const size_t first = text.empty() ? 0 : std::min(CharacterLength(text[0]), text.size());
    return ToUpper(text.substr(0, first)).append(text.substr(first));
}

std::string StringUtil::TrimTrailingZeroes(std::string_view text) {
    if (text.find('.') == std::string_view::npos)
        return std::string(text);
    // The point stops the search, so 2.00 becomes "2." and then 2, while 100 has already been
    // returned unchanged.
    text = text.substr(0, text.find_last_not_of('0') + 1);
    return std::string(text.ends_with('.') ? text.substr(0, text.size() - 1) : text);
}

std::string StringUtil::AppendWithCustomSeparator(std::string_view original, std::string_view append,
                                                  std::string_view separator) {
    std::string text(original);
    if (!original.empty() && !append.empty())
        text += separator;
    return text.append(append);
}

std::string StringUtil::AppendWithNewLines(std::string_view original, std::string_view append, size_t newlines) {
    return AppendWithCustomSeparator(original, append, std::string(newlines, '\n'));
}

std::string StringUtil::AppendWithCommas(std::string_view original, std::string_view append) {
    return AppendWithCustomSeparator(original, append, ", ");
}

}  // namespace wendlow
