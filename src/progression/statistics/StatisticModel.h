#pragma once

#include <string>
#include <string_view>

#include "core/state/BaseModel.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// How much of one thing the player has done, in several scopes of time.
class StatisticModel : public BaseModel {
public:
    double prestige = 0;
    double career = 0;
    double day = 0;
    double month = 0;
    double eventStart = 0;                     // since the first entry into the latest live event
    double eventMax = 0;                       // the most that `eventStart` has ever been
    OrderedMap<std::string, double> contexts;  // each counts from when it was added

    void ModifyValue(double delta);  // in every scope and context
    void ModifyPrestigeValue(double delta) { prestige += delta; }
    void ModifyCareerValue(double delta) { career += delta; }
    void ModifyEventStartValue(double delta);

    // Resets all counts but the month's; `eventMax` and the contexts stay, too.
    void ResetAll();
    void ResetPrestige() { prestige = 0; }
    void ResetDay() { day = 0; }
    void ResetMonth() { month = 0; }
    void ResetEvent() { eventStart = 0; }

    // An empty name is no context.
    void AddContext(std::string_view context);
    void RemoveContext(std::string_view context) { contexts.erase(context); }
    void RenameContext(std::string_view context, std::string_view newContext);
    double GetValueForContext(std::string_view context) const { return contexts.Get(context); }
    void SetValueForContext(std::string_view context, double value);

    WENDLOW_DESCRIBE(StatisticModel, (BaseModel), (prestige, career, day, month, eventStart, eventMax, contexts))
};

using StatisticModels = OrderedMap<std::string, StatisticModel>;

}  // namespace wendlow
