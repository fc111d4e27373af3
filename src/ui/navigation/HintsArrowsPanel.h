#pragma once

#include <functional>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Arrows at the upper edge that point at things of the board above the picture.
class HintsArrowsPanel : public BaseBehaviour {
public:
    // That of the board's HUD, or null.
    static HintsArrowsPanel* OfBoard();

    // An arrow that exists already only shows again, as it was.
    void ShowNewHintArrow(const SceneObject& hintedObject, float xPosition, std::function<void()> onClickAction);
    void HideHintArrow(const SceneObject& hintedObject);

    void OnCreated() override;
    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(HintsArrowsPanel, (BaseBehaviour), (arrowTemplate, banners))

    struct Arrow {
        Ref<const SceneObject> hintedObject;
        Ref<Button> button;
    };
    Button* FindArrow(const SceneObject& hintedObject) const;

    Ref<Button> arrowTemplate;
    OptionalRef<SceneObject> banners;  // while one hangs there the arrows stand below it
    float m_usualHeight = 0;
    std::vector<Arrow> m_spawnedArrows;
};

}  // namespace wendlow
