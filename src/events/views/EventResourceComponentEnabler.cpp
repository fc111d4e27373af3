#include "events/views/EventResourceComponentEnabler.h"

#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_REGISTER(EventResourceComponentEnabler)

void EventResourceComponentEnabler::OnStarted() {
    const bool isVillage = GameManager::instance().gameMode == GameMode::Default;
    SetActive(defaultObjectTransform, isVillage);
    SetActive(eventObjectTransform, !isVillage);
}

}  // namespace wendlow
