#pragma once

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Shows one element in the village, and another one at a journey.
class EventResourceComponentEnabler : public BaseBehaviour {
public:
    void OnStarted() override;

private:
    WENDLOW_DESCRIBE(EventResourceComponentEnabler, (BaseBehaviour), (defaultObjectTransform, eventObjectTransform))

    Ref<SceneObject> defaultObjectTransform;
    Ref<SceneObject> eventObjectTransform;
};

}  // namespace wendlow
