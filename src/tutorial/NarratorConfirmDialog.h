#pragma once

#include <optional>

#include "tutorial/Narrator.h"
#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

class NarratorPanel;

struct NarratorConfirmDialogOptions : ConfirmDialog::Options {
    std::optional<NarratorOptions> narratorOptions;  // none: the narrator stays as he is
    bool playSFX = false;                            // he speaks up once the dialog is on top
};

// A confirm dialog with a narrator beside the message. Dialogs of features derive from it, and their view files from
// NarratorConfirmDialog.xml.
class NarratorConfirmDialog : public ConfirmDialog {
public:
    using Options = NarratorConfirmDialogOptions;

    // Takes the options of a plain confirm dialog too.
    void Populate(std::shared_ptr<ConfirmDialog::Options> newOptions) override;
    void OnUnstacked() override;

    std::shared_ptr<Options> narratorConfirmOptions() const { return std::dynamic_pointer_cast<Options>(options()); }

protected:
    WENDLOW_DESCRIBE(NarratorConfirmDialog, (ConfirmDialog), (narratorPanel))

    OptionalRef<NarratorPanel> narratorPanel;
};

}  // namespace wendlow
