/*
 * Times the chat list with 500 messages, first as it is filled and then as it scrolls.
 * TalkativeGuild plays a game until the player is in a guild, opens the chat and hands the
 * messages to the listener callback itself. Both benchmarks open the chat again for a pointer to
 * its list and then drive that list directly. The counter "slowest_ms" keeps the worst round.
 */
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include "benchmarks/PlayedGame.h"
#include "core/state/UserManager.h"
#include "core/state/UserModel.h"
#include "engine/ui/ScrollView.h"
#include "social/chat/ChatManager.h"
#include "social/chat/views/ChatDialog.h"
#include "social/chat/views/ChatMessageCells.h"
#include "social/guilds/GuildManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {
namespace {

// A member of a guild that has much to say.
class TalkativeGuild : public PlayedGame {
public:
    static constexpr int MESSAGES = 500;

    TalkativeGuild() {
        UserManager::instance().GetDefaultGameModeUser()->prestigeModel.prestigeLevel = 4;
        UserManager::instance().SetFlag(ChatDialog::HAS_SEEN_CHAT_TUTORIAL, true, GameMode::Default);
        Join();
        Open();
        Do("run 5");
        std::vector<std::string> members;
        for (const auto& [id, member] : GuildManager::instance().GetGuildServerModel()->GetMembersById())
            members.push_back(id);
        ChatManager& chat = ChatManager::instance();
        for (int i = 0; i < MESSAGES; ++i) {
            // Pads with 0 to 89 letters, so that the rows differ in length: message 12 gets 12 * 7
            // % 90 = 84 of them, message 13 just one.
            const std::string text = fmt::format("Message {} {:o>{}}", i, "", i * 7 % 90);
            static_cast<ChatListener&>(chat).OnGetMessages(chat.currentChannelName,
                                                           {members[static_cast<size_t>(i) % members.size()]},
                                                           {R"({"msg": ")" + text + "\"}"});
        }
        RunFrame();
    }

    ChatMessageCellLayout* Open() {
        auto* dialog = ViewManager::instance().OpenDialog<ChatDialog>(false, ChatDialog::Options());
        return dialog->GetObject().GetComponentInChildren<ChatMessageCellLayout>();
    }

private:
    void Join() {
        GuildManager& guilds = GuildManager::instance();
        // Subscribed before the query is queued, so that its answer finds a handler. The return
        // ends the search at the first guild that takes the player without an application.
        const Connection searched = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& found, const GuildModel&) {
                for (const auto& guild : found)
                    if (GuildManager::CanJoinGuildWithoutApplication(guild.get()))
                        return guilds.QueueJoinPublicGuildWithoutApplicationRequest(*guild);
            });
        guilds.QueueQueryGuildsForApplicationRequest({});
        Do("run 10");
        guilds.QueueGetCurrentPlayerGuildRequest();
        Do("run 10");
    }
};

// The messages are there; how long until they stand on the page? It has to be less than 5 ms.
void OpeningAChatOf500Messages(benchmark::State& state) {
    TalkativeGuild guild;
    const std::deque<ChatManager::Message> messages = ChatManager::instance().GetMessages();
    ChatMessageCellLayout& list = *guild.Open();
    guild.RunFrame();
    double slowest = 0;
    for (auto _ : state) {
        list.ShowMessages({});
        guild.RunFrame();
        // The frame before this one bears the cost of emptying the list, so this one shows what a
        // frame costs anyway.
        const double usual = guild.RunFrame();
        const double start = GetWorkMilliseconds();
        list.ShowMessages(messages);
        const double populating = GetWorkMilliseconds() - start;
        // With 2 ms of filling, 1.5 ms for the next frame and 0.5 ms for a usual one, 3 ms count.
        slowest = std::max(slowest, populating + guild.RunFrame() - usual);
    }
    state.counters["slowest_ms"] = slowest;
    state.counters["messages"] = list.GetRowCount();
}
BENCHMARK(OpeningAChatOf500Messages)->Unit(benchmark::kMillisecond)->Iterations(20);

// Through all of them and back. A frame of the list must stay below 1 ms.
void ScrollingAChatOf500Messages(benchmark::State& state) {
    TalkativeGuild guild;
    ChatMessageCellLayout& list = *guild.Open();
    guild.RunFrames(30);
    ScrollView& view = *list.GetComponent<ScrollView>();
    // Some 500 rounds lead from one end to the other, so the 2000 below go there and back twice.
    float position = 0, step = 0.002f;
    double slowest = 0;
    for (auto _ : state) {
        position += step;
        if (position >= 1 || position <= 0)
            step = -step;
        view.SetVerticalPosition(position);
        const double start = GetWorkMilliseconds();
        // Called by hand instead of running a whole frame, so the rest of the game isn't in the
        // time.
        list.OnLateTick(1.0f / 60);
        slowest = std::max(slowest, GetWorkMilliseconds() - start);
    }
    state.counters["slowest_ms"] = slowest;
    state.counters["messages"] = list.GetRowCount();
}
BENCHMARK(ScrollingAChatOf500Messages)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace
}  // namespace wendlow
