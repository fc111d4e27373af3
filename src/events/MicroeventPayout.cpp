#include "events/MicroeventPayout.h"

#include <fmt/format.h>

#include <sstream>

#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionManager.h"
#include "core/startup/GameManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/ConvertUtil.h"
#include "engine/base/OrderedMap.h"
#include "events/MicroeventCreator.h"
#include "events/MicroeventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/LeaderboardReading.h"
#include "rewards/RewardHelper.h"
#include "ui/shell/ToasterOptions.h"

namespace wendlow {

namespace {

// By schedule, as "schedule=score;".
using Scores = OrderedMap<std::string, int>;

constexpr char SCORE = '=', END = ';';

Scores ReadScores(std::string_view tag) {
    Scores scores;
    std::istringstream claims(UserManager::instance().GetTag(tag, GameMode::Default));
    for (std::string claim; std::getline(claims, claim, END);)
        if (const size_t score = claim.find(SCORE); score != std::string::npos)
            scores[claim.substr(0, score)] = ConvertUtil::ToInt32(claim.substr(score + 1));
    return scores;
}

void WriteScores(std::string_view tag, const Scores& scores) {
    std::string text;
    for (const auto& [schedule, score] : scores)
        text += fmt::format("{}{}{}{}", schedule, SCORE, score, END);
    UserManager::instance().SetTag(tag, text, GameMode::Default);
}

const Microevent::Tiers* GetTiers(const MicroeventScheduleConfig& schedule) {
    const MicroeventTemplateConfig* festival = MicroeventManager::instance().GetMicroeventTemplate(&schedule);
    return festival ? MicroeventCreator(ConfigManager::instance()).GetTiers(*festival) : nullptr;
}

}  // namespace

void MicroeventPayout::Add(const MicroeventScheduleConfig& schedule, int score) {
    for (const std::string_view tag : {UNPAID_TAG, CLAIMED_TAG}) {
        Scores scores = ReadScores(tag);
        scores[schedule.name] = score;
        if (tag == CLAIMED_TAG && scores.size() > MAX_CLAIMED)
            scores.erase(scores.begin());
        WriteScores(tag, scores);
    }
}

bool MicroeventPayout::IsClaimed(const MicroeventScheduleConfig& schedule) {
    return ReadScores(CLAIMED_TAG).contains(schedule.name);
}

// None while something can't be read: it may be the prize.
const MicroeventScheduleConfig* MicroeventPayout::GetNext() {
    for (const auto& [name, score] : ReadScores(UNPAID_TAG))
        if (const auto* schedule = MicroeventManager::instance().GetMicroeventSchedule(name)) {
            const Microevent::Tiers* tiers = GetTiers(*schedule);
            if (!ConfigManager::instance().IsWhole("A festival's prize waits"))
                return nullptr;
            if (tiers && !tiers->empty())
                return schedule;
        }
    return nullptr;
}

Routine MicroeventPayout::PayNext() {
    const MicroeventScheduleConfig* schedule = GetNext();
    if (!schedule)
        co_return;
    const std::string board = MicroeventManager::GetLeaderboardName(*schedule);
    const int score = ReadScores(UNPAID_TAG).Get(schedule->name);
    co_await LeaderboardReading::SendScore(board, score);
    co_await LeaderboardReading::AwaitPosition(board, RETRY_PERIOD);
    // `GameManager::IsReady` is false while the player changes modes: what is granted then may land in the wrong state.
    co_await WaitUntil([] { return GameManager::IsReady(); });
    if (MicroeventManager::instance().IsUnlocked())
        Pay(*schedule, LeaderboardManager::instance().GetPosition(board));
}

// Reward and note change within one frame, and so are saved together.
void MicroeventPayout::Pay(const MicroeventScheduleConfig& schedule, int position) {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const Microevent::Tiers* tiers = GetTiers(schedule);
    const Rewards* prize = tiers ? MicroeventManager::GetPrize(*tiers, position) : nullptr;
    Scores unpaid = ReadScores(UNPAID_TAG);
    unpaid.erase(schedule.name);
    WriteScores(UNPAID_TAG, unpaid);
    if (prize) {
        RewardHelper::ApplyRewards(*prize, 1, true);
        microevents.TellOfPrize(
            SpriteManager::instance().LoadSprite(microevents.GetMicroeventTemplate(&schedule)->iconName));
    }
    SessionManager::instance().SaveUserImmediately(nullptr, false);
    decidedEvent.Raise(MicroeventManager::GetLeaderboardName(schedule), position);
}

}  // namespace wendlow
