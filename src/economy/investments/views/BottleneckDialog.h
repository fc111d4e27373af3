#pragma once

#include <functional>
#include <string>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// Advises to upgrade another building first; the player may still do what he wanted.
class BottleneckDialog : public BaseDialog {
public:
    void Populate(const Sprite* lessEfficientBuildingSprite, const Sprite* moreEfficientBuildingSprite,
                  const std::string& lessEfficientBuildingName, const std::string& moreEfficientBuildingName,
                  std::function<void()> upgradeAction, bool alternative);
    void OnUpgradeClick();
    void OnBackClick();

private:
    WENDLOW_DESCRIBE(BottleneckDialog, (BaseDialog),
                     (buildingOneImage, buildingTwoImage, descriptionText, statusOneText, statusTwoText,
                      confirmationText, upgradeButtonText))

    OptionalRef<Image> buildingOneImage;  // the less efficient one
    OptionalRef<Image> buildingTwoImage;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> statusOneText;
    OptionalRef<Label> statusTwoText;
    OptionalRef<Label> confirmationText;
    OptionalRef<Label> upgradeButtonText;
    std::function<void()> m_onUpgradeAction;
};

}  // namespace wendlow
