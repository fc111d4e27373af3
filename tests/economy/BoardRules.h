#pragma once

#include <functional>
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

// Buys the cheapest useful thing as soon as there are Points for it: the next workshop, a level, or automation. A level
// is useful unless others along the way hold the goods up.
class SimpleBuyer {
public:
    struct Purchase {
        std::string name;
        double price;
        int level;  // 0: automation
    };
    // Empty when nothing can be bought now.
    std::vector<Purchase> Buy();

private:
    std::vector<Purchase> GetUsefulPurchases() const;

    double m_nextPrice = 0;
};

}  // namespace wendlow
