#pragma once

#include "engine/base/Event.h"
#include "ui/shell/BaseBehaviour.h"
#include "ui/widgets/BaseNotificationDot.h"

namespace wendlow {

class UserEventTemplateConfig;

// On the board, over the figure that announces a live event.
class UserEventPromoGameboardButton : public BaseBehaviour {
public:
    Event<UserEventPromoGameboardButton&> onUserEventPromoButtonClickEvent;

    // Null when nothing is offered any more.
    void Populate(const UserEventTemplateConfig* templateConfig) { m_templateConfig = templateConfig; }
    void OnClick();

private:
    WENDLOW_DESCRIBE(UserEventPromoGameboardButton, (BaseBehaviour), ())

    const UserEventTemplateConfig* m_templateConfig = nullptr;
};

// A live event runs at which the player hasn't looked yet.
class UserEventNotificationDot : public BaseNotificationDot {
private:
    WENDLOW_DESCRIBE(UserEventNotificationDot, (BaseNotificationDot), ())

    float GetRefreshInterval() const override { return 1; }
    Routine ShouldShowRedDot() override;
};

}  // namespace wendlow
