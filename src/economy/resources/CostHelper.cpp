/*
 * Checks, merges and pays a list of costs as one price. CheckCosts tests the sums that
 * CombineResourceCosts makes, and DeductCosts then takes the original entries. Null entries are
 * skipped throughout.
 */
#include "economy/resources/CostHelper.h"

#include <algorithm>

#include "core/utilities/StringUtil.h"
#include "economy/Amount.h"
#include "economy/resources/ResourceCost.h"

namespace wendlow {

std::shared_ptr<ResourceCost> CostHelper::GetResourceCost(const Costs& costs, std::string_view resourceName) {
    // An empty name matches nothing, so costs without a name stay separate when combined.
    if (!resourceName.empty())
        for (const auto& cost : GetCosts<ResourceCost>(costs))
            if (cost->resourceName == resourceName)
                return cost;
    return nullptr;
}

Costs CostHelper::CombineResourceCosts(const Costs& costs) {
    Costs combined;
    Costs others;
    for (const auto& cost : costs) {
        const auto resourceCost = std::dynamic_pointer_cast<ResourceCost>(cost);
        if (!resourceCost) {
            if (cost)
                others.push_back(cost);
        } else if (const auto sum = GetResourceCost(combined, resourceCost->resourceName)) {
            sum->amount = FiniteAmount(sum->amount + resourceCost->GetAmount());
        } else {
            // A new cost is made because later entries are added to it; the caller's own must not
            // change. Entries of 30 and 50 in one resource end as a single 80.
            combined.push_back(std::make_shared<ResourceCost>(resourceCost->resourceName, resourceCost->GetAmount()));
        }
    }
    combined.insert(combined.end(), others.begin(), others.end());
    return combined;
}

bool CostHelper::CheckCosts(const Costs& costs, int deductionCount) {
    // An empty list is payable. The loop doesn't stop at the first failure, so each combined cost
    // is checked.
    bool allPayable = true;
    // Two prices in one resource must be payable together.
    for (const auto& cost : CombineResourceCosts(costs))
        if (!cost->Check(deductionCount))
            allPayable = false;
    return allPayable;
}

void CostHelper::DeductCosts(const Costs& costs, int deductionCount) {
    if (!CheckCosts(costs, deductionCount))
        return;
    // The sums were checked above, so the single entries are paid without another check.
    for (const auto& cost : costs)
        if (cost)
            cost->TryDeduct(deductionCount, true);
}

int CostHelper::GetPurchasableCount(const Costs& costs) {
    // -1 means that no cost has been counted yet. Counts of 5 and 3 give 3; an empty list ends at
    // 0.
    int least = -1;
    for (const auto& cost : costs)
        if (cost)
            least = least < 0 ? cost->GetPurchasableCount() : std::min(least, cost->GetPurchasableCount());
    return std::max(least, 0);
}

}  // namespace wendlow
