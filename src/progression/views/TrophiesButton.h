#pragma once

#include <string>

#include "progression/trophies/ITrophyConfig.h"
#include "ui/shell/BaseBehaviour.h"

namespace wendlow {

// Opens the dialog with all trophies of a type.
class TrophiesButton : public BaseBehaviour {
public:
    void OnClick();

private:
    WENDLOW_DESCRIBE(TrophiesButton, (BaseBehaviour), (trophyType))

    std::string trophyType{TrophyType::TROPHY};
};

}  // namespace wendlow
