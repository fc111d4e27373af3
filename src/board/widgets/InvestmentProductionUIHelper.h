#pragma once

#include <string>
#include <string_view>

namespace wendlow {

class InvestmentConfig;
class SceneObject;

// What the ring over a building shows of its production: the managers' states and the carriers' timers, as a value and
// a text.
class InvestmentProductionUIHelper {
public:
    enum RadialState { WORKING = 0, AWAITS_TAP = 1, DRONES_TRIGGERED = 2 };

    // Whether a manual investment waits for the player.
    static int GetAnimationStateForRadialProgress(const InvestmentConfig* investmentConfig);
    static bool CanDisplayRadialProgress(const InvestmentConfig* investmentConfig);
    // Seconds; 1 for a ring that is simply full.
    static float GetRadialProgressBarMaxValue(const InvestmentConfig* investmentConfig);
    static double GetRadialProgressBarUpdateValue(const InvestmentConfig* investmentConfig, float maxValue,
                                                  double minValue);
    static bool IsFillClockWise(const InvestmentConfig* investmentConfig);
    // Empty when there is nothing to say.
    static std::string GetInfoText(const InvestmentConfig* investmentConfig);

    // Draws an object with all below it in an order of its own.
    static void SetToPlayer(SceneObject* target, int sortingOrder, std::string_view layer);
};

}  // namespace wendlow
