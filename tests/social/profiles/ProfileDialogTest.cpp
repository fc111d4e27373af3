#include <set>

#include "content/localization/TextTable.h"
#include "engine/graphics/Sprite.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/ProfileDialogs.h"
#include "social/profiles/views/CountrySelectDialog.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {
namespace {

using ProfileDialogTest = ShellFixture;

TEST_F(ProfileDialogTest, EveryCountryHasAFlagAndANameInEveryLanguage) {
    const auto* countries = CountryManager::instance().GetAllCountryModels();
    ASSERT_TRUE(countries);
    EXPECT_EQ(countries->size(), 249u);
    for (const std::string& language : TextTable::GetLanguages()) {
        const TextTable::LanguageScope scope(language);
        std::set<std::string> names;
        for (const CountryModel& country : *countries) {
            EXPECT_TRUE(country.GetFlagSprite()) << country.id;
            EXPECT_TRUE(names.insert(country.GetDisplayName()).second) << language << " " << country.id;
        }
    }
}

TEST_F(ProfileDialogTest, ThePickerHandsOutWhatIsMarked) {
    std::string chosen;
    const auto remember = [&chosen](const CountryModel& country) { chosen = country.id; };
    ASSERT_TRUE(DialogHelper::DisplayCountrySelectDialog({"GR", remember}, true));
    Settle();
    SceneObject* row = nullptr;
    for (CountrySelectCell* cell : Views().activeDialog()->GetObject().GetComponentsInChildren<CountrySelectCell>())
        if (cell->GetObject().IsActiveInHierarchy() && cell->GetId() == "GL")
            row = &cell->GetObject();
    ASSERT_TRUE(row) << "the list doesn't open at the country that was chosen before";
    Tap(*row);
    Tap(*Find("acceptButton"));
    EXPECT_EQ(chosen, "GL");
}

}  // namespace
}  // namespace wendlow
