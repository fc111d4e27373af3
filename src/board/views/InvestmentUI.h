#pragma once

#include "content/assets/AssetPoolManager.h"
#include "engine/ui/OptionalRef.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class InvestmentConfig;

// Where the player buys levels of an investment. Stand-in: a button with the price of one level; the level, the ranks,
// the buy amount and the hint arrow are missing.
class InvestmentUI : public BaseBehaviour, public IAssetPoolable {
public:
    Ref<InvestmentConfig> investmentConfig;

    void Populate(InvestmentConfig* investmentConfig, bool flipScenery);
    void Refresh();
    void OnPurchaseClick();

    void AssetPoolRelease() override;
    void OnCreated() override;

private:
    WENDLOW_DESCRIBE(InvestmentUI, (BaseBehaviour), (purchaseButton, purchaseCostText))

    Ref<Button> purchaseButton;
    Ref<Label> purchaseCostText;
    bool m_flipped = false;
};

}  // namespace wendlow
