#pragma once

#include <functional>
#include <string>

#include "engine/motion/Tween.h"
#include "engine/ui/OptionalRef.h"
#include "ui/lists/BaseCellLayout.h"

namespace wendlow {

class InvestmentConfig;

// One figure of an investment's production. A tap explains it for a while.
class InvestmentInfoDialogInfoCell : public BaseCell<struct InvestmentInfoDialogInfoCellData> {
public:
    static constexpr std::string_view SPRITE_INFO_PREFIX = "Info_";
    static constexpr std::string_view LOCALIZATION_TITLE_PREFIX = "InvestmentInfoDialog_InfoCellTitle_";
    static constexpr std::string_view LOCALIZATION_TIP_PREFIX = "InvestmentInfoDialog_InfoCellTip_";

    void Populate(std::shared_ptr<InvestmentInfoDialogInfoCellData> cellData) override;
    void Refresh() override;
    void ShowTip();
    void HideTip();
    void OnClick();

    void OnTick(float deltaTime) override;

private:
    WENDLOW_DESCRIBE(InvestmentInfoDialogInfoCell, (Cell),
                     (iconImage, infoText, titleText, tipText, tipContainerRect, tipDisplayTime))

    Ref<Image> iconImage;
    Ref<Label> infoText;
    Ref<Label> titleText;
    Ref<Label> tipText;
    Ref<SceneObject> tipContainerRect;
    float tipDisplayTime = 0.6f;
    float m_showTipTime = 0;  // since the tip came; below 0 while there is none
};

struct InvestmentInfoDialogInfoCellData : ICellData {
    int cellIndex = 0;
    InvestmentConfig* investmentConfig = nullptr;
    std::string infoName;
    std::string infoText;
    std::function<void(InvestmentInfoDialogInfoCell&)> onClick;

    std::string GetId() const override { return std::to_string(cellIndex); }
};

class InvestmentInfoDialogInfoCellLayout
    : public BaseCellLayout<InvestmentInfoDialogInfoCell, InvestmentInfoDialogInfoCellData> {
    WENDLOW_DESCRIBE(InvestmentInfoDialogInfoCellLayout, (CellLayout), ())
};

}  // namespace wendlow
