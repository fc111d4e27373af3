#pragma once

#include <functional>
#include <vector>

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

private:
    WENDLOW_DESCRIBE(HintsArrowsPanel, (BaseBehaviour), (arrowTemplate))

    struct Arrow {
        Ref<const SceneObject> hintedObject;
        Ref<Button> button;
    };
    Button* FindArrow(const SceneObject& hintedObject) const;

    Ref<Button> arrowTemplate;
    std::vector<Arrow> m_spawnedArrows;
};

}  // namespace wendlow
