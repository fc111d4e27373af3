#pragma once

#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"
#include "engine/ui/Button.h"

namespace wendlow {

// A large way to the next prestige level, beside the quests that are left.
class NextDistrictWidget : public Component {
public:
    Ref<Button> nextDistrictButton;

    WENDLOW_DESCRIBE(NextDistrictWidget, (Component), (nextDistrictButton))
};

}  // namespace wendlow
