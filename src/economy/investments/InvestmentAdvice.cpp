// Which building holds the others up, and what would help more.

#include <algorithm>

#include "board/GameboardPanel.h"
#include "core/state/UserManager.h"
#include "economy/Amount.h"
#include "economy/idle/IdleManager.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentTemplateConfig.h"
#include "economy/investments/InvestmentsConfig.h"
#include "economy/investments/views/InvestmentDialogs.h"
#include "economy/prestige/PrestigeManager.h"
#include "progression/trophies/QuestTrophyConfigs.h"
#include "progression/trophies/TrophyManager.h"
#include "tutorial/TutorialManager.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

// A building a little behind the others is no reason to speak of it.
constexpr double TOLERANCE = 1.25;
constexpr int LEVELS_IN_VAIN_BEFORE_ADVICE = 3;
constexpr std::string_view ADVISED_VILLAGE = "BottleneckAdviceVillage";

// As the traits will have it at that level, but for the abilities that run now.
double GetRatePerMinuteAtLevel(const InvestmentConfig& generator, int level) {
    const double speed = generator.GetSpeed();
    if (level < 1 || speed <= 0)
        return 0;
    double multiplier = level * generator.GetWorkersSpeedMultiplier() *
                        PrestigeManager::instance().GetTotalProductionMultiplier() * generator.GetDroneCount();
    for (int rank = generator.GetRankForLevel(level); rank > 0; --rank)
        multiplier = FiniteAmount(multiplier * generator.GetRankConfig(rank)->speedMultiplier);
    const double cycleTime =
        generator.GetCapacity() / speed + InvestmentManager::instance().GetDroneMoveTimeForLevel(generator.name, level);
    return FiniteAmount(60 * multiplier * generator.GetCapacity() / cycleTime);
}

}  // namespace

bool InvestmentManager::IsWantedByQuest(std::string_view investmentName) const {
    const TrophyManager& trophies = TrophyManager::instance();
    return std::ranges::any_of(trophies.GetInProgressTrophies(TrophyType::QUEST), [&](const std::string& name) {
        const auto quest = std::dynamic_pointer_cast<InvestmentQuestTrophyConfig>(trophies.GetTrophyConfig(name));
        return quest && quest->investment == investmentName && !trophies.HasUnclaimedRewards(name, TrophyType::QUEST);
    });
}

double InvestmentManager::GetResourcesGeneratedPerMinute(const InvestmentConfig* investment) const {
    return investment ? FiniteAmount(60 * IdleManager::instance().CalculateInvestmentStoragePerSecond(investment->name))
                      : 0;
}

double InvestmentManager::GetNextLevelGeneratorEffectiveSpeedGrowth(const InvestmentConfig* investment) const {
    const int level = investment ? GetInvestmentLevel(investment->name) : 0;
    if (!investment || level >= GetMaxInvestmentLevel(investment->name))
        return 0;
    // A free level counts as the cheapest one.
    const double price = std::max(GetInvestmentPurchaseCost(investment->name, 1), 1.0);
    return (GetRatePerMinuteAtLevel(*investment, level + 1) - GetRatePerMinuteAtLevel(*investment, level)) / price;
}

std::string InvestmentManager::GetMostEfficientUpgradeGeneratorName() const {
    const InvestmentConfig* best = nullptr;
    double bestGrowth = 0;
    for (const InvestmentConfig* generator : GetActiveGeneratorConfigsByBoardPosition()) {
        const double growth = GetNextLevelGeneratorEffectiveSpeedGrowth(generator);
        if (growth > bestGrowth) {
            best = generator;
            bestGrowth = growth;
        }
    }
    return best ? best->name : std::string();
}

double InvestmentManager::GetTotalGeneratedPerMinute() const {
    double produced = 0;
    for (const InvestmentConfig* generator : GetActiveGeneratorConfigsByBoardPosition())
        produced = FiniteAmount(produced + GetResourcesGeneratedPerMinute(generator));
    return produced;
}

bool InvestmentManager::CollectorOverloaded() const {
    return GetTotalGeneratedPerMinute() > TOLERANCE * GetResourcesGeneratedPerMinute(GetActiveCollectorConfig());
}

bool InvestmentManager::SellerOverloaded() const {
    return std::min(GetTotalGeneratedPerMinute(), GetResourcesGeneratedPerMinute(GetActiveCollectorConfig())) >
           TOLERANCE * GetResourcesGeneratedPerMinute(GetActiveSellerConfig());
}

// Workshops that stand still until they are tapped could make more than they do, so the goods themselves must lie there.
bool InvestmentManager::IsPileWaitingFor(const InvestmentConfig& carrier) const {
    const double loads = carrier.name == m_bottleneckName ? 1 : 2;  // each trip makes the pile smaller for a while
    double goods = 0;
    if (carrier.type == InvestmentType::Seller)
        goods = GetInvestmentStorage(GetActiveCollectorConfig()->name);
    else
        for (const InvestmentConfig* generator : GetActiveGeneratorConfigsByBoardPosition())
            if (!UsesGlobalStorage(*generator))
                goods = FiniteAmount(goods + GetInvestmentStorage(generator->name));
    return goods > loads * GetInvestmentCurrentCapacity(carrier.name);
}

void InvestmentManager::RefreshBottleneck() {
    const InvestmentConfig* collector = GetActiveCollectorConfig();
    const InvestmentConfig* seller = GetActiveSellerConfig();
    std::string name;
    if (collector && seller && IsInvestmentActive(collector->name) && IsInvestmentActive(seller->name)) {
        if (SellerOverloaded() && IsPileWaitingFor(*seller))
            name = seller->name;
        else if (CollectorOverloaded() && IsPileWaitingFor(*collector))
            name = collector->name;
    }
    if (std::exchange(m_bottleneckName, name) != name)
        bottleneckChangedEvent.Raise();
}

std::string InvestmentManager::GetBetterUpgradeThan(std::string_view name) const {
    if (name == m_bottleneckName)
        return {};
    if (!m_bottleneckName.empty())
        return m_bottleneckName;
    const InvestmentConfig* investment = FindConfig(name);
    const bool carriesEnough = investment && investment->type != InvestmentType::Generator &&
                               GetResourcesGeneratedPerMinute(investment) > TOLERANCE * GetTotalGeneratedPerMinute();
    return carriesEnough ? GetMostEfficientUpgradeGeneratorName() : std::string();
}

// Once in each village, after a few levels in a row that changed nothing.
void InvestmentManager::AdviseAfterPurchase(const InvestmentConfig& investment, const std::string& better) {
    UserManager& user = UserManager::instance();
    const bool wasInVain = !better.empty() && !IsWantedByQuest(investment.name);
    m_levelsInVain = wasInVain ? m_levelsInVain + 1 : 0;
    const TutorialManager& tutorials = TutorialManager::instance();
    const int village = PrestigeManager::instance().GetTotalPrestigeLevel();
    if (m_levelsInVain < LEVELS_IN_VAIN_BEFORE_ADVICE || user.GetCounter(ADVISED_VILLAGE) >= village ||
        !tutorials.IsFTUEFinished() || tutorials.IsTeaching() || ViewManager::instance().activeDialog())
        return;
    const auto show = [better] {
        if (GameboardPanel* board = ViewManager::instance().GetGameboardPanel())
            board->PointOutInvestment(better);
    };
    if (DialogHelper::DisplayBottleneckDialog(investment.name, GetLocalizedName(investment.name), better,
                                              GetLocalizedName(better), show, better == m_bottleneckName))
        user.SetCounter(ADVISED_VILLAGE, village);
}

}  // namespace wendlow
