#pragma once

#include "engine/base/Event.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class MicroeventTemplateConfig;

// On the board, over the figure that announces a micro-event.
class MicroeventGameboardPromoButton : public BaseBehaviour {
public:
    Event<MicroeventGameboardPromoButton&> onMicroeventGameboardButtonClickEvent;

    // Null when nothing is offered any more.
    void Populate(const MicroeventTemplateConfig* templateConfig) { m_templateConfig = templateConfig; }
    void OnClick();

private:
    WENDLOW_DESCRIBE(MicroeventGameboardPromoButton, (BaseBehaviour), ())

    const MicroeventTemplateConfig* m_templateConfig = nullptr;
};

}  // namespace wendlow
