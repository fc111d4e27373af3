#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "core/state/BaseModel.h"
#include "ui/lists/ICellData.h"

namespace wendlow {

class TradeRequestModel;

// What the game knows of a message; none of it travels.
enum class ChatMessageFlags : uint8_t {
    None = 0,
    System = 1,  // a line of this game
    Hidden = 2,
    TradeRequest = 4,
};

// What a member says in the guild's chat, or a command. The described fields travel as JSON.
class ChatMessageModel : public BaseModel, public ICellData {
public:
    std::string playfabID;       // who says it; of what arrives, the chat service vouches for it
    std::string halvID;          // the sender's own name
    std::string msg;             // or the key of a text, from neighbours
    std::string channelName;     // the guild
    std::string messageCommand;  // a word and its arguments, with commas
    int64_t timeStamp = 0;       // server time

    int64_t number = 0;  // in the order in which they stand
    std::shared_ptr<TradeRequestModel> tradeRequest;

    bool Has(ChatMessageFlags flag) const { return (m_flags & static_cast<uint8_t>(flag)) != 0; }
    void Set(ChatMessageFlags flag, bool value);
    bool IsOwn() const;

    std::string GetId() const override { return std::to_string(number); }
    // The same for everybody: what a command to hide it names.
    std::string GetMessageID() const;
    // The sender's name from their profile, not from the message: nobody can speak in another one's name.
    std::string GetSenderName() const;
    // In the reader's language, what neighbours say. Don't show it as markup: what players write is plain text.
    std::string GetShownText() const;
    // "5m ago".
    std::string LocalizeAge() const;

    WENDLOW_DESCRIBE(ChatMessageModel, (BaseModel), (playfabID, halvID, msg, channelName, messageCommand, timeStamp))

private:
    uint8_t m_flags = 0;
};

}  // namespace wendlow
