#include "ui/shell/TapTooltip.h"

#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "engine/reflection/Register.h"
#include "ui/shell/TooltipPanel.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

WENDLOW_REGISTER(TapTooltip)

void TapTooltip::OnPointerClick(PointerEvent&) {
    AudioManager::instance().PlayEffect("UI_Next");
    ViewManager::instance().ShowTooltip(
        &GetObject(), m_text.empty() ? LocalizationManager::instance().GetText(localizationKey) : m_text,
        TooltipAlignment::Bottom);
}

}  // namespace wendlow
