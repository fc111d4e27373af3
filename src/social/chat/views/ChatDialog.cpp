#include "social/chat/views/ChatDialog.h"

#include "backend/publisher/HalvestaManager.h"
#include "content/localization/LocalizationManager.h"
#include "core/logging/LogManager.h"
#include "core/state/UserManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "social/chat/views/ChatMessageCells.h"
#include "social/guilds/GuildManager.h"
#include "social/trade/TradeManager.h"
#include "social/trade/views/TradeDialogs.h"
#include "social/trade/views/WorkerRequestDialog.h"
#include "tutorial/Narrator.h"
#include "tutorial/NarratorDialog.h"
#include "ui/shell/DialogHelper.h"

namespace wendlow {

WENDLOW_REGISTER(ChatDialog)
WENDLOW_METHOD(ChatDialog, OnSendButtonClick)
WENDLOW_METHOD(ChatDialog, OnRequestButtonClicked)
WENDLOW_METHOD(ChatDialog, OnCustomerServiceButtonClicked)

void ChatDialog::OnCreated() {
    BaseDialog::OnCreated();
    m_connections += ChatManager::onChatManagerStatusUpdated.Subscribe([this] { OnChatManagerStatusUpdated(); });
    m_connections += ChatManager::onChatManagerChatTextUpdated.Subscribe([this] { OnChatManagerChatTextUpdated(); });
    m_connections += ChatManager::messageLostEvent.Subscribe([this](const std::string& text) {
        if (inputField->GetText().empty())
            inputField->SetText(text);
    });
    m_connections +=
        GuildManager::onGuildModelUpdateSuccessEvent.Subscribe([this](bool) { OnChatManagerStatusUpdated(); });
    for (Event<>* event : {&TradeManager::tradeRequestCreatedEvent, &TradeManager::tradeRequestCancelledEvent,
                           &TradeManager::tradeRequestExpiredEvent, &TradeManager::tradeRequestCooldownSetEvent})
        m_connections += event->Subscribe([this] { RefreshTradeRequestButton(); });
    messageCellLayout->viewPlayerProfileCallback = [this](std::shared_ptr<GuildMemberModel> member) {
        if (viewPlayerProfileCallback)
            viewPlayerProfileCallback(std::move(member));
    };
    messageCellLayout->mutePlayerCallback = [this](const std::string& playfabId) {
        if (mutePlayerCallback)
            mutePlayerCallback(playfabId);
    };
    inputField->onSubmit.Add([this](const std::string&) { OnSendButtonClick(); });
}

void ChatDialog::OnDestroyed() {
    m_connections.Clear();
    ChatManager::instance().Disconnect();
    BaseDialog::OnDestroyed();
}

void ChatDialog::Populate(Options newOptions) {
    m_options = std::move(newOptions);
    m_isPopulated = true;
    ChatManager& chat = ChatManager::instance();
    if (chat.config)
        inputField->SetCharacterLimit(chat.config->maxMessageLength);
    chat.Connect();
    OnChatManagerStatusUpdated();
    OnChatManagerChatTextUpdated();
    RefreshTradeRequestButton();
}

// A lost connection comes back by itself.
void ChatDialog::OnTick(float deltaTime) {
    if (!m_isPopulated)
        return;
    if (m_updateTimer.Passes(deltaTime))
        RefreshCooldownTimer();
    if (m_reconnectTimer.Passes(deltaTime) && GuildManager::instance().BelongsToGuild())
        ChatManager::instance().Connect();
}

// --- The chat

void ChatDialog::OnChatManagerStatusUpdated() {
    const ChatManager& chat = ChatManager::instance();
    const LocalizationManager& texts = LocalizationManager::instance();
    const auto& guild = GuildManager::instance().GetGuildServerModel();
    const bool isConnected = chat.isConnected && guild;
    EnableUI(isConnected);
    SetActive(connectingSpinner, !isConnected);
    SetText(chatInfoText,
            !isConnected ? texts.GetText("Connecting")
                         : texts.GetText("ChatInfo", {{"connected", std::to_string(chat.numCurrentChannelSubscribers)},
                                                      {"total", std::to_string(guild->maxCapacity)}}));
    if (isConnected)
        TryShowTutorial();
}

void ChatDialog::EnableUI(bool enabled) {
    SetActive(inputPanel, enabled);
}

void ChatDialog::OnChatManagerChatTextUpdated() {
    messageCellLayout->ShowMessages(ChatManager::instance().GetMessages());
}

void ChatDialog::TryShowTutorial() {
    UserManager& users = UserManager::instance();
    if (!TradeManager::instance().IsEnabledAndUnlocked() || users.GetFlag(HAS_SEEN_CHAT_TUTORIAL, GameMode::Default))
        return;
    NarratorDialogOptions options;
    options.message = LocalizationManager::instance().GetText("TutorialMessage_Chat");
    options.narratorOptions = NarratorOptions{std::string(NarratorName::PROSPECTOR)};
    if (!DialogHelper::DisplayNarratorDialog(options, false))
        return;
    users.SetFlag(HAS_SEEN_CHAT_TUTORIAL, true, GameMode::Default);
}

void ChatDialog::OnSendButtonClick() {
    LogManager::instance().AddBreadcrumb("ChatDialog:OnSendButtonClick");
    if (!ChatManager::instance().SendMessageToCurrentChannel(inputField->GetText()))
        return;
    inputField->SetText("");
    messageCellLayout->ScrollToEnd();
}

void ChatDialog::OnCustomerServiceButtonClicked() {
    HalvestaManager::OpenSupport();
}

// --- Portraits

void ChatDialog::OnRequestButtonClicked() {
    const TradeManager& trade = TradeManager::instance();
    if (trade.GetNumNonExpiredTradeRequests() >= trade.GetMaxNonExpiredTradeRequests())
        return;
    const auto open = [self = Ref<ChatDialog>(this)] {
        if (self && self->m_options.openWorkerRequestDialogCallback)
            self->m_options.openWorkerRequestDialogCallback();
    };
    if (trade.GetTradeRequestCooldownRemainingSecs() >= 1 && WorkerRequestDialog::HasAnybodyToAskFor())
        DialogHelper::DisplaySkipTradeRequestInterstitialDialog(open);
    else
        open();
}

void ChatDialog::RefreshTradeRequestButton() {
    const TradeManager& trade = TradeManager::instance();
    const bool isUnlocked = trade.IsEnabledAndUnlocked();
    SetActive(requestButton, isUnlocked);
    if (!isUnlocked)
        return;
    const int count = trade.GetNumNonExpiredTradeRequests();
    const bool canAsk = count < trade.GetMaxNonExpiredTradeRequests();
    SetText(requestButtonText,
            LocalizationManager::instance().GetText(count > 0 && canAsk ? "ChatDialog_RequestButtonText_Again"
                                                                        : "ChatDialog_RequestButtonText"));
    SetInteractable(requestButton, canAsk);
}

void ChatDialog::RefreshCooldownTimer() {
    const TradeManager& trade = TradeManager::instance();
    const int64_t remaining = trade.GetTradeRequestCooldownRemainingSecs();
    const bool isShown = remaining >= 1 && trade.IsEnabledAndUnlocked();
    SetActive(tradeRequestCooldownTimerContainer, isShown);
    if (isShown)
        SetText(tradeRequestCooldownTimerText, LocalizationManager::instance().FormatTimeLeft(remaining, 0));
}

}  // namespace wendlow
