#pragma once

#include <string>
#include <string_view>

#include "core/utilities/IntervalTimer.h"
#include "engine/base/Event.h"

namespace wendlow {

class InvestmentConfig;

// Which building holds the others up, and what would help more.
class InvestmentAdvice {
public:
    static inline Event<> bottleneckChangedEvent;

    static bool CollectorOverloaded();
    static bool SellerOverloaded();
    static bool IsWantedByQuest(std::string_view investmentName);

    void Update(float deltaTime);
    // The collector or the seller when goods pile up before it, else empty.
    const std::string& GetBottleneckName() const { return m_bottleneckName; }
    // What to buy instead of this investment's levels when those would change nothing; empty when they are of use.
    std::string GetBetterUpgradeThan(const InvestmentConfig& investment) const;
    // `better` is what it was before the purchase.
    void AdviseAfterPurchase(const InvestmentConfig& investment, const std::string& better);

private:
    void RefreshBottleneck();
    bool IsPileWaitingFor(const InvestmentConfig& carrier) const;

    std::string m_bottleneckName;
    IntervalTimer m_bottleneckTimer{1};
    int m_levelsInVain = 0;
};

}  // namespace wendlow
