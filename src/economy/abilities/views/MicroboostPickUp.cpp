/*
 * Runs a pick-up from its spawn to its removal. A spawn point registers with MicroboostManager,
 * which later calls Spawn to copy the template and start the countdown. A tap adds the boost and a
 * timeout doesn't, but both end in RemovePickUp, which lets the manager schedule the next one.
 */
#include "economy/abilities/views/MicroboostPickUp.h"

#include "content/audio/AudioManager.h"
#include "content/localization/LocalizationManager.h"
#include "content/names/SpriteManager.h"
#include "economy/abilities/MicroboostManager.h"
#include "engine/motion/Animator.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/views/ViewLibrary.h"

namespace wendlow {

WENDLOW_REGISTER(MicroboostPickUp)
WENDLOW_REGISTER(MicroboostSpawnPoint)
WENDLOW_METHOD(MicroboostPickUp, OnClick)

void MicroboostPickUp::Init(MicroboostType type, MicroboostDuration duration) {
    m_type = type;
    m_duration = duration;
    m_remainingTimeOnTheBoard = TIME_ON_THE_GAMEBOARD;
    const std::string kind(EnumName(type));
    SetSprite(picture, SpriteManager::instance().LoadSprite(kind + "Icon" + std::string(EnumName(duration))));
    SetText(text, LocalizationManager::instance().GetPrefixedText("Microboost_Boosted_", kind));
    CallEvery(1, [this] { ReduceTimer(); });
}

void MicroboostPickUp::ReduceTimer() {
    constexpr float LEAVING_TIME = 2;
    m_remainingTimeOnTheBoard -= 1;
    // Counting down from 30 in steps of 1, this starts the leaving animation after 28 seconds, two
    // before the removal.
    if (animator && m_remainingTimeOnTheBoard <= LEAVING_TIME)
        animator->SetBool("isLeaving", true);
    if (m_remainingTimeOnTheBoard <= 0)
        RemovePickUp();
}

void MicroboostPickUp::OnClick() {
    // The object stays for the picked-up animation, and a second tap in that time must not add the
    // boost again.
    if (std::exchange(m_isPicked, true))
        return;
    MicroboostManager::instance().AddBoost(m_type, m_duration);
    if (animator)
        animator->SetBool(ANIMATION_IS_PICKED_UP, true);
    // Indexed by the value of MicroboostType, so the order must match that enum.
    constexpr std::string_view SOUNDS[] = {"BoostCollector", "BoostSeller", "BoostBoth"};
    AudioManager::instance().PlayEffect(SOUNDS[static_cast<size_t>(m_type)]);
    // Stops the countdown, which could otherwise remove the object in the middle of the animation.
    CancelCalls();
    CallAfter(ANIMATION_DELAY, [this] { RemovePickUp(); });
}

void MicroboostPickUp::RemovePickUp() {
    CancelCalls();
    // Told before the object is destroyed, so that the manager lets go of it and plans the next.
    MicroboostManager::instance().ClearCurrentMicroboostPickUp();
    GetObject().Destroy();
}

void MicroboostSpawnPoint::OnCreated() {
    MicroboostManager::instance().AddSpawnPoint(this);
}

MicroboostPickUp* MicroboostSpawnPoint::Spawn(MicroboostType type, MicroboostDuration duration) {
    if (!microboostPickUpTemplate)
        return nullptr;
    MicroboostPickUp* pickUp = ViewLibrary::Copy(*microboostPickUpTemplate, &GetObject());
    pickUp->Init(type, duration);
    return pickUp;
}

}  // namespace wendlow
