#include "engine/motion/Appearance.h"

#include "engine/scene/SceneObject.h"

namespace wendlow {

// Stand-in: nothing draws yet.
Color Appearance::GetColor(const SceneObject&) {
    return {};
}
void Appearance::SetColor(SceneObject&, Color) {}
float Appearance::GetAlpha(const SceneObject&) {
    return 1;
}
void Appearance::SetAlpha(SceneObject&, float) {}

}  // namespace wendlow
