#pragma once

#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/widgets/IconAndLabelBehaviour.h"

namespace wendlow {

class BaseNotificationDot;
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
    void Disable();

protected:
    WENDLOW_DESCRIBE(BaseFeatureButton, (IconAndLabelBehaviour), (featureButton, lockButton))

    OptionalRef<Button> featureButton;
    OptionalRef<Button> lockButton;
};

// Keeps the feature buttons below it up to date.
class FeatureButtonsBar : public Component {
public:
    void Refresh();
    // Whether one of the buttons has something to tell.
    bool HasRedDot() const;

    void OnStarted() override;
    void OnEnabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(FeatureButtonsBar, (Component), (refreshInterval))

    float refreshInterval = 1;
    std::vector<Ref<BaseFeatureButton>> m_featureButtons;
    std::vector<Ref<BaseNotificationDot>> m_notifDots;
    float m_lastUpdateTime = 0;
};

}  // namespace wendlow
