#include "content/localization/LocalizationManager.h"

#include "content/localization/TextTable.h"
#include "tests/support/Allocations.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

class LocalizationManagerTest : public PlatformFixture {
protected:
    LocalizationManagerTest() : PlatformFixture(true) {
        TextTable::Clear();
        std::string table =
            "Key,English,German\ngreet,Hi {{n}} and {{m}},Hallo\nResourceName_Points,Coins\n"
            "price,10 [[ResourceName_Points]][[ResourceDescription_Points]] [[raw]][[nothing]],\nraw,{{n}},\n"
            "plain,A text that is much longer than what fits into a short string,\nDayOfWeek_Friday,Friday\n";
        for (const char* unit : {"Day", "Hour", "Minute", "Second"}) {
            const std::string word(unit);
            table += "Phrase_" + word + "," + word + "\nPhrase_" + word + "s," + word + "s\nFormatTimeRemaining_" +
                     word[0] + "," + static_cast<char>(std::tolower(word[0])) + "\n";
        }
        WriteContent("texts/Localization/A.csv", table.substr(0, table.find("price")));
        WriteContent("texts/Localization/B.csv", "Key,English,German\n" + table.substr(table.find("price")));
        texts.StartRoutine(texts.Initialize());
        Frames(2);
    }
    void TearDown() override { TextTable::Clear(); }

    LocalizationManager& texts = LocalizationManager::instance();
};

TEST_F(LocalizationManagerTest, FillsPlaceholdersAndReferences) {
    EXPECT_EQ(texts.GetText("greet", {{"n", "Mira"}}), "Hi Mira and {{m}}");
    EXPECT_EQ(texts.GetText("price"), "10 Coins {{n}}");
    EXPECT_EQ(texts.GetText("price", {{"n", "each"}}), "10 Coins each");
    EXPECT_EQ(texts.GetText("nowhere"), "<nowhere>");
    EXPECT_EQ(texts.GetPrefixedText("ResourceName_", "Points"), "Coins");
    EXPECT_EQ(texts.GetResourceDescription("Points"), "");
    LogWatch log;
    EXPECT_EQ(texts.GetText(""), "");
    EXPECT_EQ(log.Take(), "Cannot get text; key is null or empty.");
}

TEST_F(LocalizationManagerTest, FindsTextsWithoutAllocating) {
    const Allocations allocations;
    EXPECT_GT(texts.GetText("plain").size(), 40u);
    EXPECT_EQ(texts.GetPrefixedText("ResourceName_", "Points").size(), 5u);
    EXPECT_EQ(allocations.Count(), 0u);
}

TEST_F(LocalizationManagerTest, FormatsDurations) {
    const struct {
        int64_t seconds;
        int units;
        bool days, abbreviate, roundUp;
        std::string_view text;
    } cases[] = {
        {3725, 2, true, true, false, "1h 2m"},
        {0, 0, true, true, false, "0s"},
        {-90, 0, false, true, false, "-1m 30s"},
        {90000, 1, false, true, true, "25h"},
        {90000, 1, true, true, true, "1d"},
        {23 * 3600 + 40 * 60, 1, true, true, true, "24h"},
        {86400 + 3600 + 60 + 1, 0, true, false, false, "1 Day 1 Hour 1 Minute 1 Second"},
        {2 * 86400 + 12 * 3600, 1, true, false, true, "3 Days"},
        {90, 1, true, true, true, "2m"},
    };
    for (const auto& [seconds, units, days, abbreviate, roundUp, text] : cases)
        EXPECT_EQ(texts.FormatTime(seconds, units, days, abbreviate, roundUp), text) << seconds;
}

}  // namespace
}  // namespace wendlow
