#include "BuildPaths.h"
#include "content/localization/TextTable.h"
#include "engine/ui/ScrollView.h"
#include "rewards/kinds/WorkerCardRewards.h"
#include "social/chat/ChatManager.h"
#include "social/chat/views/ChatDialog.h"
#include "social/chat/views/ChatMessageCells.h"
#include "social/guilds/views/GuildDialogs.h"
#include "social/trade/TradeManager.h"
#include "social/trade/views/TradeDialogs.h"
#include "tests/social/GuildPlay.h"
#include "ui/shell/ViewManager.h"
#include "workers/WorkerManager.h"
#include "workers/WorkersConfig.h"

namespace wendlow {
namespace {

class ChatPictures : public GuildPlayTest {
protected:
    static bool HasWish() {
        for (const auto& [id, member] : Guilds().GetGuildServerModel()->GetMembersById())
            for (const auto& [requestId, request] : member->profile->tradeRequestsById)
                if (request->IsActive())
                    return true;
        return false;
    }
    // Of somebody else.
    void ScrollToWish() {
        const auto& messages = ChatManager::instance().GetMessages();
        const auto wish = std::ranges::find_if(messages, [](const auto& it) {
            return it->Has(ChatMessageFlags::TradeRequest) && !it->Has(ChatMessageFlags::Hidden) && !it->IsOwn();
        });
        ASSERT_NE(wish, messages.end());
        const float share = static_cast<float>(wish - messages.begin()) / static_cast<float>(messages.size());
        ViewManager::instance()
            .activeDialog()
            ->GetObject()
            .GetComponentInChildren<ChatMessageCellLayout>()
            ->GetComponent<ScrollView>()
            ->SetVerticalPosition(1 - share);
    }
    void Shoot(const std::string& name) { Do("shot " WENDLOW_BUILD_DIR "/chat-" + name + ".png"); }
};

// Draws the chat with its requests into the build folder.
TEST_F(ChatPictures, Shots) {
    driver->GetGame().GetApplication().Resize({720, 1280});
    JoinGuild();
    UserManager::instance().SetFlag(ChatDialog::HAS_SEEN_CHAT_TUTORIAL, true, GameMode::Default);
    const WorkerConfigs& workers = WorkerManager::instance().GetWorkerConfigsByType(WorkerType::Base);
    for (size_t i = 0; i < workers.size(); ++i) {
        WorkerManager::instance().SetWorkerCards(workers[i]->name, static_cast<int>(i % 4) * 3);
        WorkerManager::instance().SetWorkerLevel(workers[i]->name, 1 + static_cast<int>(i % 3));
    }
    Do("away 30000");  // older wishes were told before the player came
    for (int hour = 0; hour < 30 && !HasWish(); ++hour) {
        Do("away 3600");
        RefreshGuild();
    }
    for (const char* language : {"English", "German"}) {
        TextTable::SetLanguage(language);
        ViewManager::instance().CloseAllDialogs();
        Do("run 2");
        DialogHelper::DisplayGuildHub();
        ASSERT_TRUE(RunUntil([] { return ChatManager::instance().isConnected; }, 20));
        ChatManager::instance().SendMessageToCurrentChannel("Hello from the fourth village!");
        ChatManager::instance().SendMessageToCurrentChannel(
            "Does anybody know how many porters a bakery needs once all its ovens are burning? Mine always stand in "
            "line.");
        if (TradeManager::instance().GetTradeRequestCooldownRemainingSecs() == 0)
            ChatManager::instance().SendTradeRequestMessage(*TradeManager::instance().TryCreateTradeRequest(
                std::make_shared<WorkerCardReward>(workers.front()->name, 1), 12));
        Do("run 4");
        Shoot(std::string(language));
        ScrollToWish();
        Do("run 0.2");
        Shoot(std::string("wish-") + language);
        Do("tap requestButton");
        Do("run 2");
        Shoot(std::string("request-") + language);
        ViewManager::instance().CloseAllDialogs();
        DialogHelper::DisplaySkipTradeRequestInterstitialDialog({});
        Do("run 1");
        Shoot(std::string("skip-") + language);
    }
}

}  // namespace
}  // namespace wendlow
