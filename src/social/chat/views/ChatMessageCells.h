#pragma once

#include <functional>
#include <vector>

#include "core/utilities/IntervalTimer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/OptionalRef.h"
#include "social/chat/ChatManager.h"
#include "social/guilds/views/GuildPopUp.h"
#include "ui/lists/Cell.h"

namespace wendlow {

class ScrollView;

// A message. A tap opens a menu with what can be done about it.
class BaseChatMessageCell : public BaseCell<ChatMessageModel> {
public:
    void Refresh() override;
    void OnClick();

protected:
    WENDLOW_DESCRIBE(BaseChatMessageCell, (Cell), (senderNameText, timeStampText, plaqueImage, popUpAnchorTransform))

    void OpenPopUp(std::string headerText) const;
    // The sender's entry in the guild; null for somebody who has left.
    std::shared_ptr<GuildMemberModel> GetSender() const;

    OptionalRef<Label> senderNameText;
    OptionalRef<Label> timeStampText;
    OptionalRef<Image> plaqueImage;
    OptionalRef<SceneObject> popUpAnchorTransform;
};

// What somebody says, or a line of the game's own.
class ChatMessageCell : public BaseChatMessageCell {
public:
    void Populate(std::shared_ptr<ChatMessageModel> cellData) override;

private:
    WENDLOW_DESCRIBE(ChatMessageCell, (BaseChatMessageCell), (messageText))

    Ref<Label> messageText;
};

// The messages, the newest at the bottom. Of hundreds only those in sight have cells, each as high as its text, which
// is measured when it comes into sight. Places count from below, so that nothing moves while the player reads up.
class ChatMessageCellLayout : public BaseBehaviour {
public:
    using Message = ChatManager::Message;

    // What the menus of messages lead to.
    std::function<void(std::shared_ptr<GuildMemberModel>)> viewPlayerProfileCallback;
    std::function<void(const std::string& playfabId)> mutePlayerCallback;

    // Takes over what is new and leaves out what is hidden.
    void ShowMessages(const std::deque<Message>& messages);
    void ScrollToEnd();
    int GetRowCount() const { return static_cast<int>(m_rows.size()); }
    // In sight, from below.
    std::vector<BaseChatMessageCell*> GetCells() const;

    void OnLateTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ChatMessageCellLayout, (BaseBehaviour),
                     (scrollView, chatMessageCellTemplate, ownMessageCellTemplate, systemMessageCellTemplate,
                      tradeRequestChatMessageCellTemplate, spacing))

    struct Row {
        Message message;
        float height = 0;  // guessed until it has been in sight
        Ref<BaseChatMessageCell> cell;
    };

    BaseChatMessageCell* GetTemplate(const ChatMessageModel& message) const;
    static float GuessHeight(const ChatMessageModel& message);
    void ReleaseCell(Row& row);
    void ShowCell(Row& row);
    void SetContentHeight();
    void ShiftContent(float distance);

    Ref<ScrollView> scrollView;
    Ref<BaseChatMessageCell> chatMessageCellTemplate;
    Ref<BaseChatMessageCell> ownMessageCellTemplate;
    Ref<BaseChatMessageCell> systemMessageCellTemplate;
    Ref<BaseChatMessageCell> tradeRequestChatMessageCellTemplate;
    float spacing = 0;

    std::vector<Row> m_rows;  // the oldest first
    struct FreeCell {
        const BaseChatMessageCell* cellTemplate;
        Ref<BaseChatMessageCell> cell;
    };
    std::vector<FreeCell> m_freeCells;
    IntervalTimer m_refreshTimer{15};  // times go by
};

}  // namespace wendlow
