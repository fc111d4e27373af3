#pragma once

#include <functional>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace wendlow {

class InvestmentConfig;

// The board's drones without the board: they take the time that walking and loading take, and move the same goods. An
// eager player taps whatever is ready.
class BoardRules {
public:
    BoardRules();
    void Tick(double seconds);

private:
    enum class Step { Idle, Collect, Load, Return, Unload, Exit, Enter };
    // Loads or unloads at the speed of its investment: a second before the first transfer, and a full one after it.
    struct Carrier {
        const InvestmentConfig* investment;
        Step step = Step::Idle;
        double timer = 0;
        double stash = 0;
        bool firstTransfer = true;
        bool lastTransferDone = false;
        size_t stop = 0;

        void Begin(Step next, double seconds);
        bool Transfer(double seconds, const std::function<double(double most)>& move);
    };

    void TickGenerator(const InvestmentConfig& generator, double seconds);
    void TickCollector(double seconds);
    void TickSeller(double seconds);

    std::vector<InvestmentConfig*> m_generators;
    std::unordered_map<const InvestmentConfig*, double>
        m_walking;  // seconds that the generator's drones are on their way
    Carrier m_collector;
    Carrier m_seller;
};

// Two ways to play. Both buy level by level, until a tap can buy twenty at once.
class SimplePlayer {
public:
    enum class Habit {
        // Does what quests ask and what helps: where goods pile up first, then what makes more of them. Buys fewer
        // levels at once too when they bring the next rank.
        Attentive,
        CheapestFirst  // whatever lights up, the cheapest first
    };
    struct Purchase {
        std::string name;
        double price;
        int levels;  // 0: automation
        bool opens = false;
    };

    explicit SimplePlayer(Habit habit) : m_habit(habit) {}
    // What lights up.
    std::vector<Purchase> GetAffordablePurchases() const;
    // Nothing when the player would rather wait.
    std::optional<Purchase> Buy(const std::vector<Purchase>& affordable) const;

private:
    int GetLevelsOfOneTap(const std::string& name) const;
    const Purchase* Choose(const std::vector<Purchase>& affordable) const;

    Habit m_habit;
};

}  // namespace wendlow
