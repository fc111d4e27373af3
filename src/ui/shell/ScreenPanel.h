#pragma once

#include <string_view>

#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class BaseScreen;

// The layer of the screens.
class ScreenPanel : public BaseBehaviour {
public:
    // Null, with a warning, when there is no such screen.
    BaseScreen* AddScreen(std::string_view screenClass);

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(ScreenPanel, (BaseBehaviour), (screenContainer))

    Ref<SceneObject> screenContainer;
};

}  // namespace wendlow
