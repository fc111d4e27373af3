#pragma once

#include "engine/scene/Component.h"

namespace wendlow {

// Stand-in: counts the messages that were read; starting and finishing come with the tutorials.
class NarratorTutorial : public Component {
public:
    virtual void CompleteCurrentStep() { ++narratorStepsCompleted; }

protected:
    int narratorStepsCompleted = 0;
};

}  // namespace wendlow
