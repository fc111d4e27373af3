#include "events/MicroeventGameboardPromoButton.h"

#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "events/views/EventDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(MicroeventGameboardPromoButton)
WENDLOW_METHOD(MicroeventGameboardPromoButton, OnClick)

void MicroeventGameboardPromoButton::OnClick() {
    if (!m_templateConfig)
        return;
    DialogHelper::DisplayMicroevent(true);
    onMicroeventGameboardButtonClickEvent.Raise(*this);
}

}  // namespace wendlow
