/*
 * Declares the operations on a list of costs and defines the typed lookups, which choose entries
 * by dynamic cast. GetCosts keeps the matches in list order, and GetCost takes the first of them.
 */
#pragma once

#include <string_view>
#include <vector>

#include "economy/resources/ICost.h"
#include "engine/base/Log.h"
#include "engine/reflection/Type.h"

namespace wendlow {

class ResourceCost;

using Costs = std::vector<std::shared_ptr<ICost>>;

// Prices that are paid together: all or none.
class CostHelper {
public:
    // Null when the name is empty or not found; among several matches, the first.
    static std::shared_ptr<ResourceCost> GetResourceCost(const Costs& costs, std::string_view resourceName);
    // One cost for each resource, then the costs of other kinds.
    static Costs CombineResourceCosts(const Costs& costs);
    static bool CheckCosts(const Costs& costs, int deductionCount = 1);
    // Takes nothing when the check fails, and doesn't report it; a caller that needs the outcome
    // must call CheckCosts first.
    static void DeductCosts(const Costs& costs, int deductionCount = 1);
    static int GetPurchasableCount(const Costs& costs);

    template <class T>
    static std::vector<std::shared_ptr<T>> GetCosts(const Costs& costs) {
        // The result shares its objects with the list, so changing a match changes the cost there
        // too.
        std::vector<std::shared_ptr<T>> found;
        for (const auto& cost : costs)
            if (auto match = std::dynamic_pointer_cast<T>(cost))
                found.push_back(std::move(match));
        return found;
    }
    template <class T>
    static std::shared_ptr<T> GetCost(const Costs& costs) {
        const auto found = GetCosts<T>(costs);
        if (found.size() > 1)
            Log::Warning("Multiple instances of " + std::string(Type::Of<T>().GetName()) +
                         " detected; the first instance was considered.");
        return found.empty() ? nullptr : found.front();
    }
};

}  // namespace wendlow
