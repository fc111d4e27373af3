#pragma once

#include "engine/base/Vector.h"

namespace wendlow {

class SceneObject;

// The colour and opacity of an object, whatever it is that draws it. An object that draws nothing is opaque white, and
// setting its look does nothing.
class Appearance {
public:
    static Color GetColor(const SceneObject& object);
    static void SetColor(SceneObject& object, Color color);
    // Of the object's group when it has one, else of its own picture.
    static float GetAlpha(const SceneObject& object);
    static void SetAlpha(SceneObject& object, float alpha);
};

}  // namespace wendlow
