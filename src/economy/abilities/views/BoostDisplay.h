#pragma once

#include "core/utilities/IntervalTimer.h"
#include "economy/abilities/MicroboostConfig.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// In the HUD while a walker hurries: what boosted it, and a ring that empties until it is over.
class BoostDisplay : public BaseBehaviour {
public:
    static constexpr float UPDATE_INTERVAL = 0.2f;

    void OnPressDisplay();

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(BoostDisplay, (BaseBehaviour), (microboostType, container, icon, radialProgressImage))

    void ActiveContainer(MicroboostType startedType);
    void Refresh();

    MicroboostType microboostType = MicroboostType::Collector;  // whose time it shows
    Ref<SceneObject> container;
    OptionalRef<Image> icon;
    OptionalRef<Image> radialProgressImage;

    MicroboostType m_microboostIcon = MicroboostType::Collector;  // of the last boost
    int64_t m_storedActualTime = 0;                               // when it began
    IntervalTimer m_intervalTimer{UPDATE_INTERVAL};
};

}  // namespace wendlow
