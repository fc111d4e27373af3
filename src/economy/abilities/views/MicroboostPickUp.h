/*
 * Declares the pick-up and the spawn point that creates it. The pick-up carries the type and
 * duration chosen by MicroboostManager and hands them back through AddBoost when it is tapped.
 */
#pragma once

#include "economy/abilities/MicroboostConfig.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Animator;

// A boost that waits on the board for a tap, and leaves when nobody comes.
class MicroboostPickUp : public BaseBehaviour {
public:
    // In seconds, since ReduceTimer takes off 1 at each call, one second apart.
    static constexpr float TIME_ON_THE_GAMEBOARD = 30;
    // Seconds between the tap and the removal, which leave time for the animation.
    static constexpr float ANIMATION_DELAY = 2;
    // Must match the parameter's name in the animator.
    static constexpr std::string_view ANIMATION_IS_PICKED_UP = "isPicked";

    void Init(MicroboostType type, MicroboostDuration duration);
    void OnClick();

private:
    WENDLOW_DESCRIBE(MicroboostPickUp, (BaseBehaviour), (picture, text, animator))

    void ReduceTimer();
    void RemovePickUp();

    OptionalRef<Image> picture;
    OptionalRef<Label> text;
    OptionalRef<Animator> animator;

    float m_remainingTimeOnTheBoard = 0;
    MicroboostType m_type = MicroboostType::Collector;
    MicroboostDuration m_duration = MicroboostDuration::Small;
    bool m_isPicked = false;
};

// Where pick-ups come to the board.
class MicroboostSpawnPoint : public BaseBehaviour {
public:
    // Returns null if no template is set; otherwise the copy is already initialised and counting
    // down.
    MicroboostPickUp* Spawn(MicroboostType type, MicroboostDuration duration);

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(MicroboostSpawnPoint, (BaseBehaviour), (microboostPickUpTemplate))

    Ref<MicroboostPickUp> microboostPickUpTemplate;
};

}  // namespace wendlow
