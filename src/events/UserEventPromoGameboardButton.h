#pragma once

#include "engine/base/Event.h"
#include "ui/shell/BaseBehaviour.h"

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

}  // namespace wendlow
