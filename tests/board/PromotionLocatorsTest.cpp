#include "board/locators/PromotionLocators.h"

#include "engine/scene/SceneObject.h"
#include "engine/views/ViewLibrary.h"
#include "events/MicroeventGameboardPromoButton.h"
#include "events/MicroeventTemplateConfig.h"
#include "shop/ads/AdHocAdGameboardButton.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

class PromotionLocatorsTest : public SmallEconomy {
protected:
    PromotionLocatorsTest() {
        for (const char* figure : {"Juggler", "Singer"})
            ViewLibrary::AddSource(figure, "<Object/>");
        ViewLibrary::AddSource("EventPlace", R"(<MicroeventLocator><Object name="templateContainer"/>
            <MicroeventGameboardPromoButton name="button" active="false"/></MicroeventLocator>)");
        ViewLibrary::AddSource("AdPlace", R"(<AdHocAdGameboardLocator adhocTemplateAsset="Singer">
            <Object name="templateContainer"/><AdHocAdGameboardButton name="button"/></AdHocAdGameboardLocator>)");
    }
    ~PromotionLocatorsTest() override { ViewLibrary::Clear(); }

    std::vector<std::string> GetFigures(const Component& place) {
        scene.EndFrame();
        std::vector<std::string> names;
        for (const auto& figure : place.GetObject().FindChild("templateContainer")->GetChildren())
            names.push_back(figure->GetName());
        return names;
    }
};

TEST_F(PromotionLocatorsTest, OneFigureStandsThereAtATime) {
    using Names = std::vector<std::string>;
    auto& place = *ViewLibrary::Create<MicroeventLocator>("EventPlace", nullptr);
    MicroeventTemplateConfig juggling, singing, silent;
    juggling.characterTemplateName = "Juggler";
    singing.characterTemplateName = "Singer";
    place.Populate(&silent);
    EXPECT_EQ(GetFigures(place), Names());
    EXPECT_FALSE(place.button->GetObject().IsActiveSelf());
    place.Populate(&juggling);
    place.Populate(&juggling);
    EXPECT_EQ(GetFigures(place), Names{"Juggler"});
    EXPECT_TRUE(place.button->GetObject().IsActiveSelf());
    place.Populate(&singing);
    EXPECT_EQ(GetFigures(place), Names{"Singer"});
    place.Deactivate();
    EXPECT_EQ(GetFigures(place), Names());
    EXPECT_FALSE(place.button->GetObject().IsActiveSelf());
}

// Without an offer the showman stands there all the same, and his button is left alone.
TEST_F(PromotionLocatorsTest, TheAdPlaceNeedsNoOffer) {
    auto& place = *ViewLibrary::Create<AdHocAdGameboardLocator>("AdPlace", nullptr);
    place.Populate(nullptr);
    EXPECT_EQ(GetFigures(place).size(), 1U);
    place.Deactivate();
    EXPECT_EQ(GetFigures(place).size(), 0U);
    EXPECT_TRUE(place.button->GetObject().IsActiveSelf());
}

}  // namespace wendlow
