#include <set>

#include "collection/CosmeticModel.h"
#include "content/localization/TextTable.h"
#include "engine/graphics/Sprite.h"
#include "social/guilds/GuildModels.h"
#include "social/profiles/CountryManager.h"
#include "social/profiles/ProfileDialogs.h"
#include "social/profiles/views/CountrySelectDialog.h"
#include "social/profiles/views/PlayerProfileDialog.h"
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

TEST_F(ProfileDialogTest, AProfileThatWasLeftForTheWardrobeIsThereAgainUnlessTheGameHasRestarted) {
    for (const bool hasRestarted : {false, true}) {
        PlayerProfileDialogOptions options;
        options.guildMemberModel = std::make_shared<GuildMemberModel>(std::make_shared<PublicPlayerProfileModel>());
        auto plaque = std::make_shared<CosmeticModel>();
        plaque->activeTier = 1;
        options.guildMemberModel->profile->activeCosmetics["Honeybee"] = plaque;
        PlayerProfileDialog* dialog = DialogHelper::DisplayPlayerProfileDialog(options, false);
        Settle();
        Tap(*dialog->GetObject().FindDescendant("plaqueImage"));
        ASSERT_TRUE(RunUntil([] { return Views().IsActiveScreen("CosmeticsScreen"); }));
        Settle();
        if (hasRestarted)
            Start();
        Views().CloseAllDialogs();
        Views().UnloadActiveScreen(nullptr);
        EXPECT_EQ(AwaitDialog() == "PlayerProfileDialog", !hasRestarted);
        Views().CloseAllDialogs();
        Settle();
    }
}

}  // namespace
}  // namespace wendlow
