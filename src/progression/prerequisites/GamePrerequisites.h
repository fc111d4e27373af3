#pragma once

#include "core/GameMode.h"
#include "progression/prerequisites/IPrerequisite.h"

namespace wendlow {

// Switches off whatever it stands before.
class DisabledPrerequisite : public BasePrerequisite {
public:
    bool disabled = true;

    bool Check() const override { return !disabled; }

    WENDLOW_DESCRIBE(DisabledPrerequisite, (BasePrerequisite), (disabled))
};

class GameModePrerequisite : public BasePrerequisite {
public:
    GameMode gameMode = GameMode::None;

    bool Check() const override;

    WENDLOW_DESCRIBE(GameModePrerequisite, (BasePrerequisite), (gameMode))
};

// Whether the second daily reward is open.
class DailyRewardBoostActivePrerequisite : public BasePrerequisite {
public:
    bool value = false;

    bool Check() const override;

    WENDLOW_DESCRIBE(DailyRewardBoostActivePrerequisite, (BasePrerequisite), (value))
};

}  // namespace wendlow
