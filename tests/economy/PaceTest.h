#pragma once

#include <gtest/gtest.h>

#include <cmath>
#include <map>
#include <string>

#include "collection/CosmeticManager.h"
#include "collection/ItemManager.h"
#include "progression/trophies/TrophyManager.h"
#include "tests/economy/BoardRules.h"
#include "tests/economy/EconomyWorld.h"

namespace wendlow {

// Plays the shipped game by its rules alone. `tools/pace` prints what happens when, and tables of it.
class PaceTest : public testing::Test, protected EconomyWorld {
protected:
    using Habit = SimplePlayer::Habit;

    explicit PaceTest(bool ownContent = false) : EconomyWorld(ownContent) {}

    // Of one village, in minutes of play since the arrival.
    struct Pace {
        double movesOn = INFINITY;
        double firstAutomation = INFINITY;
        double longestWithoutNews = 0;  // no new building, no helper at work, no quest done
        double shareWithoutChoice = 0;  // of the time in which nothing is affordable
    };

    static constexpr double STEP = 0.1;
    // What dialogs take, in seconds.
    static constexpr double ARRIVAL = 20;
    static constexpr double QUEST_REWARD = 10;
    static constexpr double NEW_BUILDING = 4;

    static bool PrintsPace();

    void StartNewGame(Habit habit);
    void BeginVillage();
    void MoveOn();
    // Until all quests are done and the next village calls.
    Pace PlayVillage(double longestMinutes);
    bool IsVillageDone() const;
    void BeginSession();
    void PlayStep(BoardRules& board);
    virtual void NoteNews();
    void TrainWorkers();
    void PrintState() const;

    WorkerManager& m_workers = WorkerManager::instance();
    TrophyManager& m_trophies = TrophyManager::instance();
    ItemManager& m_items = ItemManager::instance();
    CosmeticManager& m_cosmetics = CosmeticManager::instance();
    SimplePlayer m_player{Habit::Attentive};
    bool m_printsEverything = PrintsPace();
    Pace m_pace;
    double m_played = 0;   // seconds since the arrival
    double m_nextTap = 0;  // the player is busy until then
    int m_quests = 0;
    int m_allQuests = 0;      // in earlier villages, too
    double m_noticeTime = 0;  // until a finished quest is seen; what is bought meanwhile counts for no other

private:
    void Note(const SimplePlayer::Purchase& purchase);
    void NoteDress(const TieredCosmeticConfig& dress, int tier) const;
    void CollectQuests();

    Connection m_onDress =
        CosmeticManager::CosmeticEarned.Subscribe([this](const auto& dress, int tier) { NoteDress(dress, tier); });
    double m_playedBefore = 0;  // in earlier villages
    double m_lastNews = 0;
    double m_free = 0;  // seconds in which he could buy something
    double m_withoutChoice = 0;
    std::map<std::string, double> m_noticesQuest;  // at which time
};

}  // namespace wendlow
