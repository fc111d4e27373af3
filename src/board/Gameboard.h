#pragma once

#include "ui/shell/BaseViewBehaviour.h"

namespace wendlow {

// Stand-in: there is no board yet.
class Gameboard : public BaseViewBehaviour {
    WENDLOW_DESCRIBE(Gameboard, (BaseViewBehaviour), ())
};

}  // namespace wendlow
