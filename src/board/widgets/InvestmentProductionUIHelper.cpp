/*
 * Turns the state of an investment into what the ring shows: a maximum, a value, a fill direction,
 * an animation state and a text. Generators are measured by the time left in the investment
 * manager, carriers by the timers and run data of a drone found through the gameboard. The maximum
 * has to be asked for first and passed on to the value, since several values are counted back from
 * it. Nothing is stored between calls, so the two agree when both are taken in the same state. A
 * null investment gets a neutral answer. SetToPlayer stands apart and sorts an object's canvas.
 */
#include "board/widgets/InvestmentProductionUIHelper.h"

#include <algorithm>
#include <limits>

#include "board/Gameboard.h"
#include "board/locators/InvestmentLocators.h"
#include "content/localization/LocalizationManager.h"
#include "core/utilities/StringUtil.h"
#include "economy/drones/CollectorDrone.h"
#include "economy/drones/SellerDrone.h"
#include "economy/investments/InvestmentManager.h"
#include "economy/investments/InvestmentsConfig.h"
#include "engine/base/Log.h"
#include "engine/ui/Canvas.h"
#include "ui/shell/ViewManager.h"

namespace wendlow {

namespace {

// The maximum for carrier states without a run to time. The value functions return the maximum in
// those states, so the ring shows 1 of 1.
constexpr float FULL_RING = 1;
// The least time counted for loading at a stop, and the fixed share added for transfers.
constexpr float STASH_MODIFICATION_TIMESTEP_SECS = 1;

InvestmentManager& Investments() {
    return InvestmentManager::instance();
}

// Null while there is no board or no collector on it. The drone at index 0 stands for the whole
// investment.
const CollectorDrone* FindCollectorDrone() {
    const Gameboard* board = ViewManager::instance().GetGameboard();
    return board && board->collectorLocator ? board->collectorLocator->GetDrone<CollectorDrone>(0) : nullptr;
}

const SellerDrone* FindSellerDrone() {
    const Gameboard* board = ViewManager::instance().GetGameboard();
    return board && board->sellerLocator ? board->sellerLocator->GetDrone<SellerDrone>(0) : nullptr;
}

void WarnUnsupported(std::string_view what, const InvestmentConfig& investment) {
    Log::Warning("Cannot get " + std::string(what) + "; " + std::string(EnumName(investment.type)) +
                 " is not supported");
}

// The way to the last stop that the porter will reach, and the loading at each one on it.
float GetOutwardSeconds(const InvestmentConfig& collector, const CollectorDrone& drone) {
    // The drone was found through the board, so the board is known to exist here.
    const Gameboard& board = *ViewManager::instance().GetGameboard();
    const double speed = Investments().GetInvestmentCurrentProductionSpeed(collector.name);
    const double capacity = Investments().GetInvestmentCurrentCapacity(collector.name);
    const int lastStop = drone.GetRunLastPossiblePathIndex();
    // Speed is a divisor and a run needs a stop beyond the start. If one is missing the way takes
    // 0 seconds, which the ring shows without gliding.
    if (drone.GetCurrentPathIndex() <= 0 || speed <= 0 || capacity <= 0 || lastStop <= 0)
        return 0;
    float loading = 0;
    double taken = 0;
    // With speed 10, capacity 50, a move time of 2 and two stops that hold 30 and 40, the first
    // takes 3 seconds for 30 and the last has room for 20 and takes 2. With two first transfers of
    // 1 second and two moves of 2, the way out lasts 2 + 5 + 4 = 11 seconds.
    for (int stop = 1; stop <= lastStop; ++stop) {
        // Stop 0 is the start, so stop n belongs to generator n - 1.
        const int generator = stop - 1;
        double goods = drone.GetRunStartingGeneratorStorage(generator);
        if (goods == 0 || board.GetGeneratorResource(generator) != collector.GetResource())
            continue;
        // What was taken before leaves less room at the last stop; the stops before it are counted
        // in full.
        if (stop == lastStop)
            goods = std::min(capacity - taken, goods);
        // A load worth less than a second still takes a whole step: 4 goods at speed 10 count as 1
        // second, not 0.4.
        loading += goods < speed ? STASH_MODIFICATION_TIMESTEP_SECS : static_cast<float>(goods / speed);
        taken += goods;
    }
    const int firstTransfers = std::max(drone.GetRunCollectableStorageCount(), 0);
    return static_cast<float>(firstTransfers) * STASH_MODIFICATION_TIMESTEP_SECS + loading +
           Investments().GetDroneMoveTime(collector.name) * static_cast<float>(lastStop);
}

float GetHomewardSeconds(const InvestmentConfig& collector, const CollectorDrone& drone) {
    // The way back is the walk from the stop where the return began, plus the unloading. From stop
    // 3 with a move time of 2 the walk takes 6 seconds; a stash of 40 at speed 10 adds 4 + 1,
    // which makes 11. An empty stash leaves the walk alone.
    if (drone.returnStartPathIndex <= 0)
        return 0;
    const float walking =
        Investments().GetDroneMoveTime(collector.name) * static_cast<float>(drone.returnStartPathIndex);
    const double speed = Investments().GetInvestmentCurrentProductionSpeed(collector.name);
    if (drone.stashAmountOnReturnStart <= 0 || speed <= 0)
        return walking;
    return walking + std::max(static_cast<float>(drone.stashAmountOnReturnStart / speed), 1.0f) +
           STASH_MODIFICATION_TIMESTEP_SECS;
}

// Collecting and loading share one maximum, and so do returning and unloading, so the ring does
// not start over when the state changes within a pair. Without a drone these states give 0.
float GetCollectorMax(const InvestmentConfig& collector) {
    const CollectorDrone* drone = FindCollectorDrone();
    switch (Investments().GetInvestmentCollectorState(collector.name)) {
        case InvestmentCollectorState::CollectFromGenerators:
        case InvestmentCollectorState::Loading:
            return drone ? GetOutwardSeconds(collector, *drone) : 0;
        case InvestmentCollectorState::ReturnToStart:
        case InvestmentCollectorState::Unloading:
            return drone ? GetHomewardSeconds(collector, *drone) : 0;
        default:
            return FULL_RING;
    }
}

// The load is bounded by the capacity and by the storage noted when loading began. With a move
// time of 4, an exiting share of 0.5, capacity 100, storage 60 and speed 20, this gives 2 + 3 + 1
// = 6 seconds.
float GetLoadAndExitSeconds(const InvestmentConfig& seller, const SellerDrone& drone) {
    const float flying = Investments().GetDroneMoveTime(seller.name) * drone.normalizedExitingTravelTime;
    const double capacity = Investments().GetInvestmentCurrentCapacity(seller.name);
    const double speed = Investments().GetInvestmentCurrentProductionSpeed(seller.name);
    if (capacity <= 0 || speed <= 0)
        return flying;
    const double load = std::min(capacity, drone.maxCollectorStorageOnLoadingStart);
    return flying + std::max(1.0f, static_cast<float>(load / speed)) + STASH_MODIFICATION_TIMESTEP_SECS;
}

// Entering is a run of its own that fills the ring. Loading and exiting together form one that
// empties it, so both get the same maximum.
float GetSellerMax(const InvestmentConfig& seller) {
    const SellerDrone* drone = FindSellerDrone();
    switch (Investments().GetInvestmentSellerState(seller.name)) {
        case InvestmentSellerState::Entering:
            return drone ? Investments().GetDroneMoveTime(seller.name) * drone->normalizedEnteringTravelTime : 0;
        case InvestmentSellerState::Loading:
        case InvestmentSellerState::Exiting:
            return drone ? GetLoadAndExitSeconds(seller, *drone) : 0;
        default:
            return FULL_RING;
    }
}

double GetGeneratorValue(const InvestmentConfig& generator, float maxValue) {
    switch (Investments().GetInvestmentGeneratorState(generator.name)) {
        case InvestmentGeneratorState::Ready:
            return maxValue;
        case InvestmentGeneratorState::Generating: {
            const auto timeLeft = static_cast<float>(Investments().GetInvestmentTimeLeft(generator.name));
            // A slightly negative rest counts as 0 and gives a full ring. A rest above the maximum
            // would make the value negative, so it is logged and shown as full.
            if (maxValue >= timeLeft)
                return maxValue - std::max(timeLeft, 0.0f);
            Log::Warning("Failed to calculate current progress for " + generator.name + " type " +
                         std::string(EnumName(generator.type)) + "; remaining time is greater than max value");
            return maxValue;
        }
        default:
            return 0;
    }
}

// On the way out both timers are taken off the maximum; on the way back they count up. Of 11
// seconds, 3 spent collecting and 2 loading leave 6.
double GetCollectorValue(const InvestmentConfig& collector, float maxValue) {
    const CollectorDrone* drone = FindCollectorDrone();
    switch (Investments().GetInvestmentCollectorState(collector.name)) {
        case InvestmentCollectorState::CollectFromGenerators:
        case InvestmentCollectorState::Loading:
            return drone ? maxValue - (drone->travelLoadingTimer + drone->travelCollectingTimer) : maxValue;
        case InvestmentCollectorState::ReturnToStart:
        case InvestmentCollectorState::Unloading:
            return drone ? drone->travelUnloadingTimer + drone->travelReturningTimer : 0;
        default:
            return maxValue;
    }
}

double GetSellerValue(const InvestmentConfig& seller, float maxValue) {
    const SellerDrone* drone = FindSellerDrone();
    // A maximum of 0 means that the run cannot be timed; the value then stays 0 instead of falling
    // below it.
    const bool isMoving = drone && maxValue > 0;
    switch (Investments().GetInvestmentSellerState(seller.name)) {
        case InvestmentSellerState::Entering:
            return isMoving ? drone->travelEnteringTimer : 0;
        case InvestmentSellerState::Loading:
        case InvestmentSellerState::Exiting:
            return isMoving ? maxValue - (drone->travelExitingTimer + drone->travelLoadingTimer) : 0;
        default:
            return maxValue;
    }
}

std::string FormatInfo(std::string_view key, const InvestmentConfig& investment, double amount) {
    const LocalizationManager& texts = LocalizationManager::instance();
    return texts.GetText(key, {{"investment", texts.GetPrefixedText("InvestmentName_", investment.name)},
                               {"amount", StringUtil::Abbreviate(amount)}});
}

std::string GetGeneratorInfo(const InvestmentConfig& generator) {
    const InvestmentGeneratorState state = Investments().GetInvestmentGeneratorState(generator.name);
    if (state == InvestmentGeneratorState::Off)
        return {};
    const double capacity = Investments().GetInvestmentCurrentCapacity(generator.name);
    // A count of 0 drones is treated as one, so a capacity of 50 reads as 50 without drones and as
    // 150 with three.
    const int drones = std::max(Investments().GetInvestmentDroneCount(generator.name), 1);
    // Once automation is unlocked, a ready generator keeps the gathering text.
    const bool awaitsTap =
        state == InvestmentGeneratorState::Ready && !Investments().IsAutomationUnlocked(generator.name);
    return FormatInfo(awaitsTap ? "InvestmentDroneReady" : "InvestmentDroneGathering", generator, capacity * drones);
}

// Which states wait for the player differs by type: for a generator the finished one, for a
// carrier standing idle or waiting. Automation is not considered here;
// GetAnimationStateForRadialProgress rules it out beforehand.
bool AwaitsTap(const InvestmentConfig& investment) {
    switch (investment.type) {
        case InvestmentType::Generator:
            return Investments().GetInvestmentGeneratorState(investment.name) == InvestmentGeneratorState::Ready;
        case InvestmentType::Collector: {
            const InvestmentCollectorState state = Investments().GetInvestmentCollectorState(investment.name);
            return state == InvestmentCollectorState::Idle || state == InvestmentCollectorState::Waiting;
        }
        case InvestmentType::Seller: {
            const InvestmentSellerState state = Investments().GetInvestmentSellerState(investment.name);
            return state == InvestmentSellerState::Idle || state == InvestmentSellerState::Waiting;
        }
        default:
            WarnUnsupported("max value", investment);
            return false;
    }
}

}  // namespace

int InvestmentProductionUIHelper::GetAnimationStateForRadialProgress(const InvestmentConfig* investment) {
    // The unlock is tested before the states, so an automated investment is WORKING even while it
    // is ready or idle.
    if (!investment || Investments().IsAutomationUnlocked(investment->name))
        return WORKING;
    // Has to come before AwaitsTap, which answers false for triggered drones and would turn them
    // into WORKING.
    if (investment->type == InvestmentType::Generator &&
        Investments().GetInvestmentGeneratorState(investment->name) == InvestmentGeneratorState::DronesTriggered)
        return DRONES_TRIGGERED;
    return AwaitsTap(*investment) ? AWAITS_TAP : WORKING;
}

bool InvestmentProductionUIHelper::CanDisplayRadialProgress(const InvestmentConfig* investment) {
    // At level 0 the investment is not built yet and has no progress to show.
    return investment && Investments().GetInvestmentLevel(investment->name) > 0;
}

float InvestmentProductionUIHelper::GetRadialProgressBarMaxValue(const InvestmentConfig* investment) {
    if (!investment)
        return FULL_RING;
    switch (investment->type) {
        case InvestmentType::Generator:
            // A production time of 0 is raised to the smallest positive float, which keeps the
            // maximum above the ring's minimum of 0.
            return std::max(static_cast<float>(Investments().GetInvestmentCurrentTime(investment->name)),
                            std::numeric_limits<float>::denorm_min());
        case InvestmentType::Collector:
            return GetCollectorMax(*investment);
        case InvestmentType::Seller:
            return GetSellerMax(*investment);
        default:
            WarnUnsupported("max value", *investment);
            return FULL_RING;
    }
}

double InvestmentProductionUIHelper::GetRadialProgressBarUpdateValue(const InvestmentConfig* investment, float maxValue,
                                                                     double minValue) {
    // minValue is the answer for null and for unlisted types; the listed types count from 0.
    if (!investment)
        return minValue;
    switch (investment->type) {
        case InvestmentType::Generator:
            return GetGeneratorValue(*investment, maxValue);
        case InvestmentType::Collector:
            return GetCollectorValue(*investment, maxValue);
        case InvestmentType::Seller:
            return GetSellerValue(*investment, maxValue);
        default:
            WarnUnsupported("progress bar value", *investment);
            return minValue;
    }
}

// Counter-clockwise it empties: what is left of the way out.
bool InvestmentProductionUIHelper::IsFillClockWise(const InvestmentConfig* investment) {
    if (!investment)
        return true;
    // The direction follows the value functions: where they take timers off the maximum, this
    // returns false. A new state has to be sorted into both, or the ring would turn against its
    // value.
    if (investment->type == InvestmentType::Collector) {
        const InvestmentCollectorState state = Investments().GetInvestmentCollectorState(investment->name);
        return state != InvestmentCollectorState::CollectFromGenerators && state != InvestmentCollectorState::Loading;
    }
    if (investment->type == InvestmentType::Seller) {
        const InvestmentSellerState state = Investments().GetInvestmentSellerState(investment->name);
        return state != InvestmentSellerState::Loading && state != InvestmentSellerState::Exiting;
    }
    return true;
}

std::string InvestmentProductionUIHelper::GetInfoText(const InvestmentConfig* investment) {
    if (!investment)
        return {};
    switch (investment->type) {
        case InvestmentType::Generator:
            return GetGeneratorInfo(*investment);
        // Carriers show their capacity whatever their state, while a generator's text follows its
        // state.
        case InvestmentType::Collector:
        case InvestmentType::Seller:
            return FormatInfo("InvestmentStorageCapacity", *investment,
                              Investments().GetInvestmentCurrentCapacity(investment->name));
        default:
            WarnUnsupported("info text", *investment);
            return {};
    }
}

void InvestmentProductionUIHelper::SetToPlayer(SceneObject* target, int sortingOrder, std::string_view layer) {
    if (!target)
        return;
    // An existing canvas is reused, so repeated calls do not pile up components; a later call
    // overwrites order and layer.
    auto* canvas = target->GetComponent<Canvas>();
    if (!canvas)
        canvas = &target->AddComponent<Canvas>();
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(sortingOrder);
    canvas->SetSortingLayer(layer);
}

}  // namespace wendlow
