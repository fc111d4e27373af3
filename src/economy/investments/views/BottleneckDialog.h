#pragma once

#include <functional>
#include <string>

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class InvestmentUI;
class NarratorPanel;

// Advises to upgrade another building instead. `alternative`: because goods pile up there.
class BottleneckDialog : public BaseDialog {
public:
    OptionalRef<InvestmentUI> investmentUI;  // of the building to upgrade instead

    void Populate(const Sprite* lessEfficientBuildingSprite, const Sprite* moreEfficientBuildingSprite,
                  const std::string& lessEfficientBuildingName, const std::string& moreEfficientBuildingName,
                  std::function<void()> upgradeAction, bool alternative);
    void OnUpgradeClick();
    void OnBackClick();

private:
    WENDLOW_DESCRIBE(BottleneckDialog, (BaseDialog),
                     (buildingOneImage, buildingTwoImage, descriptionText, statusOneText, statusTwoText,
                      confirmationText, upgradeButtonText, narratorPanel, investmentUI))

    OptionalRef<Image> buildingOneImage;  // the less efficient one
    OptionalRef<Image> buildingTwoImage;
    OptionalRef<Label> descriptionText;
    OptionalRef<Label> statusOneText;
    OptionalRef<Label> statusTwoText;
    OptionalRef<Label> confirmationText;
    OptionalRef<Label> upgradeButtonText;
    OptionalRef<NarratorPanel> narratorPanel;
    std::function<void()> m_onUpgradeAction;
};

}  // namespace wendlow
