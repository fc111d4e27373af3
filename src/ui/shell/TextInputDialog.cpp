#include "ui/shell/TextInputDialog.h"

#include "engine/base/Log.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace wendlow {

WENDLOW_REGISTER(TextInputDialog)
WENDLOW_METHOD(TextInputDialog, OnAcceptTextButtonClick)

void TextInputDialog::OnCreated() {
    ConfirmDialog::OnCreated();
    if (inputField)
        inputField->onSubmit.Add([this](const std::string&) { OnEnterKey(); });
}

void TextInputDialog::Populate(std::shared_ptr<Options> newOptions) {
    ConfirmDialog::Populate(newOptions);
    if (!newOptions) {
        Log::Warning("Options are null.");
    } else if (inputField) {
        inputField->SetCharacterLimit(newOptions->characterLimit);
        if (!newOptions->inputPreloadText.empty())
            inputField->SetText(newOptions->inputPreloadText);
    }
}

void TextInputDialog::OnAcceptTextButtonClick() {
    const auto textOptions = std::dynamic_pointer_cast<Options>(options());
    const std::string text = inputField ? inputField->GetText() : std::string();
    if (TryCloseByButton("OnAcceptButtonClick", "confirm_button") && textOptions &&
        textOptions->acceptTextInputCallback && !text.empty())
        textOptions->acceptTextInputCallback(text);
}

}  // namespace wendlow
