#pragma once

#include <functional>
#include <memory>
#include <string>

#include "core/utilities/IntervalTimer.h"
#include "ui/shell/BaseDialog.h"

namespace wendlow {

class ChatMessageCellLayout;
class GuildMemberModel;
class InputField;

// The chat page of the guild hub: it connects the chat when it opens and disconnects it when it goes.
class ChatDialog : public BaseDialog {
public:
    struct Options {
        std::function<void()> openWorkerRequestDialogCallback;
    };

    static constexpr std::string_view HAS_SEEN_CHAT_TUTORIAL = "HasSeenChatTutorial";
    static constexpr float UPDATE_INTERVAL_SECS = 0.5f;
    static constexpr float RECONNECT_SECS = 5;

    // Where the menus of messages lead; the hub sets them.
    std::function<void(std::shared_ptr<GuildMemberModel>)> viewPlayerProfileCallback;
    std::function<void(const std::string& playfabId)> mutePlayerCallback;

    void Populate(Options newOptions);
    void OnSendButtonClick();
    void OnRequestButtonClicked();
    void OnCustomerServiceButtonClicked();

    void OnCreated() override;
    void OnDestroyed() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ChatDialog, (BaseDialog),
                     (sendButton, inputField, inputPanel, chatInfoText, customerSupportButton,
                      tradeRequestCooldownTimerText, tradeRequestCooldownTimerContainer, requestButtonText,
                      requestButton, messageCellLayout, connectingSpinner))

    void OnChatManagerStatusUpdated();
    void OnChatManagerChatTextUpdated();
    void EnableUI(bool enabled);
    void RefreshTradeRequestButton();
    void RefreshCooldownTimer();
    void TryShowTutorial();

    Ref<Button> sendButton;
    Ref<InputField> inputField;
    Ref<SceneObject> inputPanel;
    Ref<Label> chatInfoText;
    Ref<Button> customerSupportButton;
    Ref<Label> tradeRequestCooldownTimerText;
    Ref<SceneObject> tradeRequestCooldownTimerContainer;
    Ref<Label> requestButtonText;
    Ref<Button> requestButton;
    Ref<ChatMessageCellLayout> messageCellLayout;
    Ref<SceneObject> connectingSpinner;

    Options m_options;
    bool m_isPopulated = false;
    IntervalTimer m_updateTimer{UPDATE_INTERVAL_SECS, true};
    IntervalTimer m_reconnectTimer{RECONNECT_SECS};
    Connections m_connections;
};

}  // namespace wendlow
