#include "core/utilities/StringUtil.h"

#include <gtest/gtest.h>

#include <cfloat>

#include "core/utilities/Culture.h"

namespace wendlow {

TEST(StringUtil, AbbreviatesAmounts) {
    const struct {
        double number;
        const char* text;
    } cases[] = {{0, "0"},
                 {-0.3, "0"},
                 {0.5, "1"},
                 {12345.6, "12,346"},
                 {99999.4, "99,999"},
                 {99999.6, "100,000"},
                 {100000, "100K"},
                 {123456.789, "123.4K"},
                 {1000000, "1M"},
                 {1234567, "1.235M"},
                 {-1234567, "-1.23M"},
                 {12345678, "12.34M"},
                 {-123456789, "-123M"},
                 {999999900, "1B"},
                 {999949999, "999.9M"},
                 {1e15, "1AA"},
                 {1e93, "1BA"},
                 {2.5e306, "2.5DT"},
                 {DBL_MAX, "179.7DT"}};
    for (const auto& [number, text] : cases)
        EXPECT_EQ(StringUtil::Abbreviate(number), text) << number;
    EXPECT_EQ(StringUtil::GetAbbreviationFromMap(4), "");
    EXPECT_EQ(StringUtil::GetAbbreviationFromMap(309), "");
}

TEST(StringUtil, FormatsNumbersInTheWayOfTheRegion) {
    EXPECT_EQ(StringUtil::FormatInt(5, true), "+5");
    EXPECT_EQ(StringUtil::FormatInt(0, true), "0");
    EXPECT_EQ(StringUtil::FormatInt(INT32_MIN), "-2,147,483,648");
    EXPECT_EQ(StringUtil::FormatDouble(1234.5, true), "+1,234.5");
    EXPECT_EQ(StringUtil::FormatDouble(-0.001), "0");
    EXPECT_EQ(StringUtil::FormatDouble(123456), "1.23e5");
    EXPECT_EQ(StringUtil::FormatPercent(12.5, false, true), "12.50%");
    Culture::Select("de-DE");
    EXPECT_EQ(StringUtil::FormatDouble(-1234.5, false, true), "-1.234,50");
    EXPECT_EQ(StringUtil::Abbreviate(-123456789), "-123M");
    EXPECT_EQ(StringUtil::Abbreviate(1234567), "1,235M");
    Culture::Select("en");
}

TEST(StringUtil, ShapesTexts) {
    EXPECT_EQ(StringUtil::ToUpper("stra\u00dfe \u00e9\u0151\u017e\u044f\u0451\u03b1"),
              "STRASSE \u00c9\u0150\u017d\u042f\u0401\u0391");
    EXPECT_EQ(StringUtil::ToTitle("won: <sprite name=\"Coin\"> +8 <b"), "WON: <sprite name=\"Coin\"> +8 <B");
    EXPECT_EQ(StringUtil::FirstLetterToUpper("\u00e9tat"), "\u00c9tat");
    EXPECT_EQ(StringUtil::TrimTrailingZeroes("10.500"), "10.5");
    EXPECT_EQ(StringUtil::TrimTrailingZeroes("10.0"), "10");
    EXPECT_EQ(StringUtil::TrimTrailingZeroes("100"), "100");
    EXPECT_EQ(StringUtil::AppendWithCommas("a", "b"), "a, b");
    EXPECT_EQ(StringUtil::AppendWithCommas("", "b"), "b");
    EXPECT_EQ(StringUtil::AppendWithNewLines("a", "", 2), "a");
    EXPECT_EQ(StringUtil::FormatPrice("USD", "1.99"), "$1.99");
    EXPECT_EQ(StringUtil::FormatPrice("USD", "US$1.99"), "US$1.99");
}

}  // namespace wendlow
