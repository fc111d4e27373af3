/*
 * Turns new touches into click events: on each tick while the game is ready, it raises onClick
 * once per touch that has just begun.
 */
#include "core/input/InputManager.h"

#include "core/managers/SingletonInstance.h"
#include "core/startup/GameManager.h"
#include "engine/input/Input.h"
#include "engine/reflection/Register.h"

namespace wendlow {

WENDLOW_SINGLETON(InputManager)
WENDLOW_REGISTER(InputManager)

void InputManager::OnTick(float) {
    if (!GameManager::IsReady())
        return;
    const std::vector<Touch> touches = Input::Current().GetTouches();
    for (const Touch& touch : touches) {
        if (touch.phase != TouchPhase::Began)
            continue;
        // Set before onClick is raised, so handlers read the position of their own press.
        LastClickPos = touch.position;
        onClick.Raise();
    }
}

}  // namespace wendlow
