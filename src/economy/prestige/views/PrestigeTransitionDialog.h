#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Animator;

// The season of a level, in front of the loading screen.
class PrestigeTransitionDialog : public BaseDialog {
public:
    void Populate(int prestigeLevel);
    void OnHideLoadingPanel();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(PrestigeTransitionDialog, (BaseDialog), (animator))

    OptionalRef<Animator> animator;
};

}  // namespace wendlow
