#pragma once

#include <string_view>
#include <vector>

namespace wendlow {

class IReward;
class TieredCosmeticConfig;

// The dresses that can be earned in the live event that is played, and what there is, once, for earning all of them.
class EventAchievements {
public:
    static constexpr int TOTAL_ACHIEVEMENTS_TO_COMPLETE = 4;
    static constexpr std::string_view PREFIX_TOP5 = "FinishTop5";  // their dresses are prizes, no achievements

    static std::vector<const TieredCosmeticConfig*> GetAll();
    static int CountEarned();
    static bool AreAllEarned() { return CountEarned() >= TOTAL_ACHIEVEMENTS_TO_COMPLETE; }
    static IReward* GetReward();  // null when there is none
    static bool IsClaimed();
    // False when there is nothing to claim.
    static bool Claim();
};

}  // namespace wendlow
