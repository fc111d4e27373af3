#pragma once

#include "engine/motion/Tween.h"
#include "engine/reflection/Describe.h"
#include "engine/scene/Component.h"

namespace wendlow {

class Image;

// Lets a gleam run over a button now and then, inside of its shape.
class ButtonShimmer : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(ButtonShimmer, (Component), (shimmerTweenTime, shimmerLength, shimmerInterval))
    Routine SetUp();
    void Shimmer();

    float shimmerTweenTime = 1;
    float shimmerLength = 4;  // how far it runs, in widths of the button
    int shimmerInterval = 8;  // seconds

    Ref<SceneObject> m_shimmer;
    Ref<SceneObject> m_container;
    Ref<Image> m_buttonImage;
    int64_t m_lastShimmer = 0;
};

}  // namespace wendlow
