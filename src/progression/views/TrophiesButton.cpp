#include "progression/views/TrophiesButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "progression/views/TrophiesDialog.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TrophiesButton)
WENDLOW_METHOD(TrophiesButton, OnClick)

void TrophiesButton::OnClick() {
    ViewManager::instance().OpenDialog<TrophiesDialog>(true, trophyType);
}

}  // namespace wendlow
