#include "board/widgets/InvestmentUI.h"

#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceCost.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"
#include "tests/economy/SmallEconomy.h"

namespace wendlow {

// Level L of the Mill costs 10 x 1.5 ^ (L - 1); its ranks begin at 10 and 2000, where its levels end.
class BuyWidgetTest : public SmallEconomy {
protected:
    BuyWidgetTest() {
        StartEconomy();
        ViewLibrary::AddSource("Widget", R"(<InvestmentUI anchor="center" size="0 0"><Object name="content">
            <Label name="purchaseCostLabel"/><Label name="purchaseMessageLabel"/>
            <Button name="purchaseButton" clickMethod="OnPurchaseClick"/></Object></InvestmentUI>)");
        widget = ViewLibrary::Create<InvestmentUI>("Widget", nullptr);
    }
    ~BuyWidgetTest() override { ViewLibrary::Clear(); }

    void Show(const char* investment, bool flip = false) {
        widget->Populate(investments.GetInvestmentConfig(investment), flip);
    }
    Button& GetButton() { return *widget->GetObject().GetComponentInChildren<Button>(true); }

    InvestmentUI* widget = nullptr;
};

TEST_F(BuyWidgetTest, OffersWhatATapBuys) {
    using State = InvestmentUI::PurchaseState;
    constexpr int MAX = InvestmentManager::BUY_MAX;
    const struct {
        const char* name;
        int level, buyAmount;
        double points;
        int offered;
        State state;
    } CASES[] = {
        {"the first level, whatever the amount", 0, MAX, 1e6, 1, State::Purchasable},
        {"one that is too dear", 0, 1, 9, 1, State::NotEnoughResources},
        {"one level", 3, 1, 1e6, 1, State::Purchasable},
        {"as many as there are coins for", 1, MAX, 40, 2, State::Purchasable},
        {"not past the next rank", 3, MAX, 1e9, 7, State::Purchasable},
        {"one at its price when there are coins for none", 3, MAX, 1, 1, State::NotEnoughResources},
        {"nothing at the end", 2000, 1, 1e6, 0, State::MaxedOut},
    };
    for (const auto& expected : CASES) {
        SCOPED_TRACE(expected.name);
        investments.SetInvestmentLevel("Mill", expected.level);
        investments.buyAmount = expected.buyAmount;
        resources.SetResourceAmount("Points", expected.points);
        NextFrame();
        Show("Mill");
        EXPECT_EQ(widget->CalculatePurchaseAmount(), expected.offered);
        EXPECT_EQ(widget->GetPurchaseState(), expected.state);
        EXPECT_EQ(GetButton().IsInteractable(), expected.state == State::Purchasable);
    }
}

TEST_F(BuyWidgetTest, FollowsTheCoinsAndBuys) {
    Show("Mill");
    EXPECT_FALSE(GetButton().IsInteractable());
    resources.ModifyResourceAmount("Points", 12);
    EXPECT_TRUE(GetButton().IsInteractable());
    GetButton().Click();
    EXPECT_EQ(investments.GetInvestmentLevel("Mill"), 1);
    EXPECT_EQ(resources.GetResourceAmount("Points"), 2);
    EXPECT_FALSE(GetButton().IsInteractable());
}

TEST_F(BuyWidgetTest, ItsTextsStayReadableOnBothSidesAndAfterReuse) {
    const auto isReadable = [this] {
        const SceneObject& content = *widget->GetObject().FindChild("content");
        return widget->GetRect().GetScale().x * content.GetRect().GetScale().x > 0;
    };
    Show("Mill", true);
    EXPECT_LT(widget->GetRect().GetScale().x, 0);
    EXPECT_TRUE(isReadable());
    widget->AssetPoolRelease();
    widget->AssetPoolAwake();
    Show("Forge");
    EXPECT_GT(widget->GetRect().GetScale().x, 0);
    EXPECT_TRUE(isReadable());
}

// The earnings themselves are the player's already.
TEST_F(BuyWidgetTest, AnOfferAddsWhatItSaysOrCostsNothing) {
    const ResourceAmounts earned = {{"Points", 100.6}, {"Wood", 2}};
    const struct {
        const char* name;
        int multiplier;
        double price, points, gems, wood;
    } CASES[] = {
        {"free", 2, 0, 100, 50, 2},
        {"for a price", 3, 50, 201, 0, 4},
        {"too dear", 3, 51, 0, 50, 0},
        {"of nothing more", 1, 50, 0, 50, 0},
    };
    for (const auto& expected : CASES) {
        SCOPED_TRACE(expected.name);
        resources.SetResourceAmount("Points", 0);
        resources.SetResourceAmount("Wood", 0);
        resources.SetResourceAmount("Gems", 50);
        ResourceCost price("Gems", expected.price);
        EXPECT_EQ(idle.TryMultiplyWelcomeBackDialogResources(earned, expected.multiplier,
                                                             expected.price > 0 ? &price : nullptr, 3600),
                  expected.points > 0);
        EXPECT_EQ(resources.GetResourceAmount("Points"), expected.points);
        EXPECT_EQ(resources.GetResourceAmount("Gems"), expected.gems);
        EXPECT_EQ(resources.GetResourceAmount("Wood"), expected.wood);
    }
}

}  // namespace wendlow
