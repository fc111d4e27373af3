#pragma once

#include <string_view>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class BaseDialog;
class Canvas;

// What stands around a dialog: background, header with the title, close button and spinner.
class BaseDialogFrame : public BaseBehaviour {
public:
    void OnCreated() override;
    virtual void OnCloseButtonClick();

    void Populate(BaseDialog* inContents);
    // Shown in upper case.
    void SetTitleText(std::string_view title);
    void SetCloseButtonActive(bool active);
    void SetSpinnerActive(bool value);
    void SetBackground(const Sprite* sprite);
    void SetHeader(const Sprite* sprite);
    void HideContentPanel(bool hide);
    Button* GetCloseButton() const { return closeButton; }
    BaseDialog* contents() const { return m_contents; }

private:
    WENDLOW_DESCRIBE(BaseDialogFrame, (BaseBehaviour),
                     (titleText, closeButton, contentPanel, spinner, background, header))

    OptionalRef<Label> titleText;
    OptionalRef<Button> closeButton;
    Ref<SceneObject> contentPanel;
    OptionalRef<SceneObject> spinner;
    OptionalRef<Image> background;
    OptionalRef<Image> header;
    Ref<BaseDialog> m_contents;
};

}  // namespace wendlow
