#pragma once

#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

// A full-size view that covers the board. ViewManager loads it by its class and fills it with Populate, each time or,
// for those that it keeps, at the start.
class BaseScreen : public BaseViewBehaviour {
public:
    virtual Routine Populate();
    virtual Routine Unpopulate();
    void SetDirty() {}

private:
    WENDLOW_DESCRIBE(BaseScreen, (BaseViewBehaviour), ())
};

}  // namespace wendlow
