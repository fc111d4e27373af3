#include "ui/shell/ConfirmDialog.h"

#include "backend/analytics/AnalyticsHelper.h"
#include "content/localization/LocalizationManager.h"
#include "core/logging/LogManager.h"
#include "core/startup/GameManager.h"
#include "engine/base/Log.h"
#include "engine/graphics/SpriteAtlas.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/ButtonFace.h"
#include "ui/widgets/TapPause.h"

namespace wendlow {

WENDLOW_REGISTER(ConfirmDialog)
WENDLOW_METHOD(ConfirmDialog, OnAcceptButtonClick)
WENDLOW_METHOD(ConfirmDialog, OnCancelButtonClick)

namespace {

void FillButton(Image* background, const Sprite* backgroundSprite, Image* icon, const Sprite* iconSprite, Label* label,
                const std::string& text, std::string_view usualKey) {
    if (background && backgroundSprite)
        SetButtonFace(*background, *backgroundSprite);
    if (icon) {
        icon->GetObject().SetActive(iconSprite != nullptr);
        if (iconSprite)
            icon->SetSprite(iconSprite);
    }
    if (label)
        label->SetText(text.empty() ? LocalizationManager::instance().GetText(usualKey) : text);
}

// What pays is honey; green is the player's to take.
const Sprite* ChooseAcceptFace(const ConfirmDialog::Options& options, const Button* button) {
    const bool pays = button && button->GetComponent<TapPause>();
    return pays && !options.acceptButtonBackgroundSprite ? SpriteAtlas::Find("Button_Honey")
                                                         : options.acceptButtonBackgroundSprite;
}

}  // namespace

void ConfirmDialog::Populate(std::shared_ptr<Options> newOptions) {
    m_options = std::move(newOptions);
    if (!m_options) {
        Log::Warning("Options are null.");
        return;
    }
    const Options& options = *m_options;
    SetAnalyticNavElementName(options.navElementName);
    isBackgroundClickDisabled = options.disableBackgroundClick;
    if (options.titleText)
        SetTitleText(*options.titleText);
    SetText(messageText, options.messageText);

    SetActive(acceptButton, options.acceptButtonVisible);
    FillButton(acceptButtonBackground, ChooseAcceptFace(options, acceptButton), acceptButtonIcon,
               options.acceptButtonIconSprite, acceptButtonText, options.acceptButtonText, "Accept");

    SetActive(cancelButton, options.cancelButtonVisible);
    FillButton(cancelButtonBackground, options.cancelButtonBackgroundSprite, cancelButtonIcon,
               options.cancelButtonIconSprite, cancelButtonText, options.cancelButtonText, "Cancel");
    if (!options.cancelButtonVisible && options.cancelButtonCallback)
        Log::Warning("Cancel button is invisible, but has a callback registered!");

    SetCloseButtonActive(options.closeButtonVisible);
    if (!options.closeButtonVisible && options.closeButtonCallback)
        Log::Warning("Close button is invisible, but has a callback registered!");
}

bool ConfirmDialog::TryCloseByButton(std::string_view breadcrumb, std::string_view navElement) {
    if (IsClosing())
        return false;
    LogManager::instance().AddBreadcrumb(std::string(ClassName(*this)) + ":" + std::string(breadcrumb));
    TrackNavEvent(AnalyticsHelper::NAV_ACTION_CLICKED, navElement);
    Close();
    return true;
}

void ConfirmDialog::OnAcceptButtonClick() {
    const std::shared_ptr<Options> options = m_options;
    if (TryCloseByButton("OnAcceptButtonClick", "confirm_button") && options && options->acceptButtonCallback)
        options->acceptButtonCallback();
}

void ConfirmDialog::OnCancelButtonClick() {
    const std::shared_ptr<Options> options = m_options;
    if (TryCloseByButton("OnCancelButtonClick", "cancel_button") && options && options->cancelButtonCallback)
        options->cancelButtonCallback();
}

void ConfirmDialog::OnCloseButtonClick() {
    const std::shared_ptr<Options> options = m_options;
    const bool wasClosing = IsClosing();
    BaseDialog::OnCloseButtonClick();
    if (!wasClosing && options && options->closeButtonCallback)
        options->closeButtonCallback();
}

// The space bar goes on in talks and chests: whoever goes on pressing it doesn't mean to pay.
void ConfirmDialog::OnEnterKey() {
    Button* button = m_options && m_options->cancelsOnEnter ? cancelButton : acceptButton;
    if (button && !(Input::Current().WasSpacePressed() && button->GetComponent<TapPause>()))
        button->Click();
}

void ConfirmDialog::OnClosed() {
    const std::shared_ptr<Options> options = m_options;
    BaseDialog::OnClosed();
    if (options && options->closedCallback)
        options->closedCallback();
}

void ConfirmDialog::OnTick(float) {
    if (!m_options || m_options->updateInterval <= 0 || !m_options->updateCallback || !GameManager::IsReady())
        return;
    const double now = Clock::Current().GetRealTime();
    if (now <= m_lastUpdateTime + m_options->updateInterval)
        return;
    const std::shared_ptr<Options> options = m_options;
    options->updateCallback(*this);
    m_lastUpdateTime = now;
}

}  // namespace wendlow
