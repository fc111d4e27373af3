/*
 * Invalidates the Stage whenever a graphic is enabled or disabled, as both change what is visible.
 */
#include "engine/ui/Graphic.h"

#include "engine/reflection/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Stage.h"

namespace wendlow {

WENDLOW_REGISTER(Graphic)
WENDLOW_REGISTER(TouchArea)

void Graphic::OnEnabled() {
    Stage::Invalidate();
}

void Graphic::OnDisabled() {
    Stage::Invalidate();
}

}  // namespace wendlow
