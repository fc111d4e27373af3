#pragma once

#include "engine/base/Event.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

class IVideoOfferConfig;

// On the board, over the figure that offers something for watching a video.
class AdHocAdGameboardButton : public BaseBehaviour {
public:
    Event<AdHocAdGameboardButton&> onAdHocAdButtonClickEvent;

    // Null when nothing is offered any more.
    void Populate(const IVideoOfferConfig* offerConfig);
    void OnClick();

private:
    WENDLOW_DESCRIBE(AdHocAdGameboardButton, (BaseBehaviour), ())

    const IVideoOfferConfig* m_offerConfig = nullptr;
};

}  // namespace wendlow
