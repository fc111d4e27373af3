#include "shop/ads/AdHocAdGameboardButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"

namespace wendlow {

WENDLOW_REGISTER(AdHocAdGameboardButton)
WENDLOW_METHOD(AdHocAdGameboardButton, OnClick)

// Stand-in: the offer's dialog is missing.
void AdHocAdGameboardButton::OnClick() {
    if (m_offerConfig)
        onAdHocAdButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
