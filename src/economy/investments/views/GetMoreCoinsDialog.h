#pragma once

#include "ui/shell/BaseDialog.h"

namespace wendlow {

// Says how many Points are missing for something, and where there are more.
class GetMoreCoinsDialog : public BaseDialog {
public:
    void Populate(double requiredCoins);
    void ClickedEarnCoins();
    void ClickedShopNow();

private:
    WENDLOW_DESCRIBE(GetMoreCoinsDialog, (BaseDialog), (title, shopButton))

    Ref<Label> title;
    OptionalRef<Button> shopButton;
};

}  // namespace wendlow
