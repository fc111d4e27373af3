#include <cfloat>
#include <cmath>

#include "economy/resources/CostHelper.h"
#include "economy/resources/ResourceCost.h"
#include "economy/resources/WorkerCardCost.h"
#include "progression/statistics/StatisticManager.h"
#include "tests/economy/SmallEconomy.h"
#include "tests/support/LogWatch.h"

namespace wendlow {

class ResourcesTest : public SmallEconomy {
protected:
    ResourcesTest() { StartEconomy(); }
};

TEST_F(ResourcesTest, AmountsStayWithinTheirRange) {
    constexpr double LARGEST = DBL_MAX;
    const struct {
        double held;
        double delta;
        double left;
    } cases[] = {
        {5, -10, 0},
        {10.7, 0.5, 10.5},
        {10.5, 0.5, 10.5},
        {0, 1e300, 1e300},
        {1e300, -1, 1e300},
        {LARGEST, LARGEST, LARGEST},
        {LARGEST, -LARGEST, 0},
        {7, INFINITY, 7},
        {7, -INFINITY, 7},
        {7, NAN, 7},
    };
    for (const auto& test : cases) {
        resources.SetResourceAmount("Points", test.held);
        resources.ModifyResourceAmount("Points", test.delta);
        EXPECT_EQ(UserManager::instance().GetUser()->resources.Get("Points"), test.left)
            << test.held << " + " << test.delta;
    }
}

TEST_F(ResourcesTest, ChangesAreCountedByTheirTags) {
    std::string events;
    const Connection connection = ResourceManager::resourceAmountModifiedEvent.Subscribe(
        [&](const std::string& name, double delta) { events += name + (delta > 0 ? "+" : "-"); });
    resources.ModifyResourceAmount("Points", 30, true);
    resources.ModifyResourceAmount("Points", -40);
    resources.ModifyResourceAmount("Gems", 30, true);
    resources.ModifyResourceAmount("Gems", -10);
    EXPECT_EQ(events, "Points+Points-Gems+Gems-");
    EXPECT_EQ(resources.GetResourceCareerEarned("Points"), 30);
    EXPECT_EQ(resources.GetResourceCareerSpent("Points"), 40);
    EXPECT_EQ(resources.GetResourceCareerEarned("Gems"), 0);
    EXPECT_EQ(resources.GetResourceCareerBought("Gems"), 30);
    EXPECT_EQ(resources.GetResourceCareerSpent("Gems"), 0);
}

TEST_F(ResourcesTest, CostsArePaidTogetherOrNotAtAll) {
    const auto scaled = std::make_shared<ResourceCost>("Points", 5);
    scaled->ScaleAmount(3);
    const Costs costs = {std::make_shared<ResourceCost>("Points", 10), std::make_shared<WorkerCardCost>("Anna", 0),
                         nullptr, scaled};
    const Costs combined = CostHelper::CombineResourceCosts(costs);
    ASSERT_EQ(combined.size(), 2u);
    EXPECT_EQ(CostHelper::GetResourceCost(combined, "Points")->GetAmount(), 25);
    EXPECT_EQ(std::dynamic_pointer_cast<ResourceCost>(scaled->Clone())->GetAmount(), 5);
    ResourceCost discounted("Points", 120);
    discounted.ScaleAmount(0.9f);
    EXPECT_EQ(discounted.GetAmount(), 108);

    // Enough for each price, but not for both.
    resources.SetResourceAmount("Points", 20);
    CostHelper::DeductCosts(costs);
    EXPECT_EQ(resources.GetResourceAmount("Points"), 20);
    resources.SetResourceAmount("Points", 60);
    EXPECT_FALSE(CostHelper::CheckCosts(costs, 3));
    CostHelper::DeductCosts(costs, 2);
    EXPECT_EQ(resources.GetResourceAmount("Points"), 10);
    EXPECT_EQ(ResourceCost("Points", 3).GetPurchasableCount(), 3);

    LogWatch log;
    EXPECT_FALSE(ResourceCost().TryDeduct(1));
    EXPECT_EQ(log.Take(),
              "ResourceCost is not valid; \"resourceName\" field is not set.\n"
              "Cannot deduct cost; not enough resources.");
}

}  // namespace wendlow
