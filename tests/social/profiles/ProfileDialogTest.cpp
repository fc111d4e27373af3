#include <set>

#include "content/localization/TextTable.h"
#include "core/time/TimeManager.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/Label.h"
#include "platform/Platform.h"
#include "platform/backend/Neighbours.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/ProfileDialogs.h"
#include "social/profiles/views/CountrySelectDialog.h"
#include "social/profiles/views/PlayerProfileDialog.h"
#include "tests/ui/shell/ShellFixture.h"

namespace wendlow {
namespace {

class ProfileDialogTest : public ShellFixture {
protected:
    static bool IsSeen(std::string_view part) {
        const SceneObject* object = Views().activeDialog()->GetObject().FindDescendant(part);
        return object && object->IsActiveInHierarchy();
    }
    static std::string GetText(std::string_view part) {
        return Views().activeDialog()->GetObject().FindDescendant(part)->GetComponent<Label>()->GetText();
    }
};

TEST_F(ProfileDialogTest, ANeighbourHasAProfile) {
    ASSERT_TRUE(DialogHelper::DisplayPlayerProfileDialog(Neighbours::GetPlayerId(7), "Greta"));
    ASSERT_TRUE(RunUntil([] { return IsSeen("fieldValueText"); }));
    EXPECT_FALSE(IsSeen("statusText"));
    EXPECT_EQ(GetText("fieldValueText"), std::to_string(Neighbours::GetVillage(7, Now())));
}

TEST_F(ProfileDialogTest, SaysSoWhenNobodyAnswersAndCloses) {
    Fault fault;
    fault.kind = Fault::Kind::Stall;
    Platform::Current().dispatcher.SetFault("backend/getPlayersProfiles", fault);
    ASSERT_TRUE(DialogHelper::DisplayPlayerProfileDialog(Neighbours::GetPlayerId(7), "Greta"));
    ASSERT_TRUE(RunUntil([] { return IsSeen("statusText"); }));
    EXPECT_NE(GetText("statusText").find("Greta"), std::string::npos);
    PressBack();
    Settle();
    EXPECT_FALSE(Views().activeDialog());
}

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
