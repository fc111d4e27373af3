#pragma once

#include "core/utilities/IntervalTimer.h"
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

// Keeps the feature buttons below it up to date, also those that are hidden now.
class FeatureButtonsBar : public Component {
public:
    void CollectButtons();
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(FeatureButtonsBar, (Component), ())

    std::vector<Ref<BaseFeatureButton>> m_featureButtons;
    IntervalTimer m_refreshTimer{1, true};
};

}  // namespace wendlow
