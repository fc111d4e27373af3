#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class Animator;
class ICost;
class IconAndAmountCellLayout;

struct WelcomeBackDialogOptions {
    int offlineTime = 0;  // seconds
    OrderedMap<std::string, double> resourcesEarned;
    bool closeButtonVisible = false;
    std::function<void()> closeButtonCallback;
    bool forceClose = false;  // the background doesn't close it
};

// Greets the player after a while away: how long it was, and what the village has earned meanwhile. The earnings are
// the player's already; however the dialog is closed, nothing is lost. Stand-in: the offers that multiply the earnings
// come with the shop.
class WelcomeBackDialog : public BaseDialog {
public:
    using Options = WelcomeBackDialogOptions;

    virtual void Populate(std::shared_ptr<Options> newOptions);
    // The amounts as many times over.
    void Refresh(bool displayMultiplierText, int multiplierAmount);
    virtual void OnContinueButtonClick();
    void OnCloseButtonClick() override;

private:
    WENDLOW_DESCRIBE(WelcomeBackDialog, (BaseDialog),
                     (messageText, continueButton, offlineTimeText, earnedResourceCellLayout,
                      productionMultiplierClaimedText, productionMultiplierClaimedContainer, characterAnimator))

    bool PopulateCells();
    std::string GetMessage(bool isAutomated) const;

    OptionalRef<Label> messageText;
    OptionalRef<Button> continueButton;
    OptionalRef<Label> offlineTimeText;
    OptionalRef<IconAndAmountCellLayout> earnedResourceCellLayout;
    OptionalRef<Label> productionMultiplierClaimedText;
    OptionalRef<SceneObject> productionMultiplierClaimedContainer;
    OptionalRef<Animator> characterAnimator;

    std::shared_ptr<Options> m_options;
};

}  // namespace wendlow
