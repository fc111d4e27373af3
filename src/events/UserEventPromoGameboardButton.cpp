#include "events/UserEventPromoGameboardButton.h"

#include "core/startup/GameManager.h"
#include "engine/reflection/Register.h"
#include "engine/scene/NamedMethods.h"
#include "events/UserEventManager.h"
#include "events/views/UserEventDialogs.h"

namespace wendlow {

WENDLOW_REGISTER(UserEventPromoGameboardButton)
WENDLOW_REGISTER(UserEventNotificationDot)
WENDLOW_METHOD(UserEventPromoGameboardButton, OnClick)

void UserEventPromoGameboardButton::OnClick() {
    if (!m_templateConfig)
        return;
    if (GameManager::instance().gameMode == GameMode::UserEvent)
        DialogHelper::DisplayUserEventMilestonesDialog(true);
    else
        DialogHelper::DisplayUserEventInfoDialog(true);
    onUserEventPromoButtonClickEvent.Raise(*this);
}

Routine UserEventNotificationDot::ShouldShowRedDot() {
    shouldShowRedDotResult = UserEventManager::instance().ShouldShowRedDot();
    return {};
}

}  // namespace wendlow
