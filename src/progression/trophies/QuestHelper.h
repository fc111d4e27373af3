#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class InvestmentConfig;

// Chooses what a quest is about, among what stands on the board: the harder the quest, the further up.
class QuestHelper {
public:
    // Null, with an error, when there is none. `excludeResource` passes over those who make it.
    static const InvestmentConfig* GetRandomInvestmentConfigForQuest(int difficulty,
                                                                     std::string_view excludeResource = {});
    // Empty when there is none.
    static std::string GetRandomInvestmentNameForQuest(int difficulty);
    static std::string GetRandomWorkerNameForQuest(int difficulty);
};

}  // namespace wendlow
