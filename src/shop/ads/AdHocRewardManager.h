#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "core/managers/BaseManager.h"

namespace wendlow {

// An offer that is open only at certain moments of the game.
struct AdHocOfferConfig {
    virtual ~AdHocOfferConfig() = default;
    int bonusMultiplier = 1;
};
struct AdHocVideoOfferConfig : AdHocOfferConfig {
    std::string rewardVideoName;
};
struct AdHocExchangeOfferConfig : AdHocOfferConfig {
    std::string resource;  // in which its price is paid
};

// Stand-in: nothing of this feature exists yet; its steps run and its queries answer neutrally.
class AdHocRewardManager : public BaseManager<AdHocRewardManager> {
public:
    Routine PreInitialize() { return {}; }
    Routine Initialize() {
        BeginInitialize();
        return {};
    }
    Routine Reset(bool initialize) { return ContinueReset(initialize); }
    const AdHocOfferConfig* GetOffer(std::string_view) const { return nullptr; }
    bool IsOfferActive(std::string_view) const { return false; }
    int GetInterpolatedExchangeAmount(std::string_view, int) const { return 0; }
    void StartOfferTimeReward(std::string_view) {}
    void DismissAdHocReward(std::string_view) {}
    // Calls exactly one of the two, perhaps much later.
    void TryWatchAdHocVideoForReward(const AdHocVideoOfferConfig&, const std::function<void()>& /* onSuccess */,
                                     const std::function<void(const std::string&)>& onFailure) {
        onFailure("There are no videos.");
    }
};

}  // namespace wendlow
