#include "content/localization/TextTable.h"
#include "social/profiles/BadWordsDetector.h"
#include "tests/support/PlatformFixture.h"

namespace wendlow {
namespace {

// With the lists that ship with the game.
class BadWordsTest : public PlatformFixture {};

TEST_F(BadWordsTest, NamesThatHurtNobodyPass) {
    for (const char* name :
         {"Honey Hill", "Böse Büffel 2", "Les Élans", "Горы", "山の村", "Class_of.99", "a-b", "Mongolia",
          "Weltuntergang", "Marschland", "Ansporn", "Kikeriki", "Therapist", "Harshit"}) {
        bool hasInvalidCharacter = true, hasBadWords = true;
        EXPECT_TRUE(BadWordsDetectorHelper::IsApprovedText(name, hasInvalidCharacter, hasBadWords)) << name;
        EXPECT_FALSE(hasInvalidCharacter || hasBadWords) << name;
    }
}

TEST_F(BadWordsTest, RefusalsSayWhy) {
    struct Case {
        const char* name;
        bool hasInvalidCharacter, hasBadWords;
    };
    for (const Case& each :
         {Case{"", true, false}, Case{"me@home", true, false}, Case{"<b>Bees</b>", true, false},
          Case{"Bees \U0001F41D", true, false}, Case{"“Bees”", true, false}, Case{"Sh1t", false, true},
          Case{"F.u_c-k", false, true}, Case{"WICHSER", false, true}, Case{"Scheiß drauf", false, true},
          Case{"ARSCHLÖCHER", false, true}, Case{"Harshit shit", false, true}, Case{"The.Rapist", false, true},
          Case{"Transporn", false, true}}) {
        bool hasInvalidCharacter = false, hasBadWords = false;
        EXPECT_FALSE(BadWordsDetectorHelper::IsApprovedText(each.name, hasInvalidCharacter, hasBadWords)) << each.name;
        EXPECT_EQ(hasInvalidCharacter, each.hasInvalidCharacter) << each.name;
        EXPECT_EQ(hasBadWords, each.hasBadWords) << each.name;
    }
}

TEST_F(BadWordsTest, HiddenWordsAreReadAsTheyAreMeant) {
    EXPECT_EQ(BadWordsDetectorHelper::CleanUp("H3ll0"), "HELLO");
    EXPECT_EQ(BadWordsDetectorHelper::CleanUp("a.a.a.a"), "AAA");
    EXPECT_EQ(BadWordsDetectorHelper::CleanUp("cooool"), "COOOL");
}

}  // namespace
}  // namespace wendlow
