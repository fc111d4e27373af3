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
    // Counts on from the old amount; up only after the delay, in seconds, when the reward has flown there.
    void RefreshAmount(float delay);
    // Stays without that much of what the player has, until it has flown here.
    void AwaitReward(double amount);
    void ReceiveReward(double amount, float delay);
    void OnEnabled() override;
    void OnClick();
    void ShowInfo();
    void SetAddResourceButtonActive(bool active);
    void RefreshShopLink();  // the button is there while its stall is open
    // Lifts the counter above what lies in this layer, or puts it back among the others.
    void SetOverrideSorting(bool overrideSorting, std::string_view sortingLayer = {});
    // Where rewards of this resource fly to.
    SceneObject* GetDooberTarget() const;
    const std::string& resourceName() const { return m_resourceName; }

private:
    WENDLOW_DESCRIBE(HUDResourcePanel, (BaseBehaviour), (resourceLabel, addResourcesButton, frame, sortingCanvas))

    double GetShownAmount() const;

    Ref<IconAndAmountBehaviour> resourceLabel;
    OptionalRef<Button> addResourcesButton;
    OptionalRef<Image> frame;
    OptionalRef<Canvas> sortingCanvas;
    std::string m_resourceName;
    std::string m_shopCategory;
    double m_awaited = 0;
};

}  // namespace wendlow
