#pragma once

#include "board/widgets/FeatureButton.h"

namespace wendlow {

class InvestmentConfig;

// On an investment that isn't automated yet: leads to the dialog that automates it. A plus calls for attention once
// that is possible, or once the worker that it takes can be trained.
class AutomationFeatureButton : public BaseFeatureButton {
public:
    OptionalRef<SceneObject> tutorialPointerTarget;

    void Populate(InvestmentConfig* investmentConfig);
    void Refresh() override;
    bool IsVisible() const override;
    void OnFeatureButtonClick() override;

    void OnCreated() override;
    void OnTick(float deltaTime) override;
    void OnDisabled() override;

private:
    WENDLOW_DESCRIBE(AutomationFeatureButton, (BaseFeatureButton),
                     (tutorialPointerTarget, plusGlow, plusIcon, plusDefault, plusOrange, glowDefault, glowOrange))

    void HandleAutomationPlusIcon();
    bool IsAndNeedsToBeUpgradable() const;
    bool CanUnlockAutomation() const;
    void RefreshHintArrow();
    bool IsOwn(std::string_view investmentName) const;

    OptionalRef<Image> plusGlow;
    OptionalRef<Image> plusIcon;
    std::string plusDefault, plusOrange;
    std::string glowDefault, glowOrange;

    Ref<InvestmentConfig> m_investmentConfig;
    bool m_canUnlock = false;
    bool m_showsHintArrow = false;
};

}  // namespace wendlow
