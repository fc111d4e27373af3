#include "ui/shell/BaseScreen.h"

#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(BaseScreen)

Routine BaseScreen::Populate() {
    co_await NextFrame();
}

Routine BaseScreen::Unpopulate() {
    co_await NextFrame();
}

}  // namespace wendlow
