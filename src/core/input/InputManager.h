#pragma once

#include "core/managers/BaseManager.h"
#include "engine/base/Vector.h"
#include "engine/reflection/Describe.h"

namespace wendlow {

// Tells of every new press anywhere on the screen while the game can be played.
class InputManager : public BaseManager<InputManager> {
public:
    Event<> onClick;
    Vec2 LastClickPos;  // pixels of the display

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(InputManager, (Component), ())
};

}  // namespace wendlow
