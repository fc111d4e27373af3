/*
 * Adds a narrator to a confirm dialog: options of the richer type can set the figure and start the
 * voice, while plain ones leave both alone.
 */
#include "tutorial/NarratorConfirmDialog.h"

#include "engine/reflection/Register.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "tutorial/NarratorPanel.h"
#include "tutorial/NarratorSound.h"

namespace wendlow {

WENDLOW_REGISTER(NarratorConfirmDialog)

void NarratorConfirmDialog::Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) {
    ConfirmDialog::Populate(std::move(newOptions));
    const std::shared_ptr<Options> narratorOptions = narratorConfirmOptions();
    if (!narratorOptions)
        return;
    if (narratorPanel && narratorOptions->narratorOptions)
        narratorPanel->ShowNarrator(narratorOptions->narratorOptions);
    // The name comes from the panel, so a narrator shown earlier speaks when the new options name
    // none.
    if (narratorOptions->playSFX && narratorPanel && narratorPanel->options())
        PlayNarratorSound(*this, narratorPanel->options()->narratorName, false);
}

void NarratorConfirmDialog::OnUnstacked() {
    ConfirmDialog::OnUnstacked();
    // Without this check `PlayNarrator` would log a warning for a panel that has no figure.
    if (narratorPanel && narratorPanel->narrator())
        narratorPanel->PlayNarrator();
}

}  // namespace wendlow
