#include "events/UserEventPromoGameboardButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventPromoGameboardButton)
WENDLOW_METHOD(UserEventPromoGameboardButton, OnClick)

// Stand-in: the event's dialog comes with live events.
void UserEventPromoGameboardButton::OnClick() {
    if (m_templateConfig)
        onUserEventPromoButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
