#include "tests/economy/BoardRules.h"

#include <algorithm>
#include <limits>

#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/resources/ResourceManager.h"

namespace wendlow {

namespace {

constexpr double SECONDS_BETWEEN_STOPS = 390.0 / 185;
constexpr double SECONDS_BETWEEN_DRONES = 0.5;

InvestmentManager& Investments() {
    return InvestmentManager::instance();
}

}  // namespace

BoardRules::BoardRules()
    : m_generators(Investments().GetActiveGeneratorConfigsByBoardPosition()),
      m_collector{Investments().GetActiveCollectorConfig()},
      m_seller{Investments().GetActiveSellerConfig()} {}

void BoardRules::Tick(double seconds) {
    for (const InvestmentConfig* generator : m_generators)
        if (Investments().IsInvestmentActive(generator->name))
            TickGenerator(*generator, seconds);
    if (Investments().IsInvestmentActive(m_collector.investment->name))
        TickCollector(seconds);
    if (Investments().IsInvestmentActive(m_seller.investment->name))
        TickSeller(seconds);
}

void BoardRules::TickGenerator(const InvestmentConfig& generator, double seconds) {
    const std::string& name = generator.name;
    if (Investments().GetInvestmentGeneratorState(name) != InvestmentGeneratorState::DronesTriggered) {
        Investments().SetInvestmentGeneratorState(name, InvestmentGeneratorState::Generating);
        if (Investments().GetInvestmentTimeLeft(name) > 0)
            return;
        Investments().SetInvestmentGeneratorState(name, InvestmentGeneratorState::DronesTriggered);
        Investments().SetInvestmentProgress(name, 0);
        m_walking[&generator] = 0;
        return;
    }
    double& walking = m_walking[&generator];
    const double before = walking;
    walking += seconds;
    const double moveTime = Investments().GetDroneMoveTime(name);
    const int drones = Investments().GetInvestmentDroneCount(name);
    for (int i = 0; i < drones; ++i) {
        const double arrival = moveTime / 2 + i * SECONDS_BETWEEN_DRONES;
        if (before < arrival && arrival <= walking)
            Investments().ModifyInvestmentStorage(name, Investments().GetInvestmentCurrentCapacity(name));
    }
    if (walking >= moveTime + (drones - 1) * SECONDS_BETWEEN_DRONES)
        Investments().SetInvestmentGeneratorState(name, InvestmentGeneratorState::Generating);
}

void BoardRules::Carrier::Begin(Step next, double seconds) {
    step = next;
    timer = seconds;
    firstTransfer = true;
    lastTransferDone = false;
}

bool BoardRules::Carrier::Transfer(double seconds, const std::function<double(double most)>& move) {
    timer -= seconds;
    if (timer > 0)
        return false;
    if (lastTransferDone)
        return true;
    const double speed = Investments().GetInvestmentCurrentProductionSpeed(investment->name);
    const double moved = move(speed);
    lastTransferDone = moved < speed;
    timer += firstTransfer ? 1 : moved / speed;
    firstTransfer = false;
    return false;
}

void BoardRules::TickCollector(double seconds) {
    const auto hasGoods = [](const InvestmentConfig* generator) {
        return Investments().GetInvestmentStorage(generator->name) > 0;
    };
    const double capacity = Investments().GetInvestmentCurrentCapacity(m_collector.investment->name);
    switch (m_collector.step) {
        case Step::Idle:
            m_collector.stop = 0;
            if (std::ranges::any_of(m_generators, hasGoods))
                m_collector.Begin(Step::Collect, SECONDS_BETWEEN_STOPS);
            break;
        case Step::Collect:
            m_collector.timer -= seconds;
            if (m_collector.timer <= 0)
                m_collector.Begin(Step::Load, 1);
            break;
        case Step::Load: {
            const InvestmentConfig* generator = m_generators[m_collector.stop];
            const bool loaded =
                (!hasGoods(generator) && m_collector.firstTransfer) || m_collector.Transfer(seconds, [&](double most) {
                    const double amount = std::min(
                        {most, Investments().GetInvestmentStorage(generator->name), capacity - m_collector.stash});
                    m_collector.stash += amount;
                    Investments().ModifyInvestmentStorage(generator->name, -amount);
                    return amount;
                });
            if (!loaded)
                break;
            const auto ahead = m_generators.begin() + m_collector.stop + 1;
            if (m_collector.stash < capacity && std::any_of(ahead, m_generators.end(), hasGoods)) {
                ++m_collector.stop;
                m_collector.Begin(Step::Collect, SECONDS_BETWEEN_STOPS);
            } else {
                m_collector.Begin(Step::Return, SECONDS_BETWEEN_STOPS * (m_collector.stop + 1));
            }
            break;
        }
        case Step::Return:
            m_collector.timer -= seconds;
            if (m_collector.timer <= 0)
                m_collector.Begin(Step::Unload, 1);
            break;
        default:
            if (m_collector.Transfer(seconds, [&](double most) {
                    const double amount = std::min(most, m_collector.stash);
                    m_collector.stash -= amount;
                    Investments().ModifyInvestmentStorage(m_collector.investment->name, amount);
                    return amount;
                }))
                m_collector.step = Step::Idle;
    }
}

void BoardRules::TickSeller(double seconds) {
    const std::string& name = m_seller.investment->name;
    const std::string& collector = m_collector.investment->name;
    switch (m_seller.step) {
        case Step::Idle:
            if (Investments().GetInvestmentStorage(collector) > 0)
                m_seller.Begin(Step::Load, 1);
            break;
        case Step::Load:
            if (m_seller.Transfer(seconds, [&](double most) {
                    const double amount = std::min({most, Investments().GetInvestmentStorage(collector),
                                                    Investments().GetInvestmentCurrentCapacity(name) - m_seller.stash});
                    m_seller.stash += amount;
                    Investments().ModifyInvestmentStorage(collector, -amount);
                    return amount;
                }))
                m_seller.Begin(Step::Exit, Investments().GetDroneMoveTime(name) / 2);
            break;
        case Step::Exit:
            m_seller.timer -= seconds;
            if (m_seller.timer <= 0) {
                ResourceManager::instance().ModifyResourceAmount(m_seller.investment->GetResource(), m_seller.stash);
                m_seller.stash = 0;
                m_seller.Begin(Step::Enter, Investments().GetDroneMoveTime(name) / 2);
            }
            break;
        default:
            m_seller.timer -= seconds;
            if (m_seller.timer <= 0)
                m_seller.step = Step::Idle;
    }
}

std::vector<SimpleBuyer::Purchase> SimpleBuyer::GetUsefulPurchases() const {
    const IdleManager& idle = IdleManager::instance();
    const auto generators = Investments().GetActiveGeneratorConfigsByBoardPosition();
    const std::string& collector = Investments().GetActiveCollectorConfig()->name;
    const std::string& seller = Investments().GetActiveSellerConfig()->name;
    double produced = 0;
    int working = 0;
    for (const InvestmentConfig* generator : generators) {
        produced += idle.CalculateInvestmentStoragePerSecond(generator->name);
        working += Investments().IsInvestmentActive(generator->name);
    }
    const double carried = idle.CalculateInvestmentStoragePerSecond(collector, working, 2, true);
    const double sold = idle.CalculateInvestmentStoragePerSecond(seller);

    std::vector<Purchase> purchases;
    const auto add = [&](const std::string& name, bool levelIsUseful) {
        const int level = Investments().GetInvestmentLevel(name);
        if ((level == 0 || levelIsUseful) && level < Investments().GetMaxInvestmentLevel(name))
            purchases.push_back({name, Investments().GetInvestmentPurchaseCost(name, 1), level + 1});
        if (level > 0 && !Investments().IsAutomationUnlocked(name) &&
            Investments().AreWorkerAutomationRequirementMet(name))
            purchases.push_back({name, Investments().GetAutomationUnlockCost(name), 0});
    };
    add(seller, sold < std::min(produced, carried));
    add(collector, carried < produced);
    for (const InvestmentConfig* generator : generators) {
        add(generator->name, produced <= std::min(carried, sold));
        if (!Investments().IsInvestmentActive(generator->name))
            break;
    }
    return purchases;
}

std::vector<SimpleBuyer::Purchase> SimpleBuyer::Buy() {
    std::vector<Purchase> bought;
    while (ResourceManager::instance().HasResourceAmount(ResourceName::POINTS, m_nextPrice)) {
        const std::vector<Purchase> useful = GetUsefulPurchases();
        const auto cheapest = std::ranges::min_element(useful, {}, &Purchase::price);
        m_nextPrice = cheapest == useful.end() ? std::numeric_limits<double>::infinity() : cheapest->price;
        if (!ResourceManager::instance().HasResourceAmount(ResourceName::POINTS, m_nextPrice))
            break;
        const bool done = cheapest->level == 0 ? Investments().UnlockAutomation(cheapest->name)
                                               : Investments().PurchaseInvestment(cheapest->name, 1);
        if (!done)
            break;
        bought.push_back(*cheapest);
    }
    return bought;
}

}  // namespace wendlow
