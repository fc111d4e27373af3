#pragma once

#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/reflection/Describe.h"
#include "progression/statistics/StatisticName.h"

namespace wendlow {

// What a quest asks the player to do, apart from what it is done to: it names the statistic that counts the doing.
class BaseQuestAction : public Object {
public:
    std::string_view GetActionName() const { return m_actionName; }
    // Empty without a subject, which is a name or StatisticName::ALL_SUBJECT.
    std::string GetStatisticName(std::string_view statisticSubject) const;
    // The scope that a quest reads.
    std::string_view GetStatisticType() const { return m_statisticType; }
    std::string GetLocalizationKey() const;

    WENDLOW_DESCRIBE(BaseQuestAction, (), ())

protected:
    BaseQuestAction(std::string_view actionName, std::string_view prefix, std::string_view suffix,
                    std::string_view statisticType)
        : m_actionName(actionName), m_prefix(prefix), m_suffix(suffix), m_statisticType(statisticType) {}

private:
    std::string_view m_actionName;
    std::string_view m_prefix;
    std::string_view m_suffix;
    std::string_view m_statisticType;
};

// --- Investments ---

struct InvestmentQuestActions {
    static constexpr std::string_view BUY = "Buy";
    static constexpr std::string_view RANK = "Rank";
    static constexpr std::string_view AUTOMATE = "Automate";
    static constexpr std::string_view COLLECT = "Collect";
};

class BaseInvestmentQuestAction : public BaseQuestAction {
protected:
    BaseInvestmentQuestAction(std::string_view actionName, std::string_view prefix,
                              std::string_view statisticType = StatisticType::PRESTIGE)
        : BaseQuestAction(actionName, prefix, {}, statisticType) {}

    WENDLOW_DESCRIBE(BaseInvestmentQuestAction, (BaseQuestAction), ())
};

class InvestmentQuestBuyAction : public BaseInvestmentQuestAction {
public:
    InvestmentQuestBuyAction()
        : BaseInvestmentQuestAction(InvestmentQuestActions::BUY, StatisticName::INVESTMENT_PURCHASE_PREFIX) {}

    WENDLOW_DESCRIBE(InvestmentQuestBuyAction, (BaseInvestmentQuestAction), ())
};

class InvestmentQuestRankAction : public BaseInvestmentQuestAction {
public:
    InvestmentQuestRankAction()
        : BaseInvestmentQuestAction(InvestmentQuestActions::RANK, StatisticName::INVESTMENT_RANK_PREFIX) {}

    WENDLOW_DESCRIBE(InvestmentQuestRankAction, (BaseInvestmentQuestAction), ())
};

class InvestmentQuestAutomateAction : public BaseInvestmentQuestAction {
public:
    InvestmentQuestAutomateAction()
        : BaseInvestmentQuestAction(InvestmentQuestActions::AUTOMATE, StatisticName::INVESTMENT_AUTOMATE_PREFIX) {}

    WENDLOW_DESCRIBE(InvestmentQuestAutomateAction, (BaseInvestmentQuestAction), ())
};

class InvestmentQuestCollectAction : public BaseInvestmentQuestAction {
public:
    InvestmentQuestCollectAction()
        : BaseInvestmentQuestAction(InvestmentQuestActions::COLLECT, StatisticName::INVESTMENT_COLLECT_PREFIX,
                                    StatisticType::CONTEXT) {}

    WENDLOW_DESCRIBE(InvestmentQuestCollectAction, (BaseInvestmentQuestAction), ())
};

// --- Resources ---

struct ResourceQuestActions {
    static constexpr std::string_view BUY = "Buy";
    static constexpr std::string_view EARN = "Earn";
    static constexpr std::string_view SPEND = "Spend";
};

class BaseResourceQuestAction : public BaseQuestAction {
protected:
    BaseResourceQuestAction(std::string_view actionName, std::string_view suffix)
        : BaseQuestAction(actionName, StatisticName::RESOURCE_PREFIX, suffix, StatisticType::CONTEXT) {}

    WENDLOW_DESCRIBE(BaseResourceQuestAction, (BaseQuestAction), ())
};

class ResourceQuestBuyAction : public BaseResourceQuestAction {
public:
    ResourceQuestBuyAction()
        : BaseResourceQuestAction(ResourceQuestActions::BUY, StatisticName::RESOURCE_BOUGHT_SUFFIX) {}

    WENDLOW_DESCRIBE(ResourceQuestBuyAction, (BaseResourceQuestAction), ())
};

class ResourceQuestEarnAction : public BaseResourceQuestAction {
public:
    ResourceQuestEarnAction()
        : BaseResourceQuestAction(ResourceQuestActions::EARN, StatisticName::RESOURCE_EARNED_SUFFIX) {}

    WENDLOW_DESCRIBE(ResourceQuestEarnAction, (BaseResourceQuestAction), ())
};

class ResourceQuestSpendAction : public BaseResourceQuestAction {
public:
    ResourceQuestSpendAction()
        : BaseResourceQuestAction(ResourceQuestActions::SPEND, StatisticName::RESOURCE_SPENT_SUFFIX) {}

    WENDLOW_DESCRIBE(ResourceQuestSpendAction, (BaseResourceQuestAction), ())
};

// --- Workers ---

struct WorkerQuestActions {
    static constexpr std::string_view UPGRADE = "Upgrade";
};

class BaseWorkerQuestAction : public BaseQuestAction {
protected:
    BaseWorkerQuestAction(std::string_view actionName, std::string_view prefix)
        : BaseQuestAction(actionName, prefix, {}, StatisticType::CONTEXT) {}

    WENDLOW_DESCRIBE(BaseWorkerQuestAction, (BaseQuestAction), ())
};

class WorkerQuestUpgradeAction : public BaseWorkerQuestAction {
public:
    WorkerQuestUpgradeAction()
        : BaseWorkerQuestAction(WorkerQuestActions::UPGRADE, StatisticName::WORKER_UPGRADE_PREFIX) {}

    WENDLOW_DESCRIBE(WorkerQuestUpgradeAction, (BaseWorkerQuestAction), ())
};

}  // namespace wendlow
