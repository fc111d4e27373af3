/*
 * Ties trait modifiers to the level of an investment, the amount of a resource or the number of
 * achieved trophies. The base class compares the number from GetWatched with the last one seen
 * and, when they differ, lets GetBonus turn it into the modifier's value. Subclasses supply just
 * these two steps, and the value starts at 0.
 */
#pragma once

#include "economy/traits/TraitModifier.h"

namespace wendlow {

// A modifier whose value follows a number of the player's state, and is worked out anew only when that has changed.
class WatchingModifier : public TraitModifier {
public:
    explicit WatchingModifier(std::string id) : TraitModifier(std::move(id), 0) {}
    // A trait holding a live modifier recomputes in every new frame it is read. That is needed
    // here because CalculateModValue sets the value without counting a change.
    bool IsLive() const override { return true; }

protected:
    virtual double GetWatched() const = 0;
    // Must depend on nothing that changes besides the argument, since such a change would go
    // unnoticed while the watched number stays the same.
    virtual double GetBonus(double watched) const = 0;
    void CalculateModValue() final;

private:
    double m_lastWatched = 0;
};

// Grows by a bonus for every so many levels of an investment.
class BonusByInvestmentLevelModifier : public WatchingModifier {
public:
    BonusByInvestmentLevelModifier(std::string id, std::string investmentName, float perChunkBonus, int chunkSize)
        : WatchingModifier(std::move(id)),
          m_investmentName(std::move(investmentName)),
          m_perChunkBonus(perChunkBonus),
          m_chunkSize(chunkSize) {}

protected:
    double GetWatched() const override;
    double GetBonus(double level) const override;

private:
    std::string m_investmentName;
    float m_perChunkBonus;
    // Levels per bonus step; 0 turns the bonus off.
    int m_chunkSize;
};

class BonusByResourceAmountModifier : public WatchingModifier {
public:
    BonusByResourceAmountModifier(std::string id, std::string resourceName, float perResourceBonus)
        : WatchingModifier(std::move(id)),
          m_resourceName(std::move(resourceName)),
          m_perResourceBonus(perResourceBonus) {}

protected:
    double GetWatched() const override;
    // Linear, fractions included: 25 at 0.5 each gives 12.5.
    double GetBonus(double amount) const override { return amount * m_perResourceBonus; }

private:
    std::string m_resourceName;
    float m_perResourceBonus;
};

class BonusByTrophyCountModifier : public WatchingModifier {
public:
    BonusByTrophyCountModifier(std::string id, std::string trophyType, float perTrophyBonus)
        : WatchingModifier(std::move(id)), m_trophyType(std::move(trophyType)), m_perTrophyBonus(perTrophyBonus) {}

protected:
    double GetWatched() const override;
    double GetBonus(double trophies) const override { return trophies * m_perTrophyBonus; }

private:
    std::string m_trophyType;
    float m_perTrophyBonus;
};

}  // namespace wendlow
