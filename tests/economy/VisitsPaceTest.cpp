/*
 * Plays whole games as visitors with different habits, who look in at fixed hours, and checks how
 * often a visit brings news and how many days a village takes. Live goes through the days; each
 * visit moves the clock on, collects what the absence made, plays in steps, and claims and spends
 * before it ends. A move to the next village or a turn of the wind closes one Stay and opens
 * another, so m_stays is the record the test judges at the end. NoteNews sets a flag that a visit
 * clears at its start and counts at its end.
 */
#include <fmt/format.h>

#include <algorithm>
#include <memory>
#include <ostream>

#include "collection/GachaBoxManager.h"
#include "core/configuration/ConfigManager.h"
#include "economy/abilities/AbilityManager.h"
#include "economy/prestige/PrestigeModel.h"
#include "messaging/dailyrewards/DailyRewardConfig.h"
#include "progression/statistics/StatisticManager.h"
#include "rewards/RewardHelper.h"
#include "rewards/loot/LootManager.h"
#include "rewards/loot/PackRewards.h"
#include "tests/economy/PaceTest.h"
#include "workers/WorkersConfig.h"

namespace wendlow {

namespace {

constexpr int DAY = 86400;

// Somebody who has a life beside the game.
struct Visitor {
    const char* name;
    std::vector<double> hours;  // of the day, at which he looks in
    double minutes;             // that he stays
    SimplePlayer::Habit habit;
    bool usesOffers;          // films, boxes, crates
    bool pays;                // 5 dollars a month: Sunstones, later the subscription; it goes into time
    // A quarter more or less passes: 1 allows 0.75 to 1.25.
    double daysPerVillage;    // on the way up
    // Limits the days of an ordinary run. They must suffice for at least one move, because
    // GetDaysPerVillage divides by the villages left behind.
    int testedDays;           // `tools/pace` goes on until 60 days after the summit
    double noticesQuest = 7;  // after so many seconds

    // GoogleTest finds this by the type of its argument and names the visitor in its messages
    // instead of dumping his bytes.
    friend void PrintTo(const Visitor& visitor, std::ostream* out) { *out << visitor.name; }
};

// Has to stand above VISITORS, which copies it: globals of one file are initialized from top to
// bottom.
const std::vector<double> FOUR_TIMES{8, 12.5, 17, 21.5};
const Visitor VISITORS[] = {
    {"4 x 5 min", FOUR_TIMES, 5, SimplePlayer::Habit::Attentive, true, false, 1, 13},
    {"1 x 5 min", {20}, 5, SimplePlayer::Habit::CheapestFirst, false, false, 7, 50},
    {"4 x 30 min", FOUR_TIMES, 30, SimplePlayer::Habit::Attentive, true, false, 0.45, 4},
    {"4 x 5 min, $5", FOUR_TIMES, 5, SimplePlayer::Habit::Attentive, true, true, 0.85, 5},
    {"1 x 60 min", {20}, 60, SimplePlayer::Habit::Attentive, true, false, 1, 14, 1},
};

// Lives with the game for weeks, with all the time away.
class VisitsPaceTest : public PaceTest, public testing::WithParamInterface<Visitor> {
protected:
    // In one village, or on the summit while the wind stays.
    struct Stay {
        int village;
        int visits = 0;
        int withNews = 0;
        int withQuest = 0;
        int questsAtFirst = 0;       // on the first visit
        int longestWithoutNews = 0;  // visits in a row
    };

    VisitsPaceTest() {
        m_printsEverything = false;
        // m_visitor can be used here, since the members' own initializers run before the
        // constructor's body.
        m_noticeTime = m_visitor.noticesQuest;
    }

    // Until he has been on the summit for so many days.
    void Live(int mostDays, int daysOnSummit) {
        Begin();
        // The condition is looked at once a day, so the day on which a limit is reached is still
        // lived to its end.
        for (m_day = 0; m_day < mostDays && (!IsOnSummit() || GetDay() - m_summitDay < daysOnSummit); ++m_day) {
            // The first day brings no reset, calendar reward or payment; the first reward taken is
            // therefore the calendar's entry 1.
            if (m_day > 0)
                BeginDay();
            for (const double hour : m_visitor.hours) {
                // The first visit of the first day falls on m_start, so hours count from the
                // earliest one: 12.5 after 8 is 16200 seconds later.
                const double at = m_start + m_day * DAY + (hour - m_visitor.hours.front()) * 3600;
                // At the very first visit, or when the last one ran past this hour, nothing is
                // left to wait; the clock still moves on by a second.
                NextFrame(std::max(at - Now(), 1.0));
                Visit();
            }
        }
    }

    // Days on the summit don't count. Reaching village 5 on day 12 as the summit would give 12 / 4
    // = 3. Still in village 1 the division by zero gives infinity, and the test fails.
    double GetDaysPerVillage() const { return (IsOnSummit() ? m_summitDay : GetDay()) / (GetVillage() - 1); }

    // Village 1 is entered here because BeginStay runs only on a change; CountVisit and EndStay
    // rely on back() finding something.
    std::vector<Stay> m_stays{{1}};

private:
    int GetVillage() const { return prestige.GetTotalPrestigeLevel(); }
    bool IsOnSummit() const { return prestige.ActiveLevelHasCycles(); }
    double GetDay() const { return (Now() - m_start) / DAY; }
    double Has(std::string_view resource) const { return resources.GetResourceAmount(resource); }

    void Begin() {
        StartNewGame(m_visitor.habit);
        m_start = m_arrival = Now();
        RunRoutine(LootManager::instance(), LootManager::instance().PreInitialize());
        RunRoutine(m_boxes, m_boxes.PreInitialize());
        RunRoutine(m_boxes, m_boxes.Initialize());
        UserManager::instance().SetFlag("tutorial_FTUETutorialIntroduction", true);
        if (PrintsPace())
            fmt::print("\n{:<14}{:>8}{:>8}{:>8}{:>11}{:>14}{:>15}{:>8}{:>10}{:>11}{:>8}{:>6}\n", "player", "village",
                       "day", "visits", "with news", "with a quest", "without a row", "quests", "at first", "Sunstones",
                       "tea", "keys");
    }

    void BeginDay() {
        StatisticManager::instance().ResetDayStatistics();
        m_trophies.ResetAllTrophies(TrophyType::DAILY, false);
        // Only the first course is used, and it starts again at its end: with 7 entries, day 8
        // would get entry 1.
        const auto& calendar = ConfigManager::instance().GetConfig<DailyRewardConfig>("config")->courseConfigs[0]->days;
        RewardHelper::ApplyRewards({calendar[m_day % calendar.size()]->reward});
        if (m_visitor.pays)
            Pay();
    }

    void Pay() {
        constexpr int FIRST_VILLAGE_WITH_SUBSCRIPTION = 7;
        const bool isFriend = GetVillage() >= FIRST_VILLAGE_WITH_SUBSCRIPTION;
        if (isFriend) {
            resources.ModifyResourceAmount(SUNSTONES, 20);
            resources.ModifyResourceAmount(TEA, 60);
        }
        // Falls on days 1, 31, 61 and so on. With the subscription 30 days bring 30 * 20 + 80 =
        // 680 Sunstones, without it 360.
        if (m_day % 30 == 1)
            resources.ModifyResourceAmount(SUNSTONES, isFriend ? 80 : 360);
    }

    void Visit() {
        // Cleared before TurnWind, whose BeginStay sets it again.
        m_hasNews = false;
        m_questsBefore = m_allQuests;
        // Looked at only on arrival, so the wind turns at most once a visit, however many periods
        // he was away.
        if (IsOnSummit() && Now() - m_arrival >= prestige.GetCyclePeriod(prestige.GetPrestigeCycle()))
            TurnWind();
        Arrive();
        auto board = std::make_unique<BoardRules>();
        for (double seconds = 0; seconds < m_visitor.minutes * 60; seconds += STEP) {
            PlayStep(*board);
            if (IsOnSummit() || !IsVillageDone())
                continue;
            // The order matters: claim and spend in the old village, print its row, move, and only
            // then open a stay under the new number. The loop keeps its seconds, so the rest of
            // the visit is played in the new village on a new board.
            Leave();
            EndStay();
            MoveOn();
            BeginStay();
            if (IsOnSummit())
                m_summitDay = GetDay();
            board = std::make_unique<BoardRules>();
        }
        Leave();
        CountVisit();
    }

    void Arrive() {
        m_nextTap = m_played + ARRIVAL;
        StatisticManager::instance().ResetTimeBasedStatistics();
        AbilityManager::instance().OnTick(AbilityManager::UPDATE_INTERVAL);
        // Read before the offline earnings arrive, so that the difference is what the absence
        // made: from 100 to 700 the film adds another 600.
        const double before = Has(ResourceName::POINTS);
        idle.TryProcessOffline();
        if (!m_visitor.usesOffers)
            return;
        // One film doubles what was made, another speeds up the village.
        resources.ModifyResourceAmount(ResourceName::POINTS, Has(ResourceName::POINTS) - before);
        AbilityManager::instance().ActivateAbility("AdInvestmentBonus", 1800);
        OpenBoxes();
    }

    void OpenBoxes() {
        const double now = Now();
        // Counts from the last opening and not from midnight. After a visit at 8 the next crate is
        // ready at 6, in time for the same visit tomorrow; the 4 hours below likewise fit between
        // visits at 8 and 12.5.
        if (now >= m_nextCrate) {
            m_nextCrate = now + 22 * 3600;
            Open("PackLootTablesRewards_1");
        }
        if (now >= m_nextFreePull) {
            m_nextFreePull = now + 4 * 3600;
            m_boxes.PullGachaBox(m_boxes.GetGachaBoxConfig("MysteryBox"), 1, true, false);
        }
        while (m_boxes.PullGachaBox(m_boxes.GetGachaBoxConfig(IsOnSummit() ? "SummitBox" : "MysteryBox"), 1, false,
                                    false) > 0)
            continue;
    }

    // Claiming comes first, so that its rewards can be spent at once, and training last, so that
    // it can use what was bought.
    void Leave() {
        for (const std::string_view type : {TrophyType::TROPHY, TrophyType::DAILY})
            Collect(type);
        if (m_visitor.usesOffers)
            SpendSunstones();
        TrainWorkers();
    }

    void Collect(std::string_view type) {
        m_trophies.UpdateAchievedTiers(type);
        // A trophy may have several tiers waiting. A claim that fails ends the loop, and only the
        // lasting trophies count as news, not the daily ones.
        for (const std::string& name : m_trophies.GetTrophyNamesByType(type))
            while (m_trophies.HasUnclaimedRewards(name, type) &&
                   m_trophies.TryClaimNextTrophyTier(m_trophies.GetTrophyConfig(name).get()))
                if (type == TrophyType::TROPHY)
                    NoteNews();
    }

    // On time or on what the helpers lack, portraits or tea.
    void SpendSunstones() {
        constexpr int DAY_PRICE = 120, TEA_PRICE = 90, CRATE_PRICE = 150;
        // Time is bought before anything else: 300 Sunstones give two days and leave 60.
        while (m_visitor.pays && !IsOnSummit() && TryPay(DAY_PRICE))
            idle.ProcessTimeWarp(DAY, false);
        // Holds for a helper with portraits enough and levels left. One such helper is enough to
        // choose tea over a crate.
        const auto lacksTea = [&](const WorkerConfig* worker) {
            return !m_workers.IsLevelMaxed(worker->name) && m_workers.HaveRequiredCardsToLevelUp(worker->name);
        };
        while (m_workers.CanCardsBeOpened()) {
            const bool buysTea = std::ranges::any_of(m_workers.GetAllWorkerConfigs(), lacksTea);
            if (!TryPay(buysTea ? TEA_PRICE : CRATE_PRICE))
                return;
            if (buysTea)
                RewardHelper::ApplyRewards(*RewardHelper::GetRewardsFromRewardSet("Workers_3"));
            else
                Open("Crate_Epic");
            // Training at once lets the next round judge anew what is lacking.
            TrainWorkers();
        }
    }

    // Takes all of the price or nothing, so a purchase can't push the balance below zero.
    bool TryPay(int price) {
        if (Has(SUNSTONES) < price)
            return false;
        resources.ModifyResourceAmount(SUNSTONES, -price);
        return true;
    }

    static void Open(std::string_view crate) {
        RewardHelper::ApplyRewards({LootManager::instance().GetPackRewardsWithName(crate)});
    }

    void CountVisit() {
        // Runs at the end of a visit, so a visit with a move counts for the village where it ended
        // and not for the one it left.
        Stay& stay = m_stays.back();
        ++stay.visits;
        stay.withNews += m_hasNews;
        stay.withQuest += m_allQuests > m_questsBefore;
        if (stay.visits == 1)
            stay.questsAtFirst = m_allQuests - m_questsBefore;
        m_withoutNews = m_hasNews ? 0 : m_withoutNews + 1;
        stay.longestWithoutNews = std::max(stay.longestWithoutNews, m_withoutNews);
    }

    void EndStay() const {
        const Stay& stay = m_stays.back();
        if (PrintsPace())
            fmt::print("{:<14}{:>8}{:>8.1f}{:>8}{:>11}{:>14}{:>15}{:>8}{:>10}{:>11.0f}{:>8.0f}{:>6.0f}\n",
                       m_visitor.name, stay.village, GetDay(), stay.visits, stay.withNews, stay.withQuest,
                       stay.longestWithoutNews, m_quests, stay.questsAtFirst, Has(SUNSTONES), Has(TEA),
                       Has("LootBoxToken"));
    }

    void BeginStay() {
        m_stays.push_back({GetVillage()});
        m_arrival = Now();
        // Arriving is news in itself. It sets the row of visits without news back to 0, so no row
        // reaches from one stay into the next.
        m_hasNews = true;
    }

    // The summit's next cycle.
    void TurnWind() {
        // Has to come before the reset, or the row would show the emptied resources.
        EndStay();
        prestige.UpdatePrestigeCycle();
        resources.ResetResourceCounts(prestige.config->resourcesToReset);
        investments.ResetInvestments();
        BeginVillage();
        BeginStay();
    }

    void NoteNews() override {
        PaceTest::NoteNews();
        m_hasNews = true;
    }

    static constexpr std::string_view SUNSTONES = "Premium";
    static constexpr std::string_view TEA = "Workers";

    GachaBoxManager& m_boxes = GachaBoxManager::instance();
    const Visitor& m_visitor = GetParam();
    double m_start = 0;
    double m_arrival = 0;  // in the village, or the wind's
    double m_summitDay = 0;
    // With 0 the first visit finds both the crate and the free pull ready.
    double m_nextCrate = 0;
    double m_nextFreePull = 0;
    int m_day = 0;
    int m_questsBefore = 0;  // the visit
    int m_withoutNews = 0;   // visits in a row
    bool m_hasNews = false;
};

}  // namespace

TEST_P(VisitsPaceTest, EverySecondVisitBringsNewsAndEveryThirdOnTheSummit) {
    constexpr int MOST_DAYS = 365;
    constexpr int DAYS_ON_SUMMIT = 60;
    Live(PrintsPace() ? MOST_DAYS : GetParam().testedDays, DAYS_ON_SUMMIT);
    // In a village the second visit in a row without news fails the test, on the summit the third.
    for (const Stay& stay : m_stays)
        EXPECT_LE(stay.longestWithoutNews, stay.village == prestige.GetMaxLevels() ? 2 : 1)
            << "village " << stay.village;
    // Later winds bring none of the summit's quests back.
    const auto summit = std::ranges::find(m_stays, prestige.GetMaxLevels(), &Stay::village);
    // The summit has one stay for each wind, and find gives the first. A short run may end before
    // it.
    if (summit != m_stays.end()) {
        EXPECT_LE(summit->visits - summit->withQuest, 2) << "hardly a quest to collect";
        EXPECT_LE(summit->questsAtFirst, 55) << "a quest with every tap";
        // A quest for every 3 minutes of the visit: 5 minutes ask for 2, 30 minutes for 10.
        EXPECT_GE(summit->questsAtFirst, summit->visits > 0 ? GetParam().minutes / 3 : 0) << "hardly a quest at first";
    }
    EXPECT_NEAR(GetDaysPerVillage(), GetParam().daysPerVillage, GetParam().daysPerVillage / 4);
}

INSTANTIATE_TEST_SUITE_P(Visitors, VisitsPaceTest, testing::ValuesIn(VISITORS));

}  // namespace wendlow
