#pragma once

#include <string_view>

namespace wendlow {

class InvestmentConfig;
class SceneObject;

// What views of the board show of an investment's production. Stand-in: the ring's values and texts are missing.
class InvestmentProductionUIHelper {
public:
    enum RadialState { WORKING = 0, AWAITS_TAP = 1, DRONES_TRIGGERED = 2 };

    // Whether a manual investment waits for the player.
    static int GetAnimationStateForRadialProgress(const InvestmentConfig* investmentConfig);
    static bool CanDisplayRadialProgress(const InvestmentConfig* investmentConfig);
    // Draws an object with all below it in an order of its own.
    static void SetToplayer(SceneObject* target, int sortingOrder, std::string_view layer);
};

}  // namespace wendlow
