#include <benchmark/benchmark.h>
#include <fmt/format.h>
#include <time.h>

#include <filesystem>

#include "app/GameDriver.h"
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

// Of this thread, whatever else the machine does.
double GetWorkMilliseconds() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) * 1e-6;
}

// A member of a guild that has much to say.
class TalkativeGuild {
public:
    static constexpr int MESSAGES = 500;

    TalkativeGuild() : m_driver({MakeFolder()}) {
        m_driver.Execute("ready");
        m_driver.Execute("skip-tutorials");
        UserManager::instance().GetDefaultGameModeUser()->prestigeModel.prestigeLevel = 4;
        UserManager::instance().SetFlag(ChatDialog::HAS_SEEN_CHAT_TUTORIAL, true, GameMode::Default);
        Join();
        Open();
        m_driver.Execute("run 5");
        std::vector<std::string> members;
        for (const auto& [id, member] : GuildManager::instance().GetGuildServerModel()->GetMembersById())
            members.push_back(id);
        ChatManager& chat = ChatManager::instance();
        for (int i = 0; i < MESSAGES; ++i) {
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
    double RunFrame() {
        m_driver.GetClock().Advance(1.0 / 60);
        const double start = GetWorkMilliseconds();
        m_driver.GetGame().GetApplication().RunFrame();
        return GetWorkMilliseconds() - start;
    }

private:
    static std::filesystem::path MakeFolder() {
        const auto folder = std::filesystem::temp_directory_path() / "wendlow-chat-bench";
        std::filesystem::remove_all(folder);
        return folder;
    }
    void Join() {
        GuildManager& guilds = GuildManager::instance();
        const Connection searched = GuildManager::onQueryGuildsForApplicationEvent.Subscribe(
            [&](const GuildServerModels& found, const GuildModel&) {
                for (const auto& guild : found)
                    if (GuildManager::CanJoinGuildWithoutApplication(guild.get()))
                        return guilds.QueueJoinPublicGuildWithoutApplicationRequest(*guild);
            });
        guilds.QueueQueryGuildsForApplicationRequest({});
        m_driver.Execute("run 10");
        guilds.QueueGetCurrentPlayerGuildRequest();
        m_driver.Execute("run 10");
    }

    GameDriver m_driver;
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
        const double usual = guild.RunFrame();
        const double start = GetWorkMilliseconds();
        list.ShowMessages(messages);
        const double populating = GetWorkMilliseconds() - start;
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
    for (int i = 0; i < 30; ++i)
        guild.RunFrame();
    ScrollView& view = *list.GetComponent<ScrollView>();
    float position = 0, step = 0.002f;
    double slowest = 0;
    for (auto _ : state) {
        position += step;
        if (position >= 1 || position <= 0)
            step = -step;
        view.SetVerticalPosition(position);
        const double start = GetWorkMilliseconds();
        list.OnLateTick(1.0f / 60);
        slowest = std::max(slowest, GetWorkMilliseconds() - start);
    }
    state.counters["slowest_ms"] = slowest;
    state.counters["messages"] = list.GetRowCount();
}
BENCHMARK(ScrollingAChatOf500Messages)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace
}  // namespace wendlow
