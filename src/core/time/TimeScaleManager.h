#pragma once

#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"
#include "engine/base/OrderedMap.h"

namespace wendlow {

// Factors on the speed of game time, each under the name of who asked for it. The one registered last applies.
class TimeScaleManager : public BaseManager<TimeScaleManager> {
public:
    bool HasTimeScale(std::string_view id) const { return m_timeScales.contains(id); }
    bool TryAddTimeScale(std::string_view id, float scale);
    bool TryRemoveTimeScale(std::string_view id);
    void Reset();

    void OnDestroyed() override { Reset(); }

private:
    void Apply() const;

    OrderedMap<std::string, float> m_timeScales;
};

}  // namespace wendlow
