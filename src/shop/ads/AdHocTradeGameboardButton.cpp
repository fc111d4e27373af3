#include "shop/ads/AdHocTradeGameboardButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"

namespace wendlow {

WENDLOW_REGISTER(AdHocTradeGameboardButton)
WENDLOW_METHOD(AdHocTradeGameboardButton, OnClick)

// Stand-in: the offer's dialog is missing.
void AdHocTradeGameboardButton::OnClick() {
    if (m_offerConfig)
        onAdHocTradeButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
