#pragma once

#include <functional>
#include <vector>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// An arrow at the upper edge that points at things of the board further up, and leads to the nearest of them.
class HintsArrowsPanel : public BaseBehaviour {
public:
    // That of the board's HUD, or null.
    static HintsArrowsPanel* OfBoard();

    // Above the picture, or behind the sign on which the arrow stands.
    bool IsOutOfSight(const SceneObject& boardObject) const;
    void ShowHintArrow(const SceneObject& hintedObject, std::function<void()> onClickAction);
    void HideHintArrow(const SceneObject& hintedObject);
    void OnArrowClick();

    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(HintsArrowsPanel, (BaseBehaviour), (arrow))

    struct Hint {
        Ref<const SceneObject> object;
        std::function<void()> onClickAction;
    };

    Ref<Button> arrow;
    std::vector<Hint> m_hints;
};

}  // namespace wendlow
