#include "events/MicroeventPayout.h"

#include <fmt/format.h>

#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "core/configuration/ConfigManager.h"
#include "core/session/SessionManager.h"
#include "core/state/UserManager.h"
#include "core/utilities/ConvertUtil.h"
#include "events/MicroeventCreator.h"
#include "events/MicroeventManager.h"
#include "leaderboards/LeaderboardManager.h"
#include "leaderboards/LeaderboardReading.h"
#include "rewards/RewardHelper.h"
#include "ui/shell/ToasterOptions.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

// Claims stand behind one another in the tag, as "schedule=score;".
constexpr char SCORE = '=', END = ';';

}  // namespace

void MicroeventPayout::Add(const MicroeventScheduleConfig& schedule, int score) {
    UserManager& user = UserManager::instance();
    user.SetTag(UNPAID_TAG, fmt::format("{}{}{}{}{}", user.GetTag(UNPAID_TAG), schedule.name, SCORE, score, END));
}

bool MicroeventPayout::IsPending() {
    return !UserManager::instance().GetTag(UNPAID_TAG).empty();
}

std::optional<MicroeventPayout::Claim> MicroeventPayout::GetNext() {
    const std::string tag = UserManager::instance().GetTag(UNPAID_TAG);
    const size_t score = tag.find(SCORE), end = tag.find(END);
    if (score >= end || end == std::string::npos)
        return std::nullopt;
    return Claim{tag.substr(0, score), ConvertUtil::ToInt32(tag.substr(score + 1, end - score - 1))};
}

void MicroeventPayout::RemoveNext() {
    UserManager& user = UserManager::instance();
    const std::string tag = user.GetTag(UNPAID_TAG);
    const size_t end = tag.find(END);
    user.SetTag(UNPAID_TAG, end == std::string::npos ? std::string() : tag.substr(end + 1));
}

Routine MicroeventPayout::PayNext() {
    const std::optional<Claim> claim = GetNext();
    const MicroeventScheduleConfig* schedule =
        claim ? MicroeventManager::instance().GetMicroeventSchedule(claim->schedule) : nullptr;
    if (!schedule) {
        RemoveNext();
        co_return;
    }
    LeaderboardManager& leaderboards = LeaderboardManager::instance();
    const std::string board = MicroeventManager::GetLeaderboardName(*schedule);
    leaderboards.UpdateLeaderboard(board, claim->score);
    co_await WaitUntil([&] { return !leaderboards.IsUpdatePending(board); });
    for (bool isKnown = false; !isKnown;) {
        co_await LeaderboardReading::ReadPosition(board, isKnown);
        if (!isKnown)
            co_await WaitRealSeconds(RETRY_PERIOD);
    }
    Pay(*schedule, leaderboards.GetPosition(board));
}

// Reward and note change within one frame, and so are saved together.
void MicroeventPayout::Pay(const MicroeventScheduleConfig& schedule, int position) {
    const MicroeventManager& microevents = MicroeventManager::instance();
    const MicroeventTemplateConfig* festival = microevents.GetMicroeventTemplate(&schedule);
    const auto* tiers = festival ? MicroeventCreator(ConfigManager::instance()).GetTiers(*festival) : nullptr;
    const Rewards* prize = tiers ? MicroeventManager::GetPrize(*tiers, position) : nullptr;
    RemoveNext();
    if (prize) {
        RewardHelper::ApplyRewards(*prize, 1, true);
        const LocalizationManager& texts = LocalizationManager::instance();
        ViewManager::instance().EnqueueToasterAfterDialogs({texts.GetText("ToasterTitle_MicroeventAchievement"),
                                                            texts.GetText("ToasterDescription_MicroeventAchievement"),
                                                            SpriteManager::instance().LoadSprite(festival->iconName)});
    }
    SessionManager::instance().SaveUserImmediately(nullptr, false);
    decidedEvent.Raise(MicroeventManager::GetLeaderboardName(schedule), position);
}

}  // namespace wendlow
