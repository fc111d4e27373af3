#include "events/MicroeventGameboardPromoButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventGameboardPromoButton)
WENDLOW_METHOD(MicroeventGameboardPromoButton, OnClick)

// Stand-in: the event's dialog comes with micro-events.
void MicroeventGameboardPromoButton::OnClick() {
    if (m_templateConfig)
        onMicroeventGameboardButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
