/*
 * Does the arithmetic on one statistic's counts and looks after its named contexts.
 */
#include "progression/statistics/StatisticModel.h"

#include <algorithm>

#include "economy/Amount.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(StatisticModel)

void StatisticModel::ModifyValue(double delta) {
    for (double* value : {&prestige, &career, &day, &month})
        *value = FiniteAmount(*value + delta);
    // Goes through the method so that eventMax follows.
    ModifyEventStartValue(delta);
    for (auto& [context, value] : contexts)
        value = FiniteAmount(value + delta);
}

void StatisticModel::ModifyEventStartValue(double delta) {
    eventStart = FiniteAmount(eventStart + delta);
    // After a reset of eventStart from 7, adding 3 gives 3 and leaves eventMax at 7.
    eventMax = std::max(eventMax, eventStart);
}

void StatisticModel::ResetAll() {
    prestige = career = day = eventStart = 0;
}

void StatisticModel::AddContext(std::string_view context) {
    if (!context.empty())
        contexts.try_emplace(context, 0);
}

void StatisticModel::RenameContext(std::string_view context, std::string_view newContext) {
    if (context.empty() || newContext.empty())
        return;
    // Read first, as removing the context drops its count. Renaming onto an existing context
    // replaces that one's count.
    const double value = GetValueForContext(context);
    RemoveContext(context);
    SetValueForContext(newContext, value);
}

void StatisticModel::SetValueForContext(std::string_view context, double value) {
    if (!context.empty())
        contexts.insert_or_assign(context, value);
}

}  // namespace wendlow
