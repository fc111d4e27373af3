#include "content/localization/TextTable.h"

#include "content/assets/TableReader.h"
#include "core/settings/PlayerPrefsHelper.h"
#include "tests/support/LogWatch.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

using Row = std::vector<std::string>;

std::vector<Row> ReadAll(std::string_view table) {
    TableReader reader(table);
    std::vector<Row> rows;
    for (Row row; reader.ReadRow(row);)
        rows.push_back(row);
    return rows;
}

TEST(TableReaderTest, SplitsRowsIntoCells) {
    const struct {
        std::string_view table;
        std::vector<Row> rows;
    } cases[] = {
        {"", {}},
        {"a,b\nc,d", {{"a", "b"}, {"c", "d"}}},
        {"a,b\r\n\r\n\t\n\tc,d\r\n", {{"a", "b"}, {"c", "d"}}},
        {"a,b,\nc", {{"a", "b"}, {"c"}}},
        {"a,,b", {{"a", "", "b"}}},
        {"k,\"one, two\",x", {{"k", "one, two", "x"}}},
        {"k,\"say \"\"hi\"\"\"", {{"k", "say \"hi\""}}},
        {"k,dropped\"kept\"\nl", {{"k", "kept"}, {"l"}}},
        {"k,\"two\nlines\"\nl", {{"k", "two\nlines"}, {"l"}}},
        {"k,two\\nlines,\"and\\nmore\"", {{"k", "two\nlines", "and\nmore"}}},
        {"k,\"never closed", {{"k", "never closed"}}},
        {"k,\"\"", {{"k", ""}}},
    };
    for (const auto& [table, rows] : cases)
        EXPECT_EQ(ReadAll(table), rows) << table;
}

class TextTableTest : public PlatformFixture {
protected:
    TextTableTest() : PlatformFixture(true) { TextTable::Clear(); }
    void TearDown() override { TextTable::Clear(); }

    static std::string Get(std::string_view key) {
        const std::string* text = TextTable::Get(key);
        return text ? *text : "(none)";
    }
};

TEST_F(TextTableTest, TheFirstLanguageStandsInForMissingTexts) {
    ASSERT_TRUE(TextTable::Load("Key,English,German\nhello,Hello,Hallo\nbye,Bye\nodd\n,no key\nmore,1,2,3\n"));
    EXPECT_EQ(Get("hello"), "Hello");
    EXPECT_TRUE(TextTable::SetLanguage("German"));
    EXPECT_EQ(Get("hello"), "Hallo");
    EXPECT_EQ(Get("bye"), "Bye");
    EXPECT_EQ(Get("odd"), "(none)");
    EXPECT_EQ(*TextTable::GetKey("Hallo"), "hello");
    EXPECT_EQ(PlayerPrefsHelper::GetString("Language"), "German");
    EXPECT_EQ(TextTable::GetLanguages(), (Row{"English", "German"}));
}

TEST_F(TextTableTest, ABrokenTableAndAnUnknownLanguageChangeNothing) {
    ASSERT_TRUE(TextTable::Load("Key,English\nhello,Hello\nhello,Hello again\n"));
    EXPECT_EQ(Get("hello"), "Hello again");
    EXPECT_FALSE(TextTable::Load("Key\nhello\n"));
    EXPECT_FALSE(TextTable::SetLanguage("Klingon"));
    EXPECT_FALSE(TextTable::SetLanguage(""));
    EXPECT_EQ(TextTable::GetLanguage(), "English");
    EXPECT_EQ(Get("hello"), "Hello again");
}

TEST_F(TextTableTest, BeginsWithThePackagedTableAndTheStoredLanguage) {
    WriteContent("texts/DefaultStrings.csv", "Key,English,German\nhello,Hello,Hallo\n");
    PlayerPrefsHelper::SetString("Language", "German");
    EXPECT_EQ(Get("hello"), "Hallo");
    EXPECT_EQ(TextTable::GetLanguage(), "German");
}

}  // namespace
}  // namespace wendlow
