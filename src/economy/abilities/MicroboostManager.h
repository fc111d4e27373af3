#pragma once

#include <vector>

#include "core/managers/BaseManager.h"
#include "core/utilities/IntervalTimer.h"
#include "economy/abilities/MicroboostConfig.h"

namespace wendlow {

class MicroboostPickUp;
class MicroboostSpawnPoint;

// Short speed-ups of the porter and the seller, which belong to the main game, whatever mode is played. From time to
// time one comes to a place on the board and waits there for a tap.
class MicroboostManager : public BaseManager<MicroboostManager> {
public:
    static constexpr float UPDATE_INTERVAL = 1;
    static constexpr float LOADING_DELAY = 1;
    static constexpr size_t NUMBER_OF_SPAWN_POINTS = 5;

    static inline Event<> onSellerStart;
    static inline Event<> onCollectorStart;
    static inline Event<> onSellerCollectorStart;

    const MicroboostConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    void OnTick(float deltaTime) override;

    bool IsEnabled() const;
    // Further boosts of a kind add their time.
    void AddBoost(MicroboostType microboostType, MicroboostDuration durationType);
    void StartBoost(MicroboostType microboostType);
    int GetBoostDuration(MicroboostDuration durationType) const;
    const MicroboostTemplateConfig* GetMicroboostTemplate() const { return config ? &config->template_ : nullptr; }

    int64_t GetCollectorEndTime() const { return m_collector.endTime; }
    int64_t GetSellerEndTime() const { return m_seller.endTime; }
    bool IsCollectorActive() const { return m_collector.active; }
    bool IsSellerActive() const { return m_seller.active; }
    // The last boost's.
    int64_t GetTimeBoostStarted(MicroboostType microboostType) const;

    // Factors on the walking speeds now.
    float GetCollectorSpeed() const { return GetSpeed(m_collector.active); }
    float GetSellerSpeed() const { return GetSpeed(m_seller.active); }

    // --- Pick-ups ---

    void AddSpawnPoint(MicroboostSpawnPoint* spawnPoint);
    // Unless there is one already.
    void CheckIfPopulateSpawnPoints();
    void PopulateSpawnPoints();
    // The next one comes after a while.
    void ClearCurrentMicroboostPickUp();

private:
    struct Boost {
        int64_t endTime = 0;
        int64_t startTime = 0;
        bool active = false;
    };
    struct Keys;

    float GetSpeed(bool boosted) const;
    void Extend(Boost& boost, const Keys& keys, int duration);
    static void SetTimes(Boost& boost, const Keys& keys, int64_t startTime, int64_t endTime);
    void RepairTimes();
    void LoadMicroboostData();
    void ScheduleNextPickUp();

    Boost m_collector;
    Boost m_seller;
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
    std::vector<Ref<MicroboostSpawnPoint>> m_microboostSpawnPoints;
    Ref<MicroboostPickUp> m_currentPickUp;
};

}  // namespace wendlow
