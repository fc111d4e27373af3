/*
 * Reads the watched numbers from the managers and turns them into modifier values, skipping the
 * bonus calculation while a number stays the same.
 */
#include "economy/traits/BonusModifiers.h"

#include <cmath>

#include "economy/investments/InvestmentManager.h"
#include "economy/resources/ResourceManager.h"
#include "progression/trophies/TrophyManager.h"

namespace wendlow {

void WatchingModifier::CalculateModValue() {
    const double watched = GetWatched();
    // A first reading of 0 returns here with the value still 0, so GetBonus(0) has to be 0.
    if (watched == m_lastWatched)
        return;
    m_lastWatched = watched;
    m_modValue = GetBonus(watched);
}

double BonusByInvestmentLevelModifier::GetWatched() const {
    return InvestmentManager::instance().GetInvestmentLevel(m_investmentName);
}

double BonusByInvestmentLevelModifier::GetBonus(double level) const {
    // Only full chunks count: level 27 with chunks of 10 and 0.5 per chunk gives 2 * 0.5 = 1.
    return m_chunkSize == 0 ? 0 : static_cast<int>(level) / m_chunkSize * double(m_perChunkBonus);
}

double BonusByResourceAmountModifier::GetWatched() const {
    return ResourceManager::instance().GetResourceAmount(m_resourceName);
}

double BonusByTrophyCountModifier::GetWatched() const {
    return TrophyManager::instance().GetAchievedTrophyCount(m_trophyType);
}

}  // namespace wendlow
