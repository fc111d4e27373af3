#pragma once

#include <string_view>

#include "rewards/IReward.h"

namespace wendlow {

// What a player gets once. He gets at once what can be read, and what a damaged file hides of it when the configuration
// is whole again.
class OneTimeRewards {
public:
    // Finds them by their name and number, also in a later run.
    using Find = Rewards (*)(std::string_view name, int number);
    // Features add theirs in their .cpp files.
    static bool AddKind(std::string_view kind, Find find);

    // Returns what was granted.
    static Rewards Grant(std::string_view kind, std::string_view name, int number = 0, bool displayMessages = false);
    // Grants and shows what was hidden.
    static void GrantHidden();
};

}  // namespace wendlow
