#include "leaderboards/LeaderboardReading.h"

#include "engine/scene/Answer.h"
#include "leaderboards/LeaderboardManager.h"

namespace wendlow {

namespace {

Routine AskLeaderboard(const std::string& board, LeaderboardManager::LeaderboardNameDelegate& answeredEvent,
                       void (LeaderboardManager::*ask)(std::string_view), bool& hasAnswered) {
    const Answer<bool> answer;
    const auto listen = [&](bool success) {
        return [&board, success, done = answer.Callback()](const std::string& name) {
            if (name == board)
                done(success);
        };
    };
    const Connection answered = answeredEvent.Subscribe(listen(true));
    const Connection failed = LeaderboardManager::requestFailedEvent.Subscribe(listen(false));
    (LeaderboardManager::instance().*ask)(board);
    hasAnswered = co_await answer;
}

}  // namespace

Routine LeaderboardReading::ReadPosition(const std::string& board, bool& isKnown) {
    return AskLeaderboard(board, LeaderboardManager::getAroundPlayerLeaderboardSuccessEvent,
                          &LeaderboardManager::QueueGetAroundPlayerLeaderboard, isKnown);
}

Routine LeaderboardReading::AwaitPosition(const std::string& board, double retryPeriod) {
    for (bool isKnown = false; !isKnown;) {
        co_await ReadPosition(board, isKnown);
        if (!isKnown)
            co_await WaitRealSeconds(retryPeriod);
    }
}

Routine LeaderboardReading::SendScore(const std::string& board, double score) {
    LeaderboardManager& leaderboards = LeaderboardManager::instance();
    leaderboards.UpdateLeaderboard(board, score);
    co_await WaitUntil([&] { return !leaderboards.IsUpdatePending(board); });
    co_await WaitRealSeconds(leaderboards.GetAfterUpdateWaitPeriod());
}

Routine LeaderboardReading::ReadLeague(const std::string& board, bool& isKnown) {
    return AskLeaderboard(board, LeaderboardManager::getPlayerLeaderboardTierSuccessEvent,
                          &LeaderboardManager::QueueGetPlayerLeaderboardTier, isKnown);
}

Routine LeaderboardReading::SettleLeague(const std::string& board, bool& isKnown) {
    return AskLeaderboard(board, LeaderboardManager::updatePlayerLeaderboardTierSuccessEvent,
                          &LeaderboardManager::QueueUpdatePlayerLeaderboardTier, isKnown);
}

}  // namespace wendlow
