#include "progression/views/TrophiesDialog.h"

#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "progression/views/TrophiesPanel.h"

namespace wendlow {

WENDLOW_REGISTER(TrophiesDialog)

void TrophiesDialog::Populate(const std::string& newTrophyType) {
    trophyType = newTrophyType;
    SetTitleText(LocalizationManager::instance().GetPrefixedText("DialogTitle_TrophiesDialog_", trophyType));
    if (trophiesPanel)
        trophiesPanel->Populate(trophyType);
}

}  // namespace wendlow
