#pragma once

#include <string_view>

#include "engine/base/Event.h"

namespace wendlow {

class GameManager;
class InvestmentConfig;

// Reports every step of a worker's quest.
class WorkerQuestAnalytics {
public:
    static constexpr std::string_view TABLE_NAME = "WorkerQuest";

    explicit WorkerQuestAnalytics(const GameManager& gameManager) : m_gameManager(gameManager) {}

    void Initialize();
    void Dispose() { m_connections.Clear(); }
    void TrackEvent(std::string_view eventName, const InvestmentConfig* investment) const;

private:
    const GameManager& m_gameManager;
    Connections m_connections;
};

}  // namespace wendlow
