#pragma once

#include "ui/shell/ConfirmDialog.h"

namespace wendlow {

// Asks for a line of text.
class TextInputDialog : public ConfirmDialog {
public:
    struct Options : ConfirmDialog::Options {
        std::string inputPreloadText;
        int characterLimit = 24;
        std::function<void(const std::string&)> acceptTextInputCallback;  // not for an empty text
    };

    using ConfirmDialog::Populate;
    virtual void Populate(std::shared_ptr<Options> newOptions);
    void OnAcceptButtonClick() override { OnAcceptTextButtonClick(); }
    void OnAcceptTextButtonClick();
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(TextInputDialog, (ConfirmDialog), (inputField))

    OptionalRef<InputField> inputField;
};

}  // namespace wendlow
