#include "engine/motion/StateBehaviour.h"

#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(StateBehaviour)
WENDLOW_REGISTER(RandomFloatParam)
WENDLOW_REGISTER(RandomIntParam)

void RandomFloatParam::OnStateEntered(Animator& animator) const {
    animator.SetFloat(floatName, Random::Range(rangeStart, rangeEnd));
}

void RandomIntParam::OnStateEntered(Animator& animator) const {
    animator.SetInt(intName, Random::Range(rangeStart, rangeEnd));
}

}  // namespace wendlow
