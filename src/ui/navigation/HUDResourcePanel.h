#pragma once

#include <string>
#include <string_view>

#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class Canvas;
class IconAndAmountBehaviour;

// The counter of one resource: it tells what that is good for, and has a button that leads to more of it.
class HUDResourcePanel : public BaseBehaviour {
public:
    void Populate(std::string_view resourceName, std::string_view shopCategory);
    // Counts on from the old amount after the delay, in seconds.
    void RefreshAmount(float delay);
    void OnClick();
    void ShowInfo();
    void SetAddResourceButtonActive(bool active);
    void RefreshShopLink();  // the button is there while links may open the market
    // Lifts the counter above what lies in this layer, or puts it back among the others.
    void SetOverrideSorting(bool overrideSorting, std::string_view sortingLayer = {});
    // Where rewards of this resource fly to.
    SceneObject* GetDooberTarget() const;
    const std::string& resourceName() const { return m_resourceName; }

private:
    WENDLOW_DESCRIBE(HUDResourcePanel, (BaseBehaviour), (resourceLabel, addResourcesButton, frame, sortingCanvas))

    Ref<IconAndAmountBehaviour> resourceLabel;
    OptionalRef<Button> addResourcesButton;
    OptionalRef<Image> frame;
    OptionalRef<Canvas> sortingCanvas;
    std::string m_resourceName;
    std::string m_shopCategory;
};

}  // namespace wendlow
