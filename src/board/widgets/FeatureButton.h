#pragma once

#include "engine/ui/OptionalRef.h"
#include "ui/widgets/IconAndLabelBehaviour.h"

namespace wendlow {

class Button;

enum class FeatureButtonState { NotReady, Invisible, Locked, Active };

// A button to a feature that may be hidden or locked.
class BaseFeatureButton : public IconAndLabelBehaviour {
public:
    FeatureButtonState state = FeatureButtonState::NotReady;

    virtual void Refresh();
    virtual bool IsVisible() const { return true; }
    virtual bool IsUnlocked() const { return true; }
    virtual void OnFeatureButtonClick();
    virtual void OnLockButtonClick();

protected:
    WENDLOW_DESCRIBE(BaseFeatureButton, (IconAndLabelBehaviour), (featureButton))

    OptionalRef<Button> featureButton;
};

}  // namespace wendlow
