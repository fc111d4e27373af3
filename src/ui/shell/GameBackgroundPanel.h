#pragma once

#include "engine/scene/Component.h"

namespace wendlow {

// Stand-in: the picture behind the loading screen is not shown yet.
class GameBackgroundPanel : public Component {
public:
    void Deactivate() {}
};

}  // namespace wendlow
