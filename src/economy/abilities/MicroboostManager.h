#pragma once

#include "core/managers/BaseManager.h"
#include "economy/abilities/MicroboostConfig.h"

namespace wendlow {

// Short speed-ups of the porter and the seller. They belong to the main game, whatever mode is played.
// Stand-in: the pick-ups that lie on the board are missing.
class MicroboostManager : public BaseManager<MicroboostManager> {
public:
    static inline Event<> onSellerStart;
    static inline Event<> onCollectorStart;
    static inline Event<> onSellerCollectorStart;

    const MicroboostConfig* config = nullptr;

    Routine PreInitialize();
    Routine Initialize();
    Routine PreReset(bool useDefaultBackground);
    Routine Reset(bool initialize);

    bool IsEnabled() const;
    // Further boosts of a kind add their time.
    void AddBoost(MicroboostType microboostType, MicroboostDuration durationType);
    int GetBoostDuration(MicroboostDuration durationType) const;
    const MicroboostTemplateConfig* GetMicroboostTemplate() const { return config ? &config->template_ : nullptr; }

    int GetCollectorEndTime() const;
    int GetSellerEndTime() const;
    bool IsCollectorActive() const;
    bool IsSellerActive() const;
    // The last boost's.
    int GetTimeBoostStarted(MicroboostType microboostType) const;

    // Factors on the walking speeds now.
    float GetCollectorSpeed() const { return GetSpeed(IsCollectorActive()); }
    float GetSellerSpeed() const { return GetSpeed(IsSellerActive()); }

private:
    struct Keys;

    float GetSpeed(bool boosted) const;
    void Extend(const Keys& keys, int duration);
};

}  // namespace wendlow
