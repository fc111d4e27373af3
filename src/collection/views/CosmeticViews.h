#pragma once

#include "collection/CosmeticDialogs.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseDialog.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

class CosmeticCell;
class ProgressBarBehaviour;

// One tier of a dress, as it looks on the player; a player who has it can put it on here.
class CosmeticInfoDialog : public BaseDialog {
public:
    using Options = CosmeticDialogOptions;

    void Populate(const Options& options);
    void OnEquipButtonClick();
    void OnCosmeticsScreenButtonClick();
    Button* GetEquipButton() const { return equipButton; }

    void OnClosed() override;
    void OnEnterKey() override;

private:
    WENDLOW_DESCRIBE(CosmeticInfoDialog, (BaseDialog),
                     (previewImage, namePlateImage, playerNameText, eventIcon, progressBar, descriptionText,
                      equipButton, equipButtonText, cosmeticsScreenButton))

    Ref<Image> previewImage;    // a plaque
    Ref<Image> namePlateImage;  // with the player's name
    Ref<Label> playerNameText;
    Ref<Image> eventIcon;
    OptionalRef<ProgressBarBehaviour> progressBar;
    Ref<Label> descriptionText;
    Ref<Button> equipButton;
    Ref<Label> equipButtonText;
    Ref<Button> cosmeticsScreenButton;

    Options m_options;
};

// Presents a tier that the player has just earned. The first one ever leads on to its putting on.
class CosmeticUnlockDialog : public BaseDialog {
public:
    using Options = CosmeticDialogOptions;

    void Populate(const Options& options);
    void OnEquipButtonClick();
    Button* GetEquipButton() const { return equipButton; }

    void OnClosed() override;
    void OnEnterKey() override { OnEquipButtonClick(); }

private:
    WENDLOW_DESCRIBE(CosmeticUnlockDialog, (BaseDialog),
                     (cosmeticUnlockTitleText, descriptionText, cosmeticCell, equipButton))

    Ref<Label> cosmeticUnlockTitleText;
    Ref<Label> descriptionText;
    Ref<CosmeticCell> cosmeticCell;
    Ref<Button> equipButton;

    Options m_options;
};

// On the way to the wardrobe, while a dress in it hasn't been looked at.
class CosmeticsNotificationDot : public BaseNotificationDot {
    WENDLOW_DESCRIBE(CosmeticsNotificationDot, (BaseNotificationDot), ())
    float GetRefreshInterval() const override { return 1; }
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
