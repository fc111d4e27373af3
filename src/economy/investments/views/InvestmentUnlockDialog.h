#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

class InvestmentConfig;

// Presents an investment when it is bought for the first time ever.
class InvestmentUnlockDialog : public BaseDialog {
public:
    static constexpr std::string_view INVESTMENT_ASSET_DIRECTORY_PATH = "intro/Investments/";

    Ref<const InvestmentConfig> investmentConfig;

    void Populate(const InvestmentConfig* newInvestmentConfig);

private:
    WENDLOW_DESCRIBE(InvestmentUnlockDialog, (BaseDialog), (investmentPreviewContainer, investmentIcon))

    OptionalRef<SceneObject> investmentPreviewContainer;
    OptionalRef<Image> investmentIcon;
};

}  // namespace wendlow
