#pragma once

#include "engine/base/Event.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class AdHocTradeOfferConfig;

// On the board, over the figure that offers a trade.
class AdHocTradeGameboardButton : public BaseBehaviour {
public:
    Event<AdHocTradeGameboardButton&> onAdHocTradeButtonClickEvent;

    // Null when nothing is offered any more.
    void Populate(const AdHocTradeOfferConfig* offerConfig) { m_offerConfig = offerConfig; }
    void OnClick();

private:
    WENDLOW_DESCRIBE(AdHocTradeGameboardButton, (BaseBehaviour), ())

    const AdHocTradeOfferConfig* m_offerConfig = nullptr;
};

}  // namespace wendlow
