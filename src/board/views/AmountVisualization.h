#pragma once

#include <vector>

#include "engine/ui/Image.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// One piece of a heap: pops up when it comes, and is gone at once when it goes.
class AmountVisualizationElement : public BaseBehaviour {
public:
    static constexpr float TWEEN_SCALE_TIME = 0.09f;

    bool visible = false;
    bool animating = false;

    void SetVisible(bool isVisible, float delayTime, bool animate);
    void Reset();
    void AnimateAppear(float delayTime);

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(AmountVisualizationElement, (BaseBehaviour), (image))

    Ref<Image> image;
    double m_appearTime = 0;
};

// Shows how full something is by a heap of pieces that pop up one after another.
class AmountVisualizationBehaviour : public BaseBehaviour {
public:
    static constexpr float DELAY_TIME_PER_APPEARING_ELEMENT = 0.09f;

    int totalElements = 0;

    void Populate();
    void RefreshPercentage(float percentage);
    void RefreshElements(bool animate);

private:
    WENDLOW_DESCRIBE(AmountVisualizationBehaviour, (BaseBehaviour), (elementsContainer))

    Ref<SceneObject> elementsContainer;
    std::vector<Ref<AmountVisualizationElement>> m_visualizationElements;
    int m_currentVisualizedAmount = 0;
};

}  // namespace wendlow
