/*
 * Keeps each guild's chat in a table and serves it to members who poll for it. Receive and Publish
 * go through RequireMember first, so nothing is read or stored for a channel that isn't the
 * caller's own guild. Publish checks the message and its command, deletes what a hide command
 * names, then stores the message through Add, where Receive finds it by ascending id. Receive also
 * marks the caller as listening, and Leave takes that mark away. The state lies in the database,
 * shared through guildMessages and guildListeners.
 */
#include "platform/backend/GuildChat.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "platform/Database.h"
#include "platform/backend/EmbeddedBackend.h"
#include "platform/backend/ServerTools.h"

namespace wendlow {

namespace {

using Json = nlohmann::json;

constexpr int KEPT_MESSAGES = 500;  // of each guild
constexpr int LONGEST_MESSAGE = 500, LONGEST_NAME = 40;
constexpr size_t LONGEST_BODY = 8000;  // bytes
constexpr int64_t LISTENER_LEAVES_AFTER = 30;
constexpr int64_t COUNTED_SECONDS = 10;
constexpr int MOST_IN_A_ROW = 8;
constexpr std::string_view HIDE = "HIDE_MESSAGE,";

// The name of the account. One without a name goes by what the game makes of its id, which ends like the id.
std::string GetName(const ServerCall& call, const std::string& playerId, const Json& message) {
    auto query = call.database.Select("SELECT displayName FROM accounts WHERE id = ?", call.account);
    if (query.Next() && !query.Text(0).empty())
        return GuildRegister::Clean(query.Text(0), LONGEST_NAME);
    const std::string name = GuildRegister::Clean(message.value("halvID", ""), LONGEST_NAME);
    // The client's name counts only if it ends with the last four characters of the player id: for
    // A1B2C3D4, "Guest C3D4" is kept, while "Anna" gives way to the id itself. The min keeps
    // substr in range for ids shorter than four.
    return name.ends_with(playerId.substr(playerId.size() - std::min<size_t>(playerId.size(), 4))) ? name : playerId;
}

}  // namespace

// Sender and time are stored twice: in the JSON for the clients, and as columns so that Forget and
// the count in Publish can match them in SQL.
void GuildChat::Add(const ServerCall& call, const Message& message) {
    Json body{{"playfabID", message.sender},
              {"halvID", message.senderName},
              {"msg", message.text},
              {"channelName", message.guildId},
              {"timeStamp", message.time}};
    if (!message.command.empty())
        body["messageCommand"] = message.command;
    call.database.Run("INSERT INTO guildMessages (guild, sender, text, isPlain, sentAt) VALUES (?, ?, ?, ?, ?)",
                      message.guildId, message.sender, Write(body), message.isPlain, message.time);
    // The subquery finds the 501st newest id, and that row goes with all older ones. With 500 rows
    // or fewer it yields NULL, the comparison is never true and nothing is deleted.
    call.database.Run(
        "DELETE FROM guildMessages WHERE guild = ?1 AND id <= "
        "(SELECT id FROM guildMessages WHERE guild = ?1 ORDER BY id DESC LIMIT 1 OFFSET ?2)",
        message.guildId, KEPT_MESSAGES);
}

std::string GuildChat::RequireMember(const ServerCall& call, const std::string& guildId) const {
    m_life.CatchUp(call);
    std::string playerId = GuildRegister::GetCaller(call);
    // An empty channel is refused by itself, or it would match a place whose guildId is empty.
    // Refuse must not return here, as the id is handed out right after.
    if (guildId.empty() || m_guilds.GetPlace(call, playerId).guildId != guildId)
        Refuse("This is another guild's chat.");
    return playerId;
}

std::string GuildChat::Receive(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const std::string guildId = parameters.at("channel");
    const std::string playerId = RequireMember(call, guildId);
    // Polling rarely writes: the row changes for another guild or once its time is over 15 seconds
    // off. Seen at 100, a poll at 110 leaves it and one at 116 renews it, well before the 30
    // seconds run out.
    call.database.Run(
        "INSERT INTO guildListeners VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET guild = ?2, seenAt = ?3 "
        "WHERE guild <> ?2 OR abs(seenAt - ?3) > ?4",
        playerId, guildId, call.now, LISTENER_LEAVES_AFTER / 2);

    int64_t last = parameters.value("lastMessage", int64_t{0});
    // A first call gets as much history as it asks for, from 0 to 500 messages. Later calls get
    // whatever is newer than their last id, up to all that are kept.
    const int most = last == 0 ? std::clamp(parameters.value("history", 0), 0, KEPT_MESSAGES) : KEPT_MESSAGES;
    Json messages = Json::array();
    {
        // The inner query takes the newest rows, the outer one puts them back in the order of
        // writing.
        auto query = call.database.Select(
            "SELECT sender, text FROM (SELECT id, sender, text FROM guildMessages WHERE guild = ? AND id > ? "
            "ORDER BY id DESC LIMIT ?) ORDER BY id",
            guildId, last, most);
        while (query.Next())
            messages.push_back({{"sender", query.Text(0)}, {"text", query.Text(1)}});
    }
    auto newest = call.database.Select("SELECT max(id) FROM guildMessages WHERE guild = ?", guildId);
    newest.Next();
    last = newest.Int(0) > 0 ? newest.Int(0) : -1;  // 0 would ask for the history again

    Json subscribers = Json::array();
    auto listeners = call.database.Select("SELECT playerId FROM guildListeners WHERE guild = ? AND abs(seenAt - ?) < ?",
                                          guildId, call.now, LISTENER_LEAVES_AFTER);
    while (listeners.Next())
        subscribers.push_back(listeners.Text(0));
    // Neighbours are added from the register, by whether they are here at this moment, and need no
    // row in guildListeners.
    if (const auto guild = m_guilds.Find(call, guildId))
        for (const GuildRegister::Member& member : m_guilds.GetMembers(call, *guild))
            if (member.isNeighbour && m_guilds.GetNeighbours().IsHere(*Neighbours::Find(member.playerId), call.now))
                subscribers.push_back(member.playerId);
    return Write(
        {{"value",
          {{"messages", std::move(messages)}, {"subscribers", std::move(subscribers)}, {"lastMessage", last}}}});
}

// One may hide what one has written oneself and announce wishes of one's own. Administrators hide and remove others
// too.
bool GuildChat::MayCommand(const ServerCall& call, const std::string& guildId, const std::string& playerId,
                           const std::string& command) const {
    const bool isAdmin = m_guilds.GetPlace(call, playerId).IsAdminOf(guildId);
    // The comma after the id matters: without it, player A1 could announce a wish for A12.
    if (command.starts_with("TRADE_REQUEST,"))
        return command.starts_with("TRADE_REQUEST," + playerId + ",");
    if (command.starts_with(HIDE))
        return isAdmin || command.find("]pf[" + playerId + "]chan[") != std::string::npos;
    return isAdmin && command.starts_with("KICK_USER,");
}

// Whoever comes later doesn't find what has been hidden, whatever has become of who hid it.
void GuildChat::Forget(const ServerCall& call, const std::string& guildId, const std::string& playerId,
                       const std::string& command) const {
    const bool isAdmin = m_guilds.GetPlace(call, playerId).IsAdminOf(guildId);
    // A row goes if the command holds its exact marker, such as ]pf[A1]chan[G7]ts[1700]. For
    // anyone but an administrator the sender must also be the caller, so markers of others in the
    // same command have no effect.
    call.database.Run(
        "DELETE FROM guildMessages WHERE guild = ?1 AND (?2 OR sender = ?3) "
        "AND instr(?4, ']pf[' || sender || ']chan[' || guild || ']ts[' || sentAt || ']') > 0",
        guildId, isAdmin, playerId, command);
}

std::string GuildChat::Publish(const ServerCall& call) const {
    const Json parameters = Json::parse(call.parameters);
    const std::string guildId = parameters.at("channel");
    const std::string playerId = RequireMember(call, guildId);
    const std::string body = parameters.at("message");
    // The size is checked before parsing, which bounds the work that one call can cause.
    if (body.size() > LONGEST_BODY)
        Refuse("The message is too long.");
    const Json message = Json::parse(body);
    const std::string text = GuildRegister::Clean(message.value("msg", ""), LONGEST_MESSAGE);
    const std::string command = message.value("messageCommand", "");
    if (text.empty() || (!command.empty() && !MayCommand(call, guildId, playerId, command)))
        Refuse("Not in this player's name.");
    {
        // Commands count as well, since they are rows too. After eight messages at 100, a ninth is
        // refused until 109 and passes at 110. The braces end the query before the table is
        // written.
        auto query = call.database.Select(
            "SELECT count(*) FROM guildMessages WHERE guild = ? AND sender = ? "
            "AND abs(sentAt - ?) < ?",
            guildId, playerId, call.now, COUNTED_SECONDS);
        query.Next();
        if (query.Int(0) >= MOST_IN_A_ROW)
            Refuse("Too many messages in a row.");
    }
    // The command itself is then stored like any message, so that members who already received the
    // hidden one learn of it at their next Receive.
    if (command.starts_with(HIDE))
        Forget(call, guildId, playerId, command);
    Add(call, {guildId, playerId, GetName(call, playerId, message), text, command, call.now, command.empty()});
    return Write({{"value", true}});
}

// This ends listening, not membership, and asks for no guild, so it also works for someone who is
// in none.
std::string GuildChat::Leave(const ServerCall& call) const {
    call.database.Run("DELETE FROM guildListeners WHERE playerId = ?", GuildRegister::GetCaller(call));
    return Write({{"value", true}});
}

}  // namespace wendlow
