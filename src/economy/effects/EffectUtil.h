#pragma once

#include "economy/effects/IEffect.h"

namespace wendlow {

class EffectUtil {
public:
    template <class T>
    static T GetApplicationValue(T value, int applicationCount) {
        return applicationCount == 0 ? T(0) : value * static_cast<T>(applicationCount);
    }
    // One effect per trait, for showing. The given effects stay as they are.
    static Effects CombineEffects(const Effects& effects);
};

}  // namespace wendlow
