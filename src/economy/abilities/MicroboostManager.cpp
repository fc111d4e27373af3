/*
 * Speeds up the two walkers for a time, keeps the start and end times in the player's state, and
 * puts pick-ups on the board. A pick-up calls AddBoost, which extends and saves the times before
 * StartBoost sets the active flags and raises an event for the displays. OnTick clears the flags
 * once the end time is reached, and the speed getters follow the flags. Pick-ups form a chain: a
 * delayed call spawns one, and its removal schedules the next. Initialize reads the saved times,
 * and another delayed call resumes boosts that still run.
 */
#include "economy/abilities/MicroboostManager.h"

#include <algorithm>
#include <limits>

#include "core/configuration/ConfigManager.h"
#include "core/managers/SingletonInstance.h"
#include "core/state/UserManager.h"
#include "core/time/TimeHelper.h"
#include "core/time/TimeManager.h"
#include "economy/abilities/views/MicroboostPickUp.h"
#include "engine/base/Random.h"
#include "engine/reflection/Register.h"
#include "progression/prerequisites/PrerequisiteHelper.h"

namespace wendlow {

WENDLOW_SINGLETON(MicroboostManager)
WENDLOW_REGISTER(MicroboostType)
WENDLOW_REGISTER(MicroboostDuration)
WENDLOW_REGISTER(MicroboostTemplateConfig)
WENDLOW_REGISTER(MicroboostConfig)

// Where the player's state keeps the times of a walker's boost.
struct MicroboostManager::Keys {
    std::string_view end;
    std::string_view start;

    // Declared here and defined below the struct, because Keys is still incomplete inside its own
    // body.
    static const Keys SELLER;
    static const Keys COLLECTOR;
};
// These strings name stored timers, so a changed spelling, even of "EndTimeCollectortKey", would
// lose the times already saved.
constexpr MicroboostManager::Keys MicroboostManager::Keys::SELLER{"EndTimeSellerKey", "TimeSellerBoostStarted"};
constexpr MicroboostManager::Keys MicroboostManager::Keys::COLLECTOR{"EndTimeCollectortKey",
                                                                     "TimeCollectorBoostStarted"};

namespace {

// Tells LoadMicroboostData to resume as a boost for both walkers, which the two end times alone
// don't show.
constexpr std::string_view WAS_BOTH = "LastBoostWasBoth";

int64_t GetTimer(std::string_view key) {
    return UserManager::instance().GetTimer(key, GameMode::Default);
}

// One of three by chance: two have their share in percent, the first one percent more, the third has the rest.
template <class T>
T Draw(T first, int firstPercent, T second, int secondPercent, T third) {
    // The chance runs from 0 to 99. With shares of 30 and 50, 0 to 30 gives the first, 31 to 80
    // the second and 81 to 99 the third, which makes 31, 50 and 19 percent.
    const int chance = Random::Range(0, 100);
    if (chance <= firstPercent)
        return first;
    return chance <= firstPercent + secondPercent ? second : third;
}

}  // namespace

Routine MicroboostManager::PreInitialize() {
    config = ConfigManager::instance().GetConfig<MicroboostConfig>("config", {}, true);
    return {};
}

Routine MicroboostManager::Initialize() {
    if (!BeginInitialize() || !config)
        return {};
    // Drops calls left from an earlier run, so that a repeated Initialize doesn't leave two chains
    // of pick-ups.
    CancelCalls();
    ScheduleNextPickUp();
    // The values follow the field order of Boost, end before start, and the active flag falls back
    // to false.
    m_collector = {GetTimer(Keys::COLLECTOR.end), GetTimer(Keys::COLLECTOR.start)};
    m_seller = {GetTimer(Keys::SELLER.end), GetTimer(Keys::SELLER.start)};
    CallAfter(LOADING_DELAY, [this] { LoadMicroboostData(); });
    return {};
}

bool MicroboostManager::IsEnabled() const {
    return config && PrerequisiteHelper::CheckPrerequisites(config->prereqs);
}

// --- Boosts ---

void MicroboostManager::OnTick(float deltaTime) {
    if (!m_intervalTimer.Passes(deltaTime))
        return;
    // Comes first, so that the comparison below uses repaired end times.
    RepairTimes();
    // A boost ends without an event; BoostDisplay compares the end time itself. While boosts are
    // disabled, the flags stay as they are.
    if ((m_collector.active || m_seller.active) && IsEnabled())
        for (Boost* boost : {&m_collector, &m_seller})
            boost->active = boost->active && Now() < boost->endTime;
}

void MicroboostManager::AddBoost(MicroboostType type, MicroboostDuration durationType) {
    if (!IsEnabled())
        return;
    UserManager::instance().SetFlag(WAS_BOTH, type == MicroboostType::SellerCollector, GameMode::Default);
    const int duration = GetBoostDuration(durationType);
    // SellerCollector passes both this test and the next, so it extends both walkers.
    if (type != MicroboostType::Collector)
        Extend(m_seller, Keys::SELLER, duration);
    if (type != MicroboostType::Seller)
        Extend(m_collector, Keys::COLLECTOR, duration);
    // Must follow the new times, because BoostDisplay reads them while it handles the event.
    StartBoost(type);
}

// Adds to the time that is left, or counts from now if the boost is over. With 600 seconds at time
// 1000, an end of 1300 becomes 1900, and an end of 700 becomes 1600. The start moves to now each
// time, so the ring in BoostDisplay fills up again.
void MicroboostManager::Extend(Boost& boost, const Keys& keys, int duration) {
    SetTimes(boost, keys, Now(), std::max(Now(), boost.endTime) + duration);
}

void MicroboostManager::SetTimes(Boost& boost, const Keys& keys, int64_t startTime, int64_t endTime) {
    boost.startTime = startTime;
    boost.endTime = endTime;
    UserManager::instance().SetTimer(keys.end, boost.endTime, GameMode::Default);
    UserManager::instance().SetTimer(keys.start, boost.startTime, GameMode::Default);
}

void MicroboostManager::StartBoost(MicroboostType type) {
    // Flags are set but not cleared here, so starting one walker's boost leaves the other's
    // running.
    m_seller.active |= type != MicroboostType::Collector;
    m_collector.active |= type != MicroboostType::Seller;
    // One event is raised per start, so a listener for a single walker must also subscribe to
    // onSellerCollectorStart.
    switch (type) {
        case MicroboostType::Collector:
            return onCollectorStart.Raise();
        case MicroboostType::Seller:
            return onSellerStart.Raise();
        case MicroboostType::SellerCollector:
            return onSellerCollectorStart.Raise();
    }
}

void MicroboostManager::RepairTimes() {
    const auto repair = [](Boost& boost, const Keys& keys) {
        // Times are saved just when RepairStart returns true, which spares the state a write at
        // every check.
        if (TimeHelper::RepairStart(boost.startTime, &boost.endTime))
            SetTimes(boost, keys, boost.startTime, boost.endTime);
    };
    repair(m_seller, Keys::SELLER);
    repair(m_collector, Keys::COLLECTOR);
}

// A boost that ran when the game was closed runs on.
void MicroboostManager::LoadMicroboostData() {
    RepairTimes();
    const bool collectorRuns = Now() < m_collector.endTime, sellerRuns = Now() < m_seller.endTime;
    // One walker with time left is enough to resume the boost for both. OnTick later clears the
    // flag of the one whose time is over.
    if (UserManager::instance().GetFlag(WAS_BOTH, GameMode::Default) && (collectorRuns || sellerRuns))
        return StartBoost(MicroboostType::SellerCollector);
    if (collectorRuns)
        StartBoost(MicroboostType::Collector);
    if (sellerRuns)
        StartBoost(MicroboostType::Seller);
}

int MicroboostManager::GetBoostDuration(MicroboostDuration durationType) const {
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    if (!numbers)
        return 0;
    switch (durationType) {
        case MicroboostDuration::Small:
            return numbers->smallBoostDurationTime;
        case MicroboostDuration::Medium:
            return numbers->mediumBoostDurationTime;
        default:
            return numbers->largeBoostDurationTime;
    }
}

int64_t MicroboostManager::GetTimeBoostStarted(MicroboostType type) const {
    // SellerCollector gets the seller's start.
    return type == MicroboostType::Collector ? m_collector.startTime : m_seller.startTime;
}

float MicroboostManager::GetSpeed(bool boosted) const {
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    // Without a config the factor of 1 leaves the walking speed as it is.
    if (!numbers)
        return 1;
    return boosted ? numbers->boostedSpeed : numbers->defaultSpeed;
}

// --- Pick-ups ---

void MicroboostManager::AddSpawnPoint(MicroboostSpawnPoint* spawnPoint) {
    if (!IsEnabled())
        return;
    // The spawn points of a former board are gone.
    std::erase_if(m_microboostSpawnPoints, [](const auto& point) { return !point; });
    // With five live points in the list, a sixth empties it first and is then the sole entry.
    if (m_microboostSpawnPoints.size() >= NUMBER_OF_SPAWN_POINTS)
        m_microboostSpawnPoints.clear();
    m_microboostSpawnPoints.push_back(spawnPoint);
}

void MicroboostManager::ScheduleNextPickUp() {
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    if (numbers)
        CallAfter(Random::Range(numbers->minSecondsUntilNextSpawn, numbers->maxSecondsUntilNextSpawn),
                  [this] { CheckIfPopulateSpawnPoints(); });
}

void MicroboostManager::CheckIfPopulateSpawnPoints() {
    if (!m_currentPickUp)
        PopulateSpawnPoints();
}

void MicroboostManager::PopulateSpawnPoints() {
    // Points may have gone since the last one was added, and the call to Spawn below needs a live
    // one.
    std::erase_if(m_microboostSpawnPoints, [](const auto& point) { return !point; });
    const MicroboostTemplateConfig* numbers = GetMicroboostTemplate();
    if (m_microboostSpawnPoints.empty() || !numbers)
        return;
    const auto duration = Draw(MicroboostDuration::Small, numbers->probabilitySmallBoost, MicroboostDuration::Medium,
                               numbers->probabilityMediumBoost, MicroboostDuration::Large);
    const auto type = Draw(MicroboostType::Collector, numbers->probabilityCollectorBoost, MicroboostType::Seller,
                           numbers->probabilitySellerBoost, MicroboostType::SellerCollector);
    // The upper bound is exclusive, so the index stays within the list, which is not empty here.
    const int index = Random::Range(0, static_cast<int>(m_microboostSpawnPoints.size()));
    m_currentPickUp = m_microboostSpawnPoints[static_cast<size_t>(index)]->Spawn(type, duration);
}

void MicroboostManager::ClearCurrentMicroboostPickUp() {
    // Must be empty by the time the scheduled call runs, or CheckIfPopulateSpawnPoints would spawn
    // nothing and the chain would stop.
    m_currentPickUp = nullptr;
    ScheduleNextPickUp();
}

}  // namespace wendlow
