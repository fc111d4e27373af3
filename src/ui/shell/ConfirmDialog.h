#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// A title, a message and up to three buttons. Many dialogs add their own content to it.
class ConfirmDialog : public BaseDialog {
public:
    struct Options {
        virtual ~Options() = default;

        std::optional<std::string> titleText;  // none: the title of the class
        std::string messageText;

        bool acceptButtonVisible = true;
        const Sprite* acceptButtonBackgroundSprite = nullptr;
        const Sprite* acceptButtonIconSprite = nullptr;
        std::string acceptButtonText;  // empty: the usual one
        std::function<void()> acceptButtonCallback;

        bool cancelButtonVisible = false;
        const Sprite* cancelButtonBackgroundSprite = nullptr;
        const Sprite* cancelButtonIconSprite = nullptr;
        std::string cancelButtonText;
        std::function<void()> cancelButtonCallback;
        bool cancelsOnEnter = false;  // where the accept button would pay once more

        bool closeButtonVisible = false;
        std::function<void()> closeButtonCallback;

        std::function<void()> closedCallback;  // at last, however the dialog was closed

        bool disableBackgroundClick = false;
        float updateInterval = 0;  // real seconds between two calls; 0: none
        std::function<void(ConfirmDialog&)> updateCallback;
        std::string navElementName;

        void SetAnyCloseCallback(const std::function<void()>& callback) {
            closeButtonCallback = cancelButtonCallback = acceptButtonCallback = callback;
        }
    };

    // The buttons' callbacks run after the dialog has begun to close, and none of them when it is closed by the back
    // key or the background: whatever must happen belongs to `closedCallback`.
    virtual void Populate(std::shared_ptr<Options> newOptions);
    void SetMessageText(std::string_view text) { SetText(messageText, text); }
    virtual void OnAcceptButtonClick();
    virtual void OnCancelButtonClick();
    void OnCloseButtonClick() override;
    void OnEnterKey() override;
    void OnClosed() override;

    const std::shared_ptr<Options>& options() const { return m_options; }
    void SetOptions(std::shared_ptr<Options> options) { m_options = std::move(options); }

    void OnTick(float deltaTime) override;

protected:
    WENDLOW_DESCRIBE(ConfirmDialog, (BaseDialog),
                     (messageContainer, messageText, acceptButton, acceptButtonBackground, acceptButtonIcon,
                      acceptButtonText, cancelButton, cancelButtonBackground, cancelButtonIcon, cancelButtonText))

    // Records the click and closes; false when the dialog is closing already.
    bool TryCloseByButton(std::string_view breadcrumb, std::string_view navElement);

    OptionalRef<SceneObject> messageContainer;
    OptionalRef<Label> messageText;
    OptionalRef<Button> acceptButton;
    OptionalRef<Image> acceptButtonBackground;
    OptionalRef<Image> acceptButtonIcon;
    OptionalRef<Label> acceptButtonText;
    OptionalRef<Button> cancelButton;
    OptionalRef<Image> cancelButtonBackground;
    OptionalRef<Image> cancelButtonIcon;
    OptionalRef<Label> cancelButtonText;

private:
    std::shared_ptr<Options> m_options;
    double m_lastUpdateTime = 0;
};

}  // namespace wendlow
