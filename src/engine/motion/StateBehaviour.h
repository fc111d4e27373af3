#pragma once

#include <string>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

class Animator;

// Something that happens whenever an animator enters a state. Written in the animation's file by class name, with its
// fields as attributes. Shared by all who play the animation, so it keeps nothing of them.
class StateBehaviour : public Object {
public:
    virtual void OnStateEntered(Animator& animator) const = 0;

private:
    WENDLOW_DESCRIBE(StateBehaviour, (), ())
};

// Gives a float parameter a random value, both bounds included.
class RandomFloatParam : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator) const override;

private:
    WENDLOW_DESCRIBE(RandomFloatParam, (StateBehaviour), (floatName, rangeStart, rangeEnd))

    std::string floatName = "Random Float";
    float rangeStart = 0;
    float rangeEnd = 1;
};

// Gives a whole-number parameter a random value below `rangeEnd`.
class RandomIntParam : public StateBehaviour {
public:
    void OnStateEntered(Animator& animator) const override;

private:
    WENDLOW_DESCRIBE(RandomIntParam, (StateBehaviour), (intName, rangeStart, rangeEnd))

    std::string intName = "Random Int";
    int rangeStart = 1;
    int rangeEnd = 100;
};

}  // namespace wendlow
